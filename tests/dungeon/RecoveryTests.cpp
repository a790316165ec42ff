/*
 * Checks how the core heals, revives and picks members of a crew, and how flasks are used up. The
 * core asks for the crew through OnGetClientPartyData and changes the same units that the fixture
 * holds, so a test wounds them, calls the core and reads the hit points back. Shares are whole per
 * cent of a unit's most hit points, while the rates given to the core are in ten-thousandths.
 */
#include "dungeon/core/DungeonCore.hpp"
#include "engine/Scene.hpp"
#include "hub/DataManager.hpp"
#include "stage/FightOrder.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/DesignData.hpp"
#include "tests/Main.hpp"

using namespace App;
using Position = MstPartyUnitPositionEnum;

namespace
{

// Three of the crew, whose most hit points are 100 %.
class Recovery : public testing::Test, public Tracked
{
protected:
    void SetUp() override
    {
        LoadDesignData(MasterdataAccessor::Instance());
        auto* hub = new SceneObject("Hub");
        hub->Add<MasterdataManager>();
        hub->Add<DataManager>();
        _core = (new SceneObject("Core"))->Add<DungeonCore>();
        _crew = FightOrder::MakeCrew(30, 2, 0);
        _core->OnGetClientPartyData = {this, [this] { return _crew; }};
        Hub<PlayingQuest>()->DungeonExploring->Valid = true;
    }
    void TearDown() override { Scene::Clear(); }

    CharaStatusData& At(Position position) { return *_crew->Units[position]->Status; }
    int64_t Most(Position position) { return PlayingQuest::CalcMaxHp(*_crew->Units[position]); }
    // The position doubles as the index into shares, so Main1 to Main3 have to be 0 to 2.
    void Wound(std::array<int64_t, 3> shares) // per cent
    {
        for (const Position position : {Position::Main1, Position::Main2, Position::Main3})
            At(position).Hp = Most(position) * shares[size_t(position)] / 100;
    }
    // Rounds to the nearest, because Wound cuts fractions off. With a most of 333, 15 per cent
    // becomes 49, which plain division would read as 14, but (4900 + 166) / 333 gives 15.
    int64_t Share(Position position) { return (At(position).Hp * 100 + Most(position) / 2) / Most(position); }

    Handle<DungeonCore> _core;
    Ref<ClientPartyData> _crew;
};

TEST_F(Recovery, IsAShareOfTheMostLessWhatTheRunHasTaken)
{
    struct Case
    {
        const char* Name;
        int64_t Before, Rate, Penalty, After;
        bool Recoverable;
    };
    // A rate of 4000 adds 40 per cent, so 15 becomes 55. A penalty of 2000 takes 20 off the top,
    // and at 80 the unit is no longer recoverable although it isn't full.
    for (const Case& c : {Case{"a herb", 15, 4000, 0, 55, true}, Case{"up to the brim", 90, 4000, 0, 100, false},
             Case{"no further than the run lets", 15, 10000, 2000, 80, false},
             Case{"from the ground", 0, 2000, 0, 20, true}})
    {
        Wound({c.Before, 100, 100});
        At(Position::Main1).MaxHpPenaltyRatio = c.Penalty;
        // The penalty is kept both as a ratio and in hit points, and the two have to agree.
        At(Position::Main1).MaxHpPenalty = Most(Position::Main1) * c.Penalty / 10000;
        const auto told = _core->RecoverUnit(Position::Main1, _crew->Units[Position::Main1], c.Rate);
        ASSERT_TRUE(told) << c.Name;
        EXPECT_EQ(Share(Position::Main1), c.After) << c.Name;
        EXPECT_EQ(told->Recoverable, c.Recoverable) << c.Name;
        EXPECT_NEAR(told->HpRate, float(c.After) / 100, 0.01f) << c.Name;
    }
    Wound({0, 100, 100});
    At(Position::Main1).MaxHpPenalty = At(Position::Main1).MaxHpPenaltyRatio = 0;
    _core->RecoverUnit(Position::Main1, _crew->Units[Position::Main1], 0);
    EXPECT_EQ(At(Position::Main1).Hp, 1) << "whoever is touched stands";
}

TEST_F(Recovery, FindsWhoNeedsItMost)
{
    // Main2 and Main3 are equally low, so the earlier position wins, and 1000 lifts it from 30 to
    // 40.
    Wound({80, 30, 30});
    EXPECT_EQ(_core->RecoverUnit(1000), Position::Main2) << "the first of two";
    EXPECT_EQ(Share(Position::Main2), 40);
    EXPECT_EQ(_core->RandomRevival(), Position::Max);
    // Without a named position, recovering passes over the fallen, and Max stands for nobody. Only
    // RandomRevival raises Main2, and it does so to the full.
    Wound({100, 0, 100});
    EXPECT_EQ(_core->RecoverUnit(1000), Position::Max) << "nobody who stands needs any";
    _core->RecoverAllUnit(1000);
    EXPECT_EQ(At(Position::Main2).Hp, 0);
    EXPECT_EQ(_core->RandomRevival(), Position::Main2);
    EXPECT_EQ(Share(Position::Main2), 100);
}

TEST_F(Recovery, WhoeverHasFallenLeadsNobody)
{
    // When nobody stands, Main1 leads all the same, so there is a leader in any case.
    const std::pair<std::array<int64_t, 3>, Position> cases[] = {{{100, 100, 100}, Position::Main1},
        {{0, 100, 100}, Position::Main2}, {{0, 0, 1}, Position::Main3}, {{0, 0, 0}, Position::Main1}};
    for (const auto& [shares, first] : cases)
    {
        Wound(shares);
        EXPECT_EQ(FieldSpawning::FindLeader(*_crew), _crew->Units[first]);
    }
}

TEST_F(Recovery, FlasksRunOutAndTheRunRemembers)
{
    Wound({10, 100, 100});
    const auto held = [] { return Hub<PlayingQuest>()->DungeonExploring->PartySupportItems.front()->Current; };
    for (const int32_t left : {1, 0})
    {
        EXPECT_TRUE(_core->UseSupportItem(Position::Main1));
        EXPECT_EQ(held(), left);
    }
    const int64_t hp = At(Position::Main1).Hp;
    EXPECT_GT(hp, Most(Position::Main1) / 10);
    // With no flask left the call fails and must leave the hit points alone.
    EXPECT_FALSE(_core->UseSupportItem(Position::Main1));
    EXPECT_EQ(At(Position::Main1).Hp, hp);

    // Without a source for the crew the calls have to fail quietly, and the list of characters is
    // still present.
    _core->OnGetClientPartyData = {};
    EXPECT_FALSE(_core->UseSupportItem(Position::Main1));
    EXPECT_EQ(_core->RecoverUnit(1000), Position::Max);
    EXPECT_FALSE(_core->GetPartyCharaIds().IsAbsent());
}

} // namespace
