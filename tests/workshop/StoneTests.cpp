/*
 * Checks the workshop's arithmetic and moves on small tables written by hand: what chance a recipe
 * gives for a stone, what a weapon's slots hold after a change, and which stone a slot accepts.
 * The tables are linked by ids, from recipe to lottery to stone or from weapon to slot set to slot
 * info, so an id without a row tests a broken link. They live in one shared instance, which is why
 * a test puts its rows before it asks.
 */
#include "records/master/ability.hpp"
#include "records/master/common.hpp"
#include "records/master/weapon.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"
#include "workshop/stones/StoneMoves.hpp"
#include "workshop/stones/StoneOdds.hpp"

using namespace App;

namespace
{

// Stones 1 to 3 are dull, 4 and 5 cloudy; 9 is in no table.
void PutStones(MasterdataAccessor& master)
{
    Put<MstMagicStoneRecord>(master,
        {{.Id = 1, .RarityId = 1}, {.Id = 2, .RarityId = 1}, {.Id = 3, .RarityId = 1}, {.Id = 4, .RarityId = 2},
            {.Id = 5, .RarityId = 2}});
}

// "stone percent", with a "+" where something comes along.
std::string Read(const List<StoneChance>& chances)
{
    std::string all;
    for (const auto& chance : chances)
        all += std::to_string(chance.Record->MagicStoneId) + " " + GetPercentText(chance.Percent)
            + (chance.AddItem ? "+, " : ", ");
    return all;
}

} // namespace

TEST(StoneOddsTest, ALotterySharesAHundred)
{
    auto& master = MasterdataAccessor::Instance();
    PutStones(master);
    using Rows = std::vector<MstMagicStoneLotteryRecord>;
    // Only rows that count share the hundred. In the last case stone 9 is unknown, so its weight
    // of 6 drops out and 1 + 2 + 1 = 4 remains; stone 1 has 3 of 4, and its 75.000 stands on both
    // of its rows. A row with SubId 0 is listed at zero, and its weight is left out as well.
    const struct
    {
        const char* Name;
        Rows Lottery;
        std::string Chances;
    } cases[] = {
        {"thirds",
            {{.Id = 7, .SubId = 1, .MagicStoneId = 1, .Weight = 1},
                {.Id = 7, .SubId = 2, .MagicStoneId = 2, .Weight = 1},
                {.Id = 7, .SubId = 3, .MagicStoneId = 3, .Weight = 1}},
            "1 33.333, 2 33.333, 3 33.333, "},
        {"never rounded up, in order",
            {{.Id = 7, .SubId = 2, .MagicStoneId = 2, .Weight = 1},
                {.Id = 7, .SubId = 1, .MagicStoneId = 1, .Weight = 2}},
            "1 66.666, 2 33.333, "},
        {"a row without a number has no part in it",
            {{.Id = 7, .SubId = 0, .MagicStoneId = 3, .Weight = 5},
                {.Id = 7, .SubId = 1, .MagicStoneId = 1, .Weight = 1}},
            "3 0.000, 1 100.000, "},
        {"a stone that is there twice shows both parts",
            {{.Id = 7, .SubId = 1, .MagicStoneId = 1, .Weight = 1},
                {.Id = 7, .SubId = 2, .MagicStoneId = 1, .Weight = 2},
                {.Id = 7, .SubId = 3, .MagicStoneId = 4, .Weight = 1},
                {.Id = 7, .SubId = 4, .MagicStoneId = 9, .Weight = 6}},
            "1 75.000, 1 75.000, 4 25.000, "},
    };
    const MstMagicStoneGenerateRecipeRecord recipe{.Id = 1, .LotteryId = 7};
    for (const auto& [name, lottery, chances] : cases)
    {
        Put<MstMagicStoneLotteryRecord>(master, lottery);
        EXPECT_EQ(Read(GetChances(&recipe)), chances) << name;
    }
    // GetChances also takes another recipe type, so a bare nullptr would not tell which one is
    // meant.
    EXPECT_EQ(Read(GetChances(static_cast<const MstMagicStoneGenerateRecipeRecord*>(nullptr))), "");
}

TEST(StoneOddsTest, ASetSharesByRarity)
{
    auto& master = MasterdataAccessor::Instance();
    PutStones(master);
    Put<MstMagicStoneMaterialRecord>(master, {{.Id = 1}});
    Put<MstMagicStoneLotteryRecord>(master,
        {{.Id = 1, .SubId = 1, .MagicStoneId = 1, .Weight = 1}, {.Id = 1, .SubId = 2, .MagicStoneId = 2, .Weight = 1},
            {.Id = 2, .SubId = 1, .MagicStoneId = 4, .Weight = 1},
            {.Id = 2, .SubId = 2, .MagicStoneId = 5, .Weight = 1},
            {.Id = 3, .SubId = 1, .MagicStoneId = 9, .Weight = 1}});
    // Rows are taken by SubId. 70 shared by stones 1 and 2 is 35.000 each, 30 by 4 and 5 is
    // 15.000. Lottery 3 holds only the unknown stone 9 and adds nothing. The row without a lottery
    // is passed over, and the one behind it still gives 9 / 2 = 4.500.
    Put<MstMagicStoneLotterySetRecord>(master,
        {{.Id = 5, .SubId = 3, .LotteryId = 2, .Weight = 30}, {.Id = 5, .SubId = 1, .LotteryId = 1, .Weight = 70},
            {.Id = 5, .SubId = 2, .LotteryId = 3, .Weight = 9}, {.Id = 5, .SubId = 4, .LotteryId = 0, .Weight = 9},
            {.Id = 5, .SubId = 5, .LotteryId = 1, .Weight = 9}});
    // The "+" goes by the consumed rarity: stones 1 and 2 have rarity 1 and bring the material, 4
    // and 5 do not.
    const MstMagicStoneRecycleRecipeRecord recipe{.Id = 1,
        .ConsumeMagicStoneRarityId = 1,
        .StoneLotterySetId = 5,
        .CompensateMaterialId = 1,
        .CompensateMaterialCount = 2};
    EXPECT_EQ(Read(GetChances(&recipe)), "1 35.000+, 2 35.000+, 4 15.000, 5 15.000, 1 4.500+, 2 4.500+, ");

    std::string rarities;
    // The sum by rarity ends at the row with LotteryId 0, so the 9 behind it is missing here
    // although GetChances lists it.
    for (const auto& [rarity, percent] : GetRarityChances(&recipe))
        rarities += std::to_string(rarity) + ":" + std::to_string(percent) + " ";
    EXPECT_EQ(rarities, "1:70 2:30 ") << "nothing of a lottery without stones, nor behind a row without a lottery";
}

