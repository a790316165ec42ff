/*
 * Tests whether a quest can be played, which world quests are open, how single conditions are
 * judged and which level is recommended. Tests fill the fixture's master and user data, then ask
 * CalcQuest about a quest at a given time. The story quest begins with nothing at all and gains
 * one missing piece per step, so the expected results also record the order of the checks. The
 * condition test instead keeps its user data fixed and swaps a single condition row.
 */
#include "data/rules/common/RuleError.hpp"
#include "data/rules/quest/CalcQuest.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/enemy.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/user/chara.hpp"
#include "records/user/item.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;
using Result = CalcQuest::QuestPlayableCheckResultEnum;

namespace
{

// Used both as the current time and as the edge of periods in the rows. Going back by Span{1} then
// lands just before that edge, which shows whether the edge itself counts.
const Time Noon = MakeTime(2026, 5, 5, 12);

class CalcQuestTest : public testing::Test
{
protected:
    // Drops the second half of the answer, the conditions that failed. Tests that need those call
    // QuestPlayableCheck themselves.
    Result Check(int64_t questId) { return CalcQuest::QuestPlayableCheck(_master, questId, _user, _now).first; }

    MasterdataAccessor _master;
    UserData _user;
    Time _now = Noon;
};

} // namespace

TEST_F(CalcQuestTest, StoryQuestIsMendedStepByStep)
{
    EXPECT_EQ(Check(1), Result::MasterError) << "no quest";
    Put<MstQuestRecord>(_master,
        {{.Id = 1,
            .QuestOpenConditionSetId = 5,
            .QuestPlayableConditionSetId = 6,
            .QuestDifficultyType = MstQuestDifficultyEnum::Origin,
            .QuestType = MstQuestTypeEnum::Main,
            .PlayableNum = 3,
            .PlayableNumParDay = 2}});
    // Set 5 decides whether the quest is open and set 6 whether it can be played. Both are met
    // only when each of their conditions holds.
    Put<MstQuestConditionSetRecord>(_master,
        {{.Id = 5, .SubId = 1, .QuestCondition = 51}, {.Id = 5, .SubId = 2, .QuestCondition = 52},
            {.Id = 6, .QuestCondition = 61}});
    Put<MstQuestConditionRecord>(_master,
        {{.Id = 51, .QuestConditionType = MstQuestConditionTypeEnum::ClearQuest, .QuestConditionValue = 9},
            {.Id = 52, .QuestConditionType = MstQuestConditionTypeEnum::Invalid},
            {.Id = 61,
                .QuestConditionType = MstQuestConditionTypeEnum::GetKeyword,
                .QuestConditionValue = 3,
                .AdditionalValue = 2}});

    const auto [result, failed] = CalcQuest::QuestPlayableCheck(_master, 1, _user, _now);
    EXPECT_EQ(result, Result::OpenConditionError);
    // Condition 52 is of type Invalid and isn't listed, so such a condition counts as met.
    EXPECT_EQ(Ids(failed), List<int64_t>{51});
    _user.Quests = Records<QuestData>({{.QuestId = 9, .ClearCnt = 1}});
    // With quest 9 cleared the open conditions hold, and the failed list now comes from the
    // playable set.
    EXPECT_EQ(Ids(CalcQuest::QuestPlayableCheck(_master, 1, _user, _now).second), List<int64_t>{61});
    EXPECT_EQ(Check(1), Result::PlayableConditionError);
    // The condition asks for keyword 3 at level 2 or higher, so this level just meets it.
    _user.Keywords = Records<KeywordData>({{.KeywordId = 3, .Lv = 2}});

    EXPECT_EQ(Check(1), Result::MasterError) << "no place";
    // The way to the map leads from quest 1 to quest set 20, to place 30 and on to map 40. The
    // map's difficulty has to match the quest's, so the first map row, made for Another, isn't
    // accepted.
    Put<MstQuestSetRecord>(_master, {{.Id = 20, .QuestId = 1}});
    Put<MstMapPlaceRecord>(
        _master, {{.Id = 30, .MapId = 40, .PlaceType = MstMapPlaceTypeEnum::Goal, .QuestSetId = 20}});
    Put<MstMapRecord>(
        _master, {{.Id = 40, .WorldLayerId = 70, .QuestDifficultyType = MstQuestDifficultyEnum::Another}});
    EXPECT_EQ(Check(1), Result::MasterError) << "no map for the quest's difficulty";
    Put<MstMapRecord>(_master,
        {{.Id = 40, .WorldLayerId = 70, .QuestDifficultyType = MstQuestDifficultyEnum::Origin, .MapOpenCondition = 1}});
    Put<MstMapOpenConditionRecord>(_master, {{.Id = 1, .OpenTime = MakeTime(2026, 1, 1), .CloseTime = Noon - Span{1}}});
    EXPECT_EQ(Check(1), Result::OverTime);
    // The time now equals CloseTime and the map is open, so the closing moment still belongs to
    // the period.
    _now = _now - Span{1};

    EXPECT_EQ(Check(1), Result::MapOpenError);
    // The player needs the map first and then the place on it, both for the quest's difficulty.
    _user.Maps = Records<MapData>({{.MapId = 40, .Difficulty = MstQuestDifficultyEnum::Origin}});
    EXPECT_EQ(Check(1), Result::PlaceDataError);
    _user.MapPlaces =
        Records<MapPlaceData>({{.MapId = 40, .Difficulty = MstQuestDifficultyEnum::Origin, .PlaceId = 30}});
    EXPECT_EQ(Check(1), Result::Playable) << "never played";

    // This record breaks the total limit of 3 and the daily limit of 2 together. The world layer
    // is looked at before either of them, and only now that the quest has been played: the step
    // before passed without a layer record.
    _user.Quests.push_back(MakeRef<QuestData>(
        QuestData{.QuestId = 1, .ClearCnt = 3, .ClearCntPerDay = 2, .LastEntryDateTime = MakeTime(2026, 5, 5, 2)}));
    EXPECT_EQ(Check(1), Result::MasterError) << "no record of the layer";
    _user.WorldLayers = Records<WorldLayerData>({{.WorldLayerId = 70, .UseBookmarkCnt = 1}});
    EXPECT_EQ(Check(1), Result::WorldLayerLastDungeonError);
    // One bookmark used was not enough, two are. The condition test below finds the same border
    // for UseBookmark.
    _user.WorldLayers[0]->UseBookmarkCnt = 2;
    EXPECT_EQ(Check(1), Result::PlayCntLimit);
    // Two clears are below the total of 3 but reach the daily 2, so the second limit shows up.
    _user.Quests[1]->ClearCnt = 2;
    EXPECT_EQ(Check(1), Result::PlayCntLimitParDay);
    // A day begins at 2:00 here. An entry at 2:00 belongs to today, while one a second earlier
    // belongs to yesterday and its two clears are ignored.
    _user.Quests[1]->LastEntryDateTime = MakeTime(2026, 5, 5, 1, 59, 59);
    EXPECT_EQ(Check(1), Result::Playable) << "yesterday's clears don't count";

    // A quest in two quest sets has no single place. That ends in an exception instead of a
    // result, even though set 21 is on no map.
    Put<MstQuestSetRecord>(_master, {{.Id = 20, .QuestId = 1}, {.Id = 21, .QuestId = 1}});
    EXPECT_THROW(Check(1), RuleError);
}

