/*
 * Drives the rim light of a figure's jointed meshes between two strengths. SetRimBlink only stores
 * the wish and the setting; EachFrame does the work: it gathers the parts, lets MoveOn shift the
 * one shared strength and paints it on each part. The states run from Init through In and Out, and
 * back to Init once the blink is switched off.
 */
#include "art/models/CharaShaderAnimation.hpp"

#include "engine/Clock.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharaShaderAnimation)

void CharaShaderAnimation::SetRimBlink(bool isOn, const RimBlinkSetting& setting)
{
    _isTurnedOff = !isOn;
    if (!isOn)
        return;
    _isEnabled = true;
    _setting = setting;
    // A blink from rest starts at the least strength, not at 0; a stronger light keeps its level.
    _intensity = std::max(_intensity, setting.MinIntensity);
    if (_state == RimBlinkState::Init)
        _state = RimBlinkState::In;
}

void CharaShaderAnimation::EachFrame()
{
    // Runs again each frame until a part is found, so a model may arrive late.
    if (_parts.empty())
        CollectMeshInfo();
    if (!_isEnabled || _parts.empty())
        return;
    MoveOn(Clock::DeltaTime());
    for (const Part& part : _parts)
        if (part.Renderer)
        {
            part.Renderer->Paint.Select = _intensity;
            part.Renderer->Paint.SelectTint = _setting.Color.value_or(part.InitColor);
        }
}

// What moves by joints: weapons don't blink.
void CharaShaderAnimation::CollectMeshInfo()
{
    for (const auto& renderer : GetSceneObject()->GetAllInChildren<MeshRenderer>(true))
        if (renderer->GetMesh() && renderer->GetMesh()->Joints.size() > 1)
            _parts.push_back({renderer, renderer->Paint.SelectTint});
}

void CharaShaderAnimation::MoveOn(float seconds)
{
    const auto& [color, least, most, animSec] = _setting;
    // With the default setting, a frame of 0.1 s moves (0.5 - 0.2) / 1 * 0.1 = 0.03. Without a
    // duration the strength stands still.
    const float step = animSec > 0 ? (most - least) / animSec * seconds : 0;
    switch (_state)
    {
    case RimBlinkState::In:
        _intensity = std::min(_intensity + step, most);
        if (_intensity >= most || _isTurnedOff)
            _state = RimBlinkState::Out;
        break;
    case RimBlinkState::Out:
        _intensity -= step;
        if (_intensity > least)
            break;
        _intensity = least;
        _state = _isTurnedOff ? RimBlinkState::Init : RimBlinkState::In;
        break;
    case RimBlinkState::Init:
        // EachFrame still paints this 0 in the same frame; from the next one on it leaves the
        // paint alone.
        _intensity = 0;
        _isEnabled = false;
        break;
    }
}

} // namespace App
