#pragma once
#include "core/App.hpp"
#include "engine/camera/VirtualCamera.hpp"

namespace App
{

// The higher the point that is looked at, the further back and the lower the virtual camera on its object goes.
class FollowOffsetController final : public Component
{
public:
    float AttenRate = 3; // the share of its way that it makes in a second

    void SetLookAtPosition(Vector3 pos);

private:
    static constexpr float LowestLook = 2, LookRange = 30; // metres

    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_offsetA, _offsetB, AttenRate)); }
    void WhenStarted() override { _camera = Get<VirtualCamera>(); }
    void EachFrame() override;

    Vector3 _offsetA{1, 2, -2.25f}, _offsetB{1, 1, -7};
    std::optional<Vector3> _value; // none until it is told where to look
    Handle<VirtualCamera> _camera;
};

} // namespace App
