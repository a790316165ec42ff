/*
 * Checks what is derived from quest rows: a quest's kind, its recommended attributions, the guest
 * it lends and its place in a chain, and also the order of tutorials and lock conditions and the
 * rate of a healing item. Each test builds the linked rows it needs in its own accessor, and Put
 * replaces a table, so helpers can refill it for each case. Progress comes in from outside,
 * through the player's context for the guest and through a map of following quests for the chain.
 */
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/mission.hpp"
#include "records/master/quest.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/progress.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using enum MstQuestElementTypeEnum;

TEST(Quest, IsOfTheKindOfItsWeightiestStep)
{
    MasterdataAccessor master;
    // Kinds weigh, from heaviest, Dungeon, Battle, Drama, Treasure, and the order of the rows
    // doesn't matter: Battle wins from second place. A quest without elements is Invalid.
    const std::pair<std::vector<MstQuestElementTypeEnum>, MstQuestElementTypeEnum> cases[] = {
        {{Drama, Battle}, Battle}, {{Treasure, Dungeon, Battle}, Dungeon}, {{Treasure, Drama}, Drama}, {{}, Invalid}};
    for (const auto& [elements, kind] : cases)
    {
        std::vector<MstQuestElementRecord> rows;
        for (const auto type : elements)
            rows.push_back({.Id = 1, .ElementType = type});
        Put<MstQuestElementRecord>(master, rows);
        const MstQuestRecord quest{.Id = 1};
        EXPECT_EQ(GetQuestType(&quest, master), kind);
    }
}

TEST(Quest, RecommendsAnElementAndAWeapon)
{
    using enum MstAttributionEnum;
    MasterdataAccessor master;
    Put<MstAttributionSetKeyRecord>(master, {{.Id = 1}});
    const MstQuestRecord quest{.RecommendAttribution = 1};
    const auto recommended = [&](std::vector<MstAttributionEnum> attributions)
    {
        std::vector<MstAttributionSetRecord> rows;
        for (const auto attribution : attributions)
            rows.push_back({.Id = 1, .Attribution = attribution});
        Put<MstAttributionSetRecord>(master, rows);
        return GetRecommendAttributions(&quest, master);
    };
    // The pair is always element first and weapon second, even with the rows the other way round.
    // Only two rows are looked at, so with Fire and Water ahead of it Slash is lost and the weapon
    // stays None.
    EXPECT_EQ(recommended({Slash, Fire}), std::pair(Fire, Slash));
    EXPECT_EQ(recommended({Fire, Water, Slash}), std::pair(Water, None))
        << "the second one wins, the third counts no more";
    EXPECT_EQ(recommended({}), std::pair(None, None));
}

TEST(Quest, LendsAGuestUntilItsMapIsCleared)
{
    MasterdataAccessor master;
    FakePlayer player;
    // Two paths start at quest 1. Its element leads through dungeon 5 to party 6, which lends the
    // guest, and quest set 2 leads through place 3 to map 4, whose clearing ends the loan. A
    // broken link in the first would leave no guest to begin with.
    Put<MstQuestElementRecord>(master, {{.Id = 1, .ElementType = Dungeon, .DungeonId = 5}});
    Put<MstDungeonRecord>(master, {{.Id = 5, .NpcPartyEditId = 6}});
    Put<MstPartyEditRecord>(master, {{.Id = 6}});
    Put<MstQuestSetRecord>(master, {{.Id = 2, .QuestId = 1}});
    Put<MstMapPlaceRecord>(master, {{.Id = 3, .MapId = 4, .QuestSetId = 2}});
    Put<MstMapRecord>(master, {{.Id = 4, .QuestDifficultyType = MstQuestDifficultyEnum::Origin}});
    const MstQuestRecord quest{.Id = 1, .QuestDifficultyType = MstQuestDifficultyEnum::Origin};
    ASSERT_NE(GetQuestGuest(&quest, player.Context(master)), nullptr);
    // The cleared map has the same difficulty as the quest and the map row.
    player.Data.Maps = Records<MapData>({{.MapId = 4, .Difficulty = MstQuestDifficultyEnum::Origin, .Clear = true}});
    EXPECT_EQ(GetQuestGuest(&quest, player.Context(master)), nullptr);
}

