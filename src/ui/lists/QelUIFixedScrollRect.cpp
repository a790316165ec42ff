/*
 * Draws a scroll view that nobody drags, and that has become slow enough, to the nearest item
 * boundary, a part of the way each frame. CalcDiff gives the distance past a boundary, and
 * Centering turns it into a step.
 */
#include "ui/lists/QelUIFixedScrollRect.hpp"

#include "engine/Clock.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(QelUIFixedScrollRect)

void QelUIFixedScrollRect::Bind(SceneFields& fields)
{
    ScrollRect::Bind(fields);
    fields.BindOptional(NAMED(_fixed, _fixedSpring, _itemSize, _ignoreDragSpeed));
}

float QelUIFixedScrollRect::CalcDiff() const
{
    const float length = ItemLengthWithSpace();
    return length > 0 ? std::fmod(AnchoredPosition(), length) : 0;
}

void QelUIFixedScrollRect::Centering()
{
    const auto isAtEnd = [](const Slider* bar) { return bar && (bar->Share() <= 0 || bar->Share() >= 1); };
    if (!_fixed || IsDragging() || std::abs(AxisVelocity()) > _ignoreDragSpeed || (Vertical && isAtEnd(VerticalBar))
        || (Horizontal && isAtEnd(HorizontalBar)))
        return;
    const float length = ItemLengthWithSpace(), past = CalcDiff();
    // With items of 100 and a position of -270, past is -70, more than half, so the target is -100
    // and the way leads to -300. At -230 it leads back to -200.
    const float target = std::abs(past) > length / 2 ? std::copysign(length, AnchoredPosition() > 0 ? 1.0f : -1.0f) : 0;
    SetAnchoredPosition(AnchoredPosition() + (target - past) * std::min(1.0f, Clock::DeltaTime() * _fixedSpring));
}

} // namespace App
