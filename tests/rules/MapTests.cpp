/*
 * Checks what opens on the map: maps by their conditions, the harder stages by used bookmarks, and
 * the change of destiny by what was seen and cleared. It also covers the order of world layers and
 * the key characters of a destiny. The long tests keep one player state and alter it between
 * calls, so later expectations build on what earlier steps left behind. Results that may be
 * missing are checked for that as well, since callers must tell nothing from empty.
 */
#include "data/rules/map/CalcBookmark.hpp"
#include "data/rules/map/CalcMapOpen.hpp"
#include "data/rules/map/DestinyEndings.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "records/master/destiny.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/user/user_data.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;
using enum MstQuestDifficultyEnum;

TEST(CalcMapOpen, OpensWhatTheConditionsAllow)
{
    const Time open = MakeTime(2026, 1, 1), close = MakeTime(2026, 2, 1);
    MasterdataAccessor master;
    Put<MstWorldLayerRecord>(master, {{.Id = 7}});
    // Only map 6 depends on the condition. Map 5 has none and is in every result, but only once,
    // so its Another row is not listed. Map 0 and map 4, whose layer doesn't exist, must never
    // appear.
    Put<MstMapRecord>(master,
        {{.Id = 0, .WorldLayerId = 7}, {.Id = 4, .WorldLayerId = 404},
            {.Id = 5, .WorldLayerId = 7, .QuestDifficultyType = Origin},
            {.Id = 5, .WorldLayerId = 7, .QuestDifficultyType = Another},
            {.Id = 6, .WorldLayerId = 7, .QuestDifficultyType = Origin, .MapOpenCondition = 1}});
    UserData user;
    user.Maps = Records<MapData>({{.MapId = 5, .Difficulty = Origin}});

    struct Case
    {
        MstMapOpenConditionRecord Condition;
        Time Now;
        bool IsCleared;
        int64_t Bookmarks;
        bool Opens;
    };
    // The closing moment itself still counts as open, one Span later doesn't. ClearedMapId works
    // only together with a difficulty, and a clear on Origin doesn't stand in for Another.
    // Bookmarks need at least the count asked for.
    for (const auto& [condition, now, isCleared, bookmarks, opens] :
        {Case{{}, open, false, 0, true}, {{}, close, false, 0, true}, {{}, close + Span{1}, false, 0, false},
            {{.ClearedMapId = 5}, open, false, 0, true},
            {{.ClearedMapId = 5, .ClearedDifficultyType = Origin}, open, false, 0, false},
            {{.ClearedMapId = 5, .ClearedDifficultyType = Origin}, open, true, 0, true},
            {{.ClearedMapId = 5, .ClearedDifficultyType = Another}, open, true, 0, false},
            {{.OpenBookmarkCnt = 1}, open, false, 0, false}, {{.OpenBookmarkCnt = 2}, open, false, 2, true},
            {{.OpenBookmarkCnt = 2}, open, false, 1, false}})
    {
        // The cases leave out the id and the period, so they are filled in on a copy.
        MstMapOpenConditionRecord row = condition;
        row.Id = 1;
        row.OpenTime = open;
        row.CloseTime = close;
        Put<MstMapOpenConditionRecord>(master, {row});
        user.Maps[0]->Clear = isCleared;
        // With no bookmarks used the player has no row for the layer at all, which must count as
        // 0.
        user.WorldLayers = bookmarks == 0 ? List<Ref<WorldLayerData>>()
                                          : Records<WorldLayerData>({{.WorldLayerId = 7, .UseBookmarkCnt = bookmarks}});
        EXPECT_EQ(
            Ids(CalcMapOpen::CalcMapOpenExec(master, user, now)), opens ? List<int64_t>({5, 6}) : List<int64_t>{5})
            << condition.ClearedMapId << " " << condition.OpenBookmarkCnt;
    }
}

