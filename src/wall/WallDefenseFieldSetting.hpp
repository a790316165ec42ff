#pragma once
#include "core/QelComponent.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

// The Breakwater behind the storm's screen, a scene of its own for each weather: who stands where. It tells the model
// as soon as it is there.
class WallDefenseFieldSetting final : public QelComponent
{
public:
    SceneObject* Root() const { return _root; }
    Engine::Camera* Camera() const { return _camera; }
    SceneObject* PlayerRoot() const { return _playerRoot; }
    SceneObject* FriendRoot() const { return _friendRoot; }
    SceneObject* EnemyRoot() const { return _enemyRoot; }
    SceneObject* SelectCameraObj() const { return _selectCameraObj; } // while it is on, the foe is seen from nearby

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;

    Handle<Engine::Camera> _camera;
    Handle<SceneObject> _root, _playerRoot, _friendRoot, _enemyRoot, _selectCameraObj;
};

} // namespace App
