/*
 * Switches the views of a battle, creates the cameras of single figures from templates and
 * converts between places in the world and on the screen. The shared cameras and canvases are
 * bound once from the scene; cameras for figures are made on request and start out inactive. The
 * base camera's stack and its view are set aside while a scene plays or the field is hidden, and
 * put back afterwards.
 */
#include "battle/world/BattleCameras.hpp"

#include "art/camera/FovController.hpp"
#include "battle/productions/TpsCameraTargetGroup.hpp"
#include "battle/world/BattleCore.hpp"
#include "core/util/SceneObjectExtensions.hpp"

#include <algorithm>

namespace App
{

void BattleCameras::BindCameras(SceneFields& fields)
{
    // All of them are optional, which is why the methods below check for a missing camera, canvas
    // or template before using it.
    fields.BindOptional(NAMED(_cameraDirector, _baseCamera, _worldCamera, _uiCamera, _birdViewCamera, _enemyLinkCamera,
        _wallDefenseCamera, _cameraRoot, _cameraRigRoot, _uiCanvasCameraMain, _uiCanvasCameraUi, _uiCanvasOverlay,
        _tpsCamera, _tpsCameraTargetGroup, _skillCamera, _selectActorCamera, _animationCamera));
}

// ---- the cameras that all share

void BattleCameras::SetBirdViewCamera(bool isActive) { SetSceneObjectActive(_birdViewCamera, isActive); }
void BattleCameras::SetEnemyLinkCamera(bool isActive) { SetSceneObjectActive(_enemyLinkCamera, isActive); }
void BattleCameras::SetWallDefenseCamera(bool isActive) { SetSceneObjectActive(_wallDefenseCamera, isActive); }
void BattleCameras::SetCameraEnable(bool isEnabled) { SetSceneObjectActive(_cameraRoot, isEnabled); }

bool BattleCameras::IsBirdViewCamera() const
{
    return _birdViewCamera && _birdViewCamera->GetSceneObject()->IsActive();
}

void BattleCameras::SetCanvasEnable(bool isEnabled)
{
    for (const auto& canvas : {_uiCanvasCameraMain, _uiCanvasCameraUi, _uiCanvasOverlay})
        if (canvas)
            canvas->SetEnabled(isEnabled);
}

void BattleCameras::SetCameraCutMode(bool isOn)
{
    // Leaving cut mode takes the seconds of a freshly made Blend, not the value that stood there
    // before.
    if (_cameraDirector)
        _cameraDirector->DefaultBlend.Seconds = isOn ? 0 : CameraRig::Blend().Seconds;
}

void BattleCameras::SetCameraBlend(Ease way, const VirtualCamera& camera)
{
    if (!_cameraDirector)
        return;
    const std::string& name = camera.GetSceneObject()->Name;
    // Blends are matched by the name of the scene object, so cameras that share a name change
    // together. Only the way of the blend changes, not its length.
    for (CameraRig::Blend& blend : _cameraDirector->Blends)
        if (blend.From == name || blend.To == name)
            blend.Way = way;
}

void BattleCameras::SetCutSceneCameraStack(bool isEnabled, Handle<Camera> camera)
{
    if (!_baseCamera)
        return;
    // The calls have to come in pairs: enabling sets the current stack aside in _cameraStack, and
    // disabling puts that back and empties it. The UI camera stays in the stack during the scene.
    if (isEnabled)
        _cameraStack = std::exchange(_baseCamera->Stack, {camera, _uiCamera});
    else
        _baseCamera->Stack = std::exchange(_cameraStack, {});
}

void BattleCameras::SetBackgroundEnable(bool isShown)
{
    // Goes on only when hiding what is shown or showing what is hidden. A second call to hide
    // would otherwise overwrite the remembered view with the emptied one.
    if (!_baseCamera || isShown != _hiddenView.has_value())
        return;
    if (!isShown)
    {
        _hiddenView = {std::exchange(_baseCamera->Layers, 0), std::exchange(_baseCamera->Backdrop, "")};
        return;
    }
    _baseCamera->Layers = _hiddenView->Layers;
    _baseCamera->Backdrop = _hiddenView->Backdrop;
    _hiddenView.reset();
}

void BattleCameras::SetBackdrop(const std::string& picture, Colour sky)
{
    if (!_baseCamera)
        return;
    _baseCamera->Backdrop = picture;
    _baseCamera->Background = sky;
}

float BattleCameras::GetCurrentRotationY() const
{
    return _baseCamera ? _baseCamera->GetTransform()->Rotation().ToEuler().Y : 0;
}

// ---- those of one figure

namespace
{

Handle<VirtualCamera> CreateCamera(const Ref<const Template>& source, SceneObject* root)
{
    if (!source)
        return nullptr;
    SceneObject* object = Instantiate(source, root);
    // Made inactive at once, so a new camera doesn't take over the view until somebody activates
    // it.
    object->SetActive(false);
    return object->Get<VirtualCamera>();
}

} // namespace

Handle<VirtualCamera> BattleCameras::CreateTpsCamera(CharacterActor& figure)
{
    const Handle<VirtualCamera> camera = CreateCamera(_tpsCamera, _cameraRigRoot);
    if (camera)
        for (const auto& controller : camera->GetSceneObject()->GetAllInChildren<FovController>(true))
            controller->SetCharacter(&figure);
    return camera;
}

Handle<TpsCameraTargetGroup> BattleCameras::CreateTpsTargetGroup()
{
    return _tpsCameraTargetGroup ? Instantiate<TpsCameraTargetGroup>(_tpsCameraTargetGroup, _cameraRigRoot) : nullptr;
}

Handle<VirtualCamera> BattleCameras::CreateSelectActorCamara(CharacterActor& figure)
{
    // Hangs on the figure's own camera root and so moves along with it, unlike the TPS and skill
    // cameras, which are placed under the shared rig root.
    return CreateCamera(_selectActorCamera, figure.CameraRoot());
}

Handle<VirtualCamera> BattleCameras::CreateAnimationCamera(CharacterActor& figure)
{
    return CreateCamera(_animationCamera, figure.CameraRoot());
}

Handle<VirtualCamera> BattleCameras::CreateSkillCamara(CharacterActor& figure)
{
    const Handle<VirtualCamera> camera = CreateCamera(_skillCamera, _cameraRigRoot);
    if (camera)
        camera->Follow = camera->LookAt = figure.GetSceneObject();
    return camera;
}

void BattleCameras::SetSelectActorCamera(const EntityActor* target)
{
    for (CharacterActor* figure : BattleCore::Instance()->Characters())
        figure->SetSelectActorCameraActive(figure == target);
}

void BattleCameras::SetAllSelectActorCameraActive(bool isActive)
{
    for (CharacterActor* figure : BattleCore::Instance()->Characters())
        figure->SetSelectActorCameraActive(isActive);
}

// ---- the screen

void BattleCameras::LayOver(SceneObject* overlay) const
{
    if (!overlay || !UiCanvas())
        return;
    overlay->SetParent(UiCanvas(), false);
    RectTransform* place = overlay->MakeRect();
    // Clears the turn, scale and offset that the overlay may have brought from elsewhere.
    place->SetLocalRotation({});
    place->SetLocalScale(One);
    place->AnchoredPosition = place->Size = {};
}

bool BattleCameras::IsInScreen(Vector3 position) const
{
    if (!_worldCamera)
        return false;
    const Transform* eye = _worldCamera->GetTransform();
    // The sign tells front from back: seen from the origin along +Z, a point at Z 5 gives 5 and
    // passes, one at -5 fails. A point level with the camera gives 0 and passes.
    return Vector3::Dot(eye->ForwardDirection(), position - eye->Position()) >= 0;
}

std::optional<Vector3> BattleCameras::ConvertWorld2Ui(Vector3 position) const
{
    // IsInScreen is false without a world camera, so the use of that camera below needs no check
    // of its own.
    if (!IsInScreen(position) || !_uiCanvasCameraMain)
        return std::nullopt;
    const Vector2 place =
        Canvas::ToLocal(_uiCanvasCameraMain->GetSceneObject(), Vector2(_worldCamera->ToScreen(position)));
    return Vector3(place.X, place.Y, 0);
}

Vector3 BattleCameras::ConvertUi2World(Vector3 position, const RectTransform& area) const
{
    // The position is taken as a place on the screen, and its Z is dropped: the result lies in the
    // plane of the area.
    const Vector2 place = Canvas::ToLocal(area.GetSceneObject(), Vector2(position));
    return area.World().Point({place.X, place.Y, 0});
}

std::optional<Vector3> BattleCameras::ConvertUi2World(Vector3 position) const
{
    if (!_uiCanvasCameraUi)
        return std::nullopt;
    return ConvertUi2World(position, *_uiCanvasCameraUi->GetRect());
}

Vector3 BattleCameras::GetInScreenPos(Vector3 position, float rate) const
{
    // The limits lie evenly about a centre of 0. With 1920 by 1080 and a rate of 0.9 they are 864
    // and 486 each way, so an X of 1000 becomes 864. The rate must not be below 0, as clamp needs
    // its lower limit first.
    const Vector2 half = (_worldCamera ? _worldCamera->PixelSize() : Canvas::ReferenceSize) * (0.5f * rate);
    return {std::clamp(position.X, -half.X, half.X), std::clamp(position.Y, -half.Y, half.Y), position.Z};
}

float BattleCameras::GetCameraSqrMagnitude(Vector3 position) const
{
    // Without a camera the distance is measured from the origin. It stays squared, 9 for a
    // distance of 3, which is enough for comparing.
    const Vector3 way = _worldCamera ? position - _worldCamera->GetTransform()->Position() : position;
    return Vector3::Dot(way, way);
}

bool BattleCameras::IsCloseToCamera(Vector3 first, Vector3 second) const
{
    // Equal distances give false.
    return GetCameraSqrMagnitude(second) < GetCameraSqrMagnitude(first);
}

} // namespace App
