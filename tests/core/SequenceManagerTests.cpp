/*
 * Scene changes are played frame by frame against a loading stub that writes down each job it
 * begins. Callbacks made by Tells write into the same string, so one comparison proves the order
 * of jobs and callbacks and that a dropped job left no trace. The stub signs itself in as
 * NowLoading when it is created, through SequenceManager::Instance(), and the manager hands its
 * jobs to it from then on. Requests made in a row meet in the next RunFrames, where the job asked
 * for last steps first.
 */
#include "core/SceneLoader.hpp"
#include "core/SequenceManager.hpp"
#include "engine/Clock.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

// Loads and unloads without any cover, and tells when a job begins.
struct PlainLoading final : Component, SequenceManager::ILoading
{
    std::string Told;

    void WhenCreated() override { SequenceManager::Instance()->NowLoading = this; }
    Routine Load(Ref<SequenceManager::Controller> controller, Callback<void()> callback) override
    {
        Told += "load " + controller->LevelName + ", ";
        controller->LoadScene();
        co_yield controller->WaitForLoading();
        callback();
    }
    Routine LoadAdditive(Ref<SequenceManager::Controller> controller, Callback<void()> callback) override
    {
        Told += "add " + controller->LevelName + ", ";
        controller->LoadSceneAdditive();
        co_yield controller->WaitForLoading();
        callback();
    }
    Routine Unload(Ref<SequenceManager::Controller> controller, Callback<void()> callback) override
    {
        Told += "unload " + controller->LevelName + ", ";
        controller->UnloadScene();
        co_yield controller->WaitForUnloading();
        callback();
    }
    void Show() override {}
    void Hide() override {}
};

class SequenceManagerTest : public testing::Test
{
public:
    void SetUp() override
    {
        Clock::Start(true);
        // Accepts every name and builds nothing, so tests can load scenes such as A or Story that
        // have no content.
        Scene::SetBuilder([](const std::string&) { return true; });
        auto* object = new SceneObject("Managers");
        // The manager goes in before the stub, whose WhenCreated reaches for it.
        _manager = object->Add<SequenceManager>();
        _loading = object->Add<PlainLoading>();
    }
    void TearDown() override { Scene::Clear(); }

    Callback<void()> Tells(std::string text)
    {
        return {_loading, [this, text] { _loading->Told += text + ", "; }};
    }

    SequenceManager* _manager = nullptr;
    PlainLoading* _loading = nullptr;
};

} // namespace

TEST_F(SequenceManagerTest, TheLastLoadWins)
{
    _manager->Load("A", Tells("A is there"));
    _manager->Load("B", Tells("B is there"));
    RunFrames(5);
    EXPECT_EQ(_loading->Told, "load B, B is there, ");
    EXPECT_EQ(SequenceManager::Current(), "B");
}

TEST_F(SequenceManagerTest, WhoeverIsLeftBehindLeadsNowhere)
{
    _manager->LeaveAllFor("Title");
    _manager->Load("Home", Tells("Home is there"));
    // Story begins, being the last job asked for, but the load of Title ends it before the scene
    // stands. Home never begins while Title is on its way.
    _manager->LoadAdditive("Story");
    RunFrames(5);
    EXPECT_EQ(SequenceManager::Current(), "Title");
    EXPECT_EQ(Scene::Find("Story"), nullptr);
    _manager->Load("Home", Tells("Home is there"));
    RunFrames(5);
    EXPECT_EQ(_loading->Told, "add Story, load Title, load Home, Home is there, ");
}

TEST_F(SequenceManagerTest, JobsAdvanceSideBySide)
{
    _manager->LoadAdditive("A", Tells("A is there"));
    // No scene is called None: its unloading ends within the frame, so the callback comes before A
    // has begun.
    _manager->Unload("None", Tells("None is gone"));
    RunFrames(1);
    EXPECT_EQ(_loading->Told, "unload None, None is gone, add A, ") << "the last one asked for steps first";
    RunFrames(4);
    EXPECT_NE(Scene::Find("A"), nullptr);
}

TEST_F(SequenceManagerTest, ALoadFromACallbackDropsTheOtherJobs)
{
    _manager->LoadAdditive("Late", Tells("never"));
    // This job steps before Late and its callback asks for B, so Late is dropped before it can
    // write even its beginning.
    _manager->Unload("None", {_loading, [this] { _manager->Load("B", Tells("B is there")); }});
    RunFrames(6);
    EXPECT_EQ(_loading->Told, "unload None, load B, B is there, ");
}

TEST_F(SequenceManagerTest, ReadsTheDirectoryOfAPath)
{
    const struct
    {
        std::string Path, Directory, LevelName;
    } cases[] = {
        {"Home", "", "Home"},
        {"Scenes/Dungeon/Cove01", "Scenes/Dungeon/", "Cove01"},
        {"Scenes\\Dungeon\\Cove01", "Scenes/Dungeon/", "Cove01"},
        {"", "", ""},
    };
    for (const auto& [path, directory, levelName] : cases)
    {
        const SequenceManager::Controller controller(path);
        EXPECT_EQ(controller.Directory, directory) << path;
        EXPECT_EQ(controller.LevelName, levelName) << path;
    }
}

TEST_F(SequenceManagerTest, HandsOneObjectToTheNextScene)
{
    _manager->SetTemporaryObject(MakeRef<std::string>("hello"));
    // A request for the wrong type gives null and leaves the object in place for the right one.
    EXPECT_EQ(_manager->GetTemporaryObject<int>(), nullptr);
    EXPECT_EQ(*_manager->GetTemporaryObject<std::string>(), "hello");
}

TEST_F(SequenceManagerTest, ALoaderBringsOneSceneAndTakesItAway)
{
    _manager->Load("Home");
    RunFrames(5);
    SceneLoader loader;
    Coroutine coroutine;
    const auto run = [&](Routine routine)
    {
        coroutine.Start(std::move(routine));
        // A frame passes after each update, which lets the manager advance the job the loader
        // waits for; nine rounds bound a loader that never ends.
        for (int i = 0; i < 9 && !coroutine.IsCompleted(); ++i, RunFrames(1))
            coroutine.Update();
        EXPECT_TRUE(coroutine.IsCompleted());
    };
    run(loader.Load("Scenes/Dungeon/Cove01"));
    EXPECT_EQ(SequenceManager::Current(), "Cove01");
    EXPECT_EQ(loader.GetSceneName(), "Cove01");
    // The argument names the scene to stand in afterwards; what goes away is the loader's own
    // Cove01.
    run(loader.Unload("Home"));
    EXPECT_EQ(SequenceManager::Current(), "Home");
    EXPECT_EQ(Scene::Find("Cove01"), nullptr);
    EXPECT_EQ(loader.GetSceneName(), "");
}

TEST(SceneDefine, NamesTheScenes)
{
    EXPECT_EQ(SceneDefine::GetName(SceneDefine::StaticScene(10)), "Varnel");
    EXPECT_EQ(SceneDefine::GetName(SceneDefine::StaticScene(43)), "RecollectionModelViewer");
    EXPECT_EQ(SceneDefine::GetName(SceneDefine::StaticScene(44)), "");
}
