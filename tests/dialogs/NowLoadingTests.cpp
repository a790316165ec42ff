#include "core/util/SceneObjectExtensions.hpp"
#include "dialogs/DialogHooks.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/SceneBuilder.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

class NowLoadingTest : public testing::Test, public Tracked
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Scene::SetBuilder([](const std::string&) { return true; });
        (new SceneObject("Managers"))->Add<SequenceManager>();
        _loading = Instantiate<NowLoading>(Template::Find("dialogs/NowLoading"));
        DialogHooks::RequestUnloadUnusedAssets = {this, [this] { ++_unloads; }};
        Frames(1);
    }
    void TearDown() override
    {
        Scene::Clear();
        DialogHooks::RequestUnloadUnusedAssets = {};
        DialogHooks::LoadSceneBundle = {};
    }

    int FramesToFinish()
    {
        int count = 0;
        for (; count < 99 && !_loading->IsFadeFinished(); ++count)
            FrameLoop::RunFrame();
        return count;
    }
    void Frames(int count)
    {
        while (count--)
            FrameLoop::RunFrame();
    }
    bool IsShown(const char* name) const
    {
        return FindObjectInChildren(_loading->GetSceneObject(), name)->IsActiveInTree();
    }
    float Opacity() const { return _loading->Get<CanvasGroup>()->Opacity; }

    Handle<NowLoading> _loading;
    int _unloads = 0;
};

} // namespace

TEST_F(NowLoadingTest, CoversAndUncovers)
{
    Clock::SetTimeScale(0); // whoever leaves may have stopped the game
    EXPECT_FALSE(IsShown("Black") || IsShown("Info") || IsShown("Block"));
    _loading->Show();
    EXPECT_TRUE(IsShown("Black") && IsShown("Block"));
    EXPECT_FALSE(IsShown("Info"));
    EXPECT_NEAR(FramesToFinish(), 6, 1) << "a fifth of a second";
    EXPECT_EQ(Opacity(), 1);
    EXPECT_TRUE(IsShown("Lamps") && IsShown("Bar"));

    _loading->Show();
    EXPECT_TRUE(_loading->IsFadeFinished()) << "it shows that already";
    _loading->ChangeInfoType(NowLoading::InfoType::Downloading);
    EXPECT_FALSE(IsShown("Lamps"));

    _loading->Hide();
    EXPECT_NEAR(FramesToFinish(), 6, 1);
    EXPECT_EQ(Opacity(), 0);
    EXPECT_FALSE(IsShown("Black") || IsShown("Info") || IsShown("Block"));
    EXPECT_EQ(_unloads, 1);
    _loading->Hide();
    EXPECT_TRUE(_loading->IsFadeFinished());
}

TEST_F(NowLoadingTest, TurnsRoundInTheMiddle)
{
    _loading->Show(NowLoading::BlackScreen);
    _loading->ChangeInfoType(NowLoading::InfoType::Default);
    Frames(3);
    _loading->Hide(true);
    EXPECT_NEAR(FramesToFinish(), 6, 1);
    EXPECT_EQ(_unloads, 0);

    _loading->Show({.BgColorType = NowLoading::ColorType::White, .InfoType = NowLoading::InfoType::Hide});
    FramesToFinish();
    EXPECT_TRUE(IsShown("White"));
    EXPECT_FALSE(IsShown("Black") || IsShown("Info"));
}

TEST_F(NowLoadingTest, HoldsTheBundleOfALoadedScene)
{
    std::vector<std::weak_ptr<void>> bundles;
    std::string asked;
    struct Assets : Tracked
    {
        std::vector<std::weak_ptr<void>>& Bundles;
        std::string& Asked;
        Assets(std::vector<std::weak_ptr<void>>& bundles, std::string& asked) : Bundles(bundles), Asked(asked) {}
        Routine Load(std::string path, Answer<DialogHooks::Hold> hold)
        {
            Asked += path + " ";
            co_yield Frame{};
            *hold = std::make_shared<int>();
            Bundles.push_back(*hold);
        }
    } assets(bundles, asked);
    DialogHooks::LoadSceneBundle = {&assets, &Assets::Load};

    SequenceManager::Instance()->LoadAdditive("Scenes/Dungeon/Cove");
    Frames(9);
    EXPECT_EQ(asked, "Scenes/Dungeon/Cove ");
    EXPECT_EQ(SequenceManager::Current(), "");
    ASSERT_EQ(bundles.size(), 1u);
    EXPECT_FALSE(bundles[0].expired());
    SequenceManager::Instance()->LoadAdditive("Scenes/Dungeon/Cove");
    Frames(9);
    EXPECT_TRUE(bundles[0].expired());
    EXPECT_FALSE(bundles[1].expired()) << "the newer one counts";
    SequenceManager::Instance()->Unload("Cove");
    Frames(9);
    EXPECT_TRUE(bundles[1].expired());

    SequenceManager::Instance()->Load("Home");
    Frames(9);
    EXPECT_EQ(bundles.size(), 2u) << "a built-in scene needs none";
    EXPECT_TRUE(_loading != nullptr);
}
