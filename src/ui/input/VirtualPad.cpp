/*
 * Moves the stick's marks through one drag. StartDrag puts the press and the middle at the same
 * place, and UpdateDrag lets the middle follow until a call says that it is fixed. From the next
 * call on, only the finger's mark moves and the arrow turns. EndDrag just hides the root.
 */
#include "ui/input/VirtualPad.hpp"

#include "core/util/SceneObjectExtensions.hpp"
#include "engine/draw/Window.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

HOVRA_COMPONENT(VirtualPad)

namespace
{

void Put(SceneObject* mark, Vector2 place)
{
    // The scale turns canvas units into the screen pixels that the conversion starts from.
    if (mark)
        mark->GetTransform()->SetLocalPosition(Canvas::ToLocal(mark->Parent(), place * Canvas::Scale()));
}

} // namespace

void VirtualPad::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root));
    fields.BindOptional(NAMED(_baseArrow, _baseOffsetArrow, _transStart, _transBase, _transCurrent, _transBaseOffset));
}

void VirtualPad::Reset()
{
    for (SceneObject* object : {_root, _transStart, _transBase})
        SetSceneObjectActive(object, false);
    _isFixed = false;
}

void VirtualPad::Setup(float radius)
{
    _radius = radius;
    const float scale = radius / 90;
    for (SceneObject* mark : {_transStart, _transBase, _transCurrent})
        if (mark)
            mark->GetTransform()->SetLocalScale({scale, scale, 1});
}

void VirtualPad::StartDrag(Vector2 tapPos)
{
    SetSceneObjectActive(_root, true);
    for (SceneObject* object : {_transCurrent, _transBaseOffset, _baseArrow})
        SetSceneObjectActive(object, false);
    _start = _base = tapPos;
    Put(_transStart, _start);
    Put(_transBase, _base);
    // EndDrag leaves this set, so without clearing it here the middle could not follow in the next
    // drag.
    _isFixed = false;
}

void VirtualPad::UpdateDrag(Vector2 basePos, Vector2 currentPos, bool isFixed)
{
    constexpr float nearest = 0.1f; // squared; from so near no arrow points
    constexpr float above = 200;
    Put(_transCurrent, currentPos);
    if (_isFixed)
    {
        const Vector2 way = currentPos - _base;
        // Compared without a root: 0.3 units away gives 0.09 and hides the arrow, 0.4 gives 0.16
        // and shows it.
        const bool hasWay = way.X * way.X + way.Y * way.Y >= nearest;
        SetSceneObjectActive(_baseOffsetArrow, hasWay);
        if (hasWay && _transBaseOffset)
            _transBaseOffset->GetTransform()->SetLocalEulerAngles(GetAngleVector(way));
        SetSceneObjectActive(_transBaseOffset, true);
        return;
    }
    _base = basePos;
    _isFixed = isFixed;
    // Pulls the middle back onto the circle round the press: with radius 100 and a distance of 150
    // it keeps two thirds of the way.
    if (const float far = (_base - _start).Length(); isFixed && far > _radius)
        _base = _start + (_base - _start) * (_radius / far);
    Put(_transBase, _base);
    if (isFixed)
        Put(_transBaseOffset, {_base.X, std::min(_base.Y + above, Window::Size().Y / Canvas::Scale())});
}

void VirtualPad::EndDrag() { SetSceneObjectActive(_root, false); }

// A way straight up gives 90 - 90 = 0, one to the right gives -90.
Vector3 VirtualPad::GetAngleVector(Vector2 way) { return {0, 0, std::atan2(way.Y, way.X) / DegreesToRadians - 90}; }

} // namespace App
