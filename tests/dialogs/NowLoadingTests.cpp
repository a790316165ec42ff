/*
 * Checks the loading screen: its fades, what it shows, how it blocks taps, its cancel button, and
 * how it gets along with scene loading. Show and Hide start a fade that FramesToFinish follows
 * frame by frame, and the tests look at the parts by name before, during and after it. SetUp
 * creates the sequence and asset managers first, then the loading screen, and counts requests to
 * unload unused assets. The last test adds a selector of its own to see how long the bundle of a
 * scene is held.
 */
#include "assets/AssetManager.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "dialogs/DialogHooks.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/SceneBuilder.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Widgets.hpp"

using namespace App;

namespace
{

class NowLoadingTest : public testing::Test, public Tracked
{
protected:
    static void SetUpTestSuite() { StartWidgets(); }
    void SetUp() override
    {
        Clock::Start(true);
        // Accepts any scene name without building anything, so the tests can load scenes that have
        // no content.
        Scene::SetBuilder([](const std::string&) { return true; });
        auto* managers = new SceneObject("Managers");
        managers->Add<SequenceManager>();
        managers->Add<AssetManager>();
        _loading = Instantiate<NowLoading>(Template::Find("dialogs/NowLoading"));
        DialogHooks::RequestUnloadUnusedAssets = {this, [this] { ++_unloads; }};
        RunFrames(1);
    }
    void TearDown() override
    {
        Scene::Clear();
        DialogHooks::RequestUnloadUnusedAssets = {};
    }

    // Counts the frames until the fade is over: 0 if none is running, and 99 if it never ends, so
    // a stuck fade fails the test and does not hang it.
    int FramesToFinish()
    {
        int count = 0;
        for (; count < 99 && !_loading->IsFadeFinished(); ++count)
            FrameLoop::RunFrame();
        return count;
    }
    // Looks at the parents as well, so a part inside a hidden group counts as hidden.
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
    // The info part stays away while the fade has only begun; Lamps and Bar are expected once it
    // is complete.
    EXPECT_FALSE(IsShown("Info"));
    // Six frames for a fifth of a second means 30 frames a second; one frame either way is
    // allowed.
    EXPECT_NEAR(FramesToFinish(), 6, 1) << "a fifth of a second";
    EXPECT_EQ(Opacity(), 1);
    EXPECT_TRUE(IsShown("Lamps") && IsShown("Bar"));

    _loading->Show();
    EXPECT_TRUE(_loading->IsFadeFinished()) << "it shows that already";
    RunFrames(10);
    // Changes what is shown while the screen already covers everything. The clip on Black must not
    // start again, as nothing new is being covered.
    _loading->Show(NowLoading::BlackScreen);
    EXPECT_FALSE(FindObjectInChildren(_loading->GetSceneObject(), "Black")->Get<ClipPlayer>()->IsPlaying())
        << "the waves rise once";
    FramesToFinish();
    _loading->ChangeInfoType(NowLoading::InfoType::Downloading);
    EXPECT_FALSE(IsShown("Lamps"));

