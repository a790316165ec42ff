#pragma once
#include "core/App.hpp"
#include "engine/camera/VirtualCamera.hpp"
#include "engine/ShakeWay.hpp"
#include "engine/Tween.hpp"

namespace App
{

// Shakes the aim of the virtual cameras below its object.
class ShakeController final : public Component
{
public:
    void Shake(float duration, Vector3 strength); // metres to each side

private:
    void WhenStarted() override;
    void SetAim(float share); // of the way

    std::vector<std::pair<Handle<VirtualCamera>, Vector3>> _cameras; // and where each aims by itself
    ShakeWay _way;
    Handle<Tween> _shake;
};

} // namespace App
