/*
 * Checks the arithmetic of levels and experience. LvRecordList turns a sparse table of level
 * totals into a full curve, and CalcLvUtil moves a level along such a curve up to a cap. On top of
 * these come the rules for characters, which look up a bonus for the level of a fight, and for
 * spirits, which can be dismantled into materials or raised. Most cases are worked out by hand
 * from tiny tables, so a changed row changes the expected numbers.
 */
#include "data/rules/chara/CalcCharaLv.hpp"
#include "data/rules/chara/LvRecordList.hpp"
#include "data/rules/spirit/CalcSpiritDismantle.hpp"
#include "data/rules/spirit/CalcSpiritLv.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(LvRecordList, FillsTheGaps)
{
    // The rows are out of order on purpose; the list may not rely on the order it is given.
    const LvRecordList list({{20, 2900}, {1, 0}, {10, 900}}), late({{5, 100}});
    struct Case
    {
        int32_t Lv;
        int64_t Total, Need;
    };
    // Between two rows the total grows evenly: 900 over 9 levels is 100 each, then 2000 over 10 is
    // 200 each. GetNeedExp is the step that leads into a level, so 10 still needs 100 and 11 needs
    // 200. Past the last row the last step repeats.
    for (const auto& [lv, total, need] : {Case{1, 0, 0}, {5, 400, 100}, {10, 900, 100}, {11, 1100, 200},
             {20, 2900, 200}, {21, 3100, 200}, {22, 3300, 200}})
    {
        EXPECT_EQ(list.GetTotalExp(lv), total) << lv;
        EXPECT_EQ(list.GetNeedExp(lv), need) << lv;
    }
    EXPECT_EQ(late.GetTotalExp(3), 0) << "below the first level of the table";
    EXPECT_EQ(LvRecordList({}).GetTotalExp(3), 0);
}

TEST(CalcLvUtil, TakesInExperienceUpToTheCap)
{
    const LvRecordList list({{1, 0}, {2, 10}, {3, 30}, {4, 60}});
    struct Case
    {
        CalcLvData Before;
        int32_t Lv;
        int64_t DispExp, NextExp, RealAddExp;
    };
    // DispExp counts from the start of the level, and NextExp is the size of the whole step, not
    // what remains of it. Adding 26 to 5 makes 31, which is level 3 (from 30 on) with 1 left over.
    // At the cap the surplus is refused: the first case takes 30 - 5 = 25 of 100, the last takes
    // nothing.
    for (const auto& [before, lv, dispExp, nextExp, realAddExp] :
        {Case{{.Lv = 1, .MaxLv = 3, .DispExp = 5, .NextExp = 10, .RequestAddExp = 100}, 3, 0, 30, 25},
            {{.Lv = 1, .MaxLv = 4, .DispExp = 5, .NextExp = 10, .RequestAddExp = 4}, 1, 9, 10, 4},
            {{.Lv = 1, .MaxLv = 4, .DispExp = 5, .NextExp = 10, .RequestAddExp = 5}, 2, 0, 20, 5},
            {{.Lv = 1, .MaxLv = 4, .DispExp = 5, .NextExp = 10, .RequestAddExp = 26}, 3, 1, 30, 26},
            {{.Lv = 3, .MaxLv = 3, .DispExp = 0, .NextExp = 30, .RequestAddExp = 9}, 3, 0, 30, 0}})
    {
        const auto after = CalcLvUtil::Run(list, before);
        ASSERT_TRUE(after);
        EXPECT_EQ(after->Lv, lv) << before.RequestAddExp;
        EXPECT_EQ(after->DispExp, dispExp) << before.RequestAddExp;
        EXPECT_EQ(after->NextExp, nextExp) << before.RequestAddExp;
        EXPECT_EQ(after->RealAddExp, realAddExp) << before.RequestAddExp;
    }
    EXPECT_FALSE(CalcLvUtil::Run(list, {})) << "no cap";
    EXPECT_FALSE(CalcLvUtil::Run(LvRecordList({}), {.MaxLv = 5}));

    // Without a next step the gauge is full, which also avoids a division by zero; negative
    // progress shows as empty.
    EXPECT_EQ((CalcLvData{.DispExp = 1}.GetExpGauge()), 1.0f);
    EXPECT_EQ((CalcLvData{.DispExp = -1, .NextExp = 4}.GetExpGauge()), 0.0f);
    EXPECT_EQ((CalcLvData{.DispExp = 1, .NextExp = 4}.GetExpGauge()), 0.25f);
}

