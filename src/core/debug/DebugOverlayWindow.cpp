/*
 * Turns pointer events into a new place and size for a panel. A press stores the rectangle and
 * notes which borders were caught; each drag event then works out the whole rectangle anew from
 * the stored one, so small errors don't add up, and the end of the drag writes it to the
 * preferences. Reading and writing go through WindowRect and SetWindowRect, which flip y, since
 * the rectangle counts downwards and the anchored position upwards.
 */
#include "core/debug/DebugOverlayWindow.hpp"

#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "engine/ui/Canvas.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DebugOverlayWindow)

namespace
{

constexpr float LeastSize = 64, MostSize = 10240, LeastScale = 0.2f;

} // namespace

void DebugOverlayWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SaveUniqueName, CanMove, CanResize, ResizeColision));
}

void DebugOverlayWindow::WhenCreated()
{
    // Has to come before a remembered place is applied, because ResetWindowRect returns to this
    // one.
    _authored = WindowRect();
    if (SaveUniqueName.empty())
        return;
    // Sides are kept as whole numbers, and even the authored fallback loses its fraction: 300.7 is
    // passed on as 300.
    const auto read = [this](const char* side, float otherwise)
    { return float(Preferences::GetNumber(Key(side), int64_t(otherwise))); };
    SetWindowRect({read("x", _authored.X), read("y", _authored.Y), read("width", _authored.Width),
        read("height", _authored.Height)});
}

void DebugOverlayWindow::SaveWindowPrefs()
{
    if (SaveUniqueName.empty())
        return;
    const Rect rect = WindowRect();
    Preferences::SetNumber(Key("x"), int64_t(rect.X));
    Preferences::SetNumber(Key("y"), int64_t(rect.Y));
    Preferences::SetNumber(Key("width"), int64_t(rect.Width));
    Preferences::SetNumber(Key("height"), int64_t(rect.Height));
}

void DebugOverlayWindow::ResetWindowRect()
{
    // With the entries gone, the next start falls back on the authored rectangle as well.
    for (const char* side : {"x", "y", "width", "height"})
        Preferences::Delete(Key(side));
    SetWindowRect(_authored);
    SetScale(1);
}

Rect DebugOverlayWindow::WindowRect() const
{
    const RectTransform* rect = GetRect();
    return {rect->AnchoredPosition.X, -rect->AnchoredPosition.Y, rect->Size.X, rect->Size.Y};
}

void DebugOverlayWindow::SetWindowRect(Rect rect)
{
    GetRect()->AnchoredPosition = {rect.X, -rect.Y};
    GetRect()->Size = rect.Size();
}

void DebugOverlayWindow::SetScale(float scale) { GetTransform()->SetLocalScale(One * std::max(scale, LeastScale)); }

void DebugOverlayWindow::OnPointerDown(PointerEvent& event)
{
    _pressed = WindowRect();
    const Vector2 at = Canvas::ToLocal(GetSceneObject(), event.Position);
    // Two neighbouring borders can be caught at once: with a border of 6, a press 3 from the left
    // and 3 from the top drags that corner. Without CanResize all four stay false, which OnDrag
    // takes as a move.
    _isLeft = CanResize && at.X < ResizeColision;
    _isRight = CanResize && at.X > _pressed.Width - ResizeColision;
    _isTop = CanResize && -at.Y < ResizeColision;
    _isBottom = CanResize && -at.Y > _pressed.Height - ResizeColision;
}

void DebugOverlayWindow::OnDrag(PointerEvent& event)
{
    const float scale = Canvas::Scale() * GetTransform()->LocalScale().X;
    const Vector2 way = (event.Position - event.PressPosition) / scale;
    const float dx = way.X, dy = -way.Y;
    Rect rect = _pressed;
    if (!_isLeft && !_isRight && !_isTop && !_isBottom)
    {
        if (!CanMove)
            return;
        rect.X += dx;
        rect.Y += dy;
    }
    // A window 100 wide whose right border is dragged 50 to the left stops at 64, not 50.
    const auto fit = [](float size) { return std::clamp(size, LeastSize, MostSize); };
    if (_isRight)
        rect.Width = fit(rect.Width + dx);
    if (_isBottom)
        rect.Height = fit(rect.Height + dy);
    if (_isLeft)
    {
        rect.X += dx;
        rect.Width = fit(rect.Width - dx);
    }
    if (_isTop)
    {
        rect.Y += dy;
        rect.Height = fit(rect.Height - dy);
    }
    SetWindowRect(rect);
}

} // namespace App
