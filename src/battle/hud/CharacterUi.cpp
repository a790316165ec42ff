/*
 * Keeps a piece of the canvas over a figure in the world. While enabled, it runs LateUpdateSelf in
 * the frame's Look phase, which by default projects the figure's place through the camera.
 */
#include "battle/hud/CharacterUi.hpp"

#include "art/ArtHooks.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/ComponentLoop.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/ui/Canvas.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void CharacterUi::WhenEnabled() { FrameLoop::AddStep(FrameLoop::Phase::Look, {this, &CharacterUi::Follow}); }
void CharacterUi::WhenDisabled() { FrameLoop::RemoveStep(FrameLoop::Phase::Look, {this, &CharacterUi::Follow}); }

void CharacterUi::Follow()
{
    ComponentLoop::Guard("battle", *this, [this] { LateUpdateSelf(); });
}

Camera* CharacterUi::WorldCamera()
{
    Camera* const camera = ArtHooks::GetBattleCamera();
    return camera ? camera : Camera::Main();
}

void CharacterUi::Initialize(App::EntityActor* entityActor, Vector3 offset)
{
    EntityActor = entityActor;
    Offset = offset;
    UpdatePosition();
}

void CharacterUi::UpdatePosition()
{
    if (EntityActor)
        _position = EntityActor->GetTransform()->Position();
    const Camera* camera = WorldCamera();
    if (!camera)
        return;
    // Offset is added in the world, so it shrinks with distance; Offset2D is added after the
    // projection and does not.
    const Vector3 pixel = camera->ToScreen(_position + Offset);
    // A point behind the camera has no useful place on the screen, so the element is hidden and
    // left where it was.
    const bool isBefore = pixel.Z > 0;
    if (isBefore)
        GetTransform()->SetLocalPosition(
            Vector3(Canvas::ToLocal(GetSceneObject()->Parent(), Vector2(pixel))) + Offset2D);
    UIUtil::SetDisplay(_uiRoot, isBefore);
}

} // namespace App
