/*
 * Checks how maps, layers and places follow one another, when they open and what they are called,
 * and also the texts of keywords and endings. Most of it runs on one small world built by the
 * MapTest constructor, in which a layer and its map share an id. Tests change what the player has
 * through Open, or put in other rows. A Context made earlier sees the new maps, since it points to
 * the player.
 */
#include "data/queries/map/MstDestinyRecordExtensions.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/rules/chara/WordLevels.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/destiny.hpp"
#include "records/master/item.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/text.hpp"
#include "records/user/chara.hpp"
#include "records/user/progress.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using enum MstQuestDifficultyEnum;

namespace
{

const Time Start = MakeTime(2030, 5, 1), End = MakeTime(2030, 5, 2);

template <class T>
int64_t IdOf(const Ref<T>& row)
{
    // 0 for no row, so that a comparison fails with a number instead of reading through null.
    return row ? row->Id : 0;
}

} // namespace

// A tutorial, three Ebbs in a row and an event; each map has its layer's id.
class MapTest : public testing::Test
{
protected:
    MasterdataAccessor master;
    FakePlayer player;

    MapTest()
    {
        using enum MstWorldLayerTypeEnum;
        Put<MstWorldLayerRecord>(master,
            {{.Id = 10,
                 .LayerName = {"Farlamp"},
                 .PlaceName = {"Wood"},
                 .LayerType = MainStory,
                 .TutorialFlag = 1,
                 .OrderNo = 1},
                {.Id = 11, .LayerName = {"Sevenkilns"}, .PlaceName = {"Isle"}, .LayerType = MainStory, .OrderNo = 2},
                {.Id = 12, .LayerType = MainStory, .OrderNo = 3}, {.Id = 13, .LayerType = MainStory, .OrderNo = 4},
                {.Id = 15, .LayerType = Event, .OrderNo = 101}});
        std::vector<MstMapRecord> maps;
        // Fifteen rows: each map in three difficulties that share its id. Maps 10 and 15 name a
        // condition that isn't in the table.
        for (const int64_t id : {10, 11, 12, 13, 15})
            for (const auto difficulty : {Origin, Another, Challenge})
                maps.push_back(
                    {.Id = id, .WorldLayerId = id, .QuestDifficultyType = difficulty, .MapOpenCondition = id});
        Put<MstMapRecord>(master, maps);
        // Map 12 closes at the very moment that 13 opens. Both ask for 11 to be cleared, and 13
        // also for a bookmark.
        Put<MstMapOpenConditionRecord>(master,
            {{.Id = 11, .OpenTime = DateTimeDef::PelDateTimeMin, .CloseTime = DateTimeDef::PelDateTimeMax},
                {.Id = 12, .OpenTime = Start, .CloseTime = End, .ClearedMapId = 11, .ClearedDifficultyType = Origin},
                {.Id = 13,
                    .OpenTime = End,
                    .CloseTime = DateTimeDef::PelDateTimeMax,
                    .ClearedMapId = 11,
                    .ClearedDifficultyType = Origin,
                    .OpenBookmarkCnt = 1}});
    }
    void Open(const std::vector<int64_t>& mapIds, bool isClear = false)
    {
        // Replaces what an earlier call opened. The maps are held by day only, as Origin.
        player.Data.Maps = List<Ref<MapData>>::Empty();
        for (const int64_t id : mapIds)
            player.Data.Maps.push_back(MakeRef<MapData>(MapData{.MapId = id, .Difficulty = Origin, .Clear = isClear}));
    }
    Ref<const MstMapRecord> Map(int64_t id, MstQuestDifficultyEnum difficulty = Origin)
    {
        return GetMapRecordByMapId(master.Get<MstMapRecord>(), id, difficulty);
    }
};

TEST_F(MapTest, NeighboursAreThoseThatThePlayerHas)
{
    const QueryContext context = player.Context(master);
    EXPECT_EQ(GetNextMapRecord(Map(11), Origin, context), nullptr);
    Open({10, 11, 13});
    // Map 12 lies between but isn't the player's, so it is skipped.
    EXPECT_EQ(IdOf(GetNextMapRecord(Map(11), Origin, context)), 13);
    EXPECT_EQ(IdOf(GetNextMapRecord(Map(11), Another, context)), 13) << "the other tide is looked for by day";
    // Only Another falls back on the maps held by day. Challenge needs one of its own.
    EXPECT_EQ(GetNextMapRecord(Map(11), Challenge, context), nullptr);
    EXPECT_EQ(IdOf(GetPrevMapRecord(Map(13), Origin, context)), 11);
    EXPECT_EQ(GetPrevMapRecord(Map(11), Origin, context), nullptr) << "not the tutorial";
}

