#pragma once
#include "core/App.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

// The camera on its object sees the same as another one.
class CopyCameraSetting final : public Component
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_baseCamera)); }
    void WhenEnabled() override;
    void WhenDisabled() override;
    void Copy();

    Handle<Camera> _baseCamera;
};

} // namespace App
