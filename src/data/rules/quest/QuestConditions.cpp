/*
 * Reads from the master data what belongs to a quest: its map or area, conditions, target style,
 * elements and levels. Places are found against the direction of the links, from the quest to the
 * set that lists it and on to the place that uses the set. Story lookups pass a broken link on as
 * an error, while world map lookups turn it into null. Conditions hang on the quest through two
 * set ids, one for opening and one for playing, and the target style and the Sin quests of a layer
 * are read out of them.
 */
#include "data/rules/quest/QuestConditions.hpp"

#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/enemy.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

// The one place of this kind whose quests include this one.
template <class Place>
Ref<const Place> PlaceOf(const MstQuestRecord& quest, const MasterdataAccessor& master)
{
    // Without a set there is no place, and the result is null. A RuleError from either search is
    // left to the callers, which treat it differently.
    const auto set = FindSingleBy(master.Get<MstQuestSetRecord>(), &MstQuestSetRecord::QuestId, quest.Id);
    return set ? FindSingleBy(master.Get<Place>(), &Place::QuestSetId, set->Id) : nullptr;
}

template <class Place>
Ref<const Place> WorldMapPlaceOf(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    // A place that can't be settled looks to callers like one that isn't there, so one faulty link
    // doesn't break off a walk over many quests. The type is tested first, which also makes it
    // sure that quest isn't null when it is dereferenced.
    try
    {
        return IsWorldMapQuest(quest, master) ? PlaceOf<Place>(*quest, master) : nullptr;
    }
    catch (const RuleError&)
    {
        return nullptr;
    }
}

} // namespace

std::pair<Ref<const MstMapRecord>, Ref<const MstMapPlaceRecord>> GetMapMasterRecord(
    const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    if (!quest)
        return {};
    try
    {
        const auto place = PlaceOf<MstMapPlaceRecord>(*quest, master);
        if (!place)
            return {};
        const auto map = FindSingle(master.Get<MstMapRecord>(), [&](const MstMapRecord& row)
            { return row.Id == place->MapId && row.QuestDifficultyType == quest->QuestDifficultyType; });
        // The map can be null beside a valid place, so callers have to test both, as CheckStoryMap
        // does.
        return {map, place};
    }
    catch (const RuleError& error)
    {
        // Raised anew to put the quest's id into the message, which says that the number of set,
        // place or map records linked to the quest isn't 1. The inner message follows at the end.
        throw RuleError("QuestId:" + std::to_string(quest->Id)
            + "に紐づくMstQuestSetRecord, MstMapPlaceRecord, MstMapRecordのレコード数が1ではない:" + error.what());
    }
}

bool IsWorldMapQuest(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    const auto type = quest ? GetRecord(master.Get<MstQuestTypeParamRecord>(), quest->QuestType) : nullptr;
    // A null quest and a type without a parameter row both give false. Callers rely on this and
    // dereference quest once the answer is true.
    return type && type->IsWorldMap == 1;
}

Ref<const MstWorldMapPlaceRecord> GetWorldMapPlace(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    return WorldMapPlaceOf<MstWorldMapPlaceRecord>(quest, master);
}

Ref<const MstWorldMapEventPlaceRecord> GetWorldMapEventPlace(
    const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    return WorldMapPlaceOf<MstWorldMapEventPlaceRecord>(quest, master);
}

bool IsWorldMapAreaOpen(const MstQuestRecord* quest, const MasterdataAccessor& master, Time now)
{
    if (const auto place = GetWorldMapPlace(quest, master))
    {
        const auto area = GetWorldMapAreaParamId(place, master);
        // A place without an area counts as open, and an area is open from the very moment of its
        // ReleaseTime.
        return !area || now >= area->ReleaseTime;
    }
    const auto eventPlace = GetWorldMapEventPlace(quest, master);
    // Reached only without an ordinary place. Start belongs to the period and End doesn't: from
    // 10:00 to 12:00, 10:00 is open and 12:00 is closed. A quest with neither kind of place is
    // closed.
    return eventPlace && eventPlace->Start <= now && now < eventPlace->End;
}

bool IsQuestCleared(const UserData* user, int64_t questId)
{
    // An id of 0 or less names no quest and counts as cleared, without a look at the user.
    return questId <= 0 || FieldOf(GetQuestData(user, questId), &QuestData::ClearCnt) > 0;
}

List<Ref<const MstQuestConditionRecord>> GetQuestConditionRecords(const MasterdataAccessor& master, int64_t setId)
{
    // Set 0 gives an absent list, while another id gives a list that may be empty.
    if (setId == 0)
        return {};
    auto conditions = List<Ref<const MstQuestConditionRecord>>::Empty();
    for (const MstQuestConditionSetRecord& row : master.Get<MstQuestConditionSetRecord>().Each(setId))
        if (auto condition = GetQuestCondition(&row, master))
            conditions.push_back(std::move(condition));
    return conditions;
}

List<Ref<const MstQuestConditionRecord>> GetOpenConditionRecords(
    const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    return GetQuestConditionRecords(master, quest ? quest->QuestOpenConditionSetId : 0);
}

List<Ref<const MstQuestConditionRecord>> GetPlayableConditionRecords(
    const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    return GetQuestConditionRecords(master, quest ? quest->QuestPlayableConditionSetId : 0);
}

Ref<const MstQuestConditionRecord> FirstOfType(
    const List<Ref<const MstQuestConditionRecord>>& conditions, MstQuestConditionTypeEnum type)
{
    // If several conditions have the type, the earliest in the list wins.
    for (const auto& condition : conditions)
        if (condition->QuestConditionType == type)
            return condition;
    return nullptr;
}

