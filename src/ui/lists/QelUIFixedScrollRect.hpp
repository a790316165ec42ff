#pragma once
#include "core/App.hpp"
#include "engine/ui/ScrollRect.hpp"

namespace App
{

// A scroll view that comes to rest at the beginning of an item. It knows one coordinate, along its axis: 0 at the
// start, and less towards later items.
class QelUIFixedScrollRect : public ScrollRect
{
public:
    float AnchoredPosition() const { return Vertical ? -Offset().Y : Offset().X; }
    void SetAnchoredPosition(float position) { SetOffset(Vertical ? Vector2{0, -position} : Vector2{position, 0}); }
    float AxisVelocity() const { return Vertical ? -Velocity.Y : Velocity.X; }

    virtual float ItemLengthWithSpace() const { return _itemSize; }
    virtual void Focus(int index) { SetAnchoredPosition(-ItemLengthWithSpace() * float(index)); }
    virtual float CalcDiff() const; // past the last boundary, with the position's sign
    void Centering(); // one frame's way to the nearest boundary

protected:
    void Bind(SceneFields& fields) override;
    void EachFrame() override { Centering(); }

private:
    bool _fixed = false;
    float _fixedSpring = 10; // per second
    float _itemSize = 0; // with the gap behind it
    float _ignoreDragSpeed = 200; // faster than this it glides on
};

} // namespace App
