#include "map/layers/LayerSelectDungeonData.hpp"
#include "map/StoryMap.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/user/chara.hpp"
#include "records/user/progress.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using StoryMap::PlaceState;
using enum MstMapPlaceTypeEnum;
using Route = StoryMap::MapRouteData::MapRouteState;

namespace
{

constexpr int64_t MapId = 9, CharaId = 5;
constexpr auto Origin = MstQuestDifficultyEnum::Origin;
const Time Before = MakeTime(2030, 4, 30), Opening = MakeTime(2030, 5, 1), Closing = MakeTime(2030, 5, 2);

} // namespace

// Each place has one quest, of its own id; each way out of it is a row with the place's id.
class StoryMapTest : public testing::Test
{
protected:
    struct Place
    {
        int64_t Id;
        MstMapPlaceTypeEnum Type = Base;
        std::vector<int64_t> Next = {};
        int32_t IsMain = 1, IsTapable = 0, IsHardcore = 0;
        int64_t Condition = 0;
        MstQuestTypeEnum QuestType = MstQuestTypeEnum::Main;
        int32_t PlayableNum = 0;
    };
    MasterdataAccessor master;
    FakePlayer player;
    Time now = Before;

    void Put(const std::vector<Place>& places)
    {
        std::vector<MstMapPlaceRecord> rows;
        std::vector<MstMapRouteRecord> routes;
        std::vector<MstQuestSetRecord> sets;
        std::vector<MstQuestRecord> quests;
        for (const Place& place : places)
        {
            rows.push_back({.Id = place.Id,
                .MapId = MapId,
                .PlaceType = place.Type,
                .PosX = float(place.Id) * 100,
                .PosY = -float(place.Id) * 100,
                .RouteId = place.Id,
                .QuestSetId = place.Id,
                .MainRouteFlag = place.IsMain,
                .DefaultTapableFlag = place.IsTapable,
                .HardcoreFlag = place.IsHardcore});
            for (const int64_t next : place.Next)
                routes.push_back({.Id = place.Id, .DestNo = int32_t(routes.size()), .ToPlaceId = next});
            sets.push_back({.Id = place.Id, .SubId = 1, .QuestId = place.Id});
            quests.push_back({.Id = place.Id,
                .QuestPlayableConditionSetId = place.Condition,
                .QuestDifficultyType = Origin,
                .QuestType = place.QuestType,
                .PlayableNum = place.PlayableNum});
        }
        ::Put<MstMapRecord>(master, {{.Id = MapId, .WorldLayerId = MapId, .QuestDifficultyType = Origin}});
        ::Put<MstMapPlaceRecord>(master, rows);
        ::Put<MstMapRouteRecord>(master, routes);
        ::Put<MstQuestSetRecord>(master, sets);
        ::Put<MstQuestRecord>(master, quests);
        ::Put<MstPeriodRecord>(master, {{.Id = 1, .Start = Opening, .End = Closing}});
        using enum MstQuestConditionTypeEnum;
        ::Put<MstQuestConditionRecord>(master,
            {{.Id = 1, .QuestConditionType = Period, .QuestConditionValue = 1},
                {.Id = 2, .QuestConditionType = CharaLevel, .QuestConditionValue = CharaId, .AdditionalValue = 10}});
        ::Put<MstQuestConditionSetRecord>(
            master, {{.Id = 1, .SubId = 1, .QuestCondition = 1}, {.Id = 2, .SubId = 1, .QuestCondition = 2}});
        player.Data.Maps = Records<Shared::MapData>({{.MapId = MapId, .Difficulty = Origin}});
    }
    void Reach(const std::vector<int64_t>& places, const std::vector<int64_t>& cleared = {})
    {
        player.Data.MapPlaces = List<Ref<Shared::MapPlaceData>>::Empty();
        for (const int64_t id : places)
            player.Data.MapPlaces.push_back(MakeRef<Shared::MapPlaceData>(
                Shared::MapPlaceData{.MapId = MapId, .Difficulty = Origin, .PlaceId = id}));
        player.Data.Quests = List<Ref<QuestData>>::Empty();
        for (const int64_t id : cleared)
            player.Data.Quests.push_back(MakeRef<QuestData>(QuestData{.QuestId = id, .ClearCnt = 1}));
    }
    PlaceState State(int64_t id) const
    {
        return StoryMap::MapPlaceData::GetPlaceState(id, MapId, Origin, player.Context(master, now));
    }
    StoryMap::MapData Make() const
    {
        StoryMap::MapData map;
        map.CreateMap(MapId, Origin, player.Context(master, now));
        return map;
    }
};

