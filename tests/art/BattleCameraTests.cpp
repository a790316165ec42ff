/*
 * Checks where the battle cameras settle: the weights of the mixed views, and the field of view at
 * a last blow. Each test binds ArtHooks to a Battle that answers as it is told, asks a controller
 * for something and runs frames until the value has arrived.
 */
#include "art/ArtHooks.hpp"
#include "art/camera/FovController.hpp"
#include "art/camera/MixingController.hpp"
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

class BattleCameraTest : public testing::Test
{
protected:
    void SetUp() override { Clock::Start(true); }
    void TearDown() override
    {
        // The hooks are global and are bound to a Battle on a test's stack, so they are emptied
        // before the next test can ask them.
        ArtHooks::IsActorBirdView = {};
        ArtHooks::IsLockOnDefeated = {};
        Scene::Clear();
    }
};

// A battle, as far as the cameras ask.
struct Battle final : Tracked
{
    // Both give the same flag, so a test changes the answer without binding the hook again.
    bool IsSo() { return Answer; }
    bool IsSoOf(const Actor*) { return Answer; }
    bool Answer = true;
};

class Fighter final : public Actor
{
public:
    Fighter() : Actor(ActorGroup::Player) {}
};
class Foe final : public Actor
{
public:
    Foe() : Actor(ActorGroup::Enemy) {}
};

} // namespace

TEST_F(BattleCameraTest, TheViewThatIsAskedForTakesTheWeight)
{
    auto* object = new SceneObject("Mix");
    // Seven views, one for each weight in the rows below.
    for (int i = 0; i < 7; ++i)
        (new SceneObject("View", object))->Add<VirtualCamera>();
    const auto camera = object->Add<MixingCamera>();
    const auto controller = object->Add<MixingController>();
    RunFrames(1);
    EXPECT_NEAR(camera->Weights[0], 10, 0.1f) << "a tenth of the way in a frame";

    using Type = MixingController::Type;
    using Weights = std::vector<float>;
    // In the normal view distance moves weight from the first to the second: 30 gives 70 and 30,
    // and 150 stops at 100. The seventh goes with the first. An area attack seen as a bird view
    // ends like BirdView_Fix, and Max like Normal.
    const std::tuple<Type, float, bool, Weights> cases[] = {
        {Type::Normal, 0, false, {100, 0, 0, 0, 0, 0, 100}},
        {Type::Normal, 30, false, {70, 30, 0, 0, 0, 0, 70}},
        {Type::Normal, 150, false, {0, 100, 0, 0, 0, 0, 0}},
        {Type::BirdView, 30, false, {0, 0, 100, 0, 0, 0, 0}},
        {Type::BirdView_Fix, 30, false, {0, 0, 0, 100, 0, 0, 0}},
        {Type::AreaAttack, 30, false, {0, 0, 0, 0, 100, 0, 0}},
        {Type::AreaAttackEnemy, 30, false, {0, 0, 0, 0, 0, 100, 0}},
        {Type::AreaAttack, 30, true, {0, 0, 0, 100, 0, 0, 0}},
        {Type::Max, 30, false, {70, 30, 0, 0, 0, 0, 70}},
    };
    Battle battle;
    ArtHooks::IsActorBirdView = {&battle, &Battle::IsSo};
    for (const auto& [type, distance, isBirdView, weights] : cases)
    {
        battle.Answer = isBirdView;
        controller->SetType(type);
        controller->SetDistance(distance);
        // Weights move gradually and each row starts from the last one's, so it takes many frames
        // to be rid of those.
        RunFrames(120);
        for (size_t i = 0; i < weights.size(); ++i)
            EXPECT_NEAR(camera->Weights[i], weights[i], 0.1f) << int(type) << " " << i;
    }
}

TEST_F(BattleCameraTest, TheLastBlowIsSeenFromNearby)
{
    auto* object = new SceneObject("View");
    const auto camera = object->Add<VirtualCamera>();
    const auto controller = object->Add<FovController>();
    // Each run starts at 40 again, so 40 at the end means that the controller left the camera
    // alone.
    const auto run = [&](Actor* who)
    {
        camera->FieldOfView = 40;
        controller->SetCharacter(who);
        RunFrames(120);
        return camera->FieldOfView;
    };
    auto* fighter = (new SceneObject("Fighter"))->Add<Fighter>();
    auto* foe = (new SceneObject("Foe"))->Add<Foe>();
    // With no hook bound a player's figure gets 50, and 35 once the hook says yes. An enemy or
    // nobody changes nothing, whatever it says.
    EXPECT_NEAR(run(fighter), 50, 0.1f);
    Battle battle;
    ArtHooks::IsLockOnDefeated = {&battle, &Battle::IsSoOf};
    EXPECT_NEAR(run(fighter), 35, 0.1f);
    EXPECT_EQ(run(foe), 40);
    EXPECT_EQ(run(nullptr), 40);
}
