#include "engine/ui/ScrollRect.hpp"

#include "engine/Clock.hpp"
#include "engine/ui/Canvas.hpp"

#include <algorithm>
#include <cmath>

namespace Engine
{

HOVRA_COMPONENT(ScrollRect)

namespace
{

constexpr float StillSpeed = 200; // units a second; below it a row can be aimed at

} // namespace

void ScrollRect::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(Content, Horizontal, Vertical, Movement, Elasticity, DecelerationRate, OnValueChanged));
    fields.BindOptional(NAMED(Viewport, HorizontalBar, VerticalBar, _minScrollbarSize));
}

void ScrollRect::WhenCreated()
{
    if (!Viewport)
        Viewport = GetSceneObject();
    const auto follow = [this](float)
    {
        SetNormalizedPosition({HorizontalBar ? HorizontalBar->Share() : NormalizedPosition().X,
            VerticalBar ? VerticalBar->Share() : NormalizedPosition().Y});
    };
    if (HorizontalBar)
        HorizontalBar->OnValueChanged.Add({this, follow});
    if (VerticalBar)
        VerticalBar->OnValueChanged.Add({this, follow});
}

Vector2 ScrollRect::Offset() const { return Content ? Content->GetRect()->AnchoredPosition : Vector2(); }

void ScrollRect::SetOffset(Vector2 offset)
{
    if (!Content || Offset() == offset)
        return;
    Content->GetRect()->AnchoredPosition = offset;
    OnValueChanged(NormalizedPosition());
}

Vector2 ScrollRect::Excess(Vector2 offset) const
{
    if (!Content || Movement == MovementType::Unrestricted)
        return {};
    const RectTransform* content = Content->GetRect();
    const Rect view = Viewport->GetRect()->GetRect(), area = content->RectIn(view);
    const Vector2 pivot = content->PivotIn(view) + offset - content->AnchoredPosition;
    const auto excess = [](float low, float high, float viewLow, float viewHigh, bool keepsHigh)
    {
        if (high - low <= viewHigh - viewLow) // all of it fits: it stays at its start
            return keepsHigh ? high - viewHigh : low - viewLow;
        return low > viewLow ? low - viewLow : high < viewHigh ? high - viewHigh : 0.0f;
    };
    return {
        Horizontal ? excess(pivot.X + area.X, pivot.X + area.X + area.Width, view.X, view.X + view.Width, false) : 0,
        Vertical ? excess(pivot.Y + area.Y, pivot.Y + area.Y + area.Height, view.Y, view.Y + view.Height, true) : 0};
}

Vector2 ScrollRect::NormalizedPosition() const
{
    if (!Content)
        return {};
    const RectTransform* content = Content->GetRect();
    const Rect view = Viewport->GetRect()->GetRect(), area = content->RectIn(view);
    const Vector2 corner = content->PivotIn(view) + Vector2{area.X, area.Y}, free = area.Size() - view.Size();
    const auto share = [](float low, float viewLow, float hidden)
    { return hidden <= 0 ? (low > viewLow ? 0.0f : 1.0f) : (viewLow - low) / hidden; };
    return {share(corner.X, view.X, free.X), share(corner.Y, view.Y, free.Y)};
}

void ScrollRect::SetNormalizedPosition(Vector2 share)
{
    if (!Content)
        return;
    const RectTransform* content = Content->GetRect();
    const Rect view = Viewport->GetRect()->GetRect(), area = content->RectIn(view);
    const Vector2 free = area.Size() - view.Size(), way = NormalizedPosition() - share;
    SetOffset(
        Offset() + Vector2{Horizontal && free.X > 0 ? way.X * free.X : 0, Vertical && free.Y > 0 ? way.Y * free.Y : 0});
}

// While it glides, a finger only stops it.
void ScrollRect::OnPointerDown(PointerEvent& event)
{
    event.IsEligibleForClick &= Velocity.Length() < StillSpeed;
    Velocity = {};
}

