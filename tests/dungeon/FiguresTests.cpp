/*
 * Puts figures on an empty floor and checks how they are moved: a companion that follows, a leader
 * under manual control, somebody to be rescued, and the camera that leans ahead of the leader. The
 * controllers are plain objects that get their figure through Init and act in Update, which the
 * tests call themselves. No frame runs in between, so a check sees what a single update has
 * decided and not the walk that follows. The scene and the leader come from the Yard fixture.
 */
#include "dungeon/camera/DungeonCamera.hpp"
#include "dungeon/figures/DungeonActorFollowCtrl.hpp"
#include "dungeon/figures/DungeonPartyUnitActor.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/figures/DungeonRescueeActor.hpp"
#include "tests/dungeon/Yard.hpp"

using namespace App;

namespace
{

// The floor gives the agents ground to find their way on. "Leaning" must stay the last of the
// views, because the camera test takes the last child.
constexpr const char* WithACrew = R"([
    {"name": "Floor", "tag": "NavMesh", "Surface": {"Size": [60, 0, 60]}},
    {"name": "Crew", "children": [{"name": "Leader", "DungeonPlayerActor": {"modelRoot": "Leader", "replaceRoot": "Leader"}, "NavigationAgent": {}}]},
    {"name": "Second", "DungeonPartyUnitActor": {"modelRoot": "Second", "replaceRoot": "Second"}, "NavigationAgent": {}},
    {"name": "Caller", "DungeonRescueeActor": {"modelRoot": "Caller", "replaceRoot": "Caller"}},
    {"name": "Camera", "Camera": {}, "CameraRig": {}},
    {"name": "Views", "DungeonCamera": {"brain": "Camera", "defaultVcam": "Usual"}, "children": [
        {"name": "Usual", "active": false, "VirtualCamera": {"FieldOfView": 46}},
        {"name": "Leaning", "active": false, "VirtualCamera": {"FieldOfView": 46}}
    ]}
])";

class Figures : public Yard
{
protected:
    Figures() : Yard(WithACrew) {}
};

TEST_F(Figures, WhoeverFollowsIsPutThereFirstAndWalksThereLater)
{
    const auto second = Scene::FindComponent<DungeonPartyUnitActor>();
    DungeonActorFollowCtrl hand;
    hand.SetFollowTarget(7, _leader); // stands where the first one does
    hand.Init(second);
    _leader->GetTransform()->SetPosition({5, 0, 5});
    // Setup isn't called here, so the flag is set by hand, and the agent is switched on so that it
    // can walk.
    second->SetupFinished = true;
    second->Agent()->SetEnabled(true);

    hand.Update();
    // The place beside the leader is 0.7 to the right and 0.5 behind, so (5, 5) gives (5.7, 4.5).
    // The first update puts the follower there at once.
    EXPECT_NEAR(second->GetTransform()->Position().X, 5.7f, 0.1f);
    EXPECT_NEAR(second->GetTransform()->Position().Z, 4.5f, 0.1f);

    _leader->GetTransform()->SetPosition({5, 0, 5.4f});
    hand.Update();
    EXPECT_FALSE(second->IsNavMove()) << "a small step moves nobody";

    // Now the leader is 4 away from where he stood, and the follower gets a destination, 9 - 0.5 =
    // 8.5. It still stands at 4.5, as no frame has moved it.
    _leader->GetTransform()->SetPosition({5, 0, 9});
    hand.Update();
    EXPECT_TRUE(second->IsNavMove());
    EXPECT_NEAR(second->GetTransform()->Position().Z, 4.5f, 0.1f);
    EXPECT_NEAR(second->GetCurNavMoveDestPos().value_or(Vector3()).Z, 8.5f, 0.1f);
}

