/*
 * Turns a trigger into a place on the dungeon map that requests one event when the player enters
 * and another when the player leaves. The trigger calls OnEnter and OnExit, which look their event
 * up through Find and hand it to FieldRun. CheckEnable uses the same two events to decide whether
 * the place, its model and its collider body are there. SetModel supplies the model and the
 * controller that the vanishing and rescue methods work on, so these do nothing to a model until
 * it has run. The battle and drama queries search what both events lead to.
 */
#include "dungeon/things/DungeonAreaEvent.hpp"

#include "audio/AudioManager.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/events/kinds/BranchEvents.hpp"
#include "dungeon/events/kinds/StoryEvents.hpp"
#include "dungeon/figures/DungeonCharaActor.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/things/DungeonEventModelController.hpp"
#include "dungeon/things/SendOnTrigger.hpp"
#include "engine/ui/Canvas.hpp"
#include "records/master/dungeon.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonAreaEvent)

namespace
{

using Kind = DungeonEventSystem::EnumEventType;

// ---- what an event leads to. A step that does nothing stands for those that are chained to it.

bool IsBattle(const EventRT_Base* event, int64_t eventBattleId)
{
    return event && event->EventType == Kind::Battle
        && static_cast<const EventRT_Battle*>(event)->EventBattleId == eventBattleId;
}

bool IsDrama(const EventRT_Base* event, int64_t dramaId)
{
    return event && event->EventType == Kind::Drama && static_cast<const EventRT_Drama*>(event)->DramaId == dramaId;
}

// Tests the event itself and, if it is a Nop, the events chained directly to it. The search goes
// no deeper: a Nop inside the chain is tested as an event, but its own chain is not opened. A
// chained entry is passed on even when null, so isThat has to cope with null.
template <class F>
bool LeadsTo(const EventRT_Base* event, F&& isThat)
{
    const auto is = [&](const Ref<EventRT_Base>& chained) { return isThat(chained.get()); };
    return event
        && (isThat(event) || (event->EventType == Kind::Nop && std::ranges::any_of(event->ChainEventArray, is)));
}

bool IsBattleBehindQuestion(const EventRT_Base* event, int64_t eventBattleId)
{
    const auto events = Dungeon<FieldEvents>();
    if (!event || event->EventType != Kind::DistinyBranch || !events)
        return false;
    // Both branches are looked up and searched with ContainsBattle, so a branch may be the battle
    // itself or a Nop that has it in its chain.
    const auto& branch = static_cast<const EventRT_DistinyBranch&>(*event);
    return DungeonAreaEvent::ContainsBattle(events->GetDungeonEvent(branch.BranchAEvent).get(), eventBattleId)
        || DungeonAreaEvent::ContainsBattle(events->GetDungeonEvent(branch.BranchBEvent).get(), eventBattleId);
}

// ---- what it sounds like to step into one

std::optional<SeMap::BundleCue> GetTouchSound(const EventRT_Base& event)
{
    using enum SeMap::BundleCue;
    // These two kinds are settled before IsAnotherOnlyEvent is asked, so a battle keeps its
    // encounter sound even when that would be true as well.
    switch (event.EventType)
    {
    case Kind::Battle: return Se_EnemyEncount;
    case Kind::RandomDrama: return Se_RandomEvent;
    default: break;
    }
    if (event.IsAnotherOnlyEvent())
        return Se_AnotherEvent;
    if (event.EventType == Kind::Drama)
        return Se_Event;
    if (event.EventType != Kind::Nop)
        return std::nullopt;
    // A chained event that can start but is neither battle nor drama does not end the search. For
    // a chain of a battle that cannot start, then a drama that can, the result is Se_Event.
    for (const auto& chained : event.ChainEventArray) // the first that begins
        if (chained && chained->CanStart())
        {
            if (chained->EventType == Kind::Battle)
                return Se_EnemyEncount;
            if (chained->EventType == Kind::Drama)
                return Se_Event;
        }
    return std::nullopt;
}

// What both events say, none when they disagree; no without any.
template <class F>
std::optional<bool> Agree(const EventRT_Base* in, const EventRT_Base* out, F&& says)
{
    // With one event its answer stands alone, and with neither the result is a definite false.
    // That differs from the empty optional below, which tells the caller that there is no common
    // answer.
    if (!in || !out)
        return (in || out) && says(in ? *in : *out);
    // Two events that both say true give true; true and false give an empty optional.
    return says(*in) == says(*out) ? std::optional(says(*in)) : std::nullopt;
}

} // namespace

void DungeonAreaEvent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo, _triggerNode));
    fields.BindOptional(NAMED(IsAutoTarget, IsSearchTarget, AutoRunNo, EventModelId, _runType, _inEventGUID,
        _outEventGUID, _tag, _colliderBodyNode, _eventSymbolNode));
}

void DungeonAreaEvent::OnStart()
{
    if (!_triggerNode)
        return;
    _triggerNode->EventOnTriggerEnter.Add({this, &DungeonAreaEvent::OnEnter});
    _triggerNode->EventOnTriggerExit.Add({this, &DungeonAreaEvent::OnExit});
}

