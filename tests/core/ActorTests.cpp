/*
 * Checks when actors are called and when they go away. Puppets append their object's name and a
 * letter for the event to one shared string; Frame() runs a frame, then hands that text back and
 * empties it, so an expectation covers just the calls since the last take. The fixture restarts
 * the clock and drops leftover text before a test, and clears the scene after it. The timer test
 * at the end needs none of this, as it sets its time by hand.
 */
#include "core/actor/PersistentSingletonActor.hpp"
#include "core/actor/SerializedSingletonActor.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

std::string Told;

std::string Take() { return std::exchange(Told, {}); }

template <ActorGroup G>
struct Puppet : Actor
{
    Puppet() : Actor(G) {}
    // Runs in the first frame, not inside Make(), so a handler that a test adds right after Make()
    // stands before these.
    void OnStart() override
    {
        OnUpdate.Add(Tells("u"));
        OnLateUpdate.Add(Tells("l"));
        OnKill.Add(Tells("k"));
    }
    Callback<void()> Tells(const char* what)
    {
        return {this, [this, what] { Told += GetSceneObject()->Name + what + " "; }};
    }
};
using Player = Puppet<ActorGroup::Player>;
using Enemy = Puppet<ActorGroup::Enemy>;

class ActorTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Take();
    }
    void TearDown() override { Scene::Clear(); }

    template <class T>
    T* Make(const char* name, SceneObject* parent = nullptr)
    {
        return (new SceneObject(name, parent))->Add<T>();
    }
    std::string Frame()
    {
        FrameLoop::RunFrame();
        return Take();
    }
};

} // namespace

TEST_F(ActorTest, UpdatesGroupByGroup)
{
    // The enemy is made first but told second: the group decides the order, and all updates come
    // before the first late update.
    Make<Enemy>("E");
    Make<Player>("P");
    EXPECT_EQ(Frame(), "Pu Eu Pl El ");

    ActorManager::Instance()->PauseGroups(true, ActorGroupMask::Enemy);
    EXPECT_EQ(Frame(), "Pu Pl ");
    ActorManager::Instance()->ClearPauseGroup();
    EXPECT_EQ(Frame(), "Pu Eu Pl El ");
}

TEST_F(ActorTest, AnActorMadeDuringAnUpdateWaitsForItsStart)
{
    Player* player = Make<Player>("P");
    Enemy* enemy = nullptr;
    // The handler runs in both frames, and the check keeps it from making a second enemy. The
    // enemy made halfway through frame one is first heard in frame two.
    player->OnUpdate.Add({player, [&] { enemy = enemy ? enemy : Make<Enemy>("E"); }});
    EXPECT_EQ(Frame(), "Pu Pl ");
    EXPECT_EQ(Frame(), "Pu Eu Pl El ");
}

TEST_F(ActorTest, HandlersAddedAfterTheStartAreHeardOnlyWhereOneWas)
{
    struct Quiet : Actor
    {
        Quiet() : Actor(ActorGroup::Object) {}
    };
    Quiet* quiet = Make<Quiet>("Q");
    Frame();
    // The actor has already started, with no handler of its own in either list.
    quiet->OnLateUpdate.Add([] { Told += "late"; });
    quiet->OnUpdate.Add([] { Told += "update"; });
    EXPECT_EQ(Frame(), "update");
}

TEST_F(ActorTest, KillsFromTheLeavesUp)
{
    Player* parent = Make<Player>("P");
    Enemy* child = Make<Enemy>("C", parent->GetSceneObject());
    Make<Enemy>("G", child->GetSceneObject());
    Make<Enemy>("D", parent->GetSceneObject());
    // Killing again from inside the kill handler must neither recurse nor repeat the calls.
    parent->OnKill.Add({parent, [parent] { parent->Kill(); }});
    Frame();

    const Handle<Player> handle = parent;
    // The tree is P with children C and D, and G below C. The later child goes first, and a parent
    // follows its whole branch: D, then G, C and P.
    parent->Kill();
    EXPECT_EQ(Take(), "Dk Gk Ck Pk ");
    parent->Kill();
    EXPECT_EQ(Take(), "");
    // Kill() tells the handlers at once, but the object stays until the next frame has run, and is
    // not updated in it.
    EXPECT_TRUE(handle != nullptr);
    EXPECT_EQ(Frame(), "");
    EXPECT_TRUE(handle == nullptr);
}

TEST_F(ActorTest, APausedOrHiddenActorCanBeKilled)
{
    const Handle<Player> paused = Make<Player>("P"), hidden = Make<Player>("H");
    Frame();
    paused->Pause(true);
    hidden->GetSceneObject()->SetActive(false);
    EXPECT_EQ(Frame(), "");
    paused->Kill();
    hidden->Kill();
    Frame();
    EXPECT_TRUE(paused == nullptr && hidden == nullptr);
}

TEST_F(ActorTest, AnErrorEndsOnlyThatActorsHandler)
{
    ExpectErrors();
    Player* broken = Make<Player>("B");
    // Stands before the puppet's own update handler, so its exception swallows "Bu". The late
    // update "Bl" and the other actor go on.
    broken->OnUpdate.Add([] { throw std::runtime_error("row"); });
    Make<Enemy>("E");
    EXPECT_EQ(Frame(), "Eu Bl El ");
    EXPECT_NE(TakeErrors().find("on B, OnUpdate: row"), std::string::npos);
}

TEST_F(ActorTest, SingletonsAreFoundFromEverywhere)
{
    struct Pool : PersistentSingletonActor<Pool>
    {
        Pool() : PersistentSingletonActor(ActorGroup::System) {}
    };
    struct System : SerializedSingletonActor<System>
    {
        System() : SerializedSingletonActor(ActorGroup::System) {}
    };
    EXPECT_FALSE(Pool::Exists());
    const Handle<Pool> pool = Pool::Instance();
    EXPECT_EQ(Pool::Instance(), pool);

    // This kind is null until one has been put into the scene, and outlives the loss of one of
    // two.
    EXPECT_EQ(System::Instance(), nullptr);
    System* first = Make<System>("1");
    System* second = Make<System>("2");
    first->GetSceneObject()->Destroy();
    EXPECT_EQ(System::Instance(), second);
    second->GetSceneObject()->Destroy();
    EXPECT_FALSE(System::Exists());
}

TEST(ActorTimer, CountsGameTime)
{
    ActorTime time;
    time.Time = 10;
    EXPECT_TRUE(ActorTimer(&time).IsOver());
    // Started at 10 for 1.5, it ends at 11.5, and that moment already counts as over.
    ActorTimer timer(&time, 1.5f);
    time.Time = 11.4;
    EXPECT_FALSE(timer.IsOver());
    time.Time = 11.5;
    EXPECT_TRUE(timer.IsOver());
}
