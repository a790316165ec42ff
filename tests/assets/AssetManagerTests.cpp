/*
 * Leads AssetManager through loading, sharing, failing and clearing, with a loader that finishes
 * only when told to. Load hands the fixture's SlowLoader to the manager, and Answer gives that
 * loader its result and runs a frame. Callbacks and error questions write into the same string,
 * _errors.Told, so their order can be checked as well as their content. The tests at the end cover
 * BatchLoader, which waits for several loads, and the rules that choose a loader by path.
 */
#include "assets/AssetLoadError.hpp"
#include "assets/AssetManager.hpp"
#include "assets/BatchLoader.hpp"
#include "assets/LoadSelectorHelper.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "tests/ErrorAnswers.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

// Answers when the test says so.
class SlowLoader final : public AssetLoader
{
public:
    // Ends at once only if the answer was given before; otherwise the load stays open, like an
    // asynchronous one.
    void Load(const QelAssetAddress& address) override
    {
        Begin(address);
        Update();
    }
    void LoadAsync(const QelAssetAddress& address) override { Begin(address); }
    void Update() override
    {
        // An empty answer yields no assets at all, which counts as a failed load. Any other text
        // becomes one asset without a name.
        if (IsAnswered)
            Finish(Answer.empty() ? std::vector<Asset>() : std::vector{Asset("", MakeRef<const std::string>(Answer))});
    }
    // Frees nothing but leaves a mark, by which the tests see that the manager has dropped the
    // load.
    void Unload() override { IsUnloaded = true; }

    std::string Answer;
    bool IsAnswered = false, IsUnloaded = false;
};

class AssetManagerTest : public testing::Test, public Tracked
{
public:
    using Text = std::string;

    void SetUp() override
    {
        Clock::Start(true);
        auto* object = new SceneObject("Managers");
        object->Add<ErrorManager>();
        _errors.Begin();
        _errors.IsRetry = true;
        _manager = object->Add<AssetManager>();
    }
    void TearDown() override { Scene::Clear(); }

    Ref<LoadState<Text>> Load(const QelAssetAddress& address, const std::string& name = {})
    {
        LoadState<Text>::Callback completed;
        // Without a name there is no callback. With one, a finished load adds its name and text to
        // Told, such as "first! " for the answer "!".
        if (!name.empty())
            completed = {
                this, [this, name](Ref<LoadState<Text>> state) { _errors.Told += name + *state->Result() + " "; }};
        // The loader counts only for a path that isn't loaded or loading yet; otherwise the state
        // joins the one already at work.
        return _manager->Load<Text>(address, completed, _loader);
    }
    // Reaches only the loader that _loader holds now. A loader stays answered, so a test that
    // wants a new wait has to put in a new one.
    void Answer(const std::string& answer)
    {
        _loader->Answer = answer;
        _loader->IsAnswered = true;
        FrameLoop::RunFrame();
    }

    AssetManager* _manager = nullptr;
    Ref<SlowLoader> _loader = MakeRef<SlowLoader>();
    ErrorAnswers _errors;
};

} // namespace

TEST_F(AssetManagerTest, BuiltInAssetsComeInTheNextFrameOrAtOnce)
{
    const auto state = _manager->Load<Template>("dialogs/Connecting");
    EXPECT_FALSE(state->IsDone());
    EXPECT_TRUE(_manager->IsLoading());
    FrameLoop::RunFrame();
    EXPECT_TRUE(state->IsDone() && !state->IsError() && state->Result());
    EXPECT_FALSE(_manager->IsLoading());
    // The path is found in lower case too, but what it holds is no text. A wrong type throws,
    // while a missing asset just gives nothing.
    EXPECT_THROW(_manager->GetObject<Text>("dialogs/connecting"), std::runtime_error) << "it is a template";

    EXPECT_TRUE(_manager->GetObject<Text>("README.md"));
    EXPECT_FALSE(_manager->GetObject<Text>("nowhere"));
    const auto missing = _manager->LoadSync<Text>("nowhere");
    EXPECT_TRUE(missing->IsDone() && missing->IsError() && !missing->Result());
    // An error question would come up in this frame if the failed load had left one behind.
    FrameLoop::RunFrame();
    EXPECT_FALSE(ErrorManager::Instance()->IsError()) << "nobody is asked about what was wanted at once";
}