TEST_F(Figures, TheLeaderWalksOnAMomentAfterAPause)
{
    DungeonPlayerCtrlManual hand;
    hand.Init(_leader);
    _leader->SetupFinished = true;
    _leader->Agent()->SetEnabled(true);
    hand.Update();
    ASSERT_TRUE(hand.SetAutoToOther({10, 0, 10}, false));
    hand.Update();
    EXPECT_TRUE(hand.IsMove() && _leader->IsNavMove());

    hand.Pause(true);
    hand.Update();
    EXPECT_FALSE(hand.IsMove() || _leader->IsNavMove());
    hand.Pause(false);
    // The limit of 30 ends the loop if the leader never walks on. Ten updates pass standing and
    // the eleventh sets off, towards the goal from before the pause, which isn't given again.
    int frames = 0;
    for (; !hand.IsMove() && frames < 30; ++frames)
        hand.Update();
    EXPECT_EQ(frames, 11) << "it stands for ten";
}

TEST_F(Figures, ABlowEndsByItselfUnlessAFoeWasMet)
{
    DungeonPlayerCtrlManual hand;
    hand.Init(_leader);
    _leader->SetupFinished = true;
    hand.Update();
    hand.Attack(true);
    EXPECT_TRUE(hand.IsAttack() && _leader->IsActionCollisionEnabled());
    hand.Update();
    EXPECT_FALSE(hand.IsAttack() || _leader->IsActionCollisionEnabled()) << "nothing says how long it lasts";

    // With a foe met, the blow outlasts any number of updates tried here. Taking the flag back
    // ends it at once, without another update.
    hand.SetEncountEnemyFlag(true);
    hand.Attack(true);
    for (int i = 0; i < 5; ++i)
        hand.Update();
    EXPECT_TRUE(hand.IsAttack());
    hand.SetEncountEnemyFlag(false);
    EXPECT_FALSE(hand.IsAttack());
}

// The style has an id that nothing is known for. Setup must still report that it is finished,
// within the call itself, or whoever waits for that flag would wait forever.
TEST_F(Figures, NobodyWaitsForSomebodyInAnUnknownCoat)
{
    const auto caller = Scene::FindComponent<DungeonRescueeActor>();
    caller->Setup({.UserId = 1, .CharaId = 1, .StyleId = 999999});
    EXPECT_TRUE(caller->SetupFinished);
}

TEST_F(Figures, TheViewLeansTowardsWhereTheLeaderWalks)
{
    const auto camera = Scene::FindComponent<DungeonCamera>();
    const Handle<VirtualCamera> view = camera->GetSceneObject()->Children().back()->Get<VirtualCamera>();
    DungeonCamera::CameraParam param;
    param.Vcam = view;
    param.CameraBodyType = DungeonCamera::CameraBodyType::FollowPlayer;
    param.CameraPointType = DungeonCamera::CameraPointType::FollowPlayer;
    param.UseMoveAdjust = true;
    // Each direction differs from the others in X or Y, so the offset tells which ones had a part
    // in it.
    param.NorthVector = {0, 1, 0};
    param.SouthVector = {0, 2, 0};
    param.EastVector = {10, 1, 0};
    param.WestVector = {-10, 1, 0};

    struct Case
    {
        float Degrees; // where it walks, from north to east
        Vector3 Offset;
    };
    // Up to 16 degrees the view stays with north, and at 45 it is wholly with east. 30 lies
    // halfway between the two offsets: (0 + 10) / 2 = 5. To the west it is the same with the sign
    // turned.
    const std::vector<Case> cases{{0, {0, 1, 0}}, {16, {0, 1, 0}}, {30, {5, 1, 0}}, {45, {10, 1, 0}}, {180, {0, 2, 0}},
        {-90, {-10, 1, 0}}, {-30, {-5, 1, 0}}};
    camera->AddCameraParam(param);
    camera->ChangeVcam(view);
    for (const auto& [degrees, offset] : cases)
    {
        _leader->GetTransform()->SetRotation(Quaternion::Euler({0, degrees, 0}));
        _leader->ResetStableIdleTimer();
        // The offset glides, so it gets 300 updates to settle before it is compared. Each case
        // sets out from where the one before has ended.
        for (int i = 0; i < 300; ++i)
            camera->UpdateCameraOffset(_leader);
        EXPECT_LT((view->FollowOffset - offset).Length(), 0.05f) << degrees;
    }
}

} // namespace