void DungeonAreaEvent::WhenDestroyed()
{
    // The model and the label were both instantiated by this object, so it has to destroy them.
    // The label hangs under a root passed in by the caller and need not go when this place does.
    if (_modelObj)
        _modelObj->Destroy();
    if (_clearLabel)
        _clearLabel->Destroy();
    DungeonLabelActor::WhenDestroyed();
}

Ref<EventRT_Base> DungeonAreaEvent::Find(const NamedEvent& event) const
{
    // Each successful lookup writes this place's SymbolNo into the event, so even the const
    // queries here change it. If two places name the same event, it carries the number of the one
    // that looked it up last.
    const auto found = event.Get();
    if (found)
        found->SymbolNo = SymbolNo;
    return found;
}

// ---- in and out

void DungeonAreaEvent::OnEnter(Collider* other)
{
    // _isEnter lets one entry count until the player leaves or the component is enabled or
    // disabled. An empty _tag admits every collider that IsPlayer accepts.
    if (_isEnter || !IsPlayer(other) || (!_tag.empty() && other->GetSceneObject()->Tag != _tag))
        return;
    // Set before the request, so an entry that FieldRun refuses is not tried again until the flag
    // has been reset.
    _isEnter = true;
    const auto event = Find(_inEventGUID);
    const auto run = Dungeon<FieldRun>();
    if (!event || !run || !run->RequestEventStart(event, _runType))
        return;
    // The model may vanish only once the request has been accepted; otherwise a refused event
    // would remove whoever stands here. Dramas are told the outcome through SetParameter. The
    // EventType checks are what make the casts below valid, so kind and class must stay matched.
    const bool hasVanished = ChangeModel();
    if (event->EventType == Kind::Drama)
        static_cast<EventRT_Drama&>(*event).SetParameter(hasVanished);
    if (event->EventType == Kind::RandomDrama)
        static_cast<EventRT_RandomDrama&>(*event).SetParameter(hasVanished);
    if (const auto sound = GetTouchSound(*event))
        AudioManager::PlaySe(*sound);
    if (auto* hand = Dungeon<FieldWays>()->GetPlayerController())
        hand->GetAreaEvent(AutoRunNo);
}

void DungeonAreaEvent::OnExit(Collider* other)
{
    if (!IsPlayer(other))
        return;
    _isEnter = false;
    const auto event = Find(_outEventGUID);
    const auto run = Dungeon<FieldRun>();
    if (!event || !run)
        return;
    // The answer is not looked at here: the controller gets AutoRunNo whether or not the request
    // was accepted, unlike on entering.
    run->RequestEventStart(event, _runType);
    if (auto* hand = Dungeon<FieldWays>()->GetPlayerController())
        hand->GetAreaEvent(AutoRunNo);
}

bool DungeonAreaEvent::ChangeModel() const
{
    const auto row = Master().Get<MstDungeonEventModelRecord>().Get(EventModelId);
    // True depends on the master row alone. A place without a model controller still reports that
    // its figure has vanished when the flag is set.
    if (EventModelId <= 0 || !row || row->DisappearanceFlag == 0)
        return false;
    if (_modelController)
        _modelController->ChangeDeactive();
    return true;
}

// ---- whether it is there

void DungeonAreaEvent::CheckEnable()
{
    // After SetForceInActive nothing in this method may show the place again, whatever its events
    // say.
    if (_isForceInactive)
        return;
    const auto in = Find(_inEventGUID), out = Find(_outEventGUID);
    // CanStart decides about the whole object. If the two events disagree, the display stays as it
    // was.
    if (const auto isThere = Agree(in.get(), out.get(), [](const auto& event) { return event.CanStart(); }))
        SetDisplay(*isThere);
    if (!GetSceneObject()->IsActive())
        return;
    // IsActive is a second, finer question: it switches only the model and the collider body,
    // while the object itself stays displayed.
    const auto isShown = Agree(in.get(), out.get(), [](const auto& event) { return event.IsActive(); });
    if (!isShown)
        return;
    if (_modelController)
        _modelController->SetActive(*isShown);
    UIUtil::SetDisplay(_colliderBodyNode, *isShown);
}

void DungeonAreaEvent::SetForceInActive()
{
    _isForceInactive = true;
    // The names are dropped along with the display, so the place no longer refers to its two
    // events.
    _inEventGUID = _outEventGUID = {};
    SetDisplay(false);
}

// ---- what stands there

void DungeonAreaEvent::SetModel(const Ref<const Template>& source)
{
    if (!source || !_eventSymbolNode)
        return;
    // The old model goes first, or two would stand on the same node. The controller is then
    // fetched from the new model and may be null, which is why each use of it is checked.
    if (_modelObj)
        _modelObj->Destroy();
    _modelObj = Instantiate(source, _eventSymbolNode);
    _modelController = _modelObj->Get<DungeonEventModelController>();
    if (_modelController)
        _modelController->SetActive(true);
}