TEST_F(AssetManagerTest, ThoseWhoWaitForAPathShareItsLoader)
{
    const auto first = Load("Cups/Blue", "first"), cancelled = Load("cups/blue", "cancelled");
    Load("CUPS/BLUE", "last");
    // Cancelling takes away the callback but not the result: the state still gets its text.
    cancelled->Cancel();
    Answer("!");
    EXPECT_EQ(_errors.Told, "last! first! ");
    EXPECT_EQ(*cancelled->Result(), "!");
    Load("cups/blue", "late");
    EXPECT_EQ(_errors.Told, "last! first! late! ") << "told before the load returned";

    // Each state is released for itself. This one loses its result, yet still counts as done and
    // without error.
    first->Unload();
    EXPECT_TRUE(first->IsDone() && !first->IsError() && first->IsUnloaded() && !first->Result());
}

TEST_F(AssetManagerTest, AFailureIsAskedAboutUntilItLoadsOrIsGivenUp)
{
    const auto state = Load("cup", "cup");
    Answer("");
    // Failed but not done: whether to try again is still open, so those who wait go on waiting.
    EXPECT_TRUE(state->IsError() && !state->IsDone());
    RunFrames(8);
    // Only the beginning is compared, as the number of questions that fit into these frames
    // doesn't matter, just that there is more than one.
    EXPECT_TRUE(_errors.Told.starts_with("[load failed : cup][load failed : cup]")) << _errors.Told;
    EXPECT_TRUE(_manager->IsLoading());
    _errors.Told.clear();
    Answer("!");
    RunFrames(4);
    EXPECT_TRUE(_errors.Told.ends_with("cup! ")) << _errors.Told;

    _loader = MakeRef<SlowLoader>();
    _errors.IsRetry = false;
    const auto lost = Load("saucer", "saucer");
    Answer("");
    RunFrames(4);
    EXPECT_TRUE(lost->IsDone() && lost->IsError());
    EXPECT_FALSE(_manager->IsLoading());
    _errors.Told.clear();
    // The failed load is kept, so asking again fails before the call returns, with neither a
    // question nor a callback.
    EXPECT_TRUE(Load("saucer", "again")->IsError()) << "until a clear has dropped it";
    EXPECT_EQ(_errors.Told, "");
}