TEST_F(MapTest, TheFirstMapIsTheTutorialUntilItIsDone)
{
    const QueryContext context = player.Context(master);
    EXPECT_EQ(IdOf(GetPlayableFirstMap(context)), 10);
    // Having map 12 isn't enough: the tutorial has to be cleared as well, as in the next step.
    Open({10, 12});
    EXPECT_EQ(IdOf(GetPlayableFirstMap(context)), 10);
    Open({10, 12}, true);
    EXPECT_EQ(IdOf(GetPlayableFirstMap(context)), 12);
}

TEST_F(MapTest, TheLatestLayerClosesWithItsMap)
{
    // Asks only for the times. The player has cleared nothing here, and 12 is still the latest.
    const auto latest = [&](Time now) { return IdOf(GetLatestOpenMainWorldLayerRecord(player.Context(master, now))); };
    EXPECT_EQ(latest(Start), 12);
    // One tick before the end 12 is still open. At the end itself it is closed and 13 takes over.
    EXPECT_EQ(latest(End + Span{-1}), 12);
    EXPECT_EQ(latest(End), 13);
    // Replaces the whole table, so 11 and 13 lose their conditions too and nothing is left once 12
    // closes.
    Put<MstMapOpenConditionRecord>(master, {{.Id = 12, .OpenTime = Start, .CloseTime = End}});
    EXPECT_EQ(latest(End), 0) << "without a condition a map is never open";

    const auto layers = master.Get<MstWorldLayerRecord>();
    // The event has the highest OrderNo, 101, but isn't part of the main story.
    EXPECT_EQ(IdOf(GetLatestMainWorldLayerRecord(layers)), 13);
    // Neighbours are found by OrderNo and not by Id: the next after 4 is 101, which is layer 15.
    EXPECT_EQ(IdOf(GetNextWorldLayerRecord(layers, 4)), 15) << "events too";
    EXPECT_EQ(GetPrevWorldLayerRecord(layers, 1), nullptr);
}

TEST_F(MapTest, ClearingAMapOpensTheNext)
{
    const auto opened = [&](Time now) { return Ids(AutoOpenMapList(master, 11, Origin, now)); };
    // One entry for each difficulty of map 12. Here End still counts, unlike for the latest layer
    // above. Map 13 is open by then as well, but needs its bookmark.
    EXPECT_EQ(opened(End), (List<int64_t>{12, 12, 12})) << "also in the last moment, and no map that needs a ribbon";
    EXPECT_EQ(opened(End + Span{1}), List<int64_t>::Empty());
}

TEST_F(MapTest, IsCalledByItsDifficulty)
{
    // By day nothing is added to the name. By night the message follows the place, and for
    // Challenge it takes the place's place.
    Put<MstMessageRecord>(master,
        {{.MsgType = MstMessageTypeEnum::DifficultyAnother, .Ja = {"by night"}},
            {.MsgType = MstMessageTypeEnum::DifficultyChallenge, .Ja = {"rough"}}});
    const auto name = [&](MstQuestDifficultyEnum difficulty) { return GetLayerPlaceName(Map(11, difficulty), master); };
    EXPECT_EQ(name(Origin), "Sevenkilns Isle");
    EXPECT_EQ(name(Another), "Sevenkilns Isle by night");
    EXPECT_EQ(name(Challenge), "Sevenkilns rough");
    // By day the next is the map by night, which has the same id. Map 11 also has a Challenge row,
    // but that isn't what follows Another.
    EXPECT_EQ(IdOf(GetSameLayerNextDifficultyMap(Map(11), master)), 11);
    EXPECT_EQ(GetSameLayerNextDifficultyMap(Map(11, Another), master), nullptr) << "there is no extreme one";
}

TEST_F(MapTest, RoadsLeadPastTheirStops)
{
    using enum MstMapPlaceTypeEnum;
    // A road goes on through Middle places and ends at a Goal or a Base. The places passed on the
    // way become its Stops.
    Put<MstMapPlaceRecord>(master,
        {{.Id = 1, .MapId = 11, .PlaceType = MstMapPlaceTypeEnum::Start, .RouteId = 1},
            {.Id = 2, .PlaceType = Middle, .RouteId = 2}, {.Id = 3, .PlaceType = Middle, .RouteId = 3},
            {.Id = 4, .MapId = 11, .PlaceType = Goal}, {.Id = 5, .PlaceType = Base},
            {.Id = 6, .PlaceType = Middle, .RouteId = 6}, {.Id = 7, .PlaceType = Middle, .RouteId = 7}});
    // From place 1 the roads lead over 2 and 3 to the goal 4, straight to the base 5, and into the
    // circle. The circle has no end, so the walk must notice where it has been and give no result
    // for it.
    Put<MstMapRouteRecord>(master,
        {{.Id = 1, .ToPlaceId = 2}, {.Id = 1, .ToPlaceId = 5}, {.Id = 1, .ToPlaceId = 6}, {.Id = 2, .ToPlaceId = 3},
            {.Id = 3, .ToPlaceId = 4}, {.Id = 6, .ToPlaceId = 7}, {.Id = 7, .ToPlaceId = 6}}); // 6 and 7: a circle
    const auto places = master.Get<MstMapPlaceRecord>();
    const auto ahead = GetNextFloorPlaceRecord(GetMapStartPlace(places, 11), master);
    ASSERT_EQ(ahead.size(), 2u);
    EXPECT_EQ(ahead[0].Place->Id, 4);
    EXPECT_EQ(Ids(ahead[0].Stops), (List<int64_t>{2, 3}));
    EXPECT_EQ(ahead[1].Place->Id, 5);
    EXPECT_TRUE(ahead[1].Stops.empty());
}