std::pair<int64_t, int64_t> GetQuestTargetStyle(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    if (!quest)
        return {};
    const bool isRarityBreak = quest->QuestType == MstQuestTypeEnum::RarityBreak;
    if (!isRarityBreak && quest->QuestType != MstQuestTypeEnum::Style)
        return {};
    // The target has no field of its own on the quest. It is read from the open condition that
    // asks for the style: the stars paid for RarityBreak, the style held for Style.
    const auto condition = FirstOfType(GetOpenConditionRecords(quest, master),
        isRarityBreak ? MstQuestConditionTypeEnum::PayStarOfFate : MstQuestConditionTypeEnum::GetStyle);
    if (!condition)
        return {};
    // The second number is the rarity to reach, which only RarityBreak has. Value 1001 with
    // AdditionalValue 5 gives {1001, 5} there, and {1001, 0} for a Style quest.
    return {condition->QuestConditionValue, isRarityBreak ? condition->AdditionalValue : 0};
}

List<Ref<const MstQuestElementRecord>> GetQuestElements(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    return quest ? master.Get<MstQuestElementRecord>().GetSet(quest->Id) : List<Ref<const MstQuestElementRecord>>();
}

Ref<const MstQuestElementRecord> GetNextElement(
    const MstQuestRecord* quest, int64_t elementSubId, const MasterdataAccessor& master)
{
    Ref<const MstQuestElementRecord> next;
    // Looks for the smallest ElementSubId above the given one, so neither order nor gaps matter:
    // among 10, 30 and 20, the one after 10 is 20. After the last one the result stays null.
    for (const auto& element : GetQuestElements(quest, master))
        if (element->ElementSubId > elementSubId && (!next || element->ElementSubId < next->ElementSubId))
            next = element;
    return next;
}

bool LeadsToEnding(const MstQuestRecord* quest, int64_t elementSubId, const MasterdataAccessor& master)
{
    const auto next = GetNextElement(quest, elementSubId, master);
    // Looks a single step ahead; an Ending further on doesn't count.
    return next && next->ElementType == MstQuestElementTypeEnum::Ending;
}

Ref<const MstDungeonRecord> GetDungeonRecord(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    const auto elements = GetQuestElements(quest, master);
    // The list is kept in a local because element is a plain pointer into what it holds.
    const auto* element =
        FindSingle(elements, [](const auto& row) { return row.ElementType == MstQuestElementTypeEnum::Dungeon; });
    return GetDungeonId(element, master);
}

int32_t GetRecommendLevel(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    // The highest level found wins: a dungeon boss at 40 and battles at 35 and 45 give 45. It
    // stays 0 if no element yields a level.
    int32_t level = 0;
    for (const auto& element : GetQuestElements(quest, master))
    {
        if (element->ElementType == MstQuestElementTypeEnum::Dungeon)
            level = std::max(level, GetBossLevel(element->DungeonId, master));
        if (element->ElementType != MstQuestElementTypeEnum::Battle)
            continue;
        for (const auto& row : master.Get<MstQuestBattleSetRecord>().Each(element->BattleSetKeyId))
            if (const auto battle = GetBattleId(&row, master))
                level = std::max(level, battle->Lv);
    }
    return level;
}

int32_t GetBossLevel(int64_t dungeonId, const MasterdataAccessor& master)
{
    int32_t level = 0;
    for (const auto& battle : master.Get<MstDungeonEventBattleRecord>())
    {
        // Battles that can't raise the result are skipped before their enemy set is walked.
        if (battle.DungeonId != dungeonId || battle.Lv <= level)
            continue;
        // Only battles with a Boss among their enemies count: one at 50 without a boss and one at
        // 40 with a boss give 40. The level is the battle's own, not one read from the enemy.
        for (const auto& enemy : master.Get<MstEnemySetRecord>().Each(battle.EnemySetId))
            if (enemy.EnemyType == MstEnemyTypeEnum::Boss)
                level = battle.Lv;
    }
    return level;
}

List<Ref<const MstQuestRecord>> GetSinQuestRecords(const MasterdataAccessor& master, int64_t worldLayerId)
{
    const auto isOpenedByLayer = [&](const auto& condition)
    {
        return condition->QuestConditionType == MstQuestConditionTypeEnum::UseBookmark
            && condition->QuestConditionValue == worldLayerId;
    };
    return master.Get<MstQuestRecord>().FindAll(
        [&](const MstQuestRecord& quest)
        {
            if (quest.QuestType != MstQuestTypeEnum::Sin)
                return false;
            const auto conditions = GetPlayableConditionRecords(&quest, master);
            // A Sin quest belongs to a layer through a UseBookmark condition in its playable set
            // whose value is the layer's id. One such condition is enough, whatever else the set
            // asks for.
            return std::any_of(conditions.begin(), conditions.end(), isOpenedByLayer);
        });
}

bool IsBattleBondUp(const MasterdataAccessor& master, int64_t questId)
{
    const auto quest = master.Get<MstQuestRecord>().Get(questId);
    // An unknown quest gives false, and a type without a row gives false in the other overload.
    return quest && IsBattleBondUp(GetRecord(master.Get<MstQuestTypeParamRecord>(), quest->QuestType));
}

// The field says no to bonds, so the test is turned round: 0 gives true and 1 gives false.
bool IsBattleBondUp(const MstQuestTypeParamRecord* type) { return type && type->NoBattleBond < 1; }

} // namespace Shared