    _loading->Hide();
    EXPECT_NEAR(FramesToFinish(), 6, 1);
    EXPECT_EQ(Opacity(), 0);
    EXPECT_FALSE(IsShown("Black") || IsShown("Info") || IsShown("Block"));
    // One finished Hide asks once for unused assets to be unloaded.
    EXPECT_EQ(_unloads, 1);
    _loading->Hide();
    EXPECT_TRUE(_loading->IsFadeFinished());
}

TEST_F(NowLoadingTest, TurnsRoundInTheMiddle)
{
    _loading->Show(NowLoading::BlackScreen);
    _loading->ChangeInfoType(NowLoading::InfoType::Default);
    // Half of the fade in, so Hide has to take over from a screen that is partly visible.
    RunFrames(3);
    // With true no unloading is requested: the count stays 0, where the plain Hide in
    // CoversAndUncovers brings it to 1.
    _loading->Hide(true);
    EXPECT_NEAR(FramesToFinish(), 6, 1);
    EXPECT_EQ(_unloads, 0);

    _loading->Show({.BgColorType = NowLoading::ColorType::White, .InfoType = NowLoading::InfoType::Hide});
    FramesToFinish();
    EXPECT_TRUE(IsShown("White"));
    EXPECT_FALSE(IsShown("Black") || IsShown("Info"));
}

TEST_F(NowLoadingTest, KeepsTapsAwayUntilItHasGone)
{
    // A button over a whole canvas below the loading screen, which counts the taps that get
    // through. The Image gives it a surface to be hit.
    SceneObject* screen = MakeCanvas();
    screen->Add<Image>();
    int taps = 0;
    screen->Add<Button>()->OnClick.Add({this, [&taps] { ++taps; }});
    const auto tap = []
    {
        EventSystem::Press();
        EventSystem::Release();
        RunFrames(2);
    };
    EventSystem::MoveTo(Window::Size() / 2);
    _loading->Show();
    // Three taps follow: during the fade in, while fully covered, and during the fade out. None of
    // them may reach the button.
    tap();
    FramesToFinish();
    tap();
    _loading->Hide();
    tap();
    FramesToFinish();
    // A few frames more, so that a tap that was merely held back would still be counted before the
    // check.
    RunFrames(12);
    EXPECT_EQ(taps, 0);
    tap();
    EXPECT_EQ(taps, 1);
}

TEST_F(NowLoadingTest, ItsButtonCancelsOnlyWhatIsUnderWay)
{
    std::string told;
    for (const char* name : {"first ", "second "})
    {
        _loading->Show();
        // Set anew in each round. If Hide left the callback of the first round in place, the log
        // would read "first first second ".
        _loading->SetBreakButton({this, [&told, name] { told += name; }});
        FramesToFinish();
        FindObjectInChildren(_loading->GetSceneObject(), "Break")->Get<Button>()->OnClick();
        _loading->Hide();
        FramesToFinish();
    }
    EXPECT_EQ(told, "first second ");
}

TEST_F(NowLoadingTest, LeavesItsOtherRoutinesAlone)
{
    struct Guest : QelComponent
    {
        static Routine Count(int* frames)
        {
            // Never ends by itself and counts one for each frame it is resumed, so a routine that
            // was stopped shows as a count that stays low.
            for (;; ++*frames)
                co_yield Frame{};
        }
    };
    int frames = 0;
    _loading->Run(Guest::Count(&frames));
    _loading->Show();
    // Show and Hide each start a fade, the second replacing the first. Only the fade may be
    // stopped by that, not whatever else runs on the same component.
    _loading->Hide();
    RunFrames(9);
    EXPECT_GE(frames, 9);
}

TEST_F(NowLoadingTest, HoldsTheBundleOfALoadedScene)
{
    // Completes without loading anything; what matters here is whether it has been freed.
    struct SceneBundle final : AssetLoader
    {
        void Load(const QelAssetAddress&) override {}
        void LoadAsync(const QelAssetAddress& address) override { Begin(address); }
        void Update() override { Complete(); }
    };
    struct Bundles final : ILoadSelector
    {
        Ref<AssetLoader> Select(const QelAssetAddress& address) override
        {
            Asked += address.Path + " ";
            // Keeps a reference to the latest loader, so that IsFree can still be asked after the
            // manager has let go of it.
            return Bundle = MakeRef<SceneBundle>();
        }
        Ref<SceneBundle> Bundle;
        std::string Asked;
    };
    const auto bundles = MakeRef<Bundles>();
    AssetManager::Instance()->LoadSelectors.push_back(bundles);

    for (int i = 0; i < 2; ++i)
    {
        // The second round loads a scene that is already there: the selector isn't asked again and
        // the bundle stays held. An additive scene does not become the current one either.
        SequenceManager::Instance()->LoadAdditive("Scenes/Dungeon/Cove");
        RunFrames(9);
        EXPECT_EQ(bundles->Asked, "Scenes/Dungeon/Cove ");
        EXPECT_EQ(SequenceManager::Current(), "");
        EXPECT_FALSE(bundles->Bundle->IsFree());
    }
    // The scene goes by the last part of its path here. One Unload is enough although it was
    // loaded twice.
    SequenceManager::Instance()->Unload("Cove");
    RunFrames(9);
    EXPECT_TRUE(bundles->Bundle->IsFree());

    SequenceManager::Instance()->LoadAdditive("Scenes/Dungeon/Cove");
    // Replaces the scenes, and with them goes the hold on Cove's bundle, without any Unload for
    // it.
    SequenceManager::Instance()->Load("Home");
    RunFrames(18);
    EXPECT_TRUE(bundles->Bundle->IsFree());
    EXPECT_EQ(bundles->Asked, "Scenes/Dungeon/Cove ") << "a built-in scene needs none";
    // The loading screen outlives a change of scene, as it has to cover that change.
    EXPECT_TRUE(_loading != nullptr);
}
