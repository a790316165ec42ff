/*
 * Answers questions about a quest by following ids from one master table to the next, with nothing
 * kept between calls. Rewards, dungeon and drama scene are reached through the quest's reward set
 * or its elements, while periods and prices come from its playable conditions. Chains are followed
 * backward through the open conditions in the master data, but forward through the NextOpenQuests
 * map that the caller hands in. GetWorldQuestStep joins both walks, so the map has to agree with
 * the conditions for its step and length to fit together.
 */
#include "data/queries/quest/MstQuestRecordExtensions.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace App
{

namespace
{

using ElementType = MstQuestElementTypeEnum;

// Caps both walks along a chain, so even conditions that lead round in a circle come to an end.
constexpr int32_t LongestChain = 7;

// Keeps the order of the set's rows and any repeats among them. The predicate gets a reference, so
// it is called only once the reward record is known to exist.
template <class F>
List<Ref<const MstRewardRecord>> Rewards(int64_t setId, const MasterdataAccessor& master, F&& isWanted)
{
    auto rewards = List<Ref<const MstRewardRecord>>::Empty();
    for (const auto& row : master.Get<MstQuestRewardSetRecord>().Each(setId))
    {
        // Two different ids share the name RewardId: the row's leads to a quest reward, and that
        // one's leads to the reward itself. If either record is absent the row is passed over.
        const auto questReward = master.Get<MstQuestRewardRecord>().Get(row.RewardId);
        auto reward = questReward ? master.Get<MstRewardRecord>().Get(questReward->RewardId) : nullptr;
        if (reward && isWanted(*reward))
            rewards.push_back(std::move(reward));
    }
    return rewards;
}

// How many quests the chain has from this one on, when this one is number `step`.
int32_t ChainLength(const MstQuestRecord* quest, int32_t step, const NextOpenQuests& nextOpenQuests)
{
    // Counting starts at the given step, not at 1: a quest at step 3 with two more behind it gives
    // 5. With step already at 7 the loop does not run and 7 comes back.
    while (step < LongestChain)
    {
        const auto next = GetNextClearConditionQuest(quest, nextOpenQuests);
        // A following quest that is flagged as a first step begins a chain of its own, so it is
        // not counted in this one.
        if (!next || next->FirstStepFlag != 0)
            break;
        quest = next;
        ++step;
    }
    return step;
}

} // namespace

List<Ref<const MstQuestRecord>> GetQuest(const MasterdataAccessor& master, int64_t questSetId)
{
    auto quests = List<Ref<const MstQuestRecord>>::Empty();
    // Ids in the set without a quest record are left out, so the list can be shorter than the set.
    for (const auto& row : master.Get<MstQuestSetRecord>().Each(questSetId))
        if (auto quest = master.Get<MstQuestRecord>().Get(row.QuestId))
            quests.push_back(std::move(quest));
    return quests;
}

// Finds the quest's own row first, then looks for questId under the same set id. A quest that is
// in no set gives false, even when compared with itself.
bool IsSameQuestList(const MstQuestRecord* quest, int64_t questId, const MasterdataAccessor& master)
{
    const auto sets = master.Get<MstQuestSetRecord>();
    const auto own = quest ? FindSingle(sets, [&](const auto& row) { return row.QuestId == quest->Id; }) : nullptr;
    // Id is shared by all rows of a set, so it takes both Id and QuestId to pick out one member.
    return own && sets.Find([&](const auto& row) { return row.Id == own->Id && row.QuestId == questId; });
}

// The order of the list below decides for quests with mixed elements: one with both a Drama and a
// Battle element counts as Battle. Invalid means that none of the four kinds was found.
MstQuestElementTypeEnum GetQuestType(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    const auto elements = GetQuestElements(quest, master);
    for (const ElementType type :
        {ElementType::Dungeon, ElementType::Battle, ElementType::Drama, ElementType::Treasure})
        if (std::any_of(elements.begin(), elements.end(), [&](const auto& row) { return row->ElementType == type; }))
            return type;
    return ElementType::Invalid;
}

MstDramaSceneTypeEnum GetQuestDramaSceneType(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    // The first Drama element that names a scene decides; Drama elements with a scene id of 0 are
    // passed over.
    for (const auto& element : GetQuestElements(quest, master))
        if (element->ElementType == ElementType::Drama && element->DramaSceneId >= 1)
            return FieldOf(
                master.Get<MstDramaSceneRecord>().Get(element->DramaSceneId), &MstDramaSceneRecord::SceneType);
    return {};
}

// Goes by the dungeon id alone and not by the element's type. The loop has no early exit, so among
// several elements with a dungeon the last one wins, unlike the drama scene, where the first does.
Ref<const MstDungeonRecord> GetQuestDungeon(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    int64_t dungeonId = 0;
    for (const auto& element : GetQuestElements(quest, master))
        if (element->DungeonId >= 1)
            dungeonId = element->DungeonId;
    return dungeonId > 0 ? master.Get<MstDungeonRecord>().Get(dungeonId) : nullptr;
}

// A quest has no direct link to its layer here: the map is found first, and the layer through it.
Ref<const MstWorldLayerRecord> GetWorldLayerRecord(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    return GetWorldLayerId(GetMapMasterRecord(quest, master).first, master);
}

List<Ref<const MstQuestBattleSetRecord>> GetQuestBattleSetRecords(
    const MstQuestElementRecord* element, const MasterdataAccessor& master)
{
    if (!element)
        return List<Ref<const MstQuestBattleSetRecord>>::Empty();
    return Sorted(
        master.Get<MstQuestBattleSetRecord>().GetSet(element->BattleSetKeyId), &MstQuestBattleSetRecord::OrderId);
}

// The guest depends on progress: there is one only for a Dungeon quest whose map the player has
// not yet cleared, and whose dungeon names a party.
Ref<const MstPartyEditRecord> GetQuestGuest(const MstQuestRecord* quest, const QueryContext& context)
{
    if (GetQuestType(quest, context) != ElementType::Dungeon)
        return nullptr;
    const auto map = GetMapMasterRecord(quest, context).first;
    // Progress is looked up by map and difficulty together, so the quest's own difficulty decides
    // whose clear mark counts. Without any progress on the map the guest is still offered.
    const auto ownMap = GetMapData(context.User(), FieldOf(map, &MstMapRecord::Id), quest->QuestDifficultyType);
    if (ownMap && ownMap->Clear)
        return nullptr;
    const int64_t guestId = FieldOf(GetDungeonRecord(quest, context), &MstDungeonRecord::NpcPartyEditId);
    return guestId > 0 ? context.Master.Get<MstPartyEditRecord>().Get(guestId) : nullptr;
}

std::pair<MstAttributionEnum, MstAttributionEnum> GetRecommendAttributions(
    const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    return GetRecommendAttributions(FieldOf(quest, &MstQuestRecord::RecommendAttribution), master);
}

// A missing quest and a set id of 0 or below both give an empty list, which lets
// GetFirstClearRewards append to the result without checks of its own.
List<Ref<const MstRewardRecord>> GetQuestRewardAll(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    if (!quest || quest->RewardSetId <= 0)
        return List<Ref<const MstRewardRecord>>::Empty();
    return Rewards(quest->RewardSetId, master, [](const auto&) { return true; });
}

List<Ref<const MstRewardRecord>> GetQuestRewardWeapon(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    return Rewards(FieldOf(quest, &MstQuestRecord::RewardSetId), master,
        [](const auto& reward) { return reward.ItemType == MstItemTypeEnum::Weapon; });
}

// The quest's own rewards come first, then those of the dungeon's Star1 mission. Nothing is
// merged: a reward found in both places is listed twice.
List<Ref<const MstRewardRecord>> GetFirstClearRewards(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    auto rewards = GetQuestRewardAll(quest, master);
    for (auto& reward : GetStarMissionRewards(GetQuestDungeon(quest, master), master, MstDungeonStarEnum::Star1))
        rewards.push_back(std::move(reward));
    return rewards;
}

// Works in two steps, from the quest to the condition that names it, then to the panel sets that
// carry that condition's id. A null quest matches no condition and ends in an empty list.
List<Ref<const MstAbilityPanelSetRecord>> GetOpenAbilityPanel(
    const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    const auto condition = FindSingle(master.Get<MstAbilityPanelConditionRecord>(),
        [&](const auto& row) { return quest && row.QuestId == quest->Id; });
    return condition
        ? FindAllBy(master.Get<MstAbilityPanelSetRecord>(), &MstAbilityPanelSetRecord::CondId, condition->Id)
        : List<Ref<const MstAbilityPanelSetRecord>>::Empty();
}

Ref<const MstPeriodRecord> GetPlayablePeriodCondition(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    // Has to stay a named local, since condition below is a plain pointer that keeps nothing
    // alive.
    const auto conditions = GetPlayableConditionRecords(quest, master);
    const auto* condition = FindSingle(
        conditions, [](const auto& row) { return row.QuestConditionType == MstQuestConditionTypeEnum::Period; });
    // What QuestConditionValue refers to depends on the condition's type: a period here, a quest
    // for ClearQuest, and a style for PayStarOfFate. The type must therefore be checked before the
    // value is used as an id.
    const int64_t periodId = FieldOf(condition, &MstQuestConditionRecord::QuestConditionValue);
    return periodId > 0 ? master.Get<MstPeriodRecord>().Get(periodId) : nullptr;
}

Time GetQuestConditionTimeLimit(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    return FieldOf(GetPlayablePeriodCondition(quest, master), &MstPeriodRecord::End);
}

// Only the open conditions are read, not the playable ones, and a single ClearQuest condition is
// followed, so the way back never branches.
Ref<const MstQuestRecord> GetPrevClearConditionQuest(const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    const auto condition = FirstOfType(GetOpenConditionRecords(quest, master), MstQuestConditionTypeEnum::ClearQuest);
    return condition ? master.Get<MstQuestRecord>().Get(condition->QuestConditionValue) : nullptr;
}

// The map is keyed by the quest that comes before, so looking up a quest's own id yields its
// successor. A null quest is turned into end() and so shares the path for a quest without one.
Ref<const MstQuestRecord> GetNextClearConditionQuest(const MstQuestRecord* quest, const NextOpenQuests& nextOpenQuests)
{
    const auto next = quest ? nextOpenQuests.find(quest->Id) : nextOpenQuests.end();
    return next == nextOpenQuests.end() ? nullptr : next->second;
}

// Searches the tables in the opposite direction: from the ClearQuest condition that names this
// quest, to the condition sets holding it, to the quests using those sets. Each set costs a pass
// over the whole quest table.
List<Ref<const MstQuestRecord>> GetQuestBySelfQuestOpenCondition(
    const MstQuestRecord* quest, const MasterdataAccessor& master)
{
    auto quests = List<Ref<const MstQuestRecord>>::Empty();
    const auto condition = FindSingle(master.Get<MstQuestConditionRecord>(),
        [&](const auto& row)
        {
            return quest && row.QuestConditionType == MstQuestConditionTypeEnum::ClearQuest
                && row.QuestConditionValue == quest->Id;
        });
    if (!condition)
        return quests;
    const auto table = master.Get<MstQuestRecord>();
    for (const auto& set :
        FindAllBy(master.Get<MstQuestConditionSetRecord>(), &MstQuestConditionSetRecord::QuestCondition, condition->Id))
        for (const auto& row : table)
            if (row.QuestOpenConditionSetId == set->Id || row.QuestPlayableConditionSetId == set->Id)
                if (const auto opened = table.Of(row); std::find(quests.begin(), quests.end(), opened) == quests.end())
                    quests.push_back(opened);
    return quests;
}

// Finds the step by walking back to the head of the chain, then lets ChainLength count on from
// there. The third of five quests gives {3, 5}.
std::pair<int32_t, int32_t> GetWorldQuestStep(
    const MstQuestRecord* quest, const MasterdataAccessor& master, const NextOpenQuests& nextOpenQuests)
{
    if (!IsWorldMapQuest(quest, master))
        return {};
    int32_t step = 1;
    if (quest->FirstStepFlag == 1)
    {
        // A first step that nothing follows is no chain, so it gets zeros and not {1, 1}.
        if (!GetNextClearConditionQuest(quest, nextOpenQuests))
            return {};
    }
    else
    {
        auto previous = GetPrevClearConditionQuest(quest, master);
        if (!IsWorldMapQuest(previous, master))
            return {};
        // The quest before is already known, so counting starts at 2. For a third quest, previous
        // is the second one at first; one round moves it to the head and step to 3, where the loop
        // stops.
        for (step = 2; previous->FirstStepFlag != 1 && IsWorldMapQuest(previous, master); ++step)
        {
            previous = GetPrevClearConditionQuest(previous, master);
            if (!previous)
                return {}; // a chain without a head
            // Leaves before ++step, so the step is never above the length that ChainLength
            // returns.
            if (step == LongestChain)
                break;
        }
    }
    return {step, ChainLength(quest, step, nextOpenQuests)};
}

// Origin and Another are shown by their enum names, so renaming those enumerators changes what
// appears on screen. The other two labels come from the messages.
std::string GetDifficultyDisplayName(MstQuestDifficultyEnum difficulty, const QueryContext& context)
{
    switch (difficulty)
    {
    case MstQuestDifficultyEnum::Origin:
    case MstQuestDifficultyEnum::Another: return std::string(NameOf(difficulty));
    case MstQuestDifficultyEnum::Challenge: return context.Message(MstMessageTypeEnum::DifficultyChallenge);
    case MstQuestDifficultyEnum::Extreme: return context.Message(MstMessageTypeEnum::DifficultyExtreme);
    default: return "";
    }
}

std::string GetDramaSceneTypeName(MstDramaSceneTypeEnum sceneType, const QueryContext& context)
{
    switch (sceneType)
    {
    case MstDramaSceneTypeEnum::Fragment: return context.Message(MstMessageTypeEnum::FragmentStory);
    case MstDramaSceneTypeEnum::GroundStory: return context.Message(MstMessageTypeEnum::GroundStory);
    case MstDramaSceneTypeEnum::TravelHistory: return context.Message(MstMessageTypeEnum::TravelHistory);
    case MstDramaSceneTypeEnum::EventStory: return context.Message(MstMessageTypeEnum::EventStory);
    case MstDramaSceneTypeEnum::SideStory: return context.Message(MstMessageTypeEnum::SideStory);
    case MstDramaSceneTypeEnum::AbyssStory: return context.Message(MstMessageTypeEnum::AbyssStory);
    // GetQuestDramaCategoryName relies on this empty text to fall back to its own label.
    default: return "";
    }
}

// A quest paid for with PayStarOfFate is looked at first, and its label takes precedence over the
// scene's. A quest without a named scene type gets the WorldMapPractice label.
std::string GetQuestDramaCategoryName(const MstQuestRecord* quest, const QueryContext& context)
{
    if (!quest)
        return "";
    const auto price =
        FirstOfType(GetPlayableConditionRecords(quest, context), MstQuestConditionTypeEnum::PayStarOfFate);
    if (price && price->QuestConditionValue > 0)
    {
        const auto style = context.Master.Get<MstPlayerStyleRecord>().Get(price->QuestConditionValue);
        // AdditionalValue holds a rarity here, and only the quest for the style's highest one gets
        // the special label. Lower ones go on to the scene type below.
        if (GetMaxRarity(style, context) == price->AdditionalValue)
            return context.Message(MstMessageTypeEnum::RarityBreakQuestMax);
    }
    const std::string name = GetDramaSceneTypeName(GetQuestDramaSceneType(quest, context), context);
    return name.empty() ? context.Message(MstMessageTypeEnum::WorldMapPractice) : name;
}

std::string GetDisplayName(MstProcTypeEnum procType, const MasterdataAccessor& master)
{
    return FieldOf(FindBy(master.Get<MstProcTypeParamRecord>(), &MstProcTypeParamRecord::ProcType, procType),
        &MstProcTypeParamRecord::DisplayName);
}

} // namespace App
