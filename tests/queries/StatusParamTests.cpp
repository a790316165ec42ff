/*
 * Checks how the status values of a unit are summed up, how they turn into a single might number,
 * and which mark a resistance gets. UpdateParameter takes a unit and the master tables and fills
 * the StatusParam, whose getters are then read. It can be run again on the same object, and the
 * second run's values replace the first's. CalcMight works on a plain set of values and, if given,
 * a setting that describes the battle.
 */
#include "data/queries/battle/StatusParam.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

constexpr auto Buff = MstAbilityEffectEnum::Buff;

// Rates are in ten-thousandths, so 1000 means 10 %. The trigger, the flat AddValue and the weapon
// category keep their defaults, so elements that need one of them are built or completed by hand.
MstAbilityElementRecord Element(int64_t id, MstAbilityEffectEnum effect, MstCharaStatusTypeEnum status, int64_t rate)
{
    return {.Id = id, .Effect = effect, .TargetParam = status, .RateValue = rate};
}

} // namespace

TEST(StatusParam, AddsUpGearAndAbilities)
{
    using enum MstCharaStatusTypeEnum;
    MasterdataAccessor master;
    Put<MstPlayerStyleRecord>(master, {{.Id = 1, .WeaponCategoryId = 3, .GrowthId = 1, .StatusParamId = 1}});
    Put<MstPlayerStyleGrowthRecord>(master, {{.Id = 1, .Lv = 1, .MaxHitPoint = 1000, .Strength = 100, .Vitality = 50}});
    // Accuracy and battle points come from this row and not from the growth curve, so the style
    // needs both GrowthId and StatusParamId to be linked.
    Put<MstPlayerStatusParamRecord>(master, {{.Id = 1, .Accuracy = 30, .MaxBattlePoint = 5, .BattlePoint = 3}});
    Put<MstBattleSystemTypeParamRecord>(
        master, {{.SystemType = MstBattleSystemTypeEnum::BarrierMaxRate, .Param = 10'000}});
    Put<MstWeaponCategoryRecord>(master, {{.Id = 3, .DefaultWeaponId = 7}, {.Id = 4}});
    Put<MstWeaponRecord>(master, {{.Id = 7, .CategoryId = 3, .Watk = 200}});
    Put<MstAccessoryRecord>(master, {{.Id = 5, .Atk = 40, .Def = 8}});
    MstAbilityElementRecord mastery = Element(20, MstAbilityEffectEnum::WeaponMastery, None, 1500), other = mastery;
    mastery.WeaponCategoryId = 3;
    other.Id = 21;
    // A mastery counts if its category is that of the weapon in hand. The weapon is of category 3,
    // so this one must add nothing; with it the weapon would give 60 more instead of 30.
    other.WeaponCategoryId = 4;
    MstAbilityElementRecord inBattle = Element(22, Buff, Strength, 5000);
    // An element that waits for the start of battle is left out of these values. Counted, its 50 %
    // would lift strength from 120 to 170.
    inBattle.AbilityTrigger = MstAbilityTriggerEnum::StartBattle;
    Put<MstAbilityElementRecord>(master,
        {Element(10, Buff, Strength, 1000), Element(11, MstAbilityEffectEnum::BuffAndAccuracyDown02, Strength, 1000),
            Element(12, Buff, BarrierMaxRate, 1000), Element(13, Buff, BarrierMaxRate, 1000),
            Element(14, Buff, Attack, 1000), {.Id = 15, .Effect = Buff, .TargetParam = MaxBattlePoint, .AddValue = 1},
            mastery, other, inBattle});

    StatusUnit unit{.Chara = MakeRef<CharaData>(CharaData{.Lv = 1}),
        .Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = 1}),
        .Accessory = MakeRef<AccessoryData>(AccessoryData{.AccessoryId = 5})};
    StatusParam status;
    // The unit has no weapon yet, so the default weapon of the style's category is filled in. Its
    // 200 is part of the attack expected below.
    status.UpdateParameter(unit, master);
    EXPECT_EQ(status.Unit().Weapon->WeaponId, 7); // the default one
    EXPECT_EQ(status.GetParam(Attack), 100 + 200 + 40);
    EXPECT_EQ(status.GetParam(Defense), 50 + 8);

    unit.Weapon = MakeRef<WeaponData>(
        WeaponData{.WeaponId = 7, .ElementIds = {10, 11, 12, 13, 14, 15, 20, 21, 22}, .MagicStoneIds = {}});
    // The last argument holds flat additions: 500 on top of the 1000 hit points of the growth row,
    // and 6 on attack.
    status.UpdateParameter(unit, master, nullptr, {.MaxHp = 500, .Attack = 6});
    EXPECT_EQ(status.GetParam(MaxHitPoint), 1500);
    // Two buffs of 10 % each add 10 to the base of 100. Compounded they would give 121.
    EXPECT_EQ(status.GetParam(Strength), 120); // both of the same base
    // Here the buffs do compound: 10'000 becomes 11'000, and 10 % of that makes 12'100.
    EXPECT_EQ(status.GetParam(BarrierMaxRate), 12'100); // the second one builds on the first
    // Element 11 raises strength and also takes 20 from the accuracy of 30.
    EXPECT_EQ(status.Accuracy(), 10);
    // Accuracy has a getter of its own; asked for it, the general one answers 0.
    EXPECT_EQ(status.GetParam(Accuracy), 0);
    EXPECT_EQ(status.GetParam(MaxBattlePoint), 6);
    // Raising the maximum by 1 raises the starting points too, from 3 to 4.
    EXPECT_EQ(status.BattlePoint(), 4);
    const int64_t base = 120 + 200 + 30 + 40; // mastery adds 15 % of the weapon
    // The attack buff works on the whole sum, strength and gear together: 390 + 39 + 6 = 435.
    EXPECT_EQ(status.GetParam(Attack), base + base / 10 + 6);
}

TEST(StatusParam, AttackComesFromStrengthAndGearAlone)
{
    using enum MstCharaStatusTypeEnum;
    MasterdataAccessor master;
    Put<MstPlayerStyleRecord>(master, {{.Id = 1, .GrowthId = 1}});
    Put<MstPlayerStyleGrowthRecord>(master, {{.Id = 1, .Lv = 1, .Strength = 100}});
    Put<MstSpiritRecord>(master, {{.Id = 2, .BlessingId = 3}});
    Put<MstSpiritBlessingRecord>(master, {{.Id = 3, .StatusUpId = 4}});
    Put<MstSpiritStatusUpRecord>(master,
        {{.Id = 4, .TargetParam = Attack, .PointLvValueId = 5},
            {.Id = 4, .TargetParam = Strength, .PointLvValueId = 5}});
    // Level 1 has to lie before the last point to yield its 7, hence the second point at level 9.
    Put<MstSpiritPointLvValueRecord>(master, {{.Id = 5, .PointLv = 1, .PointLvValue = 7}, {.Id = 5, .PointLv = 9}});
    StatusParam status;
    status.UpdateParameter({.Chara = MakeRef<CharaData>(CharaData{.Lv = 1}),
                               .Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = 1}),
                               .BlessingSpirit = MakeRef<SpiritData>(SpiritData{.SpiritId = 2, .Lv = 1})},
        master);
    // The blessing's 7 on strength reaches attack by way of strength, while its 7 on attack itself
    // is dropped; counted as well, it would make 114.
    EXPECT_EQ(status.GetParam(Attack), 107) << "whatever the spirit adds to it";
}

