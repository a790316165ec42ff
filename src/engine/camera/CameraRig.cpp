#include "engine/camera/CameraRig.hpp"

#include "engine/Clock.hpp"
#include "engine/ComponentLoop.hpp"

#include <algorithm>

namespace Engine
{

HOVRA_COMPONENT(CameraRig)

void CameraRig::UpdateAll()
{
    for (CameraRig* rig : _all)
        ComponentLoop::Guard("cameras", *rig, [rig] { rig->Update(); });
}

const CameraRig::Blend& CameraRig::FindBlend(const VirtualCamera* from, const VirtualCamera* to) const
{
    const auto isOf = [](const std::string& name, const VirtualCamera* camera)
    { return name.empty() || (camera && camera->GetSceneObject()->Name == name); };
    const auto found = std::find_if(
        Blends.begin(), Blends.end(), [&](const Blend& b) { return isOf(b.From, from) && isOf(b.To, to); });
    return found != Blends.end() ? *found : DefaultBlend;
}

void CameraRig::Push(Vector3 velocity, float seconds)
{
    _push = velocity;
    _pushTime = 0;
    _pushLength = seconds;
}

void CameraRig::Update()
{
    const Handle<Camera> camera = Get<Camera>();
    VirtualCamera* live = camera ? VirtualCamera::Live(camera->Layers) : VirtualCamera::Live();
    if (!live)
        return; // the camera stays where it is
    if (live != _live)
    {
        const Blend& blend = FindBlend(_live, live);
        _left = _live || &blend != &DefaultBlend ? blend.Seconds : 0; // the first one has nothing to come from
        _blend = blend;
        _from = _shown;
        _live = live;
    }
    VirtualCamera::View view = live->Look();
    if (_left > 0)
    {
        _left = std::max(_left - Clock::DeltaTime(), 0.0f);
        const float share = Apply(_blend.Way, 1 - _left / _blend.Seconds);
        view = {Lerp(_from.Place, view.Place, share), Quaternion::Slerp(_from.Turn, view.Turn, share),
            Lerp(_from.FieldOfView, view.FieldOfView, share)};
    }
    _shown = view;
    if (_pushTime < _pushLength)
    {
        _pushTime += Clock::DeltaTime();
        const float left = std::max(1 - _pushTime / _pushLength, 0.0f);
        view.Place += _push * (live->ImpulseGain * left * left * std::sin(_pushTime * 40) * 0.1f);
    }
    GetTransform()->SetPosition(view.Place);
    GetTransform()->SetRotation(view.Turn);
    if (camera)
        camera->FieldOfView = view.FieldOfView;
}

} // namespace Engine
