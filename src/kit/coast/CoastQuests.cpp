/*
 * Puts the quests of the coast in order and looks up what follows from them in the master records.
 * Compare and Sort both place playable quests first and then rely on CompareKinds, which goes by
 * type, then by a rule of that type, then by id. The helpers return below 0, 0 or above 0, and a 0
 * hands the decision to the next rule.
 */
#include "kit/coast/CoastQuests.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "hub/map/StoryMaps.hpp"
#include "records/master/chara.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"

#include <algorithm>

namespace App
{

namespace
{

using enum MstQuestTypeEnum;

template <class T>
int Ascending(T a, T b)
{
    return a < b ? -1 : int(b < a);
}

// When the town comes up in which a coat's wearer is a key person; 0 for nobody's.
int64_t GetTownOrder(int64_t styleId)
{
    return FieldOf(GetKeyCharacterWorldLayer(GetChara(Master(), styleId), Master()), &MstWorldLayerRecord::OrderNo);
}

int CompareByStyle(const MstQuestRecord* a, const MstQuestRecord* b)
{
    const auto [styleA, rarityA] = GetQuestTargetStyle(a, Master());
    const auto [styleB, rarityB] = GetQuestTargetStyle(b, Master());
    // Without a coat on both sides there is nothing to compare, and CompareKinds falls back to the
    // ids.
    if (styleA < 1 || styleB < 1)
        return 0;
    if (styleA == styleB)
        return Ascending(rarityA, rarityB);
    const int64_t townA = GetTownOrder(styleA), townB = GetTownOrder(styleB);
    // A town order of 0 means no town and would come first as a number, so it is sent to the back:
    // orders 0 and 3 give 1, which puts `a` after `b`.
    if ((townA == 0) != (townB == 0))
        return townA == 0 ? 1 : -1;
    const int byTown = Ascending(townA, townB);
    // The arguments are swapped, so within a town the higher style id comes first.
    return byTown != 0 ? byTown : Ascending(styleB, styleA);
}

// By their places in the set that holds both; 0 when there is none.
int CompareInSet(const MstQuestRecord* a, const MstQuestRecord* b)
{
    // A quest may be in several sets. Each set with `a` is searched for `b`, and the first that
    // holds both decides: SubId 2 against 5 gives -1.
    const auto sets = Master().Get<MstQuestSetRecord>();
    for (const MstQuestSetRecord& rowA : sets.Each(&MstQuestSetRecord::QuestId, a->Id))
        for (const MstQuestSetRecord& rowB : sets.Each(rowA.Id))
            if (rowB.QuestId == b->Id)
                return Ascending(rowA.SubId, rowB.SubId);
    return 0;
}

int CompareDaily(const MstQuestRecord* a, const MstQuestRecord* b)
{
    const bool isLimitedA = GetPlayablePeriodCondition(a, Master()) != nullptr;
    if (isLimitedA != (GetPlayablePeriodCondition(b, Master()) != nullptr))
        return isLimitedA ? -1 : 1;
    // Negated, so of two daily quests in one set the later one stands first, the reverse of
    // EventStory.
    return -CompareInSet(a, b);
}

int CompareWithinType(const MstQuestRecord* a, const MstQuestRecord* b)
{
    switch (a->QuestType)
    {
    case Style:
    case RarityBreak: return CompareByStyle(a, b);
    case Daily: return CompareDaily(a, b);
    case EventStory: return CompareInSet(a, b);
    default: return 0;
    }
}

int CompareKinds(const MstQuestRecord* a, const MstQuestRecord* b)
{
    if (const int byType = Ascending(QuestCompare::GetQuestTypeOrder(a), QuestCompare::GetQuestTypeOrder(b)))
        return byType;
    const int byKind = CompareWithinType(a, b);
    // Higher ids first: for 12 and 40, Ascending(40, 12) is 1 and 40 leads. Only equal ids still
    // give 0.
    return byKind != 0 ? byKind : Ascending(b->Id, a->Id);
}

} // namespace

int QuestCompare::GetQuestTypeOrder(const MstQuestRecord* quest)
{
    switch (quest->QuestType)
    {
    case Daily: return 1;
    case EventStory: return 2;
    case SideStory: return 3;
    case Fragment: return 4;
    case Sub: return 5;
    case Style: return 6;
    case RarityBreak: return 7;
    default: return 0;
    }
}

int QuestCompare::Compare(const Ref<const MstQuestRecord>& a, const Ref<const MstQuestRecord>& b)
{
    if (!a || !b)
        return 0;
    const bool isPlayableA = Hub<StoryMaps>()->IsPlayable(a->Id);
    if (isPlayableA != Hub<StoryMaps>()->IsPlayable(b->Id))
        return isPlayableA ? -1 : 1;
    return CompareKinds(a, b);
}

void QuestCompare::Sort(List<Ref<const MstQuestRecord>>& quests)
{
    const auto isPlayable = [](const auto& quest) { return Hub<StoryMaps>()->IsPlayable(quest->Id); };
    // The partition returns the part that isn't playable, so its begin is the border between the
    // two groups sorted below.
    const auto locked = std::ranges::stable_partition(quests, isPlayable);
    // Quests of several sets may stand in a circle, which the standard's sorts don't bear.
    const auto insertEach = [](auto first, auto last)
    {
        // An insertion sort: a quest moves forward only past direct neighbours it beats, so the
        // loops end even if the comparisons form a circle. Equal quests keep their order because
        // only results below 0 swap.
        for (auto next = first; next != last; ++next)
            for (auto at = next; at != first && CompareKinds(*at, *(at - 1)) < 0; --at)
                std::iter_swap(at, at - 1);
    };
    insertEach(quests.begin(), locked.begin());
    insertEach(locked.begin(), quests.end());
}

NextOpenQuests GetNextOpenQuestClearTable()
{
    NextOpenQuests next;
    const auto quests = Master().Get<MstQuestRecord>();
    // The key is the quest that has to be cleared, the value the one it opens. Only the first
    // ClearQuest condition of a quest is entered.
    for (const MstQuestRecord& quest : quests)
        if (IsWorldMapQuest(&quest, Master()))
            if (const auto condition =
                    FirstOfType(GetOpenConditionRecords(&quest, Master()), MstQuestConditionTypeEnum::ClearQuest))
                next.emplace(condition->QuestConditionValue, quests.Of(quest));
    return next;
}

bool HasBattle(const MstQuestRecord* quest)
{
    return std::ranges::any_of(GetQuestElements(quest, Master()),
        [](const auto& element) { return element->BattleSetKeyId > 0 || element->DungeonId > 0; });
}

} // namespace App
