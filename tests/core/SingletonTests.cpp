/*
 * Components and plain objects of which one instance counts are followed through early access,
 * duplicates, scene changes and destruction. Set-up and clean-up each append a sign and the
 * object's name to one shared string, whose exact text proves the order. Destroy shows in Exists()
 * at once, but the clean-up is written in the next frame.
 */
#include "core/Singleton.hpp"
#include "core/SingletonComponent.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

std::string Told;

struct Manager final : SingletonComponent<Manager>
{
    void OnSingletonAwake() override { Told += "+" + GetSceneObject()->Name; }
    void OnSingletonDestroy() override { Told += "-" + GetSceneObject()->Name; }
};

// Needs the manager while the scene wakes, whatever the order.
struct User : Component
{
    void WhenCreated() override { Told += Manager::Instance() ? " found " : " missed "; }
};

class SingletonTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        // The string is static and outlives a test, so each one starts by emptying it.
        Told.clear();
    }
    void TearDown() override { Scene::Clear(); }
};

} // namespace

TEST_F(SingletonTest, IsSetUpOnceEvenWhenAskedForEarly)
{
    EXPECT_EQ(Manager::Instance(), nullptr);
    SceneObject::Assemble(
        []
        {
            auto* root = new SceneObject("Root");
            (new SceneObject("User", root))->Add<User>();
            (new SceneObject("M", root))->Add<Manager>();
            return root;
        });
    // User comes first in the tree, yet its call to Instance() sets the manager up on the spot,
    // and the manager's own turn doesn't repeat it.
    EXPECT_EQ(Told, "+M found ");
}

TEST_F(SingletonTest, ASecondOneWaitsForItsTurn)
{
    auto* first = (new SceneObject("1"))->Add<Manager>();
    auto* second = (new SceneObject("2"))->Add<Manager>();
    auto* third = (new SceneObject("3"))->Add<Manager>();
    third->GetSceneObject()->Destroy();
    FrameLoop::RunFrame();
    EXPECT_EQ(Manager::Instance(), first) << "a duplicate takes nothing along";
    EXPECT_EQ(Told, "+1");

    first->GetSceneObject()->Destroy();
    EXPECT_FALSE(Manager::Exists());
    // Asking is what promotes the second one, so +2 is written before the frame that writes -1.
    EXPECT_EQ(Manager::Instance(), second);
    FrameLoop::RunFrame();
    EXPECT_EQ(Manager::Instance(), second);
    EXPECT_EQ(Told, "+1+2-1");
}

TEST_F(SingletonTest, StandsInBothScenesOfAChange)
{
    Scene::SetBuilder(
        [](const std::string& name)
        {
            (new SceneObject(name))->Add<Manager>();
            return true;
        });
    Scene::Load("A");
    RunFrames(2);
    Scene::Load("B");
    RunFrames(2);
    EXPECT_EQ(Told, "+A-A+B");
    EXPECT_EQ(Manager::Instance()->GetSceneObject()->Name, "B");
}

TEST_F(SingletonTest, AComponentTakesItsObjectsAlongLastOneFirst)
{
    struct Witness : Component
    {
        void WhenDestroyed() override { Told += GetSceneObject()->Name; }
    };
    struct Owner : QelComponent
    {
        void WhenDestroyed() override { Told += "-"; }
    };
    auto* owner = (new SceneObject("Owner"))->Add<Owner>();
    // The owner writes its dash before its objects go, and they go in reverse of A, B, C.
    for (const char* name : {"A", "B", "C"})
        owner->AutoDestroy(new SceneObject(name))->Add<Witness>();
    owner->GetSceneObject()->Destroy();
    FrameLoop::RunFrame();
    EXPECT_EQ(Told, "-CBA");
}

TEST_F(SingletonTest, APlainOneIsMadeOnce)
{
    struct Counter : Singleton<Counter>
    {
        int Count = 0;
    };
    // Measured against the earlier count, since the instance outlives the test and may be counted
    // up again in a repeated run.
    const int before = Counter::Instance()->Count++;
    EXPECT_EQ(Counter::Instance()->Count, before + 1);
}