TEST_F(AssetManagerTest, ClearsFreeWhatTheyShould)
{
    enum Way
    {
        Free,
        Held,
        Gone, // without a word
        CancelledAndUnloaded
    };
    // The first field says what became of the caller's state, the next three describe the load and
    // the clear, and the last is the expected outcome.
    struct Case
    {
        Way Caller;
        bool IsStatic, ExcludeStatic, IsForced, IsUnloaded;
    };
    // A plain clear frees what nobody holds, a forced one also what is held. Static loads are
    // spared by both if ExcludeStatic is set: a held one outlives even ForceClear(true), but not
    // ForceClear(false).
    for (const Case& test : {Case{Free, false, true, false, true}, Case{Free, true, true, false, false},
             Case{Free, true, false, false, true}, Case{Held, false, true, false, false},
             Case{Held, false, true, true, true}, Case{Held, true, true, true, false},
             Case{Held, true, false, true, true}, Case{Gone, false, true, false, true},
             Case{CancelledAndUnloaded, false, true, false, true}})
    {
        SCOPED_TRACE(testing::Message() << test.Caller << test.IsStatic << test.ExcludeStatic << test.IsForced);
        _loader = MakeRef<SlowLoader>();
        // It is never answered, so each clear meets a load still under way.
        Ref<LoadState<Text>> state = Load({"cup", test.IsStatic});
        const auto holder = test.Caller == CancelledAndUnloaded ? Load("cup") : nullptr;
        // This state is cancelled here and unloaded below. Both together may count as only one
        // release, or the load would be lost to the holder, who still needs it.
        if (test.Caller == CancelledAndUnloaded)
            state->Cancel();
        if (test.Caller == Gone)
            state = nullptr;
        else if (test.Caller != Held)
            state->Unload();
        if (holder)
        {
            _manager->Clear(true, false);
            EXPECT_FALSE(_loader->IsUnloaded) << "one release a state";
            holder->Unload();
        }
        test.IsForced ? _manager->ForceClear(test.ExcludeStatic, false) : _manager->Clear(test.ExcludeStatic, false);
        EXPECT_EQ(_loader->IsUnloaded, test.IsUnloaded);
        EXPECT_EQ(_manager->IsLoading(), !test.IsUnloaded);
        if (test.Caller == Held)
            EXPECT_EQ(state->IsDone(), test.IsUnloaded) << "nobody waits for what was cleared";
        // Each round uses the same path. Without this, the next one would join a load that was
        // left over and never touch its new loader.
        _manager->ForceClear(false, false);
    }
}

TEST_F(AssetManagerTest, ABatchIsDoneWithItsLastLoad)
{
    BatchLoader batch;
    EXPECT_FALSE(batch.KeepWaiting()) << "nothing to wait for";
    batch.Load<Template>("dialogs/Connecting");
    // A batch takes no loader of its own, so the path is started here with the slow one and the
    // batch then joins it.
    _manager->Load<Text>("slow", {}, _loader);
    const auto slow = batch.Load<Text>("slow");
    // The template arrives in this frame, so from here on only the slow load keeps the batch
    // waiting.
    FrameLoop::RunFrame();
    EXPECT_TRUE(batch.KeepWaiting());
    Answer("!");
    EXPECT_FALSE(batch.KeepWaiting());
    EXPECT_EQ(*slow->Result(), "!");
    batch.Unload();
    EXPECT_TRUE(slow->IsUnloaded() && batch.IsDone());
}

TEST(LoadSelectorHelper, GoesByFolderOrExtension)
{
    LoadSelectorHelper rules;
    rules.AddRootDirectoryRule<SlowLoader>("Story");
    rules.AddDirectoryRule<SlowLoader>("Story/Spring");
    rules.AddExtensionRule<SlowLoader>(".txt");
    // An extension can have just one loader, and a second rule for it throws.
    EXPECT_THROW(rules.AddExtensionRule<SlowLoader>(".txt"), std::runtime_error);
    struct Case
    {
        const char* Path;
        bool ByRoot, ByDirectory, ByExtension;
    };
    // The root rule looks at the first folder alone, while the directory rule wants the exact
    // folder: Story/Spring/More/1 fits the first but not the second. Case counts here, unlike in
    // the paths of assets, so story and .TXT fit nothing.
    for (const Case& test : {Case{"Story/Spring/1.txt", true, true, true},
             Case{"Story/Spring/More/1", true, false, false}, Case{"story/Spring/1.TXT", false, false, false},
             Case{"1.txt", false, false, true}, Case{"", false, false, false}})
    {
        // Each kind of rule is asked by itself, so one path may fit several, and nothing is said
        // about which comes first.
        EXPECT_EQ(rules.SelectLoaderByRootDirectoryRule(test.Path) != nullptr, test.ByRoot) << test.Path;
        EXPECT_EQ(rules.SelectLoaderByDirectoryRule(test.Path) != nullptr, test.ByDirectory) << test.Path;
        EXPECT_EQ(rules.SelectLoaderByExtensionRule(test.Path) != nullptr, test.ByExtension) << test.Path;
    }
}