TEST_F(MapTest, ClosedPlacesSayWhatTheyWaitFor)
{
    using enum MstQuestConditionTypeEnum;
    // Each text is different, so an answer shows which rule was used.
    Put<MstMessageRecord>(master,
        {{.MsgType = MstMessageTypeEnum::KeyCharaDungeonConditionForOrigin, .Ja = {"her story"}},
            {.MsgType = MstMessageTypeEnum::KeyCharaDungeonConditionForAnother, .Ja = {"find {0}"}},
            {.MsgType = MstMessageTypeEnum::MsgLostCharaDestiny, .Ja = {"{0} is gone"}},
            {.MsgType = MstMessageTypeEnum::SinDungeonCondition, .Ja = {"ribbons"}},
            {.MsgType = MstMessageTypeEnum::SinDungeonConditionQuest, .Ja = {"after {0}"}},
            {.MsgType = MstMessageTypeEnum::CommingSoon, .Ja = {"soon"}},
            {.MsgType = MstMessageTypeEnum::NotPlayableEventInfoShort, .Ja = {"closed"}}});
    Put<MstCharaRecord>(master, {{.Id = 3, .DisplayName = {"Nettie"}}});
    Put<MstKeywordRecord>(master, {{.Id = 8}});
    // The hint uses the word of level 1, though level 2 is put in first.
    Put<MstKeywordElementRecord>(master, {{.Id = 8, .Lv = 2, .Word = {"lamp"}}, {.Id = 8, .Lv = 1, .Word = {"light"}}});
    // Period 2 begins at the latest time there is, which stands for a date not yet known and reads
    // "soon".
    Put<MstPeriodRecord>(master,
        {{.Id = 1, .Start = ::Start, .End = End},
            {.Id = 2, .Start = DateTimeDef::PelDateTimeMax, .End = DateTimeDef::PelDateTimeMax}});
    Put<MstQuestConditionRecord>(master,
        {{.Id = 1, .QuestConditionType = CharaLevel, .QuestConditionValue = 3},
            {.Id = 2, .QuestConditionType = Period, .QuestConditionValue = 1},
            {.Id = 3, .QuestConditionType = GetKeyword, .QuestConditionValue = 8},
            {.Id = 4, .QuestConditionType = ClearQuest, .QuestConditionValue = 21},
            {.Id = 5, .QuestConditionType = Period, .QuestConditionValue = 2}});
    // Set 1 joins three conditions: a character, a period and a keyword. Sets 2 and 3 have one
    // each.
    Put<MstQuestConditionSetRecord>(master,
        {{.Id = 1, .QuestCondition = 1}, {.Id = 1, .QuestCondition = 2}, {.Id = 1, .QuestCondition = 3},
            {.Id = 2, .QuestCondition = 4}, {.Id = 3, .QuestCondition = 5}});
    Put<MstQuestRecord>(master,
        {{.Id = 21,
             .DisplayName = {"Supper"},
             .QuestPlayableConditionSetId = 1,
             .QuestDifficultyType = Origin,
             .QuestType = MstQuestTypeEnum::KeyChara},
            {.Id = 22,
                .QuestPlayableConditionSetId = 2,
                .QuestDifficultyType = Origin,
                .QuestType = MstQuestTypeEnum::Sin},
            {.Id = 23, .QuestDifficultyType = Origin, .QuestType = MstQuestTypeEnum::Sin},
            {.Id = 24, .QuestPlayableConditionSetId = 3, .QuestDifficultyType = Origin},
            {.Id = 25, .QuestDifficultyType = Origin}});
    // Place sets 1 to 5 lead to quests 21 to 25, and 6 to none.
    Put<MstQuestSetRecord>(master,
        {{.Id = 1, .QuestId = 21}, {.Id = 2, .QuestId = 22}, {.Id = 3, .QuestId = 23}, {.Id = 4, .QuestId = 24},
            {.Id = 5, .QuestId = 25}});
    const auto text = [&](int64_t questSetId, Time now = End)
    {
        const MstMapPlaceRecord place{.QuestSetId = questSetId};
        return GetMapPlaceCondition(&place, Origin, player.Context(master, now));
    };
    // At End period 1 is over, so the general text is given. While it runs, the keyword still
    // missing is named.
    EXPECT_EQ(text(1), "her story");
    EXPECT_EQ(text(1, ::Start), "find light");
    // A suspended character matters more than the keyword, so the same moment now gives another
    // text.
    player.Data.Charas = Records<CharaData>({{.CharaId = 3, .CurCharaStatus = CharaData::CharaStatus::Suspend}});
    EXPECT_EQ(text(1, ::Start), "Nettie is gone");
    EXPECT_EQ(text(2), "after Supper");
    // Quest 23 has no condition set and falls back on the text for its type. Quest 25 has neither
    // and is simply closed.
    EXPECT_EQ(text(3), "ribbons");
    EXPECT_EQ(text(4), "soon");
    EXPECT_EQ(text(5), "closed");
    EXPECT_EQ(text(6), "") << "no quest";
}

