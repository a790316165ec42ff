#pragma once
#include "core/App.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

// Widens a camera's view on screens that aren't twice as wide as high, once its rig has moved it.
class CameraLateSetting final : public Component
{
public:
    static constexpr float FovMin = 1, FovMax = 179;

    Event<> OnLateUpdate; // the camera stands where it will draw from

    void SetFov(); // from the angle that somebody else gave the camera last
    void SetFar(); // never nearer than it was at first
    float AdjustFov(float baseFov) const;
    float AdjustFar(float baseFar) const { return AdjustFov(baseFar); }
    void SetEnableLateUpdate(bool isEnabled) { _enableLateUpdate = isEnabled; }
    Handle<Camera> GetCamera();

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_manualUpdate, _enableLateUpdate, _camera)); }
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void LateUpdate();

    bool _manualUpdate = false, _enableLateUpdate = false;
    Handle<Camera> _camera;
    float _initFar = 0;
    float _baseFov = 0, _ownFov = 0; // what somebody else wrote, and what became of it here
};

} // namespace App
