#pragma once
#include "art/actor/ScreenJoystickInput.hpp"
#include "core/SceneLoader.hpp"
#include "dialogs/Screen.hpp"
#include "engine/camera/VirtualCamera.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "shore/people/RecoPlayerActor.hpp"

namespace App
{

// Somebody to be looked at from all sides: a thumb turns them and brings them nearer, a tap shows what else they can
// do. It is a scene of its own, beside that of whoever asks.
class RecoModelViewer final : public Screen
{
public:
    static Routine Show(int64_t styleId, Handle<Canvas> page); // in place of that page, until the player goes back

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void OnTapBack() override;

    Routine Load(int64_t styleId);
    Routine Unload(std::string returnSceneName);
    void SetupView();
    void SetupMap() const;
    void OnScreenTap(Vector2);
    void SetUI(bool onOff);

    Handle<SceneObject> _modelPos;
    Handle<VirtualCamera> _virtualCamera; // follows an object that turns, and sees it from there
    Ref<const Template> _actor;
    Handle<ScreenJoystickInput> _screenJoystickInput;
    Handle<CanvasGroup> _menuCanvasGroup;
    Handle<AppButton> _backButton;

    SceneLoader _sceneLoader;
    Handle<RecoModelSetting> _modelSetting;
    RecoModelSettingStyle _modelSettingStyle;
    Handle<RecoPlayerActor> _curActor;
    ActorController _curController;
    bool _isShown = false; // the player can do something
    double _idleSince = 0;
    float _rotateOffset = 0; // degrees
    Vector2 _zoomLimit; // nearest, farthest
    Vector3 _baseOffset, _transOffset; // of the camera: where the scene puts it, and what comes to that
};

} // namespace App
