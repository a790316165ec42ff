/*
 * Decides whether a map event may begin and keeps the state that its runner needs. Each part of a
 * condition becomes a Criterion, which records whether it is asked and whether all or any of it
 * holds; AreAll and IsAny then join these for And and Or. CanStart combines the repeat limit, the
 * disabling condition and the active one. Flags, party and user data are read anew at every check,
 * so the answer can change from one call to the next.
 */
#include "dungeon/events/EventRT_Base.hpp"

#include "base/Format.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldLottery.hpp"
#include "dungeon/core/FieldRecovery.hpp"
#include "dungeon/Dungeon.hpp"
#include "hub/quest/QuestEntry.hpp"

#include <algorithm>

namespace App
{

namespace
{

// A new one for each event that no map names: queues tell events apart by it.
std::string MakeGuid()
{
    // Counts on for as long as the program runs: made-1, made-2 and so forth, never starting over
    // with a new map.
    static int64_t made = 0;
    return Format("made-{0}", {++made});
}

// One thing that a condition asks: nothing, or all or any of a list.
struct Criterion
{
    bool IsAsked, AreAll, IsAny;
};

// An empty list gives AreAll true and IsAny false, so IsAsked has to tell it from a real match.
// Two entries of which one holds give true, false, true.
template <class T, class F>
Criterion Ask(const std::vector<T>& list, F&& holds)
{
    return {!list.empty(), std::ranges::all_of(list, holds), std::ranges::any_of(list, holds)};
}

Criterion AskFlags(const std::vector<int64_t>& flags)
{
    // Without field events no flag counts as on, so a list that asks for some fails.
    const auto events = Dungeon<FieldEvents>();
    return Ask(flags, [&](int64_t flag) { return events && events->IsDungeonEventFlagOn(flag); });
}

Criterion AskQuests(const std::vector<int64_t>& quests)
{
    return Ask(quests, [](int64_t quest) { return Hub<QuestEntry>()->IsAchieveQuest(quest); });
}

std::vector<Criterion> AskAll(const BranchParam& param)
{
    const auto events = Dungeon<FieldEvents>();
    const auto recovery = Dungeon<FieldRecovery>();
    // Outside a dungeon with recovery the party is empty and no wanted character is found.
    const List<int64_t> party = recovery ? recovery->GetPartyCharaIds() : List<int64_t>();
    const UserData& user = Hub()->User();
    const auto hasDestiny = [&](const BranchParam::DestinySelectParam& wanted)
    {
        // The route must be the very one chosen; knowing the destiny alone is not enough.
        return std::ranges::any_of(user.Destinys, [&](const auto& destiny)
            { return destiny->DestinyId == wanted.DestinyId && destiny->SelectRouteType == wanted.SelectRoute; });
    };
    const auto knows = [&](const BranchParam::KeywordParam& wanted)
    {
        return std::ranges::any_of(user.Keywords,
            [&](const auto& keyword) { return keyword->KeywordId == wanted.KeywordId && keyword->Lv >= wanted.Lv; });
    };
    const bool above = param.AboveDestinyWordNum > 0, below = param.BelowDestinyWordNum > 0;
    // Counted only when a bound is set. Otherwise the 0 has no effect, as the criterion is then
    // not asked.
    const int64_t words = above || below ? FieldLottery::MaxLevelKeywordNum(MstKeywordTypeEnum::Destiny) : 0;
    // Both bounds include their own value. With above 3 and below 5, 4 words meet both; 6 words
    // meet only the first, which fails an And but satisfies an Or.
    const bool isAbove = words >= param.AboveDestinyWordNum, isBelow = words <= param.BelowDestinyWordNum;
    const bool isRoute = events && events->GetDestinyRouteType() == param.DestinyRouteType;
    return {
        AskFlags(param.DungeonEventFlagArray),
        Ask(param.PartyCharacterArray, [&](int64_t chara) { return std::ranges::find(party, chara) != party.end(); }),
        Ask(param.DramaFlagArray, [&](int64_t flag) { return events && events->IsDramaFlagOn(flag); }),
        Ask(param.DestinyArray, hasDestiny),
        Ask(param.DifficultyFlagArray,
            [&](MstQuestDifficultyEnum difficulty) { return events && events->IsCurrentDifficulty(difficulty); }),
        Ask(param.KeywordArray, knows),
        {above || below, (!above || isAbove) && (!below || isBelow), (above && isAbove) || (below && isBelow)},
        AskQuests(param.QuestArray),
        {param.DestinyRouteType != MstDestinyRouteTypeFlags::Invalid, isRoute, isRoute},
    };
}

bool AreAll(const std::vector<Criterion>& criteria) // of what is asked
{
    return std::ranges::all_of(criteria, [](const Criterion& one) { return !one.IsAsked || one.AreAll; });
}

// The IsAsked check matters for the route: if run and param are both Invalid they are equal, and
// an Or would hold without anything being asked.
bool IsAny(const std::vector<Criterion>& criteria)
{
    return std::ranges::any_of(criteria, [](const Criterion& one) { return one.IsAsked && one.IsAny; });
}

} // namespace

// Every event starts with a made GUID, so it can be queued even if no other is given to it.
EventRT_Base::EventRT_Base(EnumEventType type) : EventType(type), GUID(MakeGuid()) {}

void EventRT_Base::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(ChainEventGUIDArray, RepeatNum, _name, _disableBranchParam, _activeBranchParam));
}