TEST_F(StoryMapTest, APlaceIsAsOpenAsThePlayerHasComeThere)
{
    constexpr int64_t Period = 1, Level = 2;
    const struct
    {
        const char* Name;
        Place Row;
        bool IsReached, IsCleared;
        Time Now;
        PlaceState Expected;
    } cases[]{
        {"reached", {.Id = 1}, true, false, Before, PlaceState::Playable},
        {"done, and can be played again", {.Id = 1}, true, true, Before, PlaceState::Playable},
        {"not reached", {.Id = 1}, false, false, Before, PlaceState::Close},
        {"not reached, but it can be asked about", {.Id = 1, .IsTapable = 1}, false, false, Before,
            PlaceState::Tapable},
        {"a stop", {.Id = 1, .Type = Middle}, true, false, Before, PlaceState::Playable},
        {"a stop that is done goes", {.Id = 1, .Type = Middle}, true, true, Before, PlaceState::Invisible},
        {"a stop that isn't reached", {.Id = 1, .Type = Middle, .IsTapable = 1}, false, false, Before,
            PlaceState::Close},
        {"a stop for a time", {.Id = 1, .Type = Middle, .Condition = Period}, true, false, Opening,
            PlaceState::Invisible},
        {"before its time", {.Id = 1, .Condition = Period}, true, false, Before, PlaceState::Tapable},
        {"in its time", {.Id = 1, .Condition = Period}, true, false, Opening, PlaceState::Playable},
        {"in its time, not reached", {.Id = 1, .Condition = Period}, false, false, Opening, PlaceState::Close},
        {"there for its time only", {.Id = 1, .IsTapable = 1, .Condition = Period}, true, false, Before,
            PlaceState::Invisible},
        {"hardcore, before its time", {.Id = 1, .IsHardcore = 1, .Condition = Period}, true, false, Before,
            PlaceState::DeadEnd},
        {"somebody has to grow first", {.Id = 1, .Condition = Level}, true, false, Before, PlaceState::Invisible},
        {"Sin", {.Id = 1, .QuestType = MstQuestTypeEnum::Sin}, true, false, Before, PlaceState::Invisible},
    };
    for (const auto& test : cases)
    {
        SCOPED_TRACE(test.Name);
        Put({test.Row});
        Reach(test.IsReached ? std::vector<int64_t>{1} : std::vector<int64_t>(),
            test.IsCleared ? std::vector<int64_t>{1} : std::vector<int64_t>());
        now = test.Now;
        EXPECT_EQ(State(1), test.Expected);
    }
    EXPECT_EQ(State(77), PlaceState::Invisible) << "no such place";
}

TEST_F(StoryMapTest, AKeyCharactersPlaceWaitsForThem)
{
    const Place place{.Id = 1, .Condition = 2, .QuestType = MstQuestTypeEnum::KeyChara, .PlayableNum = 1};
    Put({place});
    Reach({1});
    const auto with = [&](int32_t level, CharaData::CharaStatus status)
    {
        player.Data.Charas = Records<CharaData>({{.CharaId = CharaId, .Lv = level, .CurCharaStatus = status}});
        return State(1);
    };
    EXPECT_EQ(with(9, CharaData::CharaStatus::Normal), PlaceState::Tapable);
    EXPECT_EQ(with(10, CharaData::CharaStatus::Normal), PlaceState::Playable);
    EXPECT_EQ(with(10, CharaData::CharaStatus::Suspend), PlaceState::Tapable) << "they are away";
    Reach({1}, {1});
    EXPECT_EQ(with(10, CharaData::CharaStatus::Normal), PlaceState::Playable) << "played as often as it can be";
}

