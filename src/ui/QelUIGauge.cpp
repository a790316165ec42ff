#include "ui/QelUIGauge.hpp"

#include "engine/Clock.hpp"

#include <algorithm>
#include <array>

namespace App
{

HOVRA_COMPONENT(QelUIGauge)

void QelUIGauge::Bind(SceneFields& fields) { fields.Bind(NAMED(FillRect, FillImage, GaugeDirection, _value)); }

void QelUIGauge::SetValue(float value)
{
    SceneObject* const area = FillRect;
    Image* const fill = FillImage;
    if (!area || !fill)
        return;
    _value = std::clamp(value, 0.0f, 1.0f);
    const Vector2 full = area->GetRect()->GetRect().Size();
    const bool isLevel = GaugeDirection == Direction::LeftToRight || GaugeDirection == Direction::RightToLeft;
    fill->GetRect()->Size = isLevel ? Vector2{full.X * _value, 0} : Vector2{0, full.Y * _value};
}

void QelUIGauge::Animate(float value, float lerpTime, Callback<void()> endCallback)
{
    if (!GetSceneObject()->IsActiveInTree())
        return SetValue(value);
    Run(Move(value, lerpTime, std::move(endCallback), ++_animation));
}

void QelUIGauge::Stop() { _stopped = _animation; }

Routine QelUIGauge::Move(float value, float lerpTime, Callback<void()> endCallback, int animation)
{
    const float start = _value;
    for (float elapsed = 0; elapsed < lerpTime && _stopped != animation; elapsed += Clock::DeltaTime())
    {
        SetValue(Lerp(start, value, elapsed / lerpTime));
        co_yield Frame{};
    }
    if (_stopped == animation)
        co_return;
    endCallback(); // it still sees the value before the last
    SetValue(value);
}

void QelUIGauge::SetAnchorToFill(Direction direction, RectTransform& target)
{
    struct Places
    {
        Vector2 Min, Max, Pivot;
    };
    static constexpr std::array<Places, 4> All{{{{0, 0}, {0, 1}, {0, 0.5f}}, {{1, 0}, {1, 1}, {1, 0.5f}},
        {{0, 0}, {1, 0}, {0.5f, 0}}, {{0, 1}, {1, 1}, {0.5f, 1}}}};
    const Places& places = All.at(size_t(direction));
    target.SetAnchors(places.Min, places.Max);
    target.Pivot = places.Pivot;
    target.Size = {};
}

} // namespace App
