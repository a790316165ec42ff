/*
 * Checks the arithmetic of a blow, from bare attack and defence up to the points somebody loses.
 * Most tests go through ResolveAttack with a blow that can't miss, while others call a single
 * formula directly. Enemies come from three rows that replace the design data for one test, and
 * draws stay in the middle unless a test changes the share. Rates count in ten-thousandths, so
 * 10'000 is the whole.
 */
#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/attack/DamageChain.hpp"
#include "battle/rules/attack/HitResolution.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/enemy.hpp"
#include "records/master/skill.hpp"
#include "tests/battle/BattleTest.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

// Fixed values count in hundredths, and the digit mark in numbers such as 80'00 stands where the
// point would be.
FixedValueInt64 Hundredths(int64_t value) { return FixedValueInt64::OfHundredths(value); }

// Two who have nothing but attack, defence and an element.
class DamageTest : public BattleTest
{
protected:
    void SetUp() override
    {
        auto& master = MasterdataAccessor::Instance();
        // The master data is shared by the whole suite, so both tables are kept here and put back
        // in TearDown. Otherwise later tests would meet these rows.
        _enemies = master.Rows(RecordOf<MstEnemyRecord>::Info);
        // At level 1 these rows come to 100 attack, 40 defence and 1,000 points. Enemy 1 strikes,
        // enemy 2 is weak to its element, and enemy 3 is neutral and the only one with a guard
        // effect.
        Put<MstEnemyRecord>(master,
            {{.Id = 1, .MagicAttributionId = 2, .LvParamId = 1, .Atk = 10'000, .MaxHitPoint = 100'000},
                {.Id = 2, .MagicAttributionId = 1, .LvParamId = 1, .Def = 4'000, .MaxHitPoint = 100'000},
                {.Id = 3,
                    .MagicAttributionId = 4,
                    .LvParamId = 1,
                    .Def = 4'000,
                    .MaxHitPoint = 100'000,
                    .GuardEffect = 2'500}});
        _abilities = master.Rows(RecordOf<MstAbilityElementRecord>::Info);
    }
    void TearDown() override
    {
        MasterdataAccessor::Instance().Set(_enemies);
        MasterdataAccessor::Instance().Set(_abilities);
    }

    // Gives somebody an ability that always works.
    static void Give(EntityStatus& status, MstAbilityElementRecord row)
    {
        row.Id = 1;
        row.LotteryAction = 10'000;
        // The status gets only the id, so the row has to be in the table before it. The id is
        // always 1, so one status can't be given two different abilities this way.
        Put<MstAbilityElementRecord>(MasterdataAccessor::Instance(), {row});
        status.AddAbilityElementData(MakeRef<AbilityElementData>(AbilityElementData{.AbilityElementId = row.Id}));
    }

    static DamageData Blow(int64_t rate)
    {
        // The values are set on the blow itself, so no row of a skill is needed.
        DamageData data;
        data.SkillElementData.emplace().OverrideValue = {
            .Effect = MstSkillEffectEnum::Damage, .RateValue = rate, .LotteryAction = 10'000};
        return data;
    }

    // What a blow that can't miss has cost whoever it meets.
    static int64_t Strike(const Ref<EntityStatus>& attacker, int64_t rate, const Ref<EnemyEntityStatus>& target)
    {
        AttackData attack = BuildAttackData(attacker);
        attack.Input.DamageDataList = {Blow(rate)};
        attack.Input.AbsolutelyHit = true;
        ResolveAttack(*target, attack);
        // Counts from the full 1,000 points of the rows above, so the target must be at level 1
        // and unhurt. A second blow on the same target would report the sum of both.
        return 1'000 - target->Hp();
    }

private:
    std::shared_ptr<const MasterRows> _enemies, _abilities;
};

} // namespace

TEST_F(DamageTest, ComesOfAttackAndDefence)
{
    struct Case
    {
        int64_t Atk, Def, IgnoreDefRate;
        double Luck; // share of all draws
        int64_t Hundredths;
    };
    // Half of the defence is taken from the attack: 100 - 40 / 2 = 80. Luck then multiplies it, 80
    // × 0.9 = 72 and 80 × 1.09 = 87.20. Ignoring all defence leaves 100, and a negative share of
    // ignoring adds none. With 10 attack the result is 10 - 20 = -10, not yet cut at 0.
    for (const auto& [atk, def, ignore, luck, expected] : std::initializer_list<Case>{
             {100, 40, 0, 0.5, 80'00}, // a factor of 1
             {100, 40, 0, 0, 72'00}, // 0.9 is the least
             {100, 40, 0, 0.9999, 87'20}, // 1.09 the most
             {100, 40, 10'000, 0.5, 100'00}, // right through it
             {100, 40, -5'000, 0.5, 80'00}, // defence counts once at most
             {10, 40, 0, 0.5, -10'00}, // whoever asks makes 0 of it
         })
    {
        _dice.Share = luck;
        EXPECT_EQ(CalcBasicDamage(atk, def, ignore).Value, expected)
            << atk << " " << def << " " << ignore << " " << luck;
    }
}

TEST_F(DamageTest, GoesThroughEveryStep)
{
    BattleWorld world;
    const auto attacker = MakeEnemy(1), neutral = MakeEnemy(3), weak = MakeEnemy(2);
    const auto damageTo = [&](EntityStatus& target, int64_t rate)
    {
        DamageData data = Blow(rate);
        return CalcDamageData(target, attacker, data, 0, 0, 0, 0).second.Value;
    };
    // The rate comes after defence, 80 × 0.7 = 56, and weakness adds three tenths, 56 × 1.3 =
    // 72.80. Even a rate of 0 leaves one whole point.
    EXPECT_EQ(damageTo(*neutral, 10'000), 80'00);
    EXPECT_EQ(damageTo(*neutral, 7'000), 56'00);
    EXPECT_EQ(damageTo(*weak, 7'000), 72'80);
    EXPECT_EQ(damageTo(*neutral, 0), 1'00) << "a blow hurts";

    AttackData attack = BuildAttackData(attacker);
    attack.Input.DamageDataList = {Blow(7'000)};
    attack.Input.AbsolutelyHit = true;
    ResolveAttack(*weak, attack);
    EXPECT_EQ(weak->Hp(), 1'000 - 72) << "only whole points are lost";
    EXPECT_TRUE(attack.IsWeak());
}

TEST_F(DamageTest, WhateverProtectsOrExposesCounts)
{
    using enum MstAbilityEffectEnum;
    constexpr int64_t Water = 2;
    struct Case
    {
        const char* Name;
        MstAbilityElementRecord Ability; // of whoever is hit
        MstStatusAilmentEnum Ailment;
        int64_t Lost;
    };
    // The plain blow costs 80. Protection of 2'500 takes a quarter off and exposure adds one,
    // which makes 60 and 100. The guard that never fails halves it by its own rate, the other one
    // uses the row's guard effect of a quarter. A barrier must be higher than the blow: 81 stops
    // it, 80 doesn't. Break adds a fifth, 80 × 1.2 = 96.
    for (const auto& [name, ability, ailment, lost] : std::initializer_list<Case>{
             {"nothing", {}, {}, 80},
             {"an ability that protects", {.Effect = DefenseByCondition, .RateValue = 2'500}, {}, 60},
             {"one that exposes", {.Effect = DamagedByCondition, .RateValue = 2'500}, {}, 100},
             {"a guard that never fails", {.Effect = AutoGuard, .RateValue = 5'000}, {}, 40},
             {"a guard", {.Effect = GuardRateUp, .AddValue = 10'000}, {}, 60},
             {"a barrier", {.Effect = BarrierAttribution, .AttributionSetKeyId = Water, .AddValue = 81}, {}, 0},
             {"one that is too low", {.Effect = BarrierAttribution, .AttributionSetKeyId = Water, .AddValue = 80}, {},
                 80},
             {"broken", {}, MstStatusAilmentEnum::Break, 96},
         })
    {
        BattleWorld world;
        const auto attacker = MakeEnemy(1), target = MakeEnemy(3);
        Give(*target, ability);
        if (ailment != MstStatusAilmentEnum{})
            target->AddStatusAilmentData({.StatusAilment = ailment, .Turn = 2});
        EXPECT_EQ(Strike(attacker, 10'000, target), lost) << name;
    }
}

TEST_F(DamageTest, AChainMakesBlowsStronger)
{
    BattleWorld world;
    const auto tarry = MakePlayer(Tarry);
    const auto lossAfter = [&](int32_t chain)
    {
        // Both calls set the count themselves and strike a fresh enemy, so it doesn't matter which
        // argument of the comparison is worked out first.
        world.SetChainCount(chain);
        return Strike(tarry, 100'000, MakeEnemy(3));
    };
    EXPECT_GT(lossAfter(50), lossAfter(0));
}

TEST_F(DamageTest, SalvageStrikesHarderInItsOwnTown)
{
    constexpr int64_t KilnHatchet = 6001, Farlamp = 1000, Sevenkilns = 1001;
    BattleWorld world;
    const auto unit = Member(Gorm, 1);
    // The weapon has to be on the unit before the status is made of it, so MakePlayer doesn't fit
    // here.
    unit->Weapon = MakeRef<WeaponData>(WeaponData{.WeaponId = KilnHatchet, .LimitBreakCnt = 5});
    const auto gorm = MakeRef<PlayerEntityStatus>(MstPartyUnitPositionEnum::Main1, unit);
    gorm->Reset();
    const auto lossIn = [&](int64_t town)
    {
        world.Setting->WeaponPlaceBonusSetId = town;
        return Strike(gorm, 10'000, MakeEnemy(3));
    };
    EXPECT_GT(lossIn(Sevenkilns), lossIn(Farlamp));
}

TEST_F(DamageTest, WhoeverLosesHalfIsAQuarterNearerToTheSecondWind)
{
    const int32_t most = BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::MaxOverDrive);
    // Losing 500 of 1,000 fills a quarter of the gauge, half the share that was lost. A negative
    // loss, which is healing, fills nothing.
    EXPECT_EQ(GetOverDriveDamaged(500, 1'000), most / 4);
    EXPECT_EQ(GetOverDriveDamaged(-500, 1'000), 0);
}

TEST_F(DamageTest, ResistanceKeepsAnAilmentAway)
{
    constexpr auto Slow = MstStatusAilmentEnum::Slow;
    const auto attacker = MakeEnemy(1);
    // The ailment's own draw and the hit are both certain, so resistance alone decides: 0 lets it
    // through and 10'000 stops it.
    for (const int64_t resistance : {0, 10'000})
    {
        const auto target = MakeEnemy(3);
        Give(*target,
            {.Effect = MstAbilityEffectEnum::DefenseByStatusAilment, .StatusAilment = Slow, .RateValue = resistance});
        DamageData data{.Turn = 2};
        data.SkillElementData.emplace().OverrideValue = {
            .Effect = MstSkillEffectEnum::StatusChange, .StatusAilment = Slow, .LotteryAction = 10'000};
        AttackData attack = BuildAttackData(attacker);
        attack.Input.DamageDataList = {data};
        attack.Input.AbsolutelyHit = true;
        ResolveAttack(*target, attack);
        EXPECT_EQ(target->IsStatusAilment(Slow), resistance == 0);
    }
}

TEST_F(DamageTest, TheElementOfAWeaponCounts)
{
    const auto target = MakeEnemy(2);
    // The weapon's element is picked from the target's own, so the test holds whichever element
    // the row has.
    const auto rateOf = [&](MstAttributionEnum weapon) { return GetResistRate(target.get(), {}, weapon, {}); };
    EXPECT_GT(rateOf(GetWeakAttribution(target->GetAttribution())), 10'000);
    EXPECT_EQ(rateOf(target->GetAttribution()), 10'000);
    EXPECT_LT(rateOf(GetResistAttribution(target->GetAttribution())), 10'000);
}

TEST_F(DamageTest, RatesDontOverflow)
{
    EXPECT_EQ(CalcRate(Hundredths(123'45), 10'000).Value, 123'45);
    // 1.01 × 1.5 is 1.515, and what is below a hundredth is cut off. In the next line the plain
    // product would be 1.8 × 10^20, beyond the 9.2 × 10^18 that 64 bits hold, so the result must
    // stop at DamageMax.
    EXPECT_EQ(CalcRate(Hundredths(101), 15'000).Value, 151);
    EXPECT_EQ(CalcRate(Hundredths(9'000'000'000'000'000), 20'000), FixedValueInt64(DamageMax));
}

TEST_F(DamageTest, NobodyIsLeftBehindForever)
{
    struct Case
    {
        int64_t Agility, Slowest, Fastest, Speed;
    };
    // Agilities from 50 to 80 stay as they are. From 20 to 60 the slowest gets 40 and the fastest
    // 100, so a lead of three times shrinks to two and a half.
    for (const auto& [agility, slowest, fastest, speed] : std::initializer_list<Case>{
             {60, 50, 80, 60}, // all near each other
             {20, 20, 60, 40}, {60, 20, 60, 100}, {60, 30, 60, 93},
             {0, 0, 0, 70}, // nobody moves: nobody divides by them
         })
        EXPECT_EQ(GetSpeed(agility, slowest, fastest), speed) << agility << " of " << slowest << " to " << fastest;
}
