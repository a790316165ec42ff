#pragma once
#include "core/App.hpp"
#include "engine/ui/CanvasElement.hpp"

namespace App
{

// Clips what lies below it to its rectangle, with soft edges: those graphics whose decorator asks for it.
class QelUISoftMask final : public CanvasElement
{
public:
    Vector2 Softness; // the width of the edges, in canvas units

    void Enter(CanvasState& state) override;
    void SetClipping(PaintLook& look) const { look.Soft = _clipping; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(Softness)); }

    PaintLook::SoftMask _clipping;
};

} // namespace App
