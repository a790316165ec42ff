/*
 * Checks the rules that a fighter's status keeps: ailments, timed effects, barrier points,
 * abilities with their triggers and costs, and the points stored for a party member. Most tests
 * change one enemy directly and use a second one as sender or opponent, without playing out a
 * battle. Turns pass when a test calls the update methods: ailments are updated once for the start
 * and once for the end of a turn, effects once for a whole turn. Tests that need an ability of
 * their own add rows to the master table first and then refer to them by id.
 */
#include "battle/rules/attack/GiveStatusEffects.hpp"
#include "battle/rules/status/AbilityElements.hpp"
#include "records/master/ability.hpp"
#include "tests/battle/BattleTest.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

using enum MstStatusAilmentEnum;

class StatusTest : public BattleTest
{
protected:
    StatusTest() { _dice.Share = 0.9; }

    // Writes the active ailments as name and turns left, with a blank between them, so one
    // comparison covers kind, number and turns. Nothing held gives an empty string.
    std::string Ailments() const
    {
        std::string names;
        for (const auto& held : _crab->ActiveStatusAilmentDatas())
            names += std::string(names.empty() ? "" : " ") + std::string(NameOf(held.StatusAilment))
                + std::to_string(held.Turn);
        return names;
    }

    BattleWorld _world;
    const Ref<EnemyEntityStatus> _crab = MakeEnemy(Crab), _gull = MakeEnemy(Gull);
};

} // namespace

TEST_F(StatusTest, AilmentsKeepEachOtherOut)
{
    struct Case
    {
        std::vector<MstStatusAilmentEnum> Added;
        const char* Held;
    };
    // The order of adding matters for some pairs. Berserker wins over Attention whichever comes
    // first, but Freeze keeps a later Down out while a Down that is already there lets Freeze join
    // it. The same ailment given twice is held twice, not merged or lengthened.
    for (const auto& [added, held] : std::initializer_list<Case>{
             {{Berserker, Attention}, "Berserker2"},
             {{Attention, Berserker}, "Berserker2"},
             {{Freeze, Down}, "Freeze2"},
             {{Down, Freeze}, "Down2 Freeze2"},
             {{Poison, Poison}, "Poison2 Poison2"},
         })
    {
        _crab->ResetStatusAilmentData();
        for (const auto ailment : added)
            _crab->AddStatusAilmentData({.StatusAilment = ailment, .Turn = 2, .Sender = _gull.get()});
        std::string sorted = Ailments();
        if (sorted == "Freeze2 Down2")
            sorted = "Down2 Freeze2"; // their order is one of looks
        EXPECT_EQ(sorted, held);
    }
}

TEST_F(StatusTest, AilmentsWearOff)
{
    struct Case
    {
        MstStatusAilmentEnum Ailment;
        int32_t Turn;
        const char *AfterStart, *AfterEnd;
    };
    // Down and Break go at the start, whatever their turns. Poison is counted down at the end and
    // goes when the count reaches nought: 2 becomes 1 and stays, 1 is removed, and -1 moves on to
    // -2 without ever meeting nought.
    for (const auto& [ailment, turn, afterStart, afterEnd] : std::initializer_list<Case>{
             {Down, 3, "", ""}, // gets up at once
             {Break, 1, "", ""}, {Poison, 1, "Poison1", ""}, {Poison, 2, "Poison2", "Poison1"},
             {Poison, -1, "Poison-1", "Poison-2"}, // never
         })
    {
        _crab->ResetStatusAilmentData();
        _crab->AddStatusAilmentData({.StatusAilment = ailment, .Turn = turn});
        // True is the start of the turn and false its end; the two calls in this order make one
        // full turn.
        _crab->UpdateStatusAilmentData(true);
        EXPECT_EQ(Ailments(), afterStart) << NameOf(ailment);
        _crab->UpdateStatusAilmentData(false);
        EXPECT_EQ(Ailments(), afterEnd) << NameOf(ailment);
    }
    _crab->ResetStatusAilmentData();
    // Two entries of Break are held here, and a single start has to clear both.
    for (int i = 0; i < 2; ++i) // capsized again, after a heal
        _crab->AddStatusAilmentData({.StatusAilment = Break, .Turn = 1});
    _crab->UpdateStatusAilmentData(true);
    EXPECT_EQ(Ailments(), "");
    // Nine turns are far from used up, so it is the fall of the sender that ends this. Attention
    // given without a living sender would not count.
    _crab->AddStatusAilmentData({.StatusAilment = Attention, .Turn = 9, .Sender = _gull.get()});
    _gull->SetCurrentHp(0);
    EXPECT_FALSE(_crab->IsStatusAilment(Attention)) << "whoever had it has fallen";
}

