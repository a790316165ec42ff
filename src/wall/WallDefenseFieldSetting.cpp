/*
 * Hands itself to the wall defense model when it starts, if there is one, so that others can reach
 * its objects.
 */
#include "wall/WallDefenseFieldSetting.hpp"

#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseFieldSetting)

void WallDefenseFieldSetting::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _camera, _playerRoot, _friendRoot, _enemyRoot, _selectCameraObj));
}

void WallDefenseFieldSetting::WhenStarted()
{
    if (const auto model = WallDefenseSystem::Instance())
        model->WallDefenseFieldSetting = this;
}

} // namespace App
