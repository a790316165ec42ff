/*
 * Checks what weapons and spirits are worth and where they are worn. A test fills its own
 * MasterdataAccessor with just the rows that a query follows from id to id, then asks about small
 * records built on the spot. Where the answer also depends on the player, a FakePlayer supplies
 * the data and its Context joins it to the master rows and the time. A weapon's might is
 * remembered between calls, so the test that asks for it has to clear it before each new case.
 */
#include "data/queries/battle/Might.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponAbilityBoxRecordExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"
#include "records/user/item.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

TEST(Weapon, AttackGrowsWithGradeUpgradesAndCrown)
{
    MasterdataAccessor master;
    Put<MstWeaponRecord>(master, {{.Id = 1, .GrowthId = 3, .GradeBonusId = 2, .Watk = 100, .RarityId = 4}});
    Put<MstWeaponGradeBonusRecord>(master, {{.Id = 2, .Grade = 5, .BonusValue = 20}});
    // Rates are in ten-thousandths. The row for 20 upgrades serves GetMaxAttack: 120 * 2 = 240,
    // though plain itself has only 7.
    Put<MstWeaponGrowthRecord>(
        master, {{.Id = 3, .UpgradeCnt = 7, .BonusRate = 15'000}, {.Id = 3, .UpgradeCnt = 20, .BonusRate = 20'000}});
    // These count hundredths of a percent that are added, so 500 makes 1.05.
    Put<MstWeaponCrownRecord>(master,
        {{.Id = 1, .DisplayName = {"Old "}, .BonusRate = 500}, {.Id = 2, .DisplayName = {"Odd "}, .BonusRate = 555}});
    // Two limit breaks let crowned reach level 10 + 2 * 2 = 14.
    Put<MstWeaponRarityRecord>(master, {{.Id = 4, .InitUpgradeCnt = 10, .LimitBreakAddUpgradeCnt = 2}});
    const WeaponData plain{.WeaponId = 1, .UpgradeCnt = 7, .Grade = 5};
    const WeaponData crowned{.WeaponId = 1, .CrownId = 1, .UpgradeCnt = 7, .LimitBreakCnt = 2, .Grade = 5};
    // No growth row fits the missing upgrades of odd. That has to leave its 120 as it is, not turn
    // it into 0. A weapon without a master row is worth 0.
    const WeaponData odd{.WeaponId = 1, .CrownId = 2, .Grade = 5}, unknown{.WeaponId = 9};
    EXPECT_EQ(GetAttack(&plain, master), 180);
    EXPECT_EQ(GetAttack(&crowned, master), 189);
    EXPECT_EQ(GetAttack(&odd, master), 126); // 1.05, not 1.0555
    EXPECT_EQ(GetAttack(&unknown, master), 0);
    EXPECT_EQ(GetMaxAttack(&plain, master), 240);
    EXPECT_EQ(GetCurrentMaxLevel(&crowned, master), 14);
    EXPECT_EQ(GetMaxLimitBreakLevel(&crowned, master), 20);
    // The weapon row has no name, so what remains is the crown's name, with the blank it brings
    // along, and the upgrades.
    EXPECT_EQ(GetWeaponName(&crowned, master, true, true), "Old +7");
}

// The ids on bare are never filled in, and each query must cope with that by answering empty,
// false or 0.
TEST(Weapon, WithoutListsHasNoElements)
{
    MasterdataAccessor master;
    Put<MstWeaponRecord>(master, {{.Id = 1, .Watk = 100}});
    Put<MstAbilityElementRecord>(master,
        {{.Id = 5,
            .Effect = MstAbilityEffectEnum::Buff,
            .TargetParam = MstCharaStatusTypeEnum::Strength,
            .AddValue = 30}});
    // 0 is a slot without a stone and 99 has no element row. Both are skipped, so only 5 adds its
    // 30 strength to the 100.
    const WeaponData bare{.WeaponId = 1}, stones{.WeaponId = 1, .MagicStoneIds = {0, 5, 99}};
    EXPECT_TRUE(GetAllElementIds(&bare).empty());
    EXPECT_EQ(GetEquipAttack(&bare, master), 100);
    EXPECT_FALSE(HaveMagicStone(&bare));
    EXPECT_EQ(GetMagicStoneId(&bare, 0), 0);
    EXPECT_EQ(Ids(GetAllAbilityElementRecords(&stones, master)), List<int64_t>{5});
    EXPECT_EQ(GetEquipAttack(&stones, master), 130);
    EXPECT_TRUE(HaveMagicStone(&stones));
    // An index outside the list answers like an empty slot.
    EXPECT_EQ(GetMagicStoneId(&stones, -1), 0);
}