TEST_F(StatusTest, EffectsOfOneKindAddUp)
{
    // Both values are taken before an effect is given, as the base for the comparisons below.
    const int64_t attack = _crab->GetAtk(), hitPoints = _crab->Get(MstCharaStatusTypeEnum::MaxHitPoint);
    const auto give = [&](MstCharaStatusTypeEnum type, int64_t percent, int64_t turn)
    { _crab->AddStatusEffectData({.StatusType = type, .RateValue = percent, .Turn = turn}); };
    // Percentages of one kind are summed before they are applied: 20 and -20 make 0 and leave the
    // attack as it was. Applied one after the other they would give 1.2 * 0.8 = 0.96 of it. The
    // two still exist separately, which is why one buff is counted.
    give(MstCharaStatusTypeEnum::Attack, 20, 1);
    give(MstCharaStatusTypeEnum::Attack, -20, 2);
    EXPECT_EQ(_crab->GetAtk(), attack);
    EXPECT_EQ(_crab->GetBuffNum(), 1);
    // One turn ends the buff, which had 1, while the debuff still has 1 of its 2 left, so the
    // attack falls to 80 per cent.
    _crab->UpdateStatusEffectData();
    EXPECT_EQ(_crab->GetAtk(), attack * 80 / 100);
    // The debuff is taken off before its time, and the attack must come back exactly.
    _crab->RemoveStatusEffectData(MstBattleCharaStatusTypeEnum::Debuff, -1);
    EXPECT_EQ(_crab->GetAtk(), attack);

    // When the maximum changes, the current points keep their share of it. Half of the old maximum
    // becomes half of 1.5 times as much, that is 0.75 of the old one, and goes back to 0.5 when
    // the effect ends. The margin of 8 allows for rounding.
    _crab->SetCurrentHp(hitPoints / 2);
    give(MstCharaStatusTypeEnum::MaxHitPoint, 50, 1);
    EXPECT_NEAR(double(_crab->Hp()), double(hitPoints) * 0.75, 8) << "half of them, as before";
    _crab->UpdateStatusEffectData();
    EXPECT_NEAR(double(_crab->Hp()), double(hitPoints) * 0.5, 8);
}

TEST_F(StatusTest, DebuffsLeaveWhatIsLeast)
{
    // More than the whole is taken away in both cases. The hit points stop at 1, so such a debuff
    // cannot kill, whereas the room for a barrier stops at 0 and the 100 points added next find no
    // place.
    _crab->AddStatusEffectData({.StatusType = MstCharaStatusTypeEnum::MaxHitPoint, .RateValue = -105, .Turn = 3});
    EXPECT_EQ(_crab->Hp(), 1);
    _crab->AddStatusEffectData({.StatusType = MstCharaStatusTypeEnum::BarrierMaxRate, .RateValue = -120, .Turn = 3});
    _crab->AddBarrierPoint(100);
    EXPECT_EQ(_crab->GetBarrierPoint(), 0);
}

TEST_F(StatusTest, OnlyWholePointsOfAShellCount)
{
    // The share is added to the fixed 7 before the sum is cut to whole points: a little over 7
    // gives 7, a little under 7 gives 6. Cutting the share by itself would give 7 both times.
    for (const auto& [rate, points] : {std::pair(15, 7), std::pair(-15, 6)}) // less than a point each way
    {
        // Points add up, so the second rate needs an empty barrier to start from.
        _crab->ResetBarrierPoint();
        _crab->AddBarrierShare(rate, 7);
        EXPECT_EQ(_crab->GetBarrierPoint(), points) << rate;
    }
}

