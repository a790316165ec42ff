#include "audio/option/SoundOptionMenu.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/Template.hpp"
#include "records/master/player.hpp"
#include "storage/GameSetting.hpp"
#include "storage/StorageHooks.hpp"
#include "tests/audio/AudioFixture.hpp"
#include "tests/Texts.hpp"

using namespace App;

namespace
{

class SoundOptionTest : public AudioTest, public Tracked
{
protected:
    void SetUp() override
    {
        AudioTest::SetUp();
        GameSetting::SetVolume(0.7f);
        StorageHooks::ApplyVolume = {this, [this](float music, float, float, float) { _heard = music; }};
        _menu = Instantiate(Template::Find("audio/SoundOptionMenu"));
        _menu->Get<SoundOptionMenu>()->Initialize();
        _row = FindObjectInChildren(_menu, "Music");
    }
    void TearDown() override
    {
        AudioTest::TearDown();
        StorageHooks::ApplyVolume = {};
        GameSetting::SetVolume(0.7f);
    }

    std::string Number() const { return TextOf(_row, "Volume"); }
    Handle<Slider> GetSlider() const { return _row->GetInChildren<Slider>(); }

    SceneObject* _menu = nullptr;
    SceneObject* _row = nullptr; // of the music
    float _heard = -1;
};

} // namespace

TEST_F(SoundOptionTest, AChangeIsKeptAndHeardAtOnce)
{
    EXPECT_EQ(Number(), "7");
    EXPECT_FLOAT_EQ(GetSlider()->Value(), 7);
    GetSlider()->SetValue(3);
    EXPECT_EQ(Number(), "3");
    EXPECT_FLOAT_EQ(GameSetting::BgmVolume, 0.3f);
    EXPECT_FLOAT_EQ(_heard, 0.3f);
}

TEST_F(SoundOptionTest, ASilencedKindKeepsItsVolume)
{
    const Handle<AppButton> mute = _row->GetInChildren<AppButton>();
    mute->OnClick();
    EXPECT_EQ(_heard, 0);
    EXPECT_FLOAT_EQ(GameSetting::BgmVolume, 0.7f);
    EXPECT_FALSE(GetSlider()->IsInteractable());

    GameSetting::SetVolume(0.7f); // as the button for all does
    _menu->Get<SoundOptionMenu>()->Initialize();
    EXPECT_TRUE(GetSlider()->IsInteractable());
    mute->OnClick();
    mute->OnClick();
    EXPECT_FLOAT_EQ(_heard, 0.7f);
}
