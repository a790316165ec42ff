#pragma once
#include "core/QelComponent.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/ClipPlayer.hpp"
#include "hub/battle/BattleConstants.hpp"

namespace App
{

class DungeonEnemyActor;

// Goes over the whole screen when somebody has met a foe, and tells who was first.
class DungeonEncountEffect final : public QelComponent
{
public:
    void SetDisplay(bool isShown);
    void StartEncount(BattleConstants::EncountType type);
    Routine WaitFinish();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_simpleAnim)); }

    Handle<ClipPlayer> _simpleAnim;
    std::string _currentAnimType = "Default"; // a clip's name
};

// Marks the foe that was struck first, where it is seen at that moment.
class DungeonEncountEffect2D final : public QelComponent
{
public:
    void Setup(DungeonEnemyActor* enemyActor, Camera* mainCamera);
    void SetDisplay(bool isShown); // hidden it forgets what it was to mark

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rect)); }
    void OnCameraLateUpdate();

    Handle<SceneObject> _rect;
    Handle<DungeonEnemyActor> _enemyActor;
    Handle<Camera> _mainCamera;
    bool _play = false;
};

} // namespace App