// The grade is counted from the end of the element's own list: the last is grade 3, the one before
// it 2. So 41, alone in list 4, is among the best at once.
TEST(Weapon, TheLastElementsOfAListAreTheBest)
{
    MasterdataAccessor master;
    Put<MstWeaponAbilityBoxRecord>(master, {{.Id = 1, .SlotId = 1, .LotteryAbilityElementSetId = 2}});
    Put<MstWeaponLotteryAbilityElementSetRecord>(master,
        {{.Id = 2, .SubId = 1, .LotteryAbilityElementId = 3}, {.Id = 2, .SubId = 2, .LotteryAbilityElementId = 4}});
    // List 3 goes in as 33, 31, 32. The grades come out right only if SubId decides the order.
    Put<MstWeaponLotteryAbilityElementRecord>(master,
        {{.Id = 3, .SubId = 3, .AbilityElementId = 33}, {.Id = 3, .SubId = 1, .AbilityElementId = 31},
            {.Id = 3, .SubId = 2, .AbilityElementId = 32}, {.Id = 4, .SubId = 1, .AbilityElementId = 41}});
    const MstWeaponRecord weapon{.AbilityBoxId = 1};
    // 99 is in no list and gets the lowest grade. So does 33 below, when it is looked for in slot
    // 2, which has no row.
    for (const auto& [element, grade] : {std::pair{31, 1}, {32, 2}, {33, 3}, {41, 3}, {99, 1}})
        EXPECT_EQ(GetAbilityElementColorGrade(&weapon, master, 1, element), ColorGrade(grade)) << element;
    EXPECT_EQ(GetAbilityElementColorGrade(&weapon, master, 2, 33), ColorGrade::Grade1);
    EXPECT_EQ(GetFixedLotAbilityElementRecord(master, 1).at(1)->AbilityElementId, 31);
}

TEST(Weapon, IsStrongerInSomeLayers)
{
    MasterdataAccessor master;
    Put<MstWeaponRecord>(master, {{.Id = 1, .Watk = 100, .PlaceBonusId = 6, .RarityId = 4}});
    // The step is the weapon's limit break count. Nothing is listed for step 0, so plain shows
    // dashes. The second text gives only what lies above 100, so 120 becomes +20%.
    Put<MstWeaponLimitBreakBonusRecord>(master, {{.Id = 1, .RarityId = 4, .Step = 1, .Rate = 120}});
    // Layer 1 leads to set 8, which holds the weapon's place bonus 6. Set 9 has no rows, so layer
    // 2 gives no bonus.
    Put<MstWorldLayerRecord>(master, {{.Id = 1, .WeaponPlaceBonusSetId = 8}, {.Id = 2, .WeaponPlaceBonusSetId = 9}});
    Put<MstWeaponPlaceBonusSetRecord>(master, {{.Id = 8, .BonusId = 6}});
    const WeaponData plain{.UniqueIdx = 1, .WeaponId = 1}, broken{.UniqueIdx = 2, .WeaponId = 1, .LimitBreakCnt = 1};
    EXPECT_EQ(GetLayerBonusRateStr(&plain, master), "---");
    EXPECT_EQ(GetLayerBonusRateStr(&broken, master), "+120");
    EXPECT_EQ(GetLayerBonusAddRateStr(&plain, master), "---");
    EXPECT_EQ(GetLayerBonusAddRateStr(&broken, master), "+20%");

    struct Case
    {
        // Only a reference, so plain and broken have to outlive the cases.
        const WeaponData& Weapon;
        List<int64_t> Layers;
        double Might;
    };
    // The bonus is worth 60: 3 * 100 = 300 becomes 360 at 120 %, and 4.5 is added to either. An
    // empty list of layers counts the bonus. Otherwise one fitting layer is enough, as in {2, 1}.
    for (const auto& [weapon, layers, might] : {Case{plain, {}, 304.5}, Case{broken, {}, 364.5},
             Case{broken, {0, -1}, 304.5}, Case{broken, {2}, 304.5}, Case{broken, {2, 1}, 364.5}})
    {
        // Without this the second case of broken would get 364.5, left over from the first.
        ClearWeaponMightDec();
        EXPECT_EQ(GetMight(&weapon, master, layers), might);
        // Worked out anew, broken would have 364.5 in layer 1. After {2} it still answers 304.5,
        // because the layers play no part in what is remembered.
        EXPECT_EQ(GetMight(&weapon, master, {1}), might); // remembered
    }
    // Nothing is cleared between the two dummies. They are the same weapon with 0 and 1 limit
    // breaks, and each must still get its own might.
    ClearWeaponMightDec();
    EXPECT_EQ(GetMight(CreateDummyWeaponData(1, false, 0, 0, master), master), 304.5);
    EXPECT_EQ(GetMight(CreateDummyWeaponData(1, false, 0, 1, master), master), 364.5);
}

