/*
 * Checks the small lookups around a dungeon run: whether it is aborted, which drop campaign is on,
 * which star mission rewards it offers and which chest model shows an item. Each test puts its own
 * rows into a fresh MasterdataAccessor and calls one or two free functions. The cases sit mostly
 * on the edges of a period or on the fallback for a row that is not found.
 */
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "records/master/camp.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/item.hpp"
#include "records/master/settings.hpp"
#include "records/user/item_model.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(Dungeon, IsAbortedForRunsThatEnteredBefore)
{
    MasterdataAccessor master;
    const Time entry = MakeTime(2026, 1, 1), now = MakeTime(2026, 1, 3);
    struct Case
    {
        int64_t DungeonId;
        Time EntryDate;
        MstEnvironmentFlags Flags;
        bool IsAborted;
    };
    // The run entered dungeon 7 on day 1 and it is now day 3. An abort row hits when its EntryDate
    // is later than the entry and not later than now, so day 3 counts while days 1 and 4 do not.
    // DungeonId 0 covers dungeon 7 as well, and the flag overrules a row that would otherwise
    // match.
    for (const auto& [dungeonId, date, flags, isAborted] : {Case{0, MakeTime(2026, 1, 2), {}, true},
             {7, MakeTime(2026, 1, 2), {}, true}, {8, MakeTime(2026, 1, 2), {}, false}, {0, entry, {}, false},
             {0, now, {}, true}, {0, MakeTime(2026, 1, 4), {}, false},
             {0, MakeTime(2026, 1, 2), MstEnvironmentFlags::DisableDungeonAbort, false}})
    {
        Put<MstDungeonAbortRecord>(master, {{.Id = 1, .EntryDate = date, .DungeonId = dungeonId}});
        EXPECT_EQ(IsAbort(master.Get<MstDungeonAbortRecord>(), flags, now, 7, entry), isAborted) << dungeonId;
    }
}

TEST(Dungeon, BringsMoreOnTheDaysOfACampaign)
{
    MasterdataAccessor master;
    const Time monday = MakeTime(2026, 1, 5, 12);
    Put<MstDayOfWeekRecord>(master, {{.Id = 1, .Monday = 1}});
    // The period runs from Monday noon to Tuesday noon of the next week and therefore holds two
    // Mondays. Both the period and the weekday must fit: day 1 is inside but a Tuesday, day 14 is
    // a Monday but too late.
    Put<MstDungeonDropCampaignRecord>(
        master, {{.Id = 7, .Start = monday, .End = monday + Span{8 * TicksPerDay}, .DayOfWeek = 1}});
    for (const auto& [days, isOn] : {std::pair(-7, false), {0, true}, {1, false}, {7, true}, {14, false}})
        EXPECT_EQ(bool(GetEnableCampaign(master, monday + Span{days * TicksPerDay})), isOn) << days;
}

TEST(Dungeon, GivesStarMissionRewards)
{
    MasterdataAccessor master;
    const MstDungeonRecord dungeon{.StarMissionRewardSetId = 1}, other{.StarMissionRewardSetId = 2};
    using enum MstDungeonStarEnum;
    Put<MstRewardRecord>(master, {{.Id = 10}, {.Id = 20}, {.Id = 30}});
    Put<MstDungeonStarMissionRewardSetRecord>(master,
        {{.Id = 1, .StarCnt = Star1, .SubId = 2, .RewardId = 10},
            {.Id = 1, .StarCnt = Star2, .SubId = 3, .RewardId = 30},
            {.Id = 1, .StarCnt = Star1, .SubId = 1, .RewardId = 20}});
    // Rewards come back by SubId, not in table order, so reward 20 with SubId 1 precedes 10.
    EXPECT_EQ(Ids(GetStarMissionRewards(&dungeon, master, Star1)), (List<int64_t>{20, 10}));
    EXPECT_TRUE(IsEnableStarMission(&dungeon, master)) << "no reward for the third star is still a list";
    EXPECT_FALSE(IsEnableStarMission(&other, master));
}

TEST(Dungeon, ShowsItemsInTheirChests)
{
    MasterdataAccessor master;
    using enum MstItemTypeEnum;
    // Model 5 names no item id and fits food in general, while 6 and 7 ask for one exact event
    // item.
    Put<MstTreasureModelRecord>(master,
        {{.Id = 1}, {.Id = 5, .InItemType = Food}, {.Id = 6, .InItemType = EventItem, .InItemId = 1},
            {.Id = 7, .InItemType = EventItem, .InItemId = 2}});
    struct Case
    {
        MstItemTypeEnum Type;
        int64_t Id, ModelId;
    };
    // Event item 3 fits neither event model, Spirit has no model, and weapon 404 has no record;
    // these three fall back to model 1. A null item gives 0 instead.
    for (const auto& [type, id, modelId] :
        {Case{Food, 99, 5}, {EventItem, 2, 7}, {EventItem, 3, 1}, {Spirit, 1, 1}, {Weapon, 404, 1}})
    {
        const ItemModel item{.ItemType = type, .ItemId = id};
        EXPECT_EQ(GetTreasureModelIdFromItemModel(master, &item), modelId) << NameOf(type) << id;
    }
    EXPECT_EQ(GetTreasureModelIdFromItemModel(master, nullptr), 0);
}
