#pragma once
#include "core/QelComponent.hpp"
#include "engine/space/MeshRenderer.hpp"

#include <optional>

namespace App
{

// Lets the rim of a figure blink: it is chosen, or hurt.
class CharaShaderAnimation final : public QelComponent
{
public:
    struct RimBlinkSetting
    {
        std::optional<Colour> Color; // none: each part's own
        float MinIntensity = 0.2f, MaxIntensity = 0.5f;
        float AnimSec = 1; // from one to the other
    };

    // Switched off it still falls to the least before it ends. A new setting goes on from where it is.
    void SetRimBlink(bool isOn, const RimBlinkSetting& setting);
    void SetRimBlink(bool isOn) { SetRimBlink(isOn, {}); }

private:
    enum class RimBlinkState
    {
        Init,
        In,
        Out
    };
    struct Part
    {
        Handle<MeshRenderer> Renderer;
        Colour InitColor;
    };

    void EachFrame() override;
    void CollectMeshInfo();
    void MoveOn(float seconds);

    std::vector<Part> _parts; // of the model as it was when it was first seen
    RimBlinkSetting _setting;
    RimBlinkState _state = RimBlinkState::Init;
    float _intensity = 0;
    bool _isEnabled = false, _isTurnedOff = false;
};

} // namespace App
