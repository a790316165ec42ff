#pragma once
#include "engine/Component.hpp"
#include "engine/draw/Painter.hpp"
#include "engine/SceneFields.hpp"

namespace Engine
{

// How an element and everything below it stand on the screen.
struct CanvasState
{
    Affine Place; // of the pivot, in pixels from the lower left
    Rect Area; // around the pivot
    Colour Tint; // opacity, above all
    Colour GroupTint; // of the groups around it
    Colour Emission{0, 0, 0, 0}; // and what they add
    std::optional<Rect> Clip, TouchClip; // in pixels; the second leaves the looks alone
    bool IsInteractable = true, TakesTouches = true;

    Rect OnScreen() const; // the area, in pixels
    static Rect Within(const std::optional<Rect>& clip, const Rect& area);
};

// A component that shows itself on a canvas, answers touches, or changes how the objects below it do.
class CanvasElement : public Component
{
public:
    virtual void Enter(CanvasState&) {} // before this object's elements and children
    virtual void Decorate(PaintLook&, const CanvasState&) const {} // this object's elements only
    virtual void Paint(Painter&, const CanvasState&) {}
    // While it bends, it sees and changes what the graphics of this object draw, each by itself: places from the pivot,
    // tints without those of the groups around it.
    virtual bool Bends() const { return false; }
    virtual void Bend(std::vector<PaintQuad>&, const CanvasState&) {}
    virtual bool IsHit(Vector2 /* from the pivot */, const Rect& /* area */) const { return false; }

protected:
    CanvasElement() : Component(true) {}
};

} // namespace Engine
