#include "engine/camera/VirtualCamera.hpp"

#include "engine/camera/MixingCamera.hpp"
#include "engine/Clock.hpp"

#include <algorithm>

namespace Engine
{

HOVRA_COMPONENT(VirtualCamera)

void VirtualCamera::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(
        Follow, LookAt, FollowOffset, TurnsAlong, AimOffset, FieldOfView, Inertia, NoiseGain, NoiseSpeed, ImpulseGain));
}

void VirtualCamera::WhenEnabled()
{
    _shown.push_back(this);
    _place.reset();
}

bool VirtualCamera::IsPartOfMix() const
{
    const SceneObject* parent = GetSceneObject()->Parent();
    return parent && parent->Get<MixingCamera>();
}

VirtualCamera* VirtualCamera::Live(uint32_t layers)
{
    const auto live = std::find_if(_shown.rbegin(), _shown.rend(), [layers](const VirtualCamera* camera)
        { return layers >> camera->GetSceneObject()->Layer & 1 && !camera->IsPartOfMix(); });
    return live != _shown.rend() ? *live : nullptr;
}

VirtualCamera::View VirtualCamera::Look()
{
    View view{GetTransform()->Position(), GetTransform()->Rotation(), FieldOfView};
    if (Follow)
    {
        const Transform* followed = Follow->GetTransform();
        const Quaternion turn = TurnsAlong ? Quaternion::AngleAxis(followed->Rotation().ToEuler().Y, Up) : Quaternion();
        const Vector3 wanted = followed->Position() + turn * FollowOffset;
        const float share = Inertia > 0 && _place ? 1 - std::exp(-Clock::DeltaTime() / Inertia) : 1;
        view.Place = Lerp(_place.value_or(wanted), wanted, share);
        _place = view.Place;
    }
    if (LookAt)
        view.Turn = Quaternion::LookAt(LookAt->GetTransform()->Position() + AimOffset - view.Place);
    if (NoiseGain > 0)
    {
        const auto wave = [t = float(std::fmod(Clock::GameTime(), 1000.0)) * NoiseSpeed](float a, float b)
        { return std::sin(t * a) + 0.6f * std::sin(t * b + a); };
        view.Place += Vector3(wave(1.3f, 3.1f), wave(1.7f, 2.3f), wave(1.1f, 2.9f)) * (0.03f * NoiseGain);
        view.Turn = view.Turn
            * Quaternion::Euler(Vector3(wave(1.9f, 3.7f), wave(1.5f, 2.7f), wave(0.9f, 2.1f)) * (0.3f * NoiseGain));
    }
    return view;
}

} // namespace Engine
