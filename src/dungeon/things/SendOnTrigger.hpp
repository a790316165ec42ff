#pragma once
#include "dungeon/things/DungeonLabelActor.hpp"

namespace App
{

// Tells others what its object's collider touches.
class SendOnTrigger final : public DungeonLabelActor
{
public:
    Event<Collider*> EventOnTriggerEnter, EventOnTriggerExit, EventOnTriggerStay;

private:
    void OnAwake() override;
};

} // namespace App
