/*
 * Plays a small movie made on the spot through the MovieUI inside the loading screen, and checks
 * how it starts, ends, is skipped and is replaced. SetUp writes the movie into a folder of the
 * test's own and builds the managers and screens that playback and the skip question need.
 * Callbacks append "begin " and "stop " to a log. Reading the file takes real time while the rest
 * counts frames, so the tests wait for conditions with Wait, with a much higher limit where the
 * file is involved.
 */
#include "assets/AssetManager.hpp"
#include "base/SafeFile.hpp"
#include "core/SequenceManager.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Pointer.hpp"
#include "movies/MovieWriter.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <unistd.h>

using namespace App;

namespace
{

// Answers each request with a loader that reads nothing and reports completion at its next Update,
// so whatever waits for an asset can go on.
class FileSelector final : public ILoadSelector
{
public:
    Ref<AssetLoader> Select(const QelAssetAddress&) override { return MakeRef<Loader>(); }

private:
    struct Loader final : AssetLoader
    {
        void Load(const QelAssetAddress&) override {}
        void LoadAsync(const QelAssetAddress& address) override { Begin(address); }
        void Update() override { Complete(); }
    };
};

// Two seconds of grey.
std::string MakeMovie()
{
    // 20 pictures at 10 a second make the two seconds that the frame counts in the tests rely on.
    Movies::MovieWriter writer({.Width = 32, .Height = 16, .FramesPerSecond = 10});
    for (int frame = 0; frame < 20; ++frame)
        writer.Add({32, 16, std::vector<uint8_t>(32 * 16 * 4, 128)});
    return writer.Finish();
}

class MovieUITest : public testing::Test, public Tracked
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Clock::SetTimeScale(0); // movies run while the game stands still
        ASSERT_TRUE(WriteFileSafely(_path, MakeMovie()));
        auto* managers = new SceneObject("Managers");
        managers->Add<SequenceManager>();
        managers->Add<AssetManager>()->LoadSelectors = {MakeRef<FileSelector>()};
        Instantiate(Template::Find("dialogs/DialogManager"));
        _root = Instantiate(Template::Find("dialogs/NowLoading"));
        _movie = _root->GetInChildren<MovieUI>();
        FrameLoop::RunFrame();
    }
    void TearDown() override
    {
        Scene::Clear();
        Clock::SetTimeScale(1);
        // The pointer state is global; a test that stopped in the middle of AskToSkip would
        // otherwise leave it pressed.
        Pointer::IsDown = false;
    }

    MovieUI::Setting MakeSetting()
    {
        return {.ForceMoviePath = _path,
            .OnDrawBegin = {this, [this] { _told += "begin "; }},
            .OnStopBegin = {this, [this] { _told += "stop "; }},
            .EnableSkipButton = true};
    }
    SceneObject* Find(const char* name) const { return FindObjectInChildren(_root, name); }
    // Runs frames until the condition holds or the limit is used up. The counter is lowered before
    // it is compared, so a limit of 35 runs at most 34 frames; the condition is then checked once
    // more for the result.
    template <class F>
    static bool Wait(F isReached, int frames = 300)
    {
        while (!isReached() && --frames > 0)
            FrameLoop::RunFrame();
        return isReached();
    }
    void Begin()
    {
        // Compares lengths and not contents, because a second Begin in one test finds earlier
        // words in the log.
        const size_t before = _told.size();
        _movie->Play(MakeSetting());
        ASSERT_TRUE(Wait([&] { return _told.size() > before; }, 100000)); // the file is read in real time
    }
    // A touch brings up the button, which asks.
    void AskToSkip()
    {
        // The touch is held for two frames so that it is noticed, then released.
        Pointer::IsDown = true;
        RunFrames(2);
        Pointer::IsDown = false;
        // The button gets its handler only after the touch has brought it up; calling OnClick
        // earlier would do nothing.
        ASSERT_TRUE(Wait([this] { return !Find("SkipButton")->Get<AppButton>()->OnClick.IsEmpty(); }));
        Find("SkipButton")->Get<AppButton>()->OnClick();
        ASSERT_TRUE(Wait([] { return DialogManager::IsOpenDialog(); }));
        // Lets the question finish opening, so that Answer's press is accepted.
        RunFrames(30);
    }
    static void Answer(const char* name)
    {
        SceneObject* dialog = DialogManager::GetDialog(DialogManager::GetTopDialogId())->GetSceneObject();
        PointerEvent tap;
        FindObjectInChildren(dialog, name)->Get<AppButton>()->OnPointerClick(tap);
        EXPECT_TRUE(Wait([] { return !DialogManager::IsOpenDialog(); }));
    }

    const OwnFolder _folder;
    // Built from _folder, which has to be declared first because members are initialised in the
    // order of their declaration.
    const std::string _path = _folder + "/movie.usm";
    std::string _told;
    SceneObject* _root = nullptr;
    Handle<MovieUI> _movie;
};

} // namespace