TEST(Might, CountsWhatABattleIsDecidedBy)
{
    MasterdataAccessor master;
    Put<MstBattleLvDamageRecord>(master,
        {{.Id = 1, .LvDiffStart = 0, .LvDiffEnd = 2, .GiveRate = 10'000, .SufferRate = 10'000},
            {.Id = 2, .LvDiffStart = 3, .LvDiffEnd = 99, .GiveRate = 15'000, .SufferRate = 5000}});
    Put<MstBattleSystemTypeParamRecord>(master,
        {{.SystemType = MstBattleSystemTypeEnum::DamageToWeakAttribution, .Param = 3000},
            {.SystemType = MstBattleSystemTypeEnum::DamageToResistAttribution, .Param = -2000}});
    constexpr int64_t Farlamp = 8;
    Put<MstWeaponRecord>(master, {{.Id = 7, .PlaceBonusId = 6, .RarityId = 4}});
    Put<MstWeaponLimitBreakBonusRecord>(master, {{.Id = 1, .RarityId = 4, .Step = 1, .Rate = 120}});
    Put<MstWeaponPlaceBonusSetRecord>(master, {{.Id = Farlamp, .BonusId = 6}});
    // The values below hold just a pointer to this weapon, so it must outlive them. One limit
    // break selects the bonus row of step 1.
    const WeaponData ofFarlamp{.WeaponId = 7, .LimitBreakCnt = 1};
    MightValues values{.MaxHp = 1000,
        .Defense = 200,
        .Agility = 100,
        .Accuracy = 50,
        .Evasion = 50,
        .Move = 100,
        .OverDrivePower = 100,
        .Attack = 300,
        .BattlePoint = 3,
        .CriticalDamage = 15'000,
        .Critical = 500,
        .Level = 10,
        .MagicAttribution = MstAttributionEnum::Fire,
        .WeaponAttribution = MstAttributionEnum::Slash,
        .Weapon = &ofFarlamp};
    // This comes to 2707.5, which a double holds exactly, so the results can be compared with
    // EXPECT_EQ.
    const double withoutSkills = 1000 + 300 + 300 + 100 + 1000 + 7.5;
    EXPECT_EQ(CalcMight(values, master), withoutSkills + 900);

    struct Case
    {
        MightSetting Setting;
        double Might;
    };
    // The weak rate of +3000 turns 900 into 1170 and the resist rate of -2000 into 720. With two
    // attributions the rates are added before they apply: +1000 gives 990, where multiplying them
    // would give 936. Five levels above, the given rate makes 1350 of 900, and the halved suffered
    // rate brings another 300. A setting without a level gets no such correction. The place bonus
    // of 120 gives 1080 if the place's set holds the weapon's bonus id.
    for (const auto& [setting, might] : {
             Case{{.RecommendedAttribution1 = MstAttributionEnum::Fire}, withoutSkills + 1170},
             Case{{.RecommendedAttribution1 = MstAttributionEnum::Earth}, withoutSkills + 720}, // its opposite
             Case{{.RecommendedAttribution1 = MstAttributionEnum::Wind,
                      .RecommendedAttribution2 = {MstAttributionEnum::Slash}},
                 withoutSkills + 990},
             Case{{.Level = 10}, withoutSkills + 900},
             Case{{.Level = 5}, withoutSkills + 300 + 1350}, // five levels above
             Case{{.WeaponPlaceBonusSetId = Farlamp}, withoutSkills + 1080},
             Case{{.WeaponPlaceBonusSetId = Farlamp + 1}, withoutSkills + 900},
         })
        EXPECT_EQ(CalcMight(values, master, &setting), might);
}

TEST(Resistance, HasAMark)
{
    // The values sit on both sides of the borders: 10'000 and -5000 still belong to the milder
    // mark, and 0 has one to itself.
    for (const auto& [rate, mark] :
        {std::pair{10'001, "◎"}, {10'000, "〇"}, {1, "〇"}, {0, "-"}, {-5000, "△"}, {-5001, "×"}})
        EXPECT_EQ(GetResistText(rate), mark) << rate;
}
