#pragma once
#include "core/App.hpp"
#include "engine/camera/TargetGroup.hpp"

namespace App
{

// The two points by which a camera behind somebody's shoulder aims: where it stands, and where it looks.
class TpsCameraTargetGroup final : public Component
{
public:
    float AttenRate = 3; // the share of their way that they make in a second

    // They glide there, or are there at once.
    void SetPosition(Vector3 owner, bool ownerInstantly, Vector3 target, bool targetInstantly);
    Handle<SceneObject> Follow() const { return _follow; }
    Handle<SceneObject> Lookat() const { return _lookat; }

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_follow, _lookat));
        fields.BindOptional(NAMED(AttenRate));
    }
    void AfterFrame() override;

    Handle<SceneObject> _follow, _lookat;
    Vector3 _ownerPos, _targetPos;
};

} // namespace App
