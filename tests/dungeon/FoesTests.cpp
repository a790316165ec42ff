/*
 * Lets one crab loose on a flat floor of 80 by 80 with one player and checks how it walks its
 * round, gives chase and gives up again. Wake sets the crab up and makes its mind, and Live then
 * runs engine frames with one update of that mind after each. The tests move the player by hand
 * and read the outcome from the status of the mind, its animation and the distance between the
 * two. The player is placed before the crab is woken, so the first update already sees the
 * intended distance.
 */
#include "dungeon/foes/DungeonEnemyAI.hpp"
#include "tests/DesignData.hpp"
#include "tests/dungeon/Yard.hpp"

using namespace App;

namespace
{

constexpr const char* WithACrab = R"([
    {"name": "Floor", "tag": "NavMesh", "Surface": {"Size": [80, 0, 80]}},
    {"name": "Leader", "tag": "Player", "layer": 8, "DungeonPlayerActor": {"modelRoot": "Leader", "replaceRoot": "Leader"}, "Collider": {"Shape": "Capsule", "Centre": [0, 1, 0], "Height": 2}},
    {"name": "Crab", "DungeonEnemyActor": {"modelRoot": "Crab", "replaceRoot": "Crab"}, "NavigationAgent": {}}
])";

class Foes : public Yard
{
protected:
    Foes() : Yard(WithACrab) {}

    void SetUp() override
    {
        // The records are loaded before Yard opens the scene, so they are there for actors that
        // are created with it.
        LoadDesignData(MasterdataAccessor::Instance());
        Yard::SetUp();
        _leader->Get<Collider>()->SetEnabled(true);
        _crab = Scene::FindComponent<DungeonEnemyActor>();
    }
    void TearDown() override
    {
        // The mind was made from the crab, so it has to go before the scene and the crab are
        // cleared.
        _mind = nullptr;
        Yard::TearDown();
    }

    // An empty round leaves the crab where it stands. Call this once before Live, which uses the
    // mind without checking it.
    void Wake(int32_t symbolNo, std::vector<DungeonEnemySpawn::EnemyRoutePoint> round = {})
    {
        _crab->Setup({.SymbolNo = symbolNo, .DungeonEnemyId = 1000021, .EnemyId = 1010100101000, .RoutePoints = round});
        _crab->Pause(true); // it needs no figure here
        _crab->Agent()->SetEnabled(true);
        _mind = DungeonEnemyAIBase::Create(*_crab);
        ASSERT_TRUE(_mind);
    }
    // The frame runs first and the mind after it, so what the mind decides in its last update is
    // not carried out before the next call.
    void Live(int frames)
    {
        for (int i = 0; i < frames; ++i)
        {
            FrameLoop::RunFrame();
            _mind->UpdateAI(_crab->Agent());
        }
    }
    float Distance() const
    {
        return (_crab->GetTransform()->Position() - _leader->GetTransform()->Position()).Length();
    }

    Handle<DungeonEnemyActor> _crab;
    std::unique_ptr<DungeonEnemyAIBase> _mind;
};

using Status = DungeonEnemyDefine::ActionStatus;

TEST_F(Foes, WalksItsRoundInOrder)
{
    // About 42 from the middle of the floor, far enough that no chase breaks the round.
    _leader->GetTransform()->SetPosition({30, 0, 30});
    Wake(2, {{.Position = {6, 0, 0}}, {.Position = {6, 0, 6}}, {.Position = {0, 0, 6}}});
    std::vector<int> seen;
    const std::vector<Vector3> corners{{6, 0, 0}, {6, 0, 6}, {0, 0, 6}};
    for (int i = 0; i < 900; ++i)
    {
        Live(1);
        // A corner counts within 0.3, and only if it wasn't the last one noted, so several frames
        // spent there are one visit.
        for (int corner = 0; corner < 3; ++corner)
            if ((_crab->GetTransform()->Position() - corners[size_t(corner)]).Length() < 0.3f
                && (seen.empty() || seen.back() != corner))
                seen.push_back(corner);
    }
    // The fourth visit shows that the round closes, since index 3 has to be corner 0 again.
    ASSERT_GE(seen.size(), 4u);
    for (size_t i = 0; i < seen.size(); ++i)
        EXPECT_EQ(seen[i], int(i % 3));
}

TEST_F(Foes, ComesWhenItSeesThePlayerAndGivesUpFarAway)
{
    _leader->GetTransform()->SetPosition({0, 0, 5});
    Wake(3); // stands and looks north
    Live(6);
    EXPECT_EQ(_mind->GetActionStatus(), Status::FoundPlayer);
    EXPECT_TRUE(_mind->IsChase(_leader));
    EXPECT_EQ(_mind->GetCurrentAnimType(), DungeonEnemyActor::AnimType::Idle) << "it stops short first";
    Live(60);
    EXPECT_EQ(_mind->GetCurrentAnimType(), DungeonEnemyActor::AnimType::Run);
    EXPECT_LT(Distance(), 2);

    // The player jumps away instead of running, so the crab has to drop the chase within 5 frames.
    _leader->GetTransform()->SetPosition({30, 0, 30});
    Live(5);
    EXPECT_FALSE(_mind->IsChase(_leader));
    EXPECT_EQ(_mind->GetActionStatus(), Status::None);
}

TEST_F(Foes, SmellsSomebodyUnseenAndStaysWhereItIs)
{
    _leader->GetTransform()->SetPosition({0, 0, 5});
    _leader->AddInvisibleTime(60);
    Wake(3);
    Live(60);
    EXPECT_EQ(_mind->GetActionStatus(), Status::NotFoundPlayer);
    // It began 5 away, so it has hardly moved even though it noticed somebody.
    EXPECT_GT(Distance(), 4.5f);
    EXPECT_FALSE(_mind->IsChase(_leader));

    _mind->SetForceFocus(_leader); // somebody who sees better has called
    Live(1);
    EXPECT_TRUE(_mind->IsChase(_leader));
    _mind->SetIgnorePlayer(true);
    EXPECT_FALSE(_mind->IsChase(_leader));
}

} // namespace
