#pragma once
#include "core/App.hpp"
#include "engine/camera/VirtualCamera.hpp"
#include "engine/Tween.hpp"

namespace App
{

// Brings the virtual camera on its object nearer to the one that it follows, or further away.
class CameraFollowOffset final : public Component
{
public:
    static constexpr float Nearest = 3, Farthest = 10;

    void SetDistance(float dist); // glides there

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_distance)); }
    void WhenStarted() override;
    void SetOffset(Vector3 offset) { _camera->FollowOffset = offset; }

    float _distance = 0;
    Handle<VirtualCamera> _camera;
    Vector3 _direction;
    Handle<Tween> _glide;
};

} // namespace App