TEST_F(MovieUITest, EndsByItself)
{
    EXPECT_TRUE(_movie->IsFinish());
    Begin();
    EXPECT_FALSE(_movie->IsFinish());
    EXPECT_TRUE(Find("MovieScreen")->IsActive());
    // 30 frames are about one second, half of the movie. About 30 more are left, so the limit of
    // 35 below leaves little room for a late end.
    RunFrames(30);
    EXPECT_NEAR(_movie->PlayingSec(), 1, 0.1);
    EXPECT_FALSE(_movie->IsFinish());
    EXPECT_TRUE(Wait([this] { return _movie->IsFinish(); }, 35));
    EXPECT_EQ(_told, "begin stop ");
    EXPECT_FALSE(Find("MovieScreen")->IsActive());
}

TEST_F(MovieUITest, KeepsItsLastPictureForWhoeverWantsIt)
{
    MovieUI::Setting setting = MakeSetting();
    // Without automatic stopping the movie counts as finished but its screen stays visible until
    // Stop is called.
    setting.EnableAutoStop = false;
    _movie->Play(setting);
    EXPECT_TRUE(Wait([this] { return _movie->IsFinish(); }, 100000));
    EXPECT_TRUE(Find("MovieScreen")->IsActive());
    _movie->Stop();
    EXPECT_FALSE(Find("MovieScreen")->IsActive());
}

TEST_F(MovieUITest, EndsAtOnceWhenItCantBePlayed)
{
    for (const std::string& path : {_path + ".missing.usm", std::string()})
    {
        MovieUI::Setting setting = MakeSetting();
        setting.ForceMoviePath = path;
        // Begin can't be used here: it waits for a word in the log, and a movie that can't be
        // played reports neither its beginning nor its stop.
        _movie->Play(setting);
        EXPECT_TRUE(Wait([this] { return _movie->IsFinish(); }, 100000)) << path;
        EXPECT_EQ(_told, "");
        EXPECT_FALSE(Find("MovieScreen")->IsActive());
    }
}

TEST_F(MovieUITest, GoesWithTheLoadingScreen)
{
    const Handle<NowLoading> loading = _root->Get<NowLoading>();
    loading->Show();
    Begin();
    // Nobody calls Stop on the movie. Hiding the loading screen has to end it within a few frames,
    // far sooner than its two seconds.
    loading->Hide(); // whoever waited for the movie may be gone
    EXPECT_TRUE(Wait([this] { return _movie->IsFinish(); }, 10));
}

TEST_F(MovieUITest, AsksBeforeItIsSkipped)
{
    Begin();
    AskToSkip();
    const double asked = _movie->PlayingSec();
    // 90 frames would be three seconds, longer than the whole movie, so an unchanged position
    // shows that playback is really paused.
    RunFrames(90);
    EXPECT_EQ(_movie->PlayingSec(), asked) << "it waits for the answer";
    Answer("No");
    EXPECT_FALSE(_movie->IsFinish());

    // Starts again over the movie that No has let continue. The one being replaced reports no
    // stop, which is why the log ends up as "begin begin stop ".
    Begin();
    AskToSkip();
    Answer("Yes");
    // Yes ends the movie after a short fade, so some frames are allowed for it.
    EXPECT_TRUE(Wait([this] { return _movie->IsFinish(); }, 30));
    EXPECT_EQ(_told, "begin begin stop ");
    EXPECT_FALSE(Find("SkipButton")->IsActive());
}

TEST_F(MovieUITest, TheNextMovieIsSeenThoughTheLastOneWasFadingAway)
{
    Begin();
    AskToSkip();
    Answer("Yes");
    // Stops in the middle of the fade: the picture is already partly transparent but not yet gone.
    RunFrames(5);
    const auto image = Find("MovieScreen")->Get<Image>();
    EXPECT_LT(image->Tint.A, 1);
    // Cuts the fade short. If it went on, or its transparency were kept, the next movie would be
    // played unseen or half visible.
    _movie->Stop();
    Begin();
    RunFrames(20);
    EXPECT_EQ(image->Tint.A, 1);
}