TEST_F(CalcQuestTest, WorldQuestsOpenWithTheirAreas)
{
    Put<MstQuestTypeParamRecord>(_master,
        {{.QuestType = MstQuestTypeEnum::Style, .IsWorldMap = 1},
            {.QuestType = MstQuestTypeEnum::Sub, .IsWorldMap = 1}});
    Put<MstQuestRecord>(_master,
        {{.Id = 1, .QuestOpenConditionSetId = 5, .QuestType = MstQuestTypeEnum::Style},
            {.Id = 2, .QuestType = MstQuestTypeEnum::Sub, .PlayableNum = 1},
            {.Id = 3, .QuestType = MstQuestTypeEnum::Daily}, {.Id = 4, .QuestType = MstQuestTypeEnum::Sub}});
    Put<MstQuestConditionSetRecord>(_master, {{.Id = 5, .QuestCondition = 51}});
    Put<MstQuestConditionRecord>(
        _master, {{.Id = 51, .QuestConditionType = MstQuestConditionTypeEnum::GetStyle, .QuestConditionValue = 8}});
    // Quest 99 has no row and must be skipped without spoiling quest 1 in the same set.
    Put<MstQuestSetRecord>(_master,
        {{.Id = 20, .SubId = 1, .QuestId = 1}, {.Id = 20, .SubId = 2, .QuestId = 99}, {.Id = 21, .QuestId = 2},
            {.Id = 22, .QuestId = 4}});
    // Area 404 has no row either. Quest 2 is listed as open all the same, so a missing area
    // doesn't lock its places.
    Put<MstWorldMapPlaceRecord>(_master,
        {{.Id = 1, .WorldMapAreaParamId = 1, .QuestSetId = 20},
            {.Id = 2, .WorldMapAreaParamId = 404, .QuestSetId = 21}});
    Put<MstWorldMapAreaParamRecord>(_master, {{.Id = 1, .ReleaseTime = Noon}});
    Put<MstWorldMapEventPlaceRecord>(
        _master, {{.Id = 1, .Start = MakeTime(2026, 1, 1), .End = Noon, .QuestSetId = 22}});
    _user.PlayerStyles =
        Records<PlayerStyleData>({{.StyleId = 8, .CurJoinStatus = PlayerStyleData::JoinStatus::Temporary}});
    _user.Quests = Records<QuestData>({{.QuestId = 2, .ClearCnt = 1}});

    using Quests = List<int64_t>;
    // At noon the area of quest 1 is released, so ReleaseTime itself counts, while the event place
    // of quest 4 is over, so End does not. One step earlier it is the other way round.
    EXPECT_EQ(CalcQuest::CheckOpenConditionForWorldQuest(_master, _user, Noon), (Quests{1, 2})) << "4 has just closed";
    EXPECT_EQ(CalcQuest::CheckOpenConditionForWorldQuest(_master, _user, Noon - Span{1}), (Quests{2, 4}));
    EXPECT_EQ(CalcQuest::CheckOpenConditionForWorldQuestByQuestSet(_master, _user, Noon, 20), Quests{1});
    // Both open quests fall away: quest 1 because style 8 has only joined for a time, quest 2
    // because its one allowed clear is used up.
    EXPECT_EQ(CalcQuest::CheckPlayableConditionForWorldQuest(_master, _user, Noon), Quests{});

    EXPECT_EQ(Check(1), Result::TargetStyleNotPartyEditable);
    _user.PlayerStyles[0]->CurJoinStatus = PlayerStyleData::JoinStatus::Permanent;
    EXPECT_EQ(Check(1), Result::Playable);
    EXPECT_EQ(Check(2), Result::PlayCntLimit);
    // Daily has no row among the quest types and so isn't held to the world map. Quest 4 is of
    // type Sub, which is, and its event place has closed.
    EXPECT_EQ(Check(3), Result::Playable) << "on no map at all";
    EXPECT_EQ(Check(4), Result::NotWorldMapAreaRelease);
}

