#include "engine/camera/SpaceFollower.hpp"

#include "engine/camera/Camera.hpp"
#include "engine/ComponentLoop.hpp"
#include "engine/ui/Canvas.hpp"

namespace Engine
{

HOVRA_COMPONENT(SpaceFollower)

void SpaceFollower::UpdateAll()
{
    for (SpaceFollower* follower : _all)
        ComponentLoop::Guard("cameras", *follower, [follower] { follower->Update(); });
}

void SpaceFollower::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(Target, Lift));
    fields.BindOptional(NAMED(HidesBehind));
}

void SpaceFollower::Update()
{
    const Camera* camera = Camera::Main();
    if (!Target || !camera)
        return;
    const Vector3 pixel = camera->ToScreen(Target->GetTransform()->Position() + Lift);
    const bool isBehind = HidesBehind && pixel.Z < 0;
    GetTransform()->SetLocalPosition(
        isBehind ? Vector3(1e6f, 0) : Vector3(Canvas::ToLocal(GetSceneObject()->Parent(), Vector2(pixel))));
}

} // namespace Engine
