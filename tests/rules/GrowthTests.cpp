/*
 * Checks how spirits and weapons grow when copies of them are spent. Each test fills an in-memory
 * master table with a few rows, calls one rule and compares the result. For both kinds of gear
 * GetLimitBroken adds up limit breaks to a cap of five, but a spirit takes over experience while a
 * weapon only keeps the best upgrade count. The last test covers which weapons may be spent at
 * all.
 */
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "records/master/common.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(Spirit, MaterialsRaiseTheHighestLevelFromTheirStartOn)
{
    MasterdataAccessor master;
    const Time january = MakeTime(2024, 1, 1), june = MakeTime(2024, 6, 1);
    Put<MstSpiritRarityRecord>(master, {{.Id = 1, .InitLv = 10, .LimitBreakAddLv = 2}});
    Put<MstSpiritAddMaxLvMaterialRecord>(master, {{.Id = 1, .AddLv = 5}, {.Id = 2, .AddLv = 10}});
    Put<MstSpiritAddMaxLvMaterialUsableRecord>(master,
        {{.Id = 1, .AddMaxLvMaterialId = 1, .StartPeriod = january, .UsableMaxNum = 2},
            {.Id = 2, .AddMaxLvMaterialId = 2, .StartPeriod = january, .UsableMaxNum = 1},
            {.Id = 3, .AddMaxLvMaterialId = 1, .StartPeriod = june, .UsableMaxNum = 3}});
    const auto usable = [&](Time now)
    { return Ids(GetCurrentUsableRecordList(master.Get<MstSpiritAddMaxLvMaterialUsableRecord>(), now)); };
    // Before the first start nothing is usable. From a start on, that very moment included, the
    // rows with the latest start replace all earlier ones: in June material 2 drops out, though no
    // row ends its use.
    EXPECT_EQ(usable(MakeTime(2023, 12, 31)), List<int64_t>());
    EXPECT_EQ(usable(MakeTime(2024, 3, 1)), (List<int64_t>{1, 2}));
    EXPECT_EQ(usable(june), List<int64_t>{3});
    const MstSpiritRecord spirit{.Id = 2, .RarityId = 1};
    // InitLv 10, five limit breaks of 2 levels each and the raises. Both kinds usable in March
    // would give 10 levels (5 * 2 and 10 * 1), yet only one is added, so the limit is 30 and not
    // 40.
    EXPECT_EQ(GetCanGrowLimitMaxLv(&spirit, MakeTime(2024, 3, 1), master), 10 + 5 * 2 + 10); // the last kind counts
    EXPECT_EQ(GetCanGrowLimitMaxLv(&spirit, june, master), 10 + 5 * 2 + 15);
}