TEST_F(StoryMapTest, ARoadIsDrawnAsFarAsItCanBeWalked)
{
    Put({{.Id = 1, .Type = Start, .Next = {2}}, {.Id = 2, .Type = Middle, .Next = {3}},
        {.Id = 3, .Type = Middle, .Next = {4}}, {.Id = 4, .Type = Middle, .Next = {5}}, {.Id = 5, .Type = Goal}});
    const struct
    {
        std::vector<int64_t> Reached, Cleared;
        Route Expected;
        float Rate;
        std::vector<int64_t> Next; // where the story goes on from
    } cases[]{
        {{}, {}, Route::Close, 0, {}},
        {{1}, {}, Route::Progress, 0, {1}},
        {{1, 2}, {1}, Route::Progress, 0.25f, {1}},
        {{1, 2, 3}, {1, 2}, Route::Progress, 0.5f, {1}},
        {{1, 2, 3, 4, 5}, {1, 2, 3, 4}, Route::Open, 1, {}},
    };
    for (const auto& test : cases)
    {
        Reach(test.Reached, test.Cleared);
        const auto map = Make();
        ASSERT_EQ(map.RouteDataList.size(), 1u);
        const auto& route = map.RouteDataList[0];
        EXPECT_EQ(route->RouteState, test.Expected);
        EXPECT_EQ(route->CompleteRate, test.Rate);
        std::vector<int64_t> next;
        for (const auto& place : map.PlaceDataList)
            if (place->DispNext)
                next.push_back(place->GetId());
        EXPECT_EQ(next, test.Next);
        EXPECT_EQ(map.PlaceDataList.size(), 5u);
        EXPECT_EQ(map.Find(3)->Position, (Vector2{300, -300})) << "halfway from 1 to 5";
    }
}

TEST_F(StoryMapTest, AnOpenWayShowsWhereTheOthersOfAForkLead)
{
    Put({{.Id = 1, .Next = {3}, .IsMain = 0}, {.Id = 2, .Type = Start, .Next = {3, 4, 6}}, {.Id = 3},
        {.Id = 4, .Type = Middle, .Next = {5}}, {.Id = 5}, {.Id = 6, .IsHardcore = 1, .Condition = 1}});
    Reach({2});
    EXPECT_EQ(Make().Find(5)->MapPlaceState, PlaceState::Close) << "no way is open yet";
    Reach({2, 3});
    const auto map = Make();
    for (const int64_t id : {4, 5})
    {
        EXPECT_EQ(map.Find(id)->MapPlaceState, PlaceState::Tapable);
        EXPECT_EQ(map.Find(id)->BranchRouteConditionMapPlace->Id, 2);
    }
    EXPECT_FALSE(map.Find(3)->BranchRouteConditionMapPlace);
    std::vector<std::pair<int64_t, int64_t>> ways;
    for (const auto& route : map.RouteDataList)
        ways.emplace_back(route->GetStartPlaceId(), route->GetEndPlaceId());
    EXPECT_EQ(ways, (std::vector<std::pair<int64_t, int64_t>>{{2, 3}, {2, 5}, {1, 3}}))
        << "none to a dead end; the side way last";
    EXPECT_EQ(map.PlaceDataList.back()->GetId(), 1);
}

TEST_F(StoryMapTest, ATownHasAllItsStarsWhenEachDungeonWithStarsHas)
{
    constexpr int64_t Story = 1, Stair = 2, Cave = 3;
    Put({{.Id = Story, .Type = Start}, {.Id = Stair}, {.Id = Cave, .Type = Goal}});
    ::Put<MstQuestElementRecord>(master,
        {{.Id = Story, .ElementSubId = 1, .DramaSceneId = 7}, {.Id = Stair, .ElementSubId = 1, .DungeonId = Stair},
            {.Id = Cave, .ElementSubId = 1, .DungeonId = Cave}});
    ::Put<MstDungeonRecord>(master, {{.Id = Stair, .StarMissionRewardSetId = 1}, {.Id = Cave}});
    Reach({Story, Stair, Cave}, {Story, Stair, Cave});
    for (const int32_t stars : {2, 3})
    {
        player.Data.Dungeons = Records<DungeonData>({{.DungeonId = Stair, .StarMissionResult = stars}});
        const auto context = player.Context(master, now);
        const auto num = GetDungeonNum(GetLayerSelectDungeonData(*player.Data.Maps.front(), context), context);
        EXPECT_EQ(num.All, 3);
        EXPECT_TRUE(num.IsAllClear());
        EXPECT_EQ(num.HasAllStars(), stars == 3);
    }
}