void DungeonAreaEvent::SetRandomDrama(int64_t dramaId)
{
    // The list holds pointers so that the names themselves are not copied. Only an entering or
    // leaving event that is itself a RandomDrama gets the id; chained ones are not touched.
    for (const auto* event : {&_inEventGUID, &_outEventGUID})
        if (const auto found = Find(*event); found && found->EventType == Kind::RandomDrama)
            static_cast<EventRT_RandomDrama&>(*found).RandomDramaId = dramaId;
}

void DungeonAreaEvent::SetClearLabel(const Ref<const Template>& source, SceneObject* root)
{
    if (!source || !root)
        return;
    if (_clearLabel)
        _clearLabel->Destroy();
    _clearLabel = Instantiate(source, root);
    DungeonCharaActor::AddCameraLateUpdate({this, &DungeonAreaEvent::UpdateClearLabel});
}

// Runs on the camera's late update and projects a point 2.5 metres above the symbol node into the
// local space of the label's parent.
void DungeonAreaEvent::UpdateClearLabel()
{
    constexpr float sight = 30, height = 2.5f; // metres
    const auto views = Dungeon<FieldViews>();
    const Camera* camera = views ? views->GetMainCamera() : nullptr;
    const bool isNear = camera && views->PlayerActor && _eventSymbolNode && _clearLabel
        && GetSceneObject()->IsActiveInTree()
        && (views->PlayerActor->GetTransform()->Position() - _eventSymbolNode->GetTransform()->Position()).Length()
            < sight;
    // Anything that fails the test above leaves a default vector, whose Z is not above zero, so a
    // single check on Z hides the label for every reason. At 29 metres the point is projected; at
    // exactly 30 it no longer is.
    const Vector3 pixel =
        isNear ? camera->ToScreen(_eventSymbolNode->GetTransform()->Position() + Vector3{0, height, 0}) : Vector3();
    UIUtil::SetDisplay(_clearLabel, pixel.Z > 0);
    if (pixel.Z > 0)
        _clearLabel->GetTransform()->SetLocalPosition(Vector3(Canvas::ToLocal(_clearLabel->Parent(), Vector2(pixel))));
}

// ---- what it leads to

bool DungeonAreaEvent::ContainsBattle(const EventRT_Base* event, int64_t eventBattleId)
{
    return LeadsTo(event, [eventBattleId](const EventRT_Base* one) { return IsBattle(one, eventBattleId); });
}

bool DungeonAreaEvent::ContainsDrama(const EventRT_Base* event, int64_t dramaId)
{
    return LeadsTo(event, [dramaId](const EventRT_Base* one) { return IsDrama(one, dramaId); });
}

bool DungeonAreaEvent::CheckAllEventBattle(int64_t eventBattleId) const
{
    const auto in = Find(_inEventGUID);
    // Needed because LeadsTo does not look into questions. This covers a Nop on entering, a
    // question in its chain, and a branch that is the battle or a Nop chaining to it.
    const auto isBehindQuestion = [&](const auto& chained)
    { return IsBattleBehindQuestion(chained.get(), eventBattleId); };
    return ContainsBattle(in.get(), eventBattleId)
        || (in && in->EventType == Kind::Nop && std::ranges::any_of(in->ChainEventArray, isBehindQuestion))
        || ContainsBattle(Find(_outEventGUID).get(), eventBattleId);
}

bool DungeonAreaEvent::CheckAllEventDrama(int64_t dramaId) const
{
    return ContainsDrama(Find(_inEventGUID).get(), dramaId) || ContainsDrama(Find(_outEventGUID).get(), dramaId);
}

bool DungeonAreaEvent::ContainsEnableBattle() const
{
    // Any battle counts here, whatever its id, as long as it is active.
    const auto waits = [](const EventRT_Base* event)
    { return event && event->EventType == Kind::Battle && event->IsActive(); };
    return LeadsTo(Find(_inEventGUID).get(), waits) || LeadsTo(Find(_outEventGUID).get(), waits);
}

// ---- somebody who waits for help there

SceneObject* DungeonAreaEvent::GetRescueeRoot() const
{
    return _modelController ? _modelController->GetRescueeRoot() : nullptr;
}

void DungeonAreaEvent::SetRescueeInfo(int64_t userId, int32_t index, Callback<void(int64_t userId)> callback)
{
    RescueeUserId = userId;
    RescueeIndexNo = index;
    // The callback goes to the controller that exists now, so SetModel has to come first, and a
    // model set later does not receive it. The id and index are stored in any case. Both captures
    // are copies, since the call comes after this method has returned.
    if (userId > 0 && _modelController)
        _modelController->SetColliderCallback({this, [callback, userId] { callback(userId); }});
}

void DungeonAreaEvent::RescueBossEffectStart()
{
    if (_modelController)
        _modelController->RescueBossEffectStart();
}

} // namespace App
