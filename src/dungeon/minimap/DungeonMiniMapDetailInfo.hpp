#pragma once
#include "core/QelComponent.hpp"
#include "dungeon/DungeonDefine.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Above the large map: where the crew is, and how far it is to the way out.
class DungeonMiniMapDetailInfo final : public QelComponent
{
public:
    // An id that has no row leaves the name as it was.
    void SetInfo(DungeonDefine::SystemMode mode, int64_t questId, int64_t dungeonId, int64_t eventId,
        int64_t rescueLayerId, int64_t rescueFloorId);
    void SetRemainExitDistance(float distance);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _dungeonName, _remainExitDistance;
};

} // namespace App
