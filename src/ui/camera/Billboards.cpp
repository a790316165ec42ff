/*
 * Sets the rotation of objects each frame, either toward a camera or regardless of the parent.
 * Both billboards add Turn to the Look phase while enabled and must remove the same step when
 * disabled. CustomBillboard calls SetUp from Turn, so it picks up the main camera as soon as there
 * is one.
 */
#include "ui/camera/Billboards.hpp"

#include "engine/FrameLoop.hpp"

namespace App
{

HOVRA_COMPONENT(CustomBillboard)
HOVRA_COMPONENT(Billboard)
HOVRA_COMPONENT(IgnoreParentRotation)

namespace
{

constexpr auto WhenCamerasStand = FrameLoop::Phase::Look;

} // namespace

void CustomBillboard::WhenEnabled() { FrameLoop::AddStep(WhenCamerasStand, {this, &CustomBillboard::Turn}); }
void CustomBillboard::WhenDisabled() { FrameLoop::RemoveStep(WhenCamerasStand, {this, &CustomBillboard::Turn}); }

void CustomBillboard::WhenStarted()
{
    _arm = GetTransform()->LocalPosition();
    SetUp();
}

void CustomBillboard::SetCamera(const Camera* camera)
{
    _target = camera ? camera->GetSceneObject() : nullptr;
    SetUp();
}

void CustomBillboard::SetUp()
{
    const Camera* main = Camera::Main();
    if (_target || !main)
        return;
    _target = main->GetSceneObject();
    // A positive product means that both face the same way, so the object shows its back. This is
    // settled only when the main camera is taken; SetCamera with another camera leaves the flag as
    // it was.
    if (_enableTwoSide)
        _isReverse = Vector3::Dot(GetTransform()->ForwardDirection(), main->GetTransform()->ForwardDirection()) > 0;
}

void CustomBillboard::Turn()
{
    SetUp();
    if (!_target)
        return;
    Transform* own = GetTransform();
    const Vector3 place = own->Position(), camera = _target->GetTransform()->Position();
    // Turning about Y follows the camera's X, and nodding about X follows its Y; an axis that is
    // switched off uses the object's own coordinate.
    Vector3 look{_rotationY ? camera.X : place.X, _rotationX ? camera.Y : place.Y, camera.Z};
    // Mirrors the point through the object: on one axis, place 2 and look 5 give -1.
    if (_isReverse)
        look = place + (place - look);
    // Takes the arm off in the old rotation to find the centre; the new rotation must be set
    // before the arm is added again.
    const Vector3 middle = _enableParentCenter ? place - own->Rotation() * _arm : place;
    own->SetRotation(Quaternion::LookAt(look - middle));
    if (_enableParentCenter)
        own->SetPosition(middle + own->Rotation() * _arm);
}

void Billboard::WhenEnabled() { FrameLoop::AddStep(WhenCamerasStand, {this, &Billboard::Turn}); }
void Billboard::WhenDisabled() { FrameLoop::RemoveStep(WhenCamerasStand, {this, &Billboard::Turn}); }

void Billboard::Turn()
{
    const Camera* main = Camera::Main();
    if (!main)
        return;
    Vector3 way = main->GetTransform()->Position() - GetTransform()->Position();
    // Without the height the object can't tilt: (3, 4, 5) becomes (3, 0, 5).
    way.Y = 0;
    GetTransform()->SetRotation(Quaternion::LookAt(way));
}

void IgnoreParentRotation::EachFrame()
{
    // The parts of the quaternion, taken for degrees, lie within one degree of none.
    const Quaternion turn = GetTransform()->Rotation();
    GetTransform()->SetRotation(Quaternion::Euler({turn.X, turn.Y, turn.Z}));
}

} // namespace App