TEST(CalcBookmark, FollowsTheUseOfBookmarks)
{
    using CalcBookmark::CalcResult;
    using enum CalcResult::UseBookmarkStatusEnum;
    using MapStatus = CalcResult::MapStatusEnum;
    MasterdataAccessor master;
    const auto main = MstWorldLayerTypeEnum::MainStory;
    Put<MstWorldLayerRecord>(master,
        {{.Id = 3, .LayerType = main, .MustDestinyChangeConditionFlag = 1},
            {.Id = 4, .LayerType = main, .DestinyId = 40}, {.Id = 5, .LayerType = main},
            {.Id = 6, .LayerType = main, .TutorialFlag = 1}});
    Put<MstMapRecord>(master,
        {{.Id = 30, .WorldLayerId = 3, .QuestDifficultyType = Origin},
            {.Id = 40, .WorldLayerId = 4, .QuestDifficultyType = Origin},
            {.Id = 40, .WorldLayerId = 4, .QuestDifficultyType = Another},
            {.Id = 60, .WorldLayerId = 6, .QuestDifficultyType = Origin}});
    Put<MstQuestRecord>(master, {{.Id = 900, .QuestPlayableConditionSetId = 1, .QuestType = MstQuestTypeEnum::Sin}});
    Put<MstQuestConditionSetRecord>(master, {{.Id = 1, .QuestCondition = 1}});
    // The condition's value names the layer, which is how quest 900 becomes the Sin stage of layer
    // 4.
    Put<MstQuestConditionRecord>(
        master, {{.Id = 1, .QuestConditionType = MstQuestConditionTypeEnum::UseBookmark, .QuestConditionValue = 4}});

    CalcBookmark::Setting setting;
    setting.MapData = Records<MapData>({{.MapId = 40, .Difficulty = Origin, .Clear = true},
        {.MapId = 40, .Difficulty = Another}, {.MapId = 60, .Difficulty = Origin, .Clear = true}});
    setting.WorldLayerDatas = Records<WorldLayerData>({{.WorldLayerId = 4}, {.WorldLayerId = 5}, {.WorldLayerId = 6}});

    struct Case
    {
        int64_t UseCnt;
        List<Ref<BookmarkData>> Bookmarks;
        bool IsAnotherCleared, IsSinCleared;
        CalcResult::UseBookmarkStatusEnum Status;
        int64_t Usable;
        MapStatus Another, Sin;
    };
    // Only the entry of layer 5 can be used in this list: 404 is no known layer, and layer 4's own
    // count is 0.
    const auto held = Records<BookmarkData>({{.WorldLayerId = 404, .CurrentCnt = 1},
        {.WorldLayerId = 5, .CurrentCnt = 1}, {.WorldLayerId = 4}, {.WorldLayerId = 3, .CurrentCnt = 1}});
    // The first bookmark used unlocks Another, the second Sin. The second may be used only after
    // Another is cleared. A locked stage shows as Lock even if its quest has a clear, as in the
    // fourth case. After two uses the status is Used, whether bookmarks are left or not.
    for (const auto& [useCnt, bookmarks, isAnotherCleared, isSinCleared, status, usable, another, sin] :
        {Case{0, {}, false, false, NotEnoughBookMark, 0, MapStatus::Lock, MapStatus::Lock},
            {0, held, false, false, Usable, 5, MapStatus::Lock, MapStatus::Lock},
            {1, held, false, false, NotClearedAnother, 5, MapStatus::Unlock, MapStatus::Lock},
            {1, held, true, true, Usable, 5, MapStatus::Clear, MapStatus::Lock},
            {2, held, true, false, Used, 5, MapStatus::Clear, MapStatus::Unlock},
            {2, {}, true, true, Used, 0, MapStatus::Clear, MapStatus::Clear}})
    {
        // Index 0 is layer 4, and MapData index 1 is its Another map; reordering the lists above
        // would silently change what the cases set.
        setting.WorldLayerDatas[0]->UseBookmarkCnt = useCnt;
        setting.BookmarkDatas = bookmarks;
        setting.MapData[1]->Clear = isAnotherCleared;
        setting.QuestDatas = Records<QuestData>({{.QuestId = 900, .ClearCnt = isSinCleared}});
        const auto result = CalcBookmark::CalcBookmarkCheck(master, 4, setting);
        ASSERT_TRUE(result);
        EXPECT_EQ(result->UseBookmarkStatus, status) << useCnt;
        EXPECT_EQ(result->UsableBookmarkId, usable) << useCnt;
        EXPECT_EQ(result->Another, another) << useCnt;
        EXPECT_EQ(result->Sin, sin) << useCnt;
    }

    using Change = CalcResult::ChangeDestinyStatusEnum;
    // The lambda holds setting by reference, so each call sees the changes made just before it. It
    // starts from the last case above, with two bookmarks used and both stages cleared.
    const auto changeStatus = [&] { return CalcBookmark::CalcBookmarkCheck(master, 4, setting)->ChangeDestinyStatus; };
    EXPECT_EQ(changeStatus(), Change::DestinyRouteNotComplete);
    setting.DestinyDatas = Records<DestinyData>({{.DestinyId = 40, .AchievedRouteType = MstDestinyRouteTypeFlags::A}});
    EXPECT_EQ(changeStatus(), Change::DestinyRouteNotComplete) << "one answer was seen";
    // The value 3 sets two route flags at once. With the routes complete, the check moves on to
    // the layers with MustDestinyChangeConditionFlag: layer 3 blocks the change until its map 30
    // is cleared, which the next step adds.
    setting.DestinyDatas[0]->AchievedRouteType = MstDestinyRouteTypeFlags(3);
    EXPECT_EQ(changeStatus(), Change::NotClearedConditionWorldLayer);
    setting.MapData.push_back(MakeRef<MapData>(MapData{.MapId = 30, .Difficulty = Origin, .Clear = true}));
    EXPECT_EQ(changeStatus(), Change::Changeable);

    // Each of these lacks something layer 4 has: 3 has no player data for the layer, 5 has no
    // maps, 6 is marked as a tutorial and 404 has no row. The result is then missing altogether,
    // so callers have to test it before reading a status.
    for (const int64_t layer : {3, 5, 6, 404})
        EXPECT_FALSE(CalcBookmark::CalcBookmarkCheck(master, layer, setting)) << layer;
    setting.BookmarkDatas = Records<BookmarkData>({{.WorldLayerId = 404, .CurrentCnt = 1}});
    // The same entry was harmless in the longer list, where layer 5 offered a usable one. Alone it
    // leaves no result, not even NotEnoughBookMark.
    EXPECT_FALSE(CalcBookmark::CalcBookmarkCheck(master, 4, setting)) << "it was earned nowhere";
}