// The price is that of the next step, EvolutionCnt + 1. After one evolution step 2 asks for 500
// gold, so 100 is too little. After two there is no step 3, and no wealth helps.
TEST(Spirit, EvolvesWhenThePlayerCanPay)
{
    MasterdataAccessor master;
    Put<MstSpiritEvolutionRecord>(master,
        {{.Id = 1, .Step = 1, .NeedEvolutionMaterialSetId = 5, .NeedGold = 100},
            {.Id = 1, .Step = 2, .NeedEvolutionMaterialSetId = 5, .NeedGold = 500}});
    // Both steps use this set, so either takes two monoliths.
    Put<MstSpiritEvolutionMaterialSetRecord>(
        master, {{.Id = 5, .ItemId = 7, .ItemType = MstItemTypeEnum::Monolith, .ItemCnt = 2}});
    struct Case
    {
        int32_t Evolutions;
        int64_t Monoliths, Gold;
        bool IsEvolvable;
    };
    for (const auto& [evolutions, monoliths, gold, isEvolvable] : {Case{0, 2, 100, true}, {0, 1, 100, false},
             {0, 2, 99, false}, {1, 2, 100, false}, {1, 2, 500, true}, {2, 2, 500, false}})
    {
        FakePlayer player;
        player.Data.Monoliths = Records<MonolithData>({{.MonolithId = 7, .CurrentCnt = monoliths}});
        player.Data.BasicItems = Records<BasicItemData>({{.ItemId = MstBasicItemIdEnum::Gold, .ItemCount = gold}});
        const SpiritData spirit{.SpiritId = 1, .EvolutionCnt = evolutions};
        EXPECT_EQ(IsEvolvable(&spirit, player.Context(master)), isEvolvable) << evolutions << " " << gold;
    }
}

TEST(Spirit, IsWorthItsStatusesAndAbilities)
{
    MasterdataAccessor master;
    Put<MstSpiritRecord>(master, {{.Id = 1, .BlessingId = 2}});
    Put<MstSpiritBlessingRecord>(master, {{.Id = 2, .AbilityId = 3, .StatusUpId = 4}});
    Put<MstSpiritStatusUpRecord>(master,
        {{.Id = 4, .TargetParam = MstCharaStatusTypeEnum::Strength, .PointLvValueId = 5},
            {.Id = 4, .TargetParam = MstCharaStatusTypeEnum::MaxHitPoint, .PointLvValueId = 5}});
    // Level 6 lies halfway between the rows for 1 and 11, so both statuses are 100 + 100 * 5 / 10
    // = 150.
    Put<MstSpiritPointLvValueRecord>(
        master, {{.Id = 5, .PointLv = 1, .PointLvValue = 100}, {.Id = 5, .PointLv = 11, .PointLvValue = 200}});
    // The blessing leads to this ability, and its container to both elements, so each of them adds
    // to the might.
    Put<MstAbilityRecord>(master, {{.Id = 3, .ContainerKeyId = 6}});
    Put<MstAbilityContainerRecord>(
        master, {{.Id = 6, .SubId = 1, .ElementId = 7}, {.Id = 6, .SubId = 2, .ElementId = 8}});
    Put<MstAbilityElementRecord>(master,
        {{.Id = 7,
             .Effect = MstAbilityEffectEnum::Buff,
             .TargetParam = MstCharaStatusTypeEnum::Strength,
             .AddValue = 40}, // counts as agility here
            {.Id = 8,
                .Effect = MstAbilityEffectEnum::BuffAndAccuracyDown02,
                .TargetParam = MstCharaStatusTypeEnum::Critical,
                .AddValue = 100}});
    const SpiritData spirit{.SpiritId = 1, .Lv = 6};
    // 3 skills of 150, 150 hit points, 1.5 of 40 - 20, and a critical hit of 150 % in 4 %.
    EXPECT_EQ(GetMight(&spirit, master), 450 + 150 + 30 + 6.0);
}

