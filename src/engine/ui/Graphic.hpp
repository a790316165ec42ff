#pragma once
#include "engine/ui/CanvasElement.hpp"

namespace Engine
{

// Something visible: tinted, and hit by touches within its rectangle.
class Graphic : public CanvasElement
{
public:
    Colour Tint;
    Colour StateTint; // set by the control that it belongs to: pressed, disabled …
    bool IsTouchable = true;

    bool IsHit(Vector2 local, const Rect& area) const override { return IsTouchable && area.Contains(local); }
    // The size that the contents ask for; layouts use it.
    virtual Vector2 PreferredSize() const { return {}; }

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(Tint, IsTouchable)); }
};

} // namespace Engine
