/*
 * Turns an arrow on the small map towards the goal and writes the remaining distance as text.
 */
#include "dungeon/minimap/DungeonMiniMapNavigation.hpp"

#include "dungeon/DungeonDefine.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonMiniMapNavigation)

void DungeonMiniMapNavigation::Bind(SceneFields& fields) { fields.Bind(NAMED(_arrowBase, _remain)); }

void DungeonMiniMapNavigation::SetInfo(float cameraRotY, float distance, Vector3 playerPos, Vector3 goalPos)
{
    const Vector3 way = goalPos - playerPos;
    // A goal along +X gives 0, where the arrow already points right; one along +Z gives 90. The
    // camera's turn is added to that.
    const float turn = std::atan2(way.Z, way.X) / DegreesToRadians + cameraRotY;
    _arrowBase->GetTransform()->SetLocalRotation(Quaternion::AngleAxis(turn, Forward));
    UIUtil::SetText(_remain, DungeonDefine::GetDistanceStr(distance));
}

} // namespace App
