#pragma once
#include "core/QelComponent.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/ui/PointerEvent.hpp"

namespace App
{

// The part of the screen where a tap finds what stands in space behind it.
class Screen3DTouch final : public QelComponent, public IPointerDown, public IPointerUp
{
public:
    enum class HitPriority
    {
        Near,
        Far
    };

    Callback<void(SceneObject*)> OnClickHit; // the collider's object
    Callback<void()> OnClickBlank;

    void SetCamera(Camera* camera);
    void SetHitPriority(HitPriority priority) { _hitPriority = priority; }
    void SetLayerMask(uint32_t mask) { _raycastLayerMask = mask; }

    void OnPointerDown(PointerEvent&) override {} // the press is its own, too
    void OnPointerUp(PointerEvent& event) override;

protected:
    void Bind(SceneFields& fields) override;

private:
    Handle<Camera> _camera;
    HitPriority _hitPriority = HitPriority::Near;
    uint32_t _raycastLayerMask = ~0u;
};

} // namespace App

ENUM_MEMBERS(App::Screen3DTouch::HitPriority, {"Near", 0}, {"Far", 1});
