#pragma once
#include "data/rules/common/FixedValueInt64.hpp"
#include "dungeon/core/FieldBase.hpp"
#include "engine/ground/NavigationPath.hpp"

namespace App
{

class DungeonPlayerCtrlManual;
class EventRT_Base;

// Where one can go on the map, and which of its places are awake.
class FieldWays : public virtual FieldBase
{
public:
    void CheckEnableEventArea(bool restart);
    Ref<EventRT_Base> GetStartEvent(bool restart) const; // none when a run that goes on has had it

    std::optional<Vector3> MovePlayerWithCheck(Vector3 target, bool quick); // only where the crew has been
    std::optional<Vector3> MovePlayer(Vector3 target, bool quick);
    DungeonPlayerCtrlManual* GetPlayerController() const; // none while something else moves the player
    void PlayerStop();

    // On a mesh, near this point.
    static std::optional<Vector3> SamplePosition(const NavigationAgent* agent, Vector3 target);
    static std::optional<NavigationPath> SampleAndCalculatePath(const NavigationAgent* agent, Vector3 target);
    bool IsEnemyBlock(Vector3 worldPos) const; // everywhere without a map
    Vector3 GetExitPos() const;

    FixedValueInt64 GetActionParamValue(
        MstDungeonActionParamCategoryEnum category, MstDungeonActionParamTypeEnum type) const;
};

} // namespace App
