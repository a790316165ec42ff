#pragma once
#include "core/App.hpp"
#include "engine/ui/CanvasElement.hpp"

namespace App
{

using BlendControl = PaintLook::Blend;

// Changes how the graphics on its object are drawn: greyed out, blended in another way, clipped by the nearest mask.
class QelUIDecorator final : public CanvasElement
{
public:
    bool SaturateControl = false;
    float SaturateStrength = 0; // 1 is grey
    Colour VertexColor; // multiplied
    Colour AddColor{0, 0, 0, 0};

    void Saturate(float strength)
    {
        SaturateControl = strength > 0;
        SaturateStrength = strength;
    }

    void Decorate(PaintLook& look, const CanvasState& state) const override;

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(SaturateControl, SaturateStrength, _blendControl, _alphaOnly, _softMask, _alphaMask));
    }

    BlendControl _blendControl = BlendControl::Normal;
    bool _alphaOnly = false, _softMask = false, _alphaMask = false;
};

} // namespace App