TEST(StoneMovesTest, OneSlotChangesAndTheOthersStay)
{
    auto& master = MasterdataAccessor::Instance();
    Put<MstWeaponRecord>(master, {{.Id = 1, .StoneSlotInfoSetId = 3}});
    Put<MstWeaponStoneSlotInfoSetRecord>(master,
        {{.Id = 3, .SlotNo = 1, .SlotInfoId = 1}, {.Id = 3, .SlotNo = 2, .SlotInfoId = 1},
            {.Id = 3, .SlotNo = 3, .SlotInfoId = 2}});
    const auto weapon = MakeRef<WeaponData>(WeaponData{.UniqueIdx = 101, .WeaponId = 1});
    using Slots = std::vector<int64_t>;
    // Slot counts from 0, while SlotNo in the tables counts from 1. A weapon without a list starts
    // from three zeros, one for each slot row. Stone 0 empties a slot; 3 and -1 lie outside and
    // give no setting.
    const struct
    {
        Slots Before;
        int64_t Slot, Stone;
        Slots After; // empty: nothing can be said
    } cases[] = {
        {{}, 1, 5, {0, 5, 0}},
        {{7, 8, 0}, 0, 0, {0, 8, 0}},
        {{7, 8, 0}, 1, 5, {7, 5, 0}},
        {{7, 8, 0}, 3, 5, {}},
        {{7, 8, 0}, -1, 5, {}},
    };
    for (const auto& [before, slot, stone, after] : cases)
    {
        weapon->MagicStoneIds = before.empty() ? List<int64_t>() : List<int64_t>(before);
        const auto setting = CreateMagicStoneSetting(weapon, slot, stone);
        ASSERT_EQ(bool(setting), !after.empty()) << slot;
        if (setting)
            EXPECT_EQ(setting->MagicStoneIds, after) << slot;
        EXPECT_EQ(weapon->MagicStoneIds, before) << "the player's own weapon changes when the server agrees";
    }
    // The 5 in slot 1 goes, the one in slot 2 stays.
    weapon->MagicStoneIds = Slots{7, 5, 5};
    EXPECT_EQ(CreateTakeOutSetting(weapon, 5)->MagicStoneIds, (Slots{7, 0, 5})) << "one copy at a time";
    EXPECT_FALSE(CreateTakeOutSetting(weapon, 6));
    EXPECT_FALSE(CreateTakeOutSetting(nullptr, 5));
}

TEST(StoneMovesTest, ASlotTakesItsOwnKind)
{
    auto& master = MasterdataAccessor::Instance();
    Put<MstWeaponRecord>(master, {{.Id = 1, .StoneSlotInfoSetId = 3}});
    Put<MstWeaponStoneSlotInfoSetRecord>(
        master, {{.Id = 3, .SlotNo = 1, .SlotInfoId = 1}, {.Id = 3, .SlotNo = 2, .SlotInfoId = 2}});
    Put<MstWeaponStoneSlotInfoRecord>(
        master, {{.Id = 1, .SubId = 1, .TargetCategoryId = 4}, {.Id = 2, .SubId = 1, .TargetCategoryId = 0}});
    PutStones(master);
    const auto strong = MstAbilityEffectEnum(1), quick = MstAbilityEffectEnum(2);
    // A stone fits by the category of its effect: stone 1 has category 4, which slot 0 asks for,
    // and stone 2 has 5. Stone 9 has an ability row but no stone row, stone 3 the reverse, and
    // both are refused even where the slot takes anything. Weapon 2 has no row at all.
    Put<MstAbilityElementRecord>(master, {{.Id = 1, .Effect = strong}, {.Id = 2, .Effect = quick}, {.Id = 9}});
    Put<MstAbilityEffectParamRecord>(master,
        {{.Id = 1, .AbilityEffect = strong, .AbilityCategory = 4},
            {.Id = 2, .AbilityEffect = quick, .AbilityCategory = 5}});
    Put<MstAbilityCategoryRecord>(master, {{.Id = 4}, {.Id = 5}});
    const struct
    {
        int64_t Weapon;
        int32_t Slot;
        int64_t Stone;
        bool CanEquip;
    } cases[] = {
        {1, 0, 1, true},
        {1, 0, 2, false},
        {1, 1, 2, true}, // 0 stands for anything
        {1, 1, 3, false}, // without an ability
        {1, 1, 9, false}, // no stone
        {2, 1, 1, false},
    };
    for (const auto& [weapon, slot, stone, canEquip] : cases)
        EXPECT_EQ(CheckEquipEnable(weapon, slot, stone), canEquip) << weapon << " " << slot << " " << stone;
}
