/*
 * Checks when the scene calls the handlers of its components and in which order scenes come and
 * go. Witness adds its object's name and one letter per handler to the shared text Told, and Take
 * fetches and empties that text, so each comparison covers what happened since the last Take. The
 * fixture's builder stands in for scene files: loading "N" makes N1 with the child N2, each with a
 * Witness.
 */
#include "engine/Clock.hpp"
#include "engine/Component.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"

using namespace Engine;

namespace
{

std::string Told;

std::string Take() { return std::exchange(Told, {}); }

// Writes down every handler that is called.
struct Witness : Component
{
    void WhenCreated() override { Tell("c"); }
    void WhenEnabled() override { Tell("e"); }
    void WhenStarted() override { Tell("s"); }
    void EachFrame() override { Tell("f"); }
    void AfterFrame() override { Tell("a"); }
    void WhenDisabled() override { Tell("d"); }
    void WhenDestroyed() override { Tell("x"); }
    void Tell(const char* what) { Told += GetSceneObject()->Name + what + " "; }
};

class SceneTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        // The text outlives a test, and clearing the scene may have added to it.
        Take();
        Scene::SetBuilder(
            [](const std::string& name)
            {
                auto* first = new SceneObject(name + "1");
                first->Add<Witness>();
                (new SceneObject(name + "2", first))->Add<Witness>();
                return name != "Missing";
            });
    }
    void TearDown() override { Scene::Clear(); }
};

} // namespace

TEST_F(SceneTest, CallsTheHandlersInOrder)
{
    auto* object = new SceneObject("A");
    object->Add<Witness>();
    // Creation and enabling happen within Add, while the start waits for the next frame.
    EXPECT_EQ(Take(), "Ac Ae ");
    FrameLoop::RunFrame();
    EXPECT_EQ(Take(), "As Af Aa ");
    object->SetActive(false);
    FrameLoop::RunFrame();
    EXPECT_EQ(Take(), "Ad ");

    auto* child = new SceneObject("B", object);
    const Handle<Witness> late = child->Add<Witness>();
    FrameLoop::RunFrame();
    EXPECT_EQ(Take(), "") << "hidden components sleep";
    object->SetActive(true);
    // B was added below a hidden object, so even its creation was put off. All of it is made up
    // for inside SetActive, with creation before any enabling.
    EXPECT_EQ(Take(), "Bc Ae Be ");

    object->Destroy();
    // The handle is empty at once, yet the last handlers are called only in the next frame, from
    // parent to child. No "f" is among them: what is destroyed gets no further frame.
    EXPECT_EQ(late, nullptr);
    EXPECT_EQ(Take(), "");
    FrameLoop::RunFrame();
    EXPECT_EQ(Take(), "Ad Ax Bd Bx ");
}

TEST_F(SceneTest, EndsTheOldSceneBeforeTheNewOneWakes)
{
    auto* kept = new SceneObject("K");
    kept->Add<Witness>();
    Scene::KeepForever(kept);
    (new SceneObject("O"))->Add<Witness>();
    Take();

    const auto load = Scene::Load("N");
    FrameLoop::RunFrame();
    EXPECT_FALSE(load->IsDone());
    Take();
    FrameLoop::RunFrame();
    // All this happens in one frame: the old scene ends, the new one is created, enabled and
    // started, and then everyone gets the frame. K has neither "Kd" nor "Kx", as it was kept.
    EXPECT_EQ(Take(), "Od Ox N1c N2c N1e N2e N1s N2s Kf N1f N2f Ka N1a N2a ");
    EXPECT_TRUE(load->IsDone());
    EXPECT_EQ(Scene::Active()->Name(), "N");
}

TEST_F(SceneTest, CarriesOutOperationsInTheOrderAsked)
{
    Scene::Load("A");
    Scene::Load("B");
    const auto added = Scene::LoadAdditive("C");
    // Holds the load back just before its end, where the progress stands at 0.9 however many
    // frames pass.
    added->AllowActivation(false);
    RunFrames(6);
    EXPECT_EQ(Scene::Find("A"), nullptr);
    EXPECT_EQ(Scene::Active()->Name(), "B");
    EXPECT_FLOAT_EQ(added->Progress(), 0.9f);

    added->AllowActivation(true);
    FrameLoop::RunFrame();
    EXPECT_TRUE(added->IsDone());
    // Adding a scene does not make it the active one; that takes SetActive. Once C is unloaded, B
    // becomes active again.
    EXPECT_EQ(Scene::Active()->Name(), "B");
    EXPECT_TRUE(Scene::SetActive("C"));
    const auto unload = Scene::Unload("C");
    RunFrames(2);
    EXPECT_TRUE(unload->IsDone());
    EXPECT_EQ(Scene::Active()->Name(), "B");
    EXPECT_EQ(Scene::Unload("C"), nullptr);
}

TEST_F(SceneTest, AnErrorEndsItsHandlerOnly)
{
    struct Broken : Component
    {
        void EachFrame() override { throw std::runtime_error("row"); }
        Routine Wait()
        {
            co_yield Frame{};
            throw std::runtime_error("step");
        }
    };
    ExpectErrors();
    auto* broken = (new SceneObject("A"))->Add<Broken>();
    // The routine and EachFrame both fail in the one frame run below. B must get all its handlers
    // all the same, and each error must be reported under its own origin.
    broken->Run(broken->Wait());
    (new SceneObject("B"))->Add<Witness>();
    Take();
    FrameLoop::RunFrame();
    EXPECT_EQ(Take(), "Bs Bf Ba ");
    const std::string errors = TakeErrors();
    EXPECT_NE(errors.find("Broken on A, EachFrame: row"), std::string::npos) << errors;
    EXPECT_NE(errors.find("Broken on A, routine: step"), std::string::npos) << errors;
}