// A unit wears its gear only if it has a style. A main spirit belongs to the party and not to a
// unit, which sets it apart in two of the four queries.
TEST(Gear, IsWornInParties)
{
    // The arguments are style, weapon, spirit, with 0 for none.
    const auto unit = [](int64_t styleId, int64_t weapon, int64_t spirit)
    { return PartyUnitData{.WeaponUniqueIdx = weapon, .SpiritUniqueIdx = spirit, .StyleId = styleId}; };
    struct Worn : FakePlayer
    {
        Parties Main, WallDefense;
        const Parties& Partys() const override { return Main; }
        const Parties& WallDefensePartys() const override { return WallDefense; }
        int32_t GetCurrentPartyNo() const override { return 1; }
    } player;
    // Weapon 1 is in parties 1 and 2, and the style comes from the first, 10. Weapon 2 lies in a
    // unit without a style and so isn't worn.
    player.Main = Records<PartyData>({{.PartyNo = 1, .Units = Records<PartyUnitData>({unit(10, 1, 0), unit(0, 2, 0)})},
        {.PartyNo = 2, .Units = Records<PartyUnitData>({unit(20, 1, 7)})}, {.PartyNo = 3, .MainSpiritUniqueIdx = 8}});
    player.WallDefense = Records<PartyData>(
        {{.PartyNo = 101, .Units = Records<PartyUnitData>({unit(30, 3, 0)}), .MainSpiritUniqueIdx = 9}});
    MasterdataAccessor master;
    const auto context = player.Context(master, MakeTime(2026, 1, 1));
    EventTimeInfoList events;
    // The event is still running at the context's time. Passing it makes party 101 count, and only
    // then are weapon 3 and spirit 9 worn.
    events.Infos = {{.EventType = MstEventTypeEnum::WallDefense, .EndTime = MakeTime(2027, 1, 1)}};

    struct Case
    {
        GearPiece Piece;
        bool IsEquip, IsEquipInEvents, IsInOtherParty;
        int64_t StyleId;
    };
    const WeaponData one{.UniqueIdx = 1}, two{.UniqueIdx = 2}, three{.UniqueIdx = 3}, none;
    const SpiritData seven{.UniqueIdx = 7}, eight{.UniqueIdx = 8}, nine{.UniqueIdx = 9};
    // Spirit 8 leads party 3: it is worn, but the query for other parties and the one for the
    // style look at units and don't find it. A piece with UniqueIdx 0 is worn nowhere.
    for (const auto& [piece, isEquip, isInEvents, isInOther, styleId] :
        {Case{&one, true, true, true, 10}, Case{&two, false, false, false, 0}, Case{&three, false, true, false, 0},
            Case{&none, false, false, false, 0}, Case{&seven, true, true, true, 20}, Case{&eight, true, true, false, 0},
            Case{&nine, false, true, false, 0}})
    {
        EXPECT_EQ(IsEquip(piece, nullptr, context), isEquip) << piece.UniqueIdx;
        EXPECT_EQ(IsEquip(piece, &events, context), isInEvents) << piece.UniqueIdx;
        EXPECT_EQ(IsEquipOtherParty(piece, 0, context), isInOther) << piece.UniqueIdx;
        EXPECT_EQ(GetEquipStyleId(piece, player.Main), styleId) << piece.UniqueIdx;
    }
}