TEST_F(MapTest, EndingsKnowTheirPeople)
{
    using enum MstDestinyRouteTypeFlags;
    Put<MstPlayerStyleRecord>(master, {{.Id = 100, .CharaId = 1}, {.Id = 200, .CharaId = 2}});
    // The second row belongs to character 1 and has no route, so it answers for route B as well.
    Put<MstWorldLayerEndingRecord>(master,
        {{.Id = 10, .RouteType = A, .Text = {"all"}}, {.Id = 10, .RouteType = Invalid, .CharaId = 1, .Text = {"own"}}});
    const auto ending = [&](int64_t styleId, MstDestinyRouteTypeFlags route)
    {
        // The style is first turned into its character. One without a row of his own gets the
        // general ending for the route.
        const auto [row, isGeneral] = GetRecord(master.Get<MstWorldLayerEndingRecord>(), 10, styleId, route, master);
        return (row ? std::string(row->Text) : "none") + (isGeneral ? ", general" : "");
    };
    EXPECT_EQ(ending(100, B), "own");
    EXPECT_EQ(ending(200, A), "all, general");
    // The flag is set even when no general row fits the route. An unknown style gets neither row
    // nor flag.
    EXPECT_EQ(ending(200, B), "none, general");
    EXPECT_EQ(ending(0, A), "none");
}

TEST(Keyword, RaisesLevelsAndLosesItsTags)
{
    MasterdataAccessor master;
    Put<MstKeywordCharaLvRecord>(master,
        {{.KeywordCount = 7, .AddLevel = 100}, {.KeywordCount = 8, .AddLevel = 1},
            {.KeywordCount = 10, .AddLevel = 2}});
    const auto table = master.Get<MstKeywordCharaLvRecord>();
    // Adds up the rows reached by the last 3 of 10 keywords, those above 7 and up to 10: 1 + 2 =
    // 3. The 100 at 7 was already earned before.
    EXPECT_EQ(AddMaxLevel(table, 10, 3), 3);
    // Two keywords reach no row, and the count before them, 2 - 3, is below zero and must do no
    // harm.
    EXPECT_EQ(AddMaxLevel(table, 2, 3), 0);
    EXPECT_EQ(AddMaxLevel(table, 10, 0), 0);

    // With all three flags the word keeps its tags, without them only the bare sign is left.
    // CreateVarnelWord drops the reading but keeps the size.
    const MstKeywordElementRecord element{.Word = {"<size=120%><ruby=ともしび>灯</ruby></size>"}};
    EXPECT_EQ(GetWord(&element, true, true, true), element.Word);
    EXPECT_EQ(CreateVarnelWord(&element), "<size=120%>灯</size>");
    EXPECT_EQ(GetWord(&element, false, false, false), "灯");
}

TEST(Destiny, SharesItsFilm)
{
    // A path without an ending gets .mp4, and one that has an ending keeps it. The dot in v1.2
    // belongs to the folder and doesn't count. An empty path stays empty instead of becoming a
    // bare ".mp4".
    for (const auto& [path, film] :
        {std::pair("end/a", "end/a.mp4"), {"end/a.usm", "end/a.usm"}, {"v1.2/a", "v1.2/a.mp4"}, {"", ""}})
    {
        const MstDestinyEndingRecord ending{.SnsMoviePath = {path}};
        EXPECT_EQ(GetSnsPath(&ending), film);
    }
}