TEST(WorldLayer, KnowsItsNeighbours)
{
    MasterdataAccessor master;
    const auto main = MstWorldLayerTypeEnum::MainStory, event = MstWorldLayerTypeEnum::Event;
    Put<MstWorldLayerRecord>(master,
        {{.Id = 0, .LayerType = main}, {.Id = 1, .LayerType = main, .OrderNo = 3}, {.Id = 2, .LayerType = event},
            {.Id = 3, .LayerType = main, .OrderNo = 1}});
    const auto table = master.Get<MstWorldLayerRecord>();
    // Next means the neighbour with the lower OrderNo, from 3 down to 1, although the sorted list
    // runs upward. Row 0 is no neighbour, so layer 3 is the end, and an event layer has none.
    EXPECT_EQ(GetNextWorldLayerRecord(table.Get(1), table)->Id, 3);
    EXPECT_FALSE(GetNextWorldLayerRecord(table.Get(3), table));
    EXPECT_FALSE(GetNextWorldLayerRecord(table.Get(2), table));
    EXPECT_EQ(Ids(GetSortedRecordList(table, main)), (List<int64_t>{3, 1}));
    EXPECT_EQ(Ids(GetBookmarkTargetRecords(table.Get(2), table)), List<int64_t>{2});
    // Unlike the sorted list, this one includes row 0.
    EXPECT_EQ(Ids(GetBookmarkTargetRecords(table.Get(1), table)), (List<int64_t>{0, 1})) << "also where it was earned";
}

TEST(Destiny, ListsTheKeyCharactersOfAllRoutes)
{
    MasterdataAccessor master;
    const MstDestinyRecord destiny{.RouteId = 1}, plain{.RouteId = 2};
    Put<MstDestinyRouteRecord>(
        master, {{.Id = 1, .DestinyCharaId = 20}, {.Id = 1}, {.Id = 1, .DestinyCharaId = 10}, {.Id = 2}});
    Put<MstDestinyCharaRecord>(master, {{.Id = 10}, {.Id = 20}, {.Id = 20}});
    // The order is that of the routes, not of the characters or their ids. Both rows of character
    // 20 are listed, and the route without a character adds nothing.
    EXPECT_EQ(Ids(GetKeyCharaRecord(&destiny, master)), (List<int64_t>{20, 20, 10}));
    // A destiny whose routes name nobody gives an empty list, while a null destiny gives an absent
    // one; the two must stay distinct.
    EXPECT_FALSE(GetKeyCharaRecord(&plain, master).IsAbsent());
    EXPECT_TRUE(GetKeyCharaRecord(nullptr, master).IsAbsent());
}