void ScrollRect::OnBeginDrag(PointerEvent& event)
{
    if (_isDragging && event.Finger != _finger) // another one leads already
        return;
    _isDragging = true;
    _finger = event.Finger;
    _dragStart = Canvas::ToLocal(Viewport, event.Position);
    _contentStart = Offset();
}

void ScrollRect::OnDrag(PointerEvent& event)
{
    if (!_isDragging)
        OnBeginDrag(event); // the one that led has left
    if (event.Finger != _finger)
        return;
    const Vector2 way = Canvas::ToLocal(Viewport, event.Position) - _dragStart;
    Vector2 offset = _contentStart + Vector2{Horizontal ? way.X : 0, Vertical ? way.Y : 0};
    const Vector2 excess = Excess(offset);
    if (Movement == MovementType::Clamped)
        offset -= excess;
    else if (Movement == MovementType::Elastic)
    {
        // The farther out, the harder it pulls.
        const Rect view = Viewport->GetRect()->GetRect();
        const auto soften = [](float out, float size)
        { return size <= 0 ? 0 : out - std::copysign((1 - 1 / (std::abs(out) * 0.55f / size + 1)) * size, out); };
        offset -= {soften(excess.X, view.Width), soften(excess.Y, view.Height)};
    }
    SetOffset(offset);
}

void ScrollRect::OnEndDrag(PointerEvent& event) { _isDragging &= event.Finger != _finger; }

void ScrollRect::AfterFrame()
{
    const float time = Clock::RealDeltaTime();
    if (!Content || time <= 0)
        return;
    if (_isDragging)
    {
        const Vector2 speed = (Offset() - _before) / time;
        Velocity = Lerp(Velocity, speed, std::min(1.0f, time * 10));
    }
    else
    {
        Vector2 offset = Offset();
        const Vector2 excess = Excess(offset);
        const auto glide = [&](float& place, float& speed, float out)
        {
            if (out != 0 && Movement == MovementType::Elastic)
            {
                speed = 0;
                place -= std::abs(out) < 0.5f ? out : out * std::min(1.0f, time / std::max(Elasticity, 0.01f));
            }
            else if (speed != 0)
            {
                speed *= std::pow(DecelerationRate, time);
                if (std::abs(speed) < 1)
                    speed = 0;
                place += speed * time;
            }
        };
        glide(offset.X, Velocity.X, excess.X);
        glide(offset.Y, Velocity.Y, excess.Y);
        if (Movement == MovementType::Clamped)
        {
            const Vector2 out = Excess(offset);
            offset -= out;
            Velocity = {out.X != 0 ? 0 : Velocity.X, out.Y != 0 ? 0 : Velocity.Y}; // it lies at its end
        }
        SetOffset(offset);
    }
    _before = Offset();
    ShowBars();
}

void ScrollRect::WhenDisabled()
{
    _isDragging = false; // whoever is hidden isn't told when the finger leaves
    Velocity = {};
    for (const auto& bar : {HorizontalBar, VerticalBar}) // may stand beside it
        if (bar)
            bar->GetSceneObject()->SetActive(false);
}

void ScrollRect::ShowBars()
{
    const Rect view = Viewport->GetRect()->GetRect(), area = Content->GetRect()->RectIn(view);
    const Vector2 position = NormalizedPosition();
    const auto show = [this](Slider* bar, float seen, float whole, float share)
    {
        if (!bar)
            return;
        bar->KnobLength = whole <= 0 ? 1 : std::clamp(seen / whole, _minScrollbarSize, 1.0f);
        bar->SetValue(Lerp(bar->Least, bar->Most, std::clamp(share, 0.0f, 1.0f)), false);
        bar->GetSceneObject()->SetActive(whole > seen + 1); // else there is nothing to scroll
    };
    show(HorizontalBar, view.Width, area.Width, position.X);
    show(VerticalBar, view.Height, area.Height, position.Y);
}

} // namespace Engine
