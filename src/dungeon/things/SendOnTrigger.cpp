/*
 * Passes a collider's enter, exit and stay on to three public events. The link is made once, on
 * awake; an object without a collider then stays silent.
 */
#include "dungeon/things/SendOnTrigger.hpp"

namespace App
{

HOVRA_COMPONENT(SendOnTrigger)

void SendOnTrigger::OnAwake()
{
    DungeonLabelActor::OnAwake();
    const auto trigger = Get<Collider>();
    if (!trigger)
        return;
    trigger->OnEnter.Add({this, [this](Collider* other) { EventOnTriggerEnter(other); }});
    trigger->OnExit.Add({this, [this](Collider* other) { EventOnTriggerExit(other); }});
    trigger->OnStay.Add({this, [this](Collider* other) { EventOnTriggerStay(other); }});
}

} // namespace App
