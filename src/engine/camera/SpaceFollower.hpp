#pragma once
#include "engine/Component.hpp"
#include "engine/SceneFields.hpp"

namespace Engine
{

// Keeps a canvas object where another one stands in space, once the cameras have moved.
class SpaceFollower final : public Component
{
public:
    Handle<SceneObject> Target;
    Vector3 Lift; // from the target, in metres
    bool HidesBehind = true; // while the target is behind the camera

    static void UpdateAll(); // the frame loop's part

private:
    void Bind(SceneFields& fields) override;
    void WhenEnabled() override { _all.push_back(this); }
    void WhenDisabled() override { std::erase(_all, this); }
    void Update();

    static inline std::vector<SpaceFollower*> _all;
};

} // namespace Engine
