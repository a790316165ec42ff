#include "records/master/player.hpp"
#include "storage/ConfigDefine.hpp"
#include "storage/GameSetting.hpp"
#include "storage/StorageHooks.hpp"
#include "tests/storage/TestFolder.hpp"

using namespace App;

class GameSettingTest : public TestFolder
{
protected:
    void SetUp() override
    {
        TestFolder::SetUp();
        Config::Prefs().Reload(Folder() + "/Sm000");
        GameSetting::Option = OptionData();
    }
};

TEST_F(GameSettingTest, BeginWithTheDefaults)
{
    GameSetting::Load();
    const QelPrefs stored(Folder() + "/Sm000");
    EXPECT_TRUE(stored.GetBool("GameSettingInitialized"));
    EXPECT_EQ(stored.GetInt("GraphicSpec"), 1);
    EXPECT_EQ(stored.GetFloat("VoiceVolume"), 0.7f);
    EXPECT_EQ(stored.GetLong("OptionFlag"), 46);
    EXPECT_EQ(stored.GetInt("Language"), int32_t(GameSetting::Lang));
    EXPECT_TRUE(GameSetting::IsOn(MstOptionFlags::NotificationOperator));

    GameSetting::BgmVolume = 0.2f;
    GameSetting::Save();
    ConfigDefine::Clear();
    GameSetting::Option = OptionData();
    GameSetting::Load();
    EXPECT_EQ(GameSetting::BgmVolume, 0.7f) << "cleared settings start anew";
}

TEST_F(GameSettingTest, RepairWhatWasStored)
{
    GameSetting::Load();
    const LanguageType ownLanguage = GameSetting::Lang;
    Config::Prefs().SetInt("GraphicSpec", 7);
    Config::Prefs().SetFloat("BgmVolume", 1.5f);
    Config::Prefs().SetFloat("SeVolume", -0.2f);
    Config::Prefs().SetInt("Language", int32_t(LanguageType::Japanese));
    GameSetting::Load();
    EXPECT_EQ(GameSetting::GraphicSpec, OptionData::Graphic::Medium);
    EXPECT_EQ(GameSetting::BgmVolume, 1);
    EXPECT_EQ(GameSetting::SeVolume, 0);
    EXPECT_EQ(GameSetting::Lang, LanguageType::Japanese);
    for (const int language : {0, 5})
    {
        Config::Prefs().SetInt("Language", language);
        GameSetting::Load();
        EXPECT_EQ(GameSetting::Lang, ownLanguage);
    }
}

TEST_F(GameSettingTest, ReachTheSound)
{
    std::vector<float> heard;
    StorageHooks::ApplyVolume = {
        Always, [&heard](float bgm, float amb, float se, float voice) { heard = {bgm, amb, se, voice}; }};
    OptionData option;
    option.BgmVolume = 0.5f;
    GameSetting::SetOptionData(&option);
    GameSetting::SetFlag(MstOptionFlags::BgmMute, true);
    GameSetting::ApplyVolume();
    EXPECT_EQ(heard, (std::vector<float>{0, 0.7f, 0.7f, 0.7f}));
    EXPECT_EQ(GameSetting::BgmVolume, 0.5f);
    GameSetting::SetVolume(0.5f);
    GameSetting::ApplyVolume();
    EXPECT_EQ(heard, std::vector<float>(4, 0.5f));
    StorageHooks::ApplyVolume = {};
}