TEST(Spirit, TakesOverWhatWasSpentOnIt)
{
    MasterdataAccessor master;
    Put<MstSpiritRecord>(master, {{.Id = 2, .RarityId = 1, .ExpId = 6}});
    Put<MstSpiritRarityRecord>(master, {{.Id = 1, .InitLv = 10, .LimitBreakAddLv = 2}});
    // Two rows suffice because the levels between are filled in evenly: 10'000 points over 100
    // levels make 100 a level, which is also the NextExp given to each spirit below.
    Put<MstSpiritExpRecord>(master, {{.Id = 6, .Lv = 1, .TotalPoint = 0}, {.Id = 6, .Lv = 101, .TotalPoint = 10'000}});
    Put<MstSpiritAddMaxLvMaterialRecord>(master, {{.Id = 1, .AddLv = 5}});
    Put<MstSpiritAddMaxLvMaterialUsableRecord>(
        master, {{.Id = 1, .AddMaxLvMaterialId = 1, .StartPeriod = Time(), .UsableMaxNum = 3}});
    const auto spirit = [](int32_t lv, int32_t breaks, int64_t raises)
    { return SpiritData{.SpiritId = 2, .Lv = lv, .NextExp = 100, .LimitBreakCnt = breaks, .AddMaxLvCount = raises}; };
    struct Case
    {
        SpiritData Base;
        std::vector<SpiritData> Spent;
        SpiritData Result;
    };
    // Each spent spirit brings one limit break plus its own: 1 + (0 + 1) + (2 + 1) = 5 in the
    // second case. The third has 900 + 3000 points, enough for level 40, but stops at 10 + 5 * 2 =
    // 20. That limit counts the new breaks, as the old three would allow only 16. Raises add up to
    // the 3 usable now, but a base that already has more keeps them.
    for (const auto& [base, spent, result] : {
             Case{spirit(10, 0, 0), {spirit(1, 0, 0)}, spirit(10, 1, 0)},
             {spirit(5, 1, 1), {spirit(3, 0, 1), spirit(2, 2, 0)}, spirit(8, 5, 2)}, // 400 and 300 of experience
             {spirit(10, 3, 0), {spirit(31, 2, 0)}, spirit(20, 5, 0)}, // neither breaks nor levels beyond what there is
             {spirit(1, 0, 2), {spirit(1, 0, 3)}, spirit(1, 1, 3)},
             {spirit(1, 0, 5), {spirit(1, 0, 1)}, spirit(1, 1, 5)}, // more were usable once
         })
    {
        List<Ref<SpiritData>> materials;
        for (const SpiritData& one : spent)
            materials.push_back(MakeRef<SpiritData>(one));
        const auto broken = GetLimitBroken(base, materials, MakeTime(2026, 1, 1), master);
        EXPECT_EQ(std::tuple(broken->Lv, broken->LimitBreakCnt, broken->AddMaxLvCount),
            std::tuple(result.Lv, result.LimitBreakCnt, result.AddMaxLvCount));
    }
}

TEST(Weapon, KeepsTheMostUpgradesOfAllThatWereSpentOnIt)
{
    MasterdataAccessor master;
    Put<MstWeaponRecord>(master, {{.Id = 7, .RarityId = 1}});
    Put<MstWeaponRarityRecord>(master, {{.Id = 1, .InitUpgradeCnt = 10, .LimitBreakAddUpgradeCnt = 2}});
    const auto weapon = [](int32_t upgrades, int32_t breaks)
    { return WeaponData{.WeaponId = 7, .UpgradeCnt = upgrades, .LimitBreakCnt = breaks}; };
    struct Case
    {
        WeaponData Base;
        std::vector<WeaponData> Spent;
        int32_t Upgrades, LimitBreaks;
    };
    // Breaks add up as for spirits, so the second case has 0 + (1 + 1) + (0 + 1) = 3, and the last
    // stops at 5 instead of 10. Upgrades are the maximum and not the sum: 4, 12 and 7 give 12.
    for (const auto& [base, spent, upgrades, breaks] : {
             Case{weapon(4, 0), {weapon(0, 0)}, 4, 1},
             {weapon(4, 0), {weapon(12, 1), weapon(7, 0)}, 12, 3},
             {weapon(4, 0), {weapon(20, 5)}, 20, 5},
             {weapon(20, 4), {weapon(20, 5)}, 20, 5},
         })
    {
        List<Ref<WeaponData>> materials;
        for (const WeaponData& one : spent)
            materials.push_back(MakeRef<WeaponData>(one));
        const auto broken = GetLimitBroken(base, materials, master);
        EXPECT_EQ(std::pair(broken->UpgradeCnt, broken->LimitBreakCnt), std::pair(upgrades, breaks));
    }
}

TEST(Weapon, CanBeBrokenWithATwinThatIsNotLocked)
{
    const std::tuple<const char*, WeaponData, bool> cases[] = {
        {"a twin", {.UniqueIdx = 2, .WeaponId = 7}, true},
        {"another kind", {.UniqueIdx = 2, .WeaponId = 8}, false},
        {"a locked twin", {.UniqueIdx = 2, .WeaponId = 7, .IsLock = true}, false},
    };
    for (const auto& [name, other, isBreakable] : cases)
    {
        const MasterdataAccessor master;
        const auto weapon = MakeRef<WeaponData>(WeaponData{.UniqueIdx = 1, .WeaponId = 7});
        FakePlayer player;
        // The weapon itself is in the player's list too, so the cases that expect false also show
        // that it doesn't count as its own twin. The UniqueIdx values tell the two apart.
        player.Data.Weapons = {weapon, MakeRef<WeaponData>(other)};
        EXPECT_EQ(IsLimitBreakable(weapon, player.Context(master)), isBreakable) << name;
    }
}