// Falls back to the name of the type, so there is a label even without a name in the data.
std::string EventRT_Base::Name() const { return _name.empty() ? std::string(NameOf(EventType)) : _name; }

// A negative RepeatNum sets no limit and 0 never lets the event begin; with 2, it is refused once
// the count has reached 2.
bool EventRT_Base::CanStart() const
{
    return (RepeatNum < 0 || _repeatEventNum < RepeatNum) && IsEnableEvent(_disableBranchParam) && IsActive();
}

bool EventRT_Base::IsActive() const { return IsBranchParamResult(_activeBranchParam); }

void EventRT_Base::StartEvent()
{
    _isStart = true;
    // Reset so that a repeated event runs again; the runner's loop would otherwise see it as ended
    // at once.
    _isEnd = false;
}

// True as soon as Another is among the listed difficulties, alone or beside others; false without
// an active condition.
bool EventRT_Base::IsAnotherOnlyEvent() const
{
    const auto another = MstQuestDifficultyEnum::Another;
    return _activeBranchParam
        && std::ranges::find(_activeBranchParam->DifficultyFlagArray, another)
        != _activeBranchParam->DifficultyFlagArray.end();
}

void EventRT_Base::ChainArrayToGUIDArray()
{
    ChainEventGUIDArray.clear();
    // Empty entries become empty strings, so both arrays keep the same indices.
    for (const auto& event : ChainEventArray)
        ChainEventGUIDArray.push_back(event ? event->GUID : std::string());
}

// Turns the result round: a disabling condition that holds means no start. No param, or an unknown
// Condition value, disables nothing.
bool EventRT_Base::IsEnableEvent(const DisableParam* param) const
{
    if (!param)
        return true;
    switch (param->Condition)
    {
    case BranchConditionEnum::And: return !IsDisableParamAnd(*param);
    case BranchConditionEnum::Or: return !IsDisableParamOr(*param);
    }
    return true;
}

// Without a param the event is free to begin, but an unknown Condition value keeps it from
// starting.
bool EventRT_Base::IsBranchParamResult(const BranchParam* param)
{
    if (!param)
        return true;
    switch (param->Condition)
    {
    case BranchConditionEnum::And: return IsBranchParamAnd(*param);
    case BranchConditionEnum::Or: return IsBranchParamOr(*param);
    }
    return false;
}

bool EventRT_Base::IsBranchParamAnd(const BranchParam& param) { return AreAll(AskAll(param)); }
bool EventRT_Base::IsBranchParamOr(const BranchParam& param) { return IsAny(AskAll(param)); }

// Builds only two criteria, flags and quests, and joins them by the same rules as the active
// condition.
bool EventRT_Base::IsDisableParamAnd(const DisableParam& param)
{
    return AreAll({AskFlags(param.DungeonEventFlagArray), AskQuests(param.QuestArray)});
}

bool EventRT_Base::IsDisableParamOr(const DisableParam& param)
{
    return IsAny({AskFlags(param.DungeonEventFlagArray), AskQuests(param.QuestArray)});
}

} // namespace App
