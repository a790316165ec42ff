/*
 * Checks how enemy values grow with level, first through the interpolation helper and then through
 * the status lookup, which scales a base value by a percentage taken between two level rows.
 */
#include "data/rules/battle/EnemyGrowth.hpp"
#include "data/rules/common/MstRecordExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/enemy.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(CalcLinerValue, CutsEveryStep)
{
    struct Case
    {
        int64_t Under, Upper, Steps, Step, Value;
    };
    // One step is cut before it is multiplied, so three thirds of 10 make 9. It does keep
    // decimals, since five sixths make 8 and not 5. The sum is cut last: 100 falling by 6.66 gives
    // 93. Zero steps return the upper value.
    for (const auto& [under, upper, steps, step, value] : {Case{0, 10, 3, 2, 6}, {0, 10, 3, 3, 9}, {0, 10, 6, 5, 8},
             {100, 90, 3, 2, 93}, {10, 0, 3, 1, 6}, {0, 900, 9, 4, 400}, {900, 2900, 10, 9, 2700}, {5, 7, 0, 3, 7}})
        EXPECT_EQ(CalcLinerValue(under, upper, steps, step), value) << under << " to " << upper;
}

TEST(Enemy, GrowsWithItsLevel)
{
    MasterdataAccessor master;
    Put<MstEnemyLvParamRecord>(master,
        {{.Id = 1, .Lv = 11, .HpRate = 200, .AtkRate = 150, .AccRate = 100},
            {.Id = 1, .Lv = 1, .HpRate = 100, .AtkRate = 100, .AccRate = 100}});
    const MstEnemyRecord enemy{
        .LvParamId = 1, .Atk = 12'345, .MaxHitPoint = 64'000, .Accuracy = 95, .Move = 350, .Guard = 7};

    struct Case
    {
        MstCharaStatusTypeEnum Type;
        int32_t Level;
        int64_t Value;
    };
    using enum MstCharaStatusTypeEnum;
    // Level 6 lies halfway between the rows, so 64'000 at 150% and divided by 100 is 960. Levels
    // outside the rows take the nearest one. Attack is cut after scaling: 12'345 at 150% gives
    // 185, where 123 at 150% would give 184. Accuracy and Guard are not divided.
    for (const auto& [type, level, value] : {Case{MaxHitPoint, 0, 640}, {MaxHitPoint, 1, 640}, {MaxHitPoint, 6, 960},
             {HitPoint, 11, 1280}, {HitPoint, 20, 1280}, {Attack, 1, 123}, {Attack, 11, 185}, {Accuracy, 1, 95},
             {Move, 1, 3}, {Guard, 1, 7}, {Strength, 1, 0}})
        EXPECT_EQ(GetLevelStatus(&enemy, master, level, type), value) << NameOf(type) << " at " << level;

    // Without level rows Attack becomes 0, while the ratio for Guard stays at 100.
    const MstEnemyRecord stranger{.LvParamId = 2, .Atk = 12'345};
    EXPECT_EQ(GetLevelStatus(&stranger, master, 1, Attack), 0);
    EXPECT_EQ(GetLevelRatio(&stranger, master, 1, Guard), 100);
}
