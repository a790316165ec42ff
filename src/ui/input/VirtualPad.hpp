#pragma once
#include "core/QelComponent.hpp"

namespace App
{

// The cursor of the screen stick. The stick itself shows its middle and the thumb; once the middle stays, this adds an
// arrow above it that points where the finger pushes. The marks of the press, the middle and the finger go along
// hidden. All lie below a root that isn't the cursor's own object. Places are in the canvas's units from the screen's
// lower left corner.
class VirtualPad final : public QelComponent
{
public:
    void Reset();
    void Setup(float radius); // the stick's; the marks are drawn for one of 90
    void StartDrag(Vector2 tapPos);
    void UpdateDrag(Vector2 basePos, Vector2 currentPos, bool isFixed);
    void EndDrag();

    static Vector3 GetAngleVector(Vector2 way); // turns an arrow that points up

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { Reset(); }

private:
    Handle<SceneObject> _root, _baseArrow, _baseOffsetArrow;
    Handle<SceneObject> _transStart, _transBase, _transCurrent, _transBaseOffset;
    Vector2 _start, _base;
    float _radius = 1;
    bool _isFixed = false;
};

} // namespace App
