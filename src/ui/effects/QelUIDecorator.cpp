/*
 * Writes its settings into the look of a graphic and lets the nearest mask above add its clipping.
 */
#include "ui/effects/QelUIDecorator.hpp"

#include "ui/effects/QelUIAlphaMask.hpp"
#include "ui/effects/QelUISoftMask.hpp"

namespace App
{

HOVRA_COMPONENT(QelUIDecorator)

void QelUIDecorator::Decorate(PaintLook& look, const CanvasState& state) const
{
    look.MeetBy(_blendControl);
    // A strength of 0.3 leaves a saturation of 0.7.
    look.Saturation = SaturateControl ? 1 - SaturateStrength : 1;
    look.IsAlphaOnly = _alphaOnly;
    look.Tint = VertexColor;
    look.Added = AddColor + state.Emission;

    // A soft mask goes before one by a picture.
    if (const auto soft = _softMask ? GetSceneObject()->GetInParents<QelUISoftMask>() : nullptr)
    {
        // A soft mask that is switched off clips nothing, yet it still keeps the picture mask from
        // being looked for.
        if (soft->IsActiveAndEnabled())
            soft->SetClipping(look);
    }
    else if (const auto mask = _alphaMask ? GetSceneObject()->GetInParents<QelUIAlphaMask>() : nullptr)
        if (mask->IsActiveAndEnabled())
            mask->SetAlphaMaskParameter(look);
}

} // namespace App