TEST_F(CalcQuestTest, JudgesEveryCondition)
{
    using enum MstQuestConditionTypeEnum;
    _user.Charas = Records<CharaData>(
        {{.CharaId = 1, .Lv = 10}, {.CharaId = 2, .CurCharaStatus = CharaData::CharaStatus::Suspend}});
    _user.PlayerStyles = Records<PlayerStyleData>(
        {{.StyleId = 11, .UseStarOfFateCnt = 1, .InitRarityWhenAcquisition = 3}, {.StyleId = 21}});
    _user.WorldLayerBonds = Records<WorldLayerBondData>({{.CharaId = 1, .WorldLayerId = 7, .MainPoint = 30},
        {.CharaId = 1, .WorldLayerId = 8, .MainPoint = 20}, {.CharaId = 2, .MainPoint = 99}});
    _user.CharaBonds = Records<CharaBondData>({{.CharaId = 1, .SubPoint = 15}});
    _user.DramaFlags = Records<DramaFlagData>({{.DramaFlagId = 1}, {.DramaFlagId = 2, .Achieved = true}});
    _user.WorldLayers =
        Records<WorldLayerData>({{.WorldLayerId = 7, .UseBookmarkCnt = 2}, {.WorldLayerId = 8, .UseBookmarkCnt = 1}});
    _user.Maps = Records<MapData>({{.MapId = 5, .Difficulty = MstQuestDifficultyEnum::Origin, .Clear = true},
        {.MapId = 6, .Difficulty = MstQuestDifficultyEnum::Another, .Clear = true}});
    _user.QuestTickets = Records<QuestTicketData>({{.QuestTicketId = 100}});
    _user.Keywords = Records<KeywordData>({{.KeywordId = 3, .Lv = 2}});
    Put<MstPlayerStyleRecord>(_master, {{.Id = 11, .CharaId = 1}, {.Id = 21, .CharaId = 2}});
    Put<MstPeriodRecord>(_master, {{.Id = 1, .Start = Noon, .End = Noon}, {.Id = 2, .End = Noon - Span{1}}});
    Put<MstMapRecord>(_master,
        {{.Id = 5, .WorldLayerId = 7, .QuestDifficultyType = MstQuestDifficultyEnum::Origin},
            {.Id = 6, .WorldLayerId = 8, .QuestDifficultyType = MstQuestDifficultyEnum::Origin}});
    Put<MstWorldLayerRecord>(_master, {{.Id = 7, .LabelId = 70}, {.Id = 8, .LabelId = 80}});
    Put<MstQuestConditionSetRecord>(_master, {{.Id = 1, .QuestCondition = 1}});

    struct Case
    {
        MstQuestConditionTypeEnum Type;
        int64_t Value, Least;
        bool Holds;
    };
    // Star of fate adds the 1 used to the initial rarity of 3, so 4 holds and 5 fails. The bond
    // total of character 1 is 30 + 20 + 15 = 65. GetStyle 11 fails although the style is listed:
    // its CurJoinStatus is unset, whereas Temporary was enough in the test above.
    // CharaStateNotSuspend takes a style and judges its character. Period 1 starts and ends at
    // noon and still holds then. WorldLayerOriginClear goes by label; layer 8 fails because its
    // map was cleared on Another only.
    for (const auto& [type, value, least, holds] :
        {Case{CharaLevel, 1, 10, true}, {CharaLevel, 1, 11, false}, {CharaLevel, 3, 0, false}, {GetStyle, 11, 0, false},
            {PayStarOfFate, 11, 4, true}, {PayStarOfFate, 11, 5, false}, {DramaFlag, 1, 0, false},
            {DramaFlag, 2, 0, true}, {GetKeyword, 3, 2, true}, {GetKeyword, 3, 3, false},
            {CharaStateNotSuspend, 11, 0, true}, {CharaStateNotSuspend, 21, 0, false}, {Period, 1, 0, true},
            {Period, 2, 0, false}, {Period, 3, 0, false}, {BondCharaTotal, 1, 65, true}, {BondCharaTotal, 1, 66, false},
            {UseBookmark, 7, 0, true}, {UseBookmark, 8, 0, false}, {WorldLayerOriginClear, 70, 0, true},
            {WorldLayerOriginClear, 80, 0, false}, {HaveQuestTicket, 0, 0, true}, {Invalid, 0, 0, true}})
    {
        Put<MstQuestConditionRecord>(
            _master, {{.Id = 1, .QuestConditionType = type, .QuestConditionValue = value, .AdditionalValue = least}});
        // CheckCondition returns the conditions that failed, so an empty list means that the
        // condition holds. The 100 is the quest's id, which HaveQuestTicket compares with the
        // ticket; its own value stays 0.
        EXPECT_EQ(CalcQuest::CheckCondition(_master, 100, 1, _user, Noon).empty(), holds)
            << NameOf(type) << " " << value << " " << least;
    }
    Put<MstQuestConditionRecord>(_master, {{.Id = 1, .QuestConditionType = HaveQuestTicket}});
    EXPECT_FALSE(CalcQuest::CheckCondition(_master, 101, 1, _user, Noon).empty()) << "the ticket is another quest's";
}

