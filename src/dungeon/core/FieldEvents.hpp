#pragma once
#include "dungeon/camera/DungeonCamera.hpp"
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/DungeonDefine.hpp"
#include "dungeon/events/DungeonEventSystem.hpp"
#include "records/master/common.hpp"

#include <memory>

namespace App
{

class DungeonGameObjectCtrl;

// The map's script: who runs it, what it finds on the map, the flags that it raises, and the ways out that it asks for.
class FieldEvents : public virtual FieldBase
{
public:
    DungeonEventSystem* GetDungeonEventSystem(DungeonEventSystem::RunType runType) const;
    bool IsDungeonEventFinished() const; // all of them

    // ---- on the map; none without one

    Ref<EventRT_Base> GetDungeonEvent(const std::string& guid) const;
    DungeonGameObjectCtrl* GetDungeonObject(const std::string& guid) const;
    const DungeonCamera::CameraParam* GetVirtualCamera(const std::string& guid) const;
    const DungeonCamera::CameraParam* GetDefaultCameraParam() const;
    SceneObject* GetPostProcessVolumes(const std::string& guid) const;
    MstDungeonAreaEffectEnum GetAreaEffect(Vector3 worldPos) const;

    // ---- what it asks about the player

    bool IsDungeonEventFlagOn(int64_t dungeonEventFlagId) const;
    void SetDungeonEventFlag(int64_t dungeonEventFlagId);
    bool IsDramaFlagOn(int64_t dramaFlagId) const;
    void SetDramaFlag(int64_t dramaFlagId);
    MstDestinyRouteTypeFlags GetDestinyRouteType() const; // chosen on this run
    MstQuestDifficultyEnum GetCurrentDifficulty() const;
    bool IsCurrentDifficulty(MstQuestDifficultyEnum target) const { return GetCurrentDifficulty() == target; }

    // ---- ways out; the run looks at them when the event is over, at a forced one first

    void RequestDungeonExit(int32_t destNo) { _exitDestNo = destNo; }
    std::optional<int32_t> IsNeedDungeonExit() const { return _exitDestNo; }
    void ClearDungeonExit() { _exitDestNo.reset(); }
    struct ForceExit
    {
        DungeonDefine::DungeonExitResultEnum Result{};
        int32_t DestNo = 0;
    };
    void RequestForceExit(DungeonDefine::DungeonExitResultEnum result, int32_t destNo)
    {
        _forceExit = {result, destNo};
    }
    std::optional<ForceExit> IsNeedForceExit() const { return _forceExit; }
    void ClearForceExit() { _forceExit.reset(); }

protected:
    FieldEvents();
    void UpdateEventSystems(); // once a frame

private:
    std::unique_ptr<DungeonEventSystem> _interruption, _immediate;
    std::optional<int32_t> _exitDestNo;
    std::optional<ForceExit> _forceExit;
};

} // namespace App
