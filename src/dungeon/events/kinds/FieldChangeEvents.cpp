/*
 * Changes the field on behalf of the map's script: objects go on or off, flags and switches are
 * set, hidden foes are called out and automatic walking stops. Each event looks up the part of the
 * dungeon it needs when it runs; where that part is missing the change is skipped and the event
 * still ends, so the script is not held up. The work happens in StartEvent, except that foes are
 * called out in the first update and EventRT_FlagCtrl has a second half in PostEvent.
 */
#include "dungeon/events/kinds/FieldChangeEvents.hpp"

#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldFoes.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldTouches.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "dungeon/things/DungeonGameObjectCtrl.hpp"

namespace App
{

// ---- objects

void EventRT_GameObject::DungeonObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(Guid));
    fields.BindOptional(NAMED(Index, DispName));
}

SceneObject* EventRT_GameObject::DungeonObject::Find() const
{
    const auto events = Dungeon<FieldEvents>();
    const auto* object = events ? events->GetDungeonObject(Guid) : nullptr;
    if (!object)
        return nullptr;
    // A negative Index, the default, means the controller's own object, and has to be ruled out
    // before the cast to size_t, which would make it huge. From 0 up it picks from ObjectList:
    // with three entries, 2 gives the last and 3 gives null.
    if (Index < 0)
        return object->GetSceneObject();
    return size_t(Index) < object->ObjectList.size() ? object->ObjectList[size_t(Index)] : nullptr;
}

void EventRT_GameObject::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.BindOptional(NAMED(_enableObjectSceneDataList, _disableObjectSceneDataList));
}

void EventRT_GameObject::StartEvent()
{
    EventRT_Base::StartEvent();
    const auto switchAll = [](const std::vector<DungeonObject>& objects, bool isOn)
    {
        for (const DungeonObject& object : objects)
            if (SceneObject* found = object.Find())
                found->SetActive(isOn);
    };
    // Enabling comes first, so an object named in both lists ends up off. Objects that cannot be
    // found are passed over.
    switchAll(_enableObjectSceneDataList, true);
    switchAll(_disableObjectSceneDataList, false);
    End();
}

// ---- flags and switches

void EventRT_FlagCtrl::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.BindOptional(NAMED(PreDungeonFlagArray, PreEventFlagArray, PostDungeonFlagArray, PostEventFlagArray));
}

void EventRT_FlagCtrl::StartEvent()
{
    if (const auto events = Dungeon<FieldEvents>())
        for (const int64_t flag : PreEventFlagArray)
            events->SetDungeonEventFlag(flag);
    End();
}

// Runs after the chain, so the chained events do not yet see the flags that are set here.
void EventRT_FlagCtrl::PostEvent()
{
    if (const auto events = Dungeon<FieldEvents>())
        for (const int64_t flag : PostEventFlagArray)
            events->SetDungeonEventFlag(flag);
}

void EventRT_DoorSwitch::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(SwitchFlag));
}

void EventRT_DoorSwitch::StartEvent()
{
    EventRT_Base::StartEvent();
    // 0 is the default and holds no bits, so there is nothing to set; negative values are ignored
    // as well.
    if (const auto touches = Dungeon<FieldTouches>(); touches && SwitchFlag > 0)
        touches->SetSwitchFlag(SwitchFlag);
    End();
}

// ---- who walks there

void EventRT_EnemyPop::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(EnemySymbolNoList));
}

// Ending in the same update keeps this to one call of ExecEnemyPop a run.
void EventRT_EnemyPop::UpdateEvent()
{
    if (const auto foes = Dungeon<FieldFoes>())
        foes->ExecEnemyPop(EnemySymbolNoList);
    End();
}

void EventRT_AutoStop::StartEvent()
{
    EventRT_Base::StartEvent();
    const auto ways = Dungeon<FieldWays>();
    if (auto* hand = ways ? ways->GetPlayerController() : nullptr)
    {
        hand->Stop();
        hand->SetMoveManual();
    }
    // Does not depend on the player controller: the auto icon goes off even when there was nobody
    // to stop.
    if (const auto menus = Dungeon<FieldMenus>(); menus && menus->GetActionList())
        menus->GetActionList()->SetAutoIconOnOff(false);
    End();
}

} // namespace App