TEST(CalcCharaLv, RewardsFightsAboveOnesLevel)
{
    MasterdataAccessor master;
    Put<MstCharaExpBonusRecord>(master, {{.Id = 1, .LvDiffStart = -10, .LvDiffEnd = -1, .BonusRate = 50}});
    // The range holds the second level minus the first: 10 - 13 = -3 lies in -10 to -1. A first
    // level of 0 earns nothing although -5 - 0 would fit, and 0 is what GetExpBonusTargetLv
    // returns when there is no target.
    EXPECT_EQ(CalcCharaLv::GetExpBonus(master, 13, 10, 101), 50);
    EXPECT_EQ(CalcCharaLv::GetExpBonus(master, 13, 13, 101), 0);
    EXPECT_EQ(CalcCharaLv::GetExpBonus(master, 0, -5, 101), 0);

    Put<MstRescueRecord>(master, {{.Id = 201}});
    Put<MstRescueLayerRecord>(master, {{.Id = 1, .RescueId = 202}, {.Id = 2, .RescueId = 201}});
    // Both floors share dungeon 9, so the dungeon alone can't decide. Rescue 201 owns layer 2,
    // which leads to floor row 2 and level 7.
    Put<MstRescueLayerFloorRecord>(
        master, {{.Id = 1, .DungeonId = 9, .ExpBonusTargetLv = 5}, {.Id = 2, .DungeonId = 9, .ExpBonusTargetLv = 7}});
    Put<MstEscapeDungeonSetRecord>(master, {{.Id = 301, .DungeonId = 9, .ExpBonusTargetLv = -3}});
    Put<MstWorldLayerRecord>(master,
        {{.Id = 1, .LayerType = MstWorldLayerTypeEnum::MainStory},
            {.Id = 2, .LayerType = MstWorldLayerTypeEnum::Event}});
    Put<MstQuestRecord>(master, {{.Id = 1, .ExpBonusTargetLv = 30}, {.Id = 2, .ExpBonusTargetLv = 30}});
    Put<MstQuestSetRecord>(master, {{.Id = 1, .QuestId = 1}, {.Id = 2, .QuestId = 2}});
    Put<MstMapPlaceRecord>(master, {{.Id = 1, .MapId = 1, .QuestSetId = 1}, {.Id = 2, .MapId = 2, .QuestSetId = 2}});
    Put<MstMapRecord>(master, {{.Id = 1, .WorldLayerId = 1}, {.Id = 2, .WorldLayerId = 2}});
    struct Case
    {
        int64_t QuestId;
        MstEventTypeEnum Event;
        int64_t EventId;
        int32_t TargetLv;
    };
    // A quest's own level counts only if its set, place and map lead to a main story layer: quest
    // 1 gets there, quest 2 ends in an event layer and quest 3 has no row. In a rescue or escape
    // the quest's 30 is not used, and the escape's -3 comes out as 0.
    for (const auto& [questId, event, eventId, targetLv] : {Case{1, MstEventTypeEnum::Invalid, 0, 30},
             {2, MstEventTypeEnum::Invalid, 0, 0}, {3, MstEventTypeEnum::Invalid, 0, 0},
             {1, MstEventTypeEnum::Rescue, 201, 7}, {1, MstEventTypeEnum::Escape, 301, 0}})
        EXPECT_EQ(CalcCharaLv::GetExpBonusTargetLv(master, questId, event, eventId, 9), targetLv)
            << questId << NameOf(event);
}

TEST(Spirit, TurnsBackIntoMaterials)
{
    MasterdataAccessor master;
    Put<MstSpiritRecord>(master, {{.Id = 40, .RarityId = 3, .ExpId = 1}, {.Id = 41, .RarityId = 4}});
    Put<MstSpiritRarityRecord>(
        master, {{.Id = 3, .InitLv = 20, .LimitBreakAddLv = 5, .BaseExp = 2000}, {.Id = 4, .BaseExp = 9}});
    Put<MstSpiritExpRecord>(master, {{.Id = 1, .Lv = 1}, {.Id = 1, .Lv = 4, .TotalPoint = 300}});
    // Rows 0 and 4 must never be handed out. The leftover 5 of each spirit would fit row 0
    // exactly, and a worth of 0 can't be divided by.
    Put<MstSpiritMaterialRecord>(master,
        {{.Id = 0, .Exp = 5}, {.Id = 1, .Exp = 10}, {.Id = 2, .Exp = 1000}, {.Id = 3, .Exp = 100},
            {.Id = 4, .Exp = 0}});
    Put<MstSpiritAddMaxLvMaterialRecord>(master, {{.Id = 1, .AddLv = 3}, {.Id = 2, .AddLv = 10}});

    auto spirits = Records<SpiritData>(
        {{.SpiritId = 40, .Lv = 4, .DispExp = 45, .LimitBreakCnt = 2, .AddMaxLvCount = 1}, {.SpiritId = 41}});
    // A null entry is skipped, while the same spirit listed twice is paid for twice.
    spirits.push_back(nullptr);
    spirits.push_back(spirits[0]);
    std::string yield;
    for (const auto& item : CalcSpiritDismantle::CalcResult(master, spirits))
        yield += std::to_string(item->ItemId) + "x" + std::to_string(item->ItemCount) + " ";
    // Spirit 40 is worth 2000 + 300 + 45 = 2345: two of 1000, three of 100, four of 10, with 5
    // lost. Twice that gives 4, 6 and 8, the largest material first. Each spirit is changed by
    // itself: pooled with the 9 of spirit 41, the leftovers would make a ninth 10.
    EXPECT_EQ(yield, "2x4 3x6 1x8 ");
    // 20 + 2 * 5 from limit breaks, and one raise of 10 levels, the value of the last material
    // rather than the first.
    EXPECT_EQ(CalcSpiritLv::GetMaxLv(master, spirits[0]), 40);

    const auto state = CalcSpiritLv::LvData::Convert(master, spirits[0], 1000);
    ASSERT_TRUE(state);
    const auto after = CalcSpiritLv::CalcLv(master, *state);
    ASSERT_TRUE(after);
    // Update writes into the spirit itself, which the list holds twice, so the checks of the old
    // state have to come before it.
    after->Update(*spirits[0]);
    EXPECT_EQ(spirits[0]->NextExp, 100);
    EXPECT_GT(spirits[0]->Lv, 4);
}
