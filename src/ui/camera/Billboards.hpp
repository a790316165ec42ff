#pragma once
#include "core/QelComponent.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

// Turns its object to a camera.
class CustomBillboard final : public QelComponent
{
public:
    void SetCamera(const Camera* camera); // none: the main one

private:
    void Bind(SceneFields& fields) override
    {
        fields.BindOptional(NAMED(_rotationX, _rotationY, _enableTwoSide, _enableParentCenter));
    }
    void WhenEnabled() override;
    void WhenDisabled() override;
    void WhenStarted() override;
    void SetUp();
    void Turn();

    bool _rotationX = true, _rotationY = true; // nods, turns
    bool _enableTwoSide = true; // one that shows its back at first goes on doing so
    bool _enableParentCenter = true; // goes around its parent's middle
    Handle<SceneObject> _target;
    bool _isReverse = false;
    Vector3 _arm; // from that middle, in its own directions
};

// Turns its object to the main camera, staying upright.
class Billboard final : public Component
{
private:
    void WhenEnabled() override;
    void WhenDisabled() override;
    void Turn();
};

// Keeps its object from turning with its parent.
class IgnoreParentRotation final : public Component
{
private:
    void EachFrame() override;
};

} // namespace App
