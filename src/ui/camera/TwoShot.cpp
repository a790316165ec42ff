/*
 * Works out a view from the side of two objects: first the heading, then the distance at which
 * both fit, then the eye and what it looks at. The heading is kept in _turn from one look to the
 * next.
 */
#include "ui/camera/TwoShot.hpp"

#include "engine/Clock.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(TwoShot)

void TwoShot::Bind(SceneFields& fields)
{
    VirtualCamera::Bind(fields);
    fields.BindOptional(NAMED(Heading, LeastAngle, Elevation, Room, Nearest, Farthest, Lift));
}

void TwoShot::WhenDisabled()
{
    VirtualCamera::WhenDisabled();
    // The next look then starts at the wanted heading instead of swinging there.
    _turn.reset();
}

// Along the line between both, either way, one stands before the other.
float TwoShot::TurnTowards(Vector3 way) const
{
    if (way.X == 0 && way.Z == 0)
        return Heading;
    // With Heading -32 and a line along Z, along is 0 and beside -32; that is less than 50, so the
    // result is -50.
    const float along = std::atan2(way.X, way.Z) / DegreesToRadians, beside = std::remainder(Heading - along, 180.0f);
    if (std::abs(beside) >= LeastAngle)
        return Heading;
    return Heading - beside + (beside < 0 ? -LeastAngle : LeastAngle);
}

VirtualCamera::View TwoShot::Look()
{
    if (!Follow || !LookAt)
        return VirtualCamera::Look();
    const Vector3 own = Follow->GetTransform()->Position(), way = LookAt->GetTransform()->Position() - own;
    constexpr float TurnRate = 2.5f; // the share of its way that it turns in a second
    const float wanted = TurnTowards(way);
    // The wanted heading stays within LeastAngle of Heading, so a plain Lerp needs no wrap at 360
    // degrees.
    _turn = Lerp(_turn.value_or(wanted), wanted, std::min(1.0f, Clock::DeltaTime() * TurnRate));

    constexpr float Aspect = 1.6f; // of what the controls leave free
    const Quaternion turn = Quaternion::AngleAxis(*_turn, Up);
    const float half = std::tan(_lens / 2 * DegreesToRadians);
    const float across = std::abs(Vector3::Dot(way, turn * Right)) / 2 + Room;
    const float deep = std::abs(Vector3::Dot(way, turn * Forward)) / 2;
    // Half the width over the tangent gives the distance from the middle; deep is added because
    // one of both stands that much nearer.
    const float away = std::clamp(across / (half * Aspect) + deep, Nearest, Farthest);
    const Vector3 middle = own + way / 2 - Up * (2 * half * away * Lift);
    const Vector3 eye = middle + turn * Quaternion::AngleAxis(Elevation, Right) * Vector3(0, 0, -away);
    return {eye, Quaternion::LookAt(middle + AimOffset * ImpulseGain - eye), FieldOfView};
}

} // namespace App