TEST_F(StatusTest, NoAbilitySetsItselfOff)
{
    using enum MstAbilityTriggerEnum;
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    const auto table = master.Get<MstAbilityElementRecord>();
    // The rows already there are copied, so the table put back holds them as well as the new ones.
    std::vector<MstAbilityElementRecord> rows(table.begin(), table.end());
    const auto add = [&](int64_t id, MstAbilityTriggerEnum trigger, MstAbilityEffectEnum effect)
    {
        // Each new row has an effect that is also its own trigger: healing on being healed, and a
        // barrier on getting a barrier. Without a guard in the status they would set themselves
        // off endlessly.
        rows.push_back({.Id = id, .Effect = effect, .AbilityTrigger = trigger, .AddValue = 7, .LotteryAction = 10'000});
        rows.back().TargetParam = MstCharaStatusTypeEnum::HitPoint;
        rows.back().Target = MstAbilityTargetEnum::Self;
        _crab->AddAbilityElementData(MakeRef<AbilityElementData>(AbilityElementData{.AbilityElementId = id}));
    };
    add(1, HealHp, MstAbilityEffectEnum::Recovery);
    add(2, Barrier, MstAbilityEffectEnum::AddBarrier);
    Put<MstAbilityElementRecord>(master, rows);
    _crab->SetCurrentHp(100);
    // Negative damage heals. The 1 point sets off the ability once for 7 more: 100 + 1 + 7 = 108.
    // The barrier below goes the same way, 1 + 7 = 8.
    _crab->AddDamage(-1);
    EXPECT_EQ(_crab->Hp(), 108);
    _crab->AddBarrierPoint(1);
    EXPECT_EQ(_crab->GetBarrierPoint(), 8);

    // Throws out of the middle of a heal, to see that the mark for an ability at work is taken
    // back even then. The callback is kept in a variable because the same one has to be removed
    // again.
    const Callback<void(const FlyTextData&)> fail{Always, [](const FlyTextData&) { throw std::runtime_error("torn"); }};
    _crab->OnText.Add(fail);
    EXPECT_THROW(_crab->AddDamage(-1), std::runtime_error);
    _crab->OnText.Remove(fail);
    // The heal that was broken off may have changed the points, so they are set anew before the
    // sum is checked again.
    _crab->SetCurrentHp(100);
    _crab->AddDamage(-1);
    EXPECT_EQ(_crab->Hp(), 108); // what has failed once isn't at work for ever
}

TEST_F(StatusTest, APercentageOfTheHitPointsIsNeededButNotTaken)
{
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    const auto table = master.Get<MstAbilityElementRecord>();
    std::vector<MstAbilityElementRecord> rows(table.begin(), table.end());
    auto& row = rows.emplace_back();
    row.Id = 3;
    row.LotteryAction = 10'000;
    row.CostType = MstAbilityCostTypeEnum::HpRate;
    row.Cost = 50;
    Put<MstAbilityElementRecord>(master, rows);
    AbilityElementData element{.AbilityElementId = row.Id};
    // Rounded up, so that it is at least 50 per cent for odd numbers too: of 101 points 51 are
    // enough and 50 are not. One point less therefore fails in each case.
    const int64_t half = (_crab->Hp() + 1) / 2;
    _crab->SetCurrentHp(half);
    EXPECT_TRUE(IsValid(element, _crab, nullptr, true));
    // Using the ability leaves the points alone; this cost is a condition and not a price.
    Use(element, _crab);
    EXPECT_EQ(_crab->Hp(), half);
    _crab->SetCurrentHp(half - 1);
    EXPECT_FALSE(IsValid(element, _crab, nullptr, true));
}

TEST_F(StatusTest, WhatGearAsksForIsNeeded)
{
    constexpr int64_t PotLid = 700041, DoorWedge = 700052, PlumbBob = 700062, StormPane = 210011;
    using enum MstEventTypeEnum;
    // The cases come in pairs that differ in one thing, one accepted and one refused: Beats, share
    // of hit points, style or event. Just the first one pays, going from 2 Beats to 1; the others
    // meet a condition and keep what they have.
    const struct
    {
        std::string Name;
        int64_t Element, StyleId;
        int32_t Beats, PerCentOfHp;
        MstEventTypeEnum Event;
        bool IsValid;
        int32_t BeatsAfter;
    } cases[] = {
        {"a Beat for a blow", PotLid, Tarry, 2, 100, Normal, true, 1},
        {"no Beat, no lid", PotLid, Tarry, 0, 100, Normal, false, 0},
        {"strong enough to stand in the door", DoorWedge, Gorm, 2, 60, Normal, true, 2},
        {"too weak to stand there", DoorWedge, Gorm, 2, 59, Normal, false, 2},
        {"the right coat", PlumbBob, Isaura, 2, 100, Normal, true, 2},
        {"another coat", PlumbBob, Tarry, 2, 100, Normal, false, 2},
        {"in a storm", StormPane, Tarry, 2, 100, WallDefense, true, 2},
        {"in good weather", StormPane, Tarry, 2, 100, Normal, false, 2},
    };
    for (const auto& c : cases)
    {
        _world.Setting->EventType = c.Event;
        const auto member = MakePlayer(c.StyleId, 10);
        member->AddBp(c.Beats, EntityStatus::BpState::Ability);
        // Rounded up, so that the share is not missed by a fraction. With 101 points, 60 per cent
        // gives 61, which is enough, while cutting would give 60 and fall short. 59 per cent gives
        // 60, still below the limit.
        member->SetCurrentHp((member->Hp() * c.PerCentOfHp + 99) / 100);
        AbilityElementData element{.AbilityElementId = c.Element};
        const bool isValid = IsValid(element, member, _crab, true);
        EXPECT_EQ(isValid, c.IsValid) << c.Name;
        // The cost is paid here and not by the check before it, so a refused ability must leave
        // the Beats untouched.
        if (isValid)
            Use(element, member);
        EXPECT_EQ(member->CurrentBp(), c.BeatsAfter) << c.Name;
    }
}

TEST_F(StatusTest, ADebuffTakesWhatABuffGives)
{
    SkillElementData element;
    // The values are given as positive numbers, and it is the Debuff effect that turns them: 2'000
    // becomes -2'000 and 50 becomes -50. The rank follows the sign as well.
    element.OverrideValue = {.Effect = MstSkillEffectEnum::Debuff,
        .TargetParam = MstCharaStatusTypeEnum::Attack,
        .RateValue = 2'000,
        .AddValue = 50,
        .TurnNum = 3};
    AddStatusEffectBySkillElement(*_crab, _gull, element);
    // The list was empty before, so the first entry is the one just added.
    const StatusEffectData effect = _crab->GetStatusEffectDatas().front();
    EXPECT_EQ(effect.RateValue.Value, -2'000);
    EXPECT_EQ(effect.AddValue, FixedValueInt64(-50));
    EXPECT_EQ(effect.GetRank(), -1);
    EXPECT_EQ(GetStatusEffectSprite(effect, false), "100_Attack");
}

TEST_F(StatusTest, AMembersPointsStayWithIt)
{
    _world.Setting->InvalidRandomTurn = true;
    const auto tarry = MakePlayer(Tarry, 10);
    EXPECT_GT(tarry->Hp(), 100);
    tarry->UpdateBp();
    EXPECT_GT(tarry->CurrentBp(), 0);
    // Five points more than it has: the loss stops at nought. The result is read from the party
    // unit's data, because the status has to write its points through to it.
    tarry->AddDamage(tarry->Hp() + 5);
    EXPECT_EQ(tarry->PartyUnitData()->Status->Hp, 0);
    tarry->AddDamage(-100);
    EXPECT_EQ(tarry->Hp(), 0) << "the fallen aren't healed";
    EXPECT_TRUE(IsNullOrDead(tarry));

    _world.Add(tarry);
    // A second status object over the same party unit data. The world must see that it is the same
    // member and not count two.
    const auto again = MakeRef<PlayerEntityStatus>(MstPartyUnitPositionEnum::Main1, tarry->PartyUnitData());
    _world.Add(again);
    EXPECT_EQ(_world.Players().size(), 1u) << "whoever comes back counts once";
}
