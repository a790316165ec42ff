#pragma once
#include "core/App.hpp"
#include "engine/camera/CameraRig.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"

#include <optional>

namespace App
{

class CharacterActor;
class EntityActor;
class TpsCameraTargetGroup;

// The views of a battle, and where things stand on the screen. Part of BattleCore.
class BattleCameras
{
public:
    // ---- the cameras that all share

    void SetBirdViewCamera(bool isActive);
    void ToggleBirdViewCamera() { SetBirdViewCamera(!IsBirdViewCamera()); }
    bool IsBirdViewCamera() const;
    bool IsActorBirdView = false; // somebody wants to be seen from above: the others' views stay as they are
    void SetEnemyLinkCamera(bool isActive);
    void SetWallDefenseCamera(bool isActive);
    void SetCameraEnable(bool isEnabled);
    void SetCanvasEnable(bool isEnabled);
    void SetCameraCutMode(bool isOn); // else one view glides into the next
    void SetCameraBlend(Ease way, const VirtualCamera& camera); // to it and away from it
    void SetCutSceneCameraStack(bool isEnabled, Handle<Camera> camera); // a scene's own, or those from before it
    void SetBackgroundEnable(bool isShown); // the whole field, with everybody on it
    void SetBackdrop(const std::string& picture, Colour sky); // for the rest of the fight
    float GetCurrentRotationY() const; // degrees

    // ---- those of one figure; none without a template, and hidden at first

    Handle<VirtualCamera> CreateTpsCamera(CharacterActor& figure);
    Handle<TpsCameraTargetGroup> CreateTpsTargetGroup();
    Handle<VirtualCamera> CreateSelectActorCamara(CharacterActor& figure);
    Handle<VirtualCamera> CreateAnimationCamera(CharacterActor& figure);
    Handle<VirtualCamera> CreateSkillCamara(CharacterActor& figure);
    void SetSelectActorCamera(const EntityActor* target); // none: nobody's
    void SetAllSelectActorCameraActive(bool isActive);

    // ---- the screen

    Camera* WorldCamera() const { return _worldCamera; }
    SceneObject* CameraRigRoot() const { return _cameraRigRoot; }
    SceneObject* UiCanvas() const { return _uiCanvasCameraUi ? _uiCanvasCameraUi->GetSceneObject() : nullptr; }
    void LayOver(SceneObject* overlay) const; // covers that canvas, if both are there
    bool IsInScreen(Vector3 position) const; // before the camera, whatever the edges
    std::optional<Vector3> ConvertWorld2Ui(Vector3 position) const; // on the canvas; none behind the camera
    Vector3 ConvertUi2World(Vector3 position, const RectTransform& area) const;
    std::optional<Vector3> ConvertUi2World(Vector3 position) const; // of a place on the controls' canvas
    Vector3 GetInScreenPos(Vector3 position, float rate) const;
    float GetCameraSqrMagnitude(Vector3 position) const;
    bool IsCloseToCamera(Vector3 first, Vector3 second) const; // the second one

protected:
    void BindCameras(SceneFields& fields);

private:
    Handle<CameraRig> _cameraDirector;
    Handle<Camera> _baseCamera, _worldCamera, _uiCamera;
    Handle<VirtualCamera> _birdViewCamera, _enemyLinkCamera, _wallDefenseCamera;
    Handle<SceneObject> _cameraRoot, _cameraRigRoot;
    Handle<Canvas> _uiCanvasCameraMain, _uiCanvasCameraUi, _uiCanvasOverlay;
    Ref<const Template> _tpsCamera, _tpsCameraTargetGroup, _skillCamera, _selectActorCamera, _animationCamera;
    std::vector<Handle<Camera>> _cameraStack; // from before a scene
    struct View
    {
        uint32_t Layers;
        std::string Backdrop;
    };
    std::optional<View> _hiddenView; // of the base camera
};

} // namespace App
