/*
 * Checks what master data says about a player style: its status values by level, its bonus by
 * stars, how often a skill of it hits, and which styles belong to heroes. Each test fills the few
 * tables that its query joins and then asks for values at the borders as well as between them.
 */
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/style/StyleGrowth.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/model.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using Status = MstCharaStatusTypeEnum;

TEST(Style, GrowsAlongItsCurve)
{
    MasterdataAccessor master;
    Put<MstPlayerStyleGrowthRecord>(master,
        {{.Id = 1, .Lv = 20, .Strength = 400}, {.Id = 1, .Lv = 1, .Strength = 100},
            {.Id = 1, .Lv = 10, .Strength = 200}});
    const auto strength = [&](int64_t curve, int32_t level)
    { return GetGrowthParam(master.Get<MstPlayerStyleGrowthRecord>(), curve, level).Get(Status::Strength); };
    // Level 15 lies halfway between 200 and 400. Outside the curve the nearest end holds, so level
    // 25 gives 400 and level 0 gives 100, unlike the level points of spirits, which give 0 there.
    const std::pair<int32_t, int64_t> levels[] = {{1, 100}, {10, 200}, {15, 300}, {20, 400}, {25, 400}, {0, 100}};
    for (const auto& [level, value] : levels)
        EXPECT_EQ(strength(1, level), value) << level;
    // A curve without rows gives 0 instead of failing.
    EXPECT_EQ(strength(2, 10), 0);
}

TEST(Style, GrowsWithEveryStar)
{
    MasterdataAccessor master;
    Put<MstPlayerRarityGrowthRecord>(master,
        {{.Id = 1, .Rarity = 3, .StrengthRate = 10}, {.Id = 1, .Rarity = 4, .StrengthRate = 20},
            {.Id = 1, .Rarity = 5, .StrengthRate = 30, .VitalityRate = 10},
            {.Id = 1, .Rarity = 6, .StrengthRate = 99}});
    // The style stands at four stars; the number of parts counts towards the fifth.
    const auto rate = [&](int32_t parts, Status status)
    { return GetStatusRate(master.Get<MstPlayerRarityGrowthRecord>(), 1, 4, parts, status); };
    // The rates of all stars reached add up: 10 + 20. The row of star 5 joins in by parts, and
    // that of star 6 not at all.
    EXPECT_EQ(rate(0, Status::Strength), 30);
    // Two parts bring 10 of the 30 that star 5 gives.
    EXPECT_EQ(rate(2, Status::Strength), 40);
    EXPECT_EQ(rate(5, Status::Vitality), 8) << "each part is cut to two decimals";
    EXPECT_EQ(rate(5, Status::Critical), 0);
}

TEST(Style, HitsAsOftenAsItsMotion)
{
    MasterdataAccessor master;
    Put<MstPlayerStyleRecord>(master, {{.Id = 100, .Body = MstBodyEnum::HumanKid01, .MotionKeyId = 1}});
    Put<MstMotionPlayerKeyRecord>(master, {{.Id = 1, .ExtraId = 2}});
    // The style leads to this row by its motion key, and its body picks the column: a kid's 3
    // hits, not the 1 of Male01.
    Put<MstMotionPlayerExtraRecord>(
        master, {{.Id = 2, .CategoryId = 4, .Male01HitCount = 1, .Kid01HitCount = 3}, {.Id = 2, .CategoryId = 5}});
    Put<MstMotionPlayerCommonRecord>(master, {{.Id = 9, .HitCount = 2}});
    Put<MstSkillContainerRecord>(master, {{.Id = 1, .SkillElementId = 1}});
    Put<MstSkillElementRecord>(master, {{.Id = 1, .Effect = MstSkillEffectEnum::Damage, .RateValue = 7000}});
    const auto hits = [&](const MstSkillRecord& skill) { return GetHitCount(&skill, master, 100); };
    EXPECT_EQ(hits({.ContainerKeyId = 1, .MotionExtraCategoryId = 4}), 3);
    // No row has category 7, which means no hits.
    EXPECT_EQ(hits({.ContainerKeyId = 1, .MotionExtraCategoryId = 7}), 0);
    // A common motion takes precedence over the category, although that would give 3.
    EXPECT_EQ(hits({.ContainerKeyId = 1, .MotionExtraCategoryId = 4, .MotionPlayerCommon = 9}), 2);
    EXPECT_EQ(hits({.MotionExtraCategoryId = 4}), 0) << "it does no damage";
}

TEST(Style, HeroesAreFoundWhetherOrNotTheyStart)
{
    MasterdataAccessor master;
    Put<MstCharaRecord>(
        master, {{.Id = 1, .CharaType = MstCharaTypeEnum::Buddy}, {.Id = 2, .CharaType = MstCharaTypeEnum::Hero}});
    Put<MstPlayerStyleRecord>(
        master, {{.Id = 100, .CharaId = 1}, {.Id = 200, .CharaId = 2}, {.Id = 201, .CharaId = 2}});
    // Being a hero is a matter of the character, not the style, so both styles of character 2 are
    // listed.
    EXPECT_EQ(GetHeroStyles(master), (List<int64_t>{200, 201}));
    EXPECT_EQ(GetFirstHeroStyle(master), 200);
    EXPECT_EQ(GetBattlePrefabPath(master.Get<MstPlayerStyleRecord>().Get(200)), "BP_200");
    // Null is a valid argument and gives an empty path.
    EXPECT_EQ(GetBattlePrefabPath(nullptr), "");
}
