/*
 * Chooses one of several events to jump to and ends inside StartEvent, without needing an update.
 * The choice is worked out once a run, from a condition, the destiny route or the leading style,
 * and its GUID is kept in _execEventGUID, which the runner reads afterwards through ExecEvent.
 * What changes on the field after the start therefore no longer alters where the script goes.
 */
#include "dungeon/events/kinds/BranchEvents.hpp"

#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "hub/map/Destinies.hpp"
#include "records/master/destiny.hpp"

namespace App
{

void EventRT_Branch::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(_branchParam, _branchTrueEvent, _branchFalseEvent));
}

void EventRT_Branch::StartEvent()
{
    EventRT_Base::StartEvent();
    _execEventGUID = IsBranch() ? _branchTrueEvent : _branchFalseEvent;
    End();
}

void EventRT_DistinyBranch::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(BranchAEvent, BranchBEvent));
    fields.BindOptional(NAMED(NoAnswerEvent));
}

void EventRT_DistinyBranch::StartEvent()
{
    EventRT_Base::StartEvent();
    const auto events = Dungeon<FieldEvents>();
    // Without FieldEvents the route counts as Invalid, and whatever is neither A nor B takes
    // NoAnswerEvent.
    const auto route = events ? events->GetDestinyRouteType() : MstDestinyRouteTypeFlags::Invalid;
    _execEventGUID = route == MstDestinyRouteTypeFlags::A ? BranchAEvent
        : route == MstDestinyRouteTypeFlags::B            ? BranchBEvent
                                                          : NoAnswerEvent;
    End();
}

void EventRT_KingSignBranch::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(_branchFirstEvent, _branchSecondEvent, _branchThirdEvent));
    fields.BindOptional(NAMED(_targetStyleIdA, _targetStyleIdB, _targetStyleIdC));
}

void EventRT_KingSignBranch::StartEvent()
{
    EventRT_Base::StartEvent();
    // Cleared first because an event can run more than once: with no setting for this layer and
    // route, the target of an earlier run would otherwise remain.
    _execEventGUID.clear();
    const auto events = Dungeon<FieldEvents>();
    const auto run = Dungeon<FieldRun>();
    const auto setting = events && run
        ? Hub<Destinies>()->GetKingSignRouteSettingRecord(run->GetWorldLayerId(), events->GetDestinyRouteType()).second
        : nullptr;
    // The first match wins. With the default ids a PlayerStyleId of 1101100 fails A, matches B and
    // gives _branchSecondEvent; an id that matches none leaves the target empty.
    if (setting)
        _execEventGUID = setting->PlayerStyleId == _targetStyleIdA ? _branchFirstEvent
            : setting->PlayerStyleId == _targetStyleIdB            ? _branchSecondEvent
            : setting->PlayerStyleId == _targetStyleIdC            ? _branchThirdEvent
                                                                   : std::string();
    End();
}

} // namespace App