// Quests 1 to 9 in one chain; 20 stands alone.
TEST(Quest, KnowsItsStepInAChain)
{
    MasterdataAccessor master;
    Put<MstQuestTypeParamRecord>(master, {{.QuestType = MstQuestTypeEnum::Sub, .IsWorldMap = 1}});
    // Quest 20 is marked as a first step, but no quest follows it, so it has no step to show and
    // gives 0 of 0.
    std::vector<MstQuestRecord> quests{{.Id = 20, .QuestType = MstQuestTypeEnum::Sub, .FirstStepFlag = 1}};
    std::vector<MstQuestConditionRecord> conditions;
    std::vector<MstQuestConditionSetRecord> sets;
    // Quest, condition set and condition share one number. Each quest after the first opens when
    // the one before it is cleared, and quest 1 has set id 0, so nothing holds it back.
    for (int64_t id = 1; id <= 9; ++id)
    {
        quests.push_back({.Id = id,
            .QuestOpenConditionSetId = id > 1 ? id : 0,
            .QuestType = MstQuestTypeEnum::Sub,
            .FirstStepFlag = id == 1});
        conditions.push_back(
            {.Id = id, .QuestConditionType = MstQuestConditionTypeEnum::ClearQuest, .QuestConditionValue = id - 1});
        sets.push_back({.Id = id, .QuestCondition = id});
    }
    Put<MstQuestRecord>(master, quests);
    Put<MstQuestConditionRecord>(master, conditions);
    Put<MstQuestConditionSetRecord>(master, sets);
    const auto table = master.Get<MstQuestRecord>();
    const auto step = [&](int64_t id, int64_t last)
    {
        // Maps each quest to its follower up to the last known one: a last of 3 gives 1 to 2 and 2
        // to 3. The chain's length is thus set by this map, though the table holds all nine.
        NextOpenQuests next;
        for (int64_t before = 1; before < last; ++before)
            next[before] = table.Get(before + 1);
        return GetWorldQuestStep(table.Get(id), master, next);
    };
    EXPECT_EQ(step(1, 3), std::pair(1, 3));
    EXPECT_EQ(step(2, 3), std::pair(2, 3));
    EXPECT_EQ(step(3, 3), std::pair(3, 3));
    EXPECT_EQ(step(1, 9), std::pair(1, 7)) << "no chain is longer than seven";
    // The step is capped together with the length, or quest 9 would stand at 9 of 7.
    EXPECT_EQ(step(9, 9), std::pair(7, 7));
    EXPECT_EQ(step(20, 9), std::pair(0, 0));
    // Looks forward: quest 3 is the one whose condition names quest 2.
    EXPECT_EQ(Ids(GetQuestBySelfQuestOpenCondition(table.Get(2), master)), List<int64_t>{3});
}

TEST(Tutorial, ComesByPriority)
{
    using enum MstTutorialSceneTypeEnum;
    MasterdataAccessor master;
    const auto scene = MstTutorialSceneTypeEnum(1);
    Put<MstTutorialParamRecord>(master,
        {{.Id = 3, .SceneType = scene, .Priority = 2}, {.Id = 1, .SceneType = scene, .Priority = 5},
            {.Id = 2, .SceneType = scene, .Priority = 2}, {.Id = 4}});
    // Lower priorities come first and equal ones go by id, so 2 comes before 3 though its row
    // stands later. Row 4 has no scene and is left out.
    EXPECT_EQ(Ids(GetPrioritySortRecords(master.Get<MstTutorialParamRecord>(), scene)), (List<int64_t>{2, 3, 1}));
    // A number that no tutorial type has is refused just like Invalid.
    EXPECT_FALSE(IsValid(MstTutorialTypeEnum::Invalid) || IsValid(MstTutorialTypeEnum(123'456)));

    Put<MstLockFunctionParamRecord>(master, {{.Function = MstLockFunctionEnum::PlayEvent, .CondSetId = 1}});
    // The rows share an id and stand in reverse, so the first result shows that they are sorted by
    // SubId.
    Put<MstLockConditionRecord>(master, {{.Id = 1, .SubId = 2}, {.Id = 1, .SubId = 1}});
    EXPECT_EQ(GetConditionRecords(master, MstLockFunctionEnum::PlayEvent)[0]->SubId, 1);
    EXPECT_TRUE(GetConditionRecords(master, MstLockFunctionEnum::PlayRescueEvent).empty());

    const MstItemPartySupportRecord herb{.SupportType = MstItemPartySupportTypeEnum::HpRecovery, .ParamValue = 50};
    EXPECT_EQ(GetHpRecoveryRate(&herb), 0.5) << "hundredths";
    EXPECT_EQ(GetHpRecoveryRate(nullptr), 0);
}