TEST_F(CalcQuestTest, RecommendsTheLevelOfTheHardestBattle)
{
    const MstQuestRecord quest{.Id = 1};
    // Without elements there is no battle to go by, and the level is 0.
    EXPECT_EQ(GetRecommendLevel(&quest, _master), 0);
    Put<MstQuestElementRecord>(_master,
        {{.Id = 1, .ElementSubId = 1, .ElementType = MstQuestElementTypeEnum::Battle, .BattleSetKeyId = 5},
            {.Id = 1, .ElementSubId = 2, .ElementType = MstQuestElementTypeEnum::Dungeon, .DungeonId = 6}});
    // Battle 404 has no row and is passed over.
    Put<MstQuestBattleSetRecord>(_master, {{.Id = 5, .BattleId = 50}, {.Id = 5, .BattleId = 404}});
    Put<MstQuestBattleRecord>(_master, {{.Id = 50, .Lv = 20}});
    // Enemy set 1 has no boss, so its level 60 is ignored. Set 2 mixes a normal enemy with a boss,
    // and one boss is enough. Its battles are at 45 and 30, and the higher one is taken.
    Put<MstDungeonEventBattleRecord>(_master,
        {{.Id = 1, .DungeonId = 6, .Lv = 60, .EnemySetId = 1}, {.Id = 2, .DungeonId = 6, .Lv = 45, .EnemySetId = 2},
            {.Id = 3, .DungeonId = 6, .Lv = 30, .EnemySetId = 2}});
    Put<MstEnemySetRecord>(_master,
        {{.Id = 1, .EnemyType = MstEnemyTypeEnum::Normal}, {.Id = 2, .EnemyType = MstEnemyTypeEnum::Normal},
            {.Id = 2, .EnemyType = MstEnemyTypeEnum::Boss}});
    EXPECT_EQ(GetRecommendLevel(&quest, _master), 45) << "only battles with a boss count";
}
