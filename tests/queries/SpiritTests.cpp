/*
 * Checks two spirit queries against small hand-made master tables: how much a spirit adds to one
 * status, and whether a blessing suits a player style. The rows for the first are chained by id,
 * from the spirit through its blessing and status rows to the level points. The second compares a
 * blessing's targets with the style's weapon category and set of attributions.
 */
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

TEST(Spirit, StatusesGrowBetweenPointsAndWithLimitBreaks)
{
    MasterdataAccessor master;
    Put<MstSpiritRarityRecord>(master, {{.Id = 1, .InitLv = 10, .LimitBreakAddLv = 2}});
    Put<MstSpiritPointLvValueRecord>(master,
        {{.Id = 7, .PointLv = 20, .PointLvValue = 190}, {.Id = 7, .PointLv = 1, .PointLvValue = 0},
            {.Id = 7, .PointLv = 10, .PointLvValue = 90}});
    Put<MstSpiritBlessingRecord>(master, {{.Id = 4, .StatusUpId = 3}});
    Put<MstSpiritStatusUpRecord>(master,
        {{.Id = 3, .TargetParam = MstCharaStatusTypeEnum::Strength, .MaxLimitBreakValue = 50, .PointLvValueId = 7},
            {.Id = 3, .TargetParam = MstCharaStatusTypeEnum::Agility, .MaxLimitBreakValue = 99, .PointLvValueId = 7}});
    const MstSpiritRecord spirit{.Id = 2, .RarityId = 1, .BlessingId = 4};
    struct Case
    {
        int32_t Level, LimitBreaks;
        int64_t Value;
    };
    // Between two points the value is linear: level 15 lies halfway from 90 to 190 and gives 140.
    // One limit break adds 10, five add the full 50. Below the first point, and from the last one
    // at level 20 on, the result is 0 even with breaks.
    for (const auto& [level, breaks, value] :
        {Case{15, 5, 50 + 90 + 50}, {15, 0, 140}, {1, 1, 10}, {10, 0, 90}, {0, 5, 0}, {20, 5, 0}, {21, 5, 0}})
        EXPECT_EQ(GetStatusUpValue(&spirit, master, level, breaks, MstCharaStatusTypeEnum::Strength), value)
            << level << " with " << breaks;
}

TEST(Spirit, BlessingsAreMeantForSomeStyles)
{
    MasterdataAccessor master;
    Put<MstMagicAttributionRecord>(master,
        {{.Id = 1, .Attribution = MstAttributionEnum::Fire}, {.Id = 2, .Attribution = MstAttributionEnum::Water}});
    Put<MstMagicAttributionSetKeyRecord>(master, {{.Id = 5}});
    Put<MstMagicAttributionSetRecord>(master, {{.Id = 5, .MagicAttributionId = 1}});
    const MstPlayerStyleRecord style{.MagicAttributionSetKeyId = 5, .WeaponCategoryId = 3};
    struct Case
    {
        int64_t WeaponCategoryId, MagicAttributionId;
        bool IsValid;
    };
    // A target of 0 sets no condition, and two set targets must both fit: {4, 1} fails on the
    // weapon although the style has attribution 1.
    for (const auto& [weapon, magic, isValid] :
        {Case{0, 0, true}, {3, 0, true}, {4, 0, false}, {0, 1, true}, {0, 2, false}, {3, 1, true}, {4, 1, false}})
    {
        const MstSpiritBlessingRecord blessing{.TargetWeaponCategoryId = weapon, .TargetMagicAttributionId = magic};
        EXPECT_EQ(IsValid(&blessing, master, &style), isValid) << weapon << " " << magic;
    }
}
