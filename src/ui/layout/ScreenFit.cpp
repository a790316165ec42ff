/*
 * Three separate components that fit rectangles to something else. One copies its own place, size
 * and visibility to its followers each frame, one pulls its anchors into the window's safe area
 * when it starts, and one scales its object each frame to use spare height.
 */
#include "ui/layout/ScreenFit.hpp"

#include "engine/draw/Window.hpp"
#include "engine/ui/Canvas.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(QelUIFitOtherRect)
HOVRA_COMPONENT(SafeAreaSetting)
HOVRA_COMPONENT(TallWindowFit)

void QelUIFitOtherRect::ChangeRect()
{
    const RectTransform* own = GetRect();
    if (!own)
        return;
    for (SceneObject* follower : _followers)
        if (RectTransform* rect = follower ? follower->GetRect() : nullptr)
        {
            // Also runs from WhenDisabled, which is how followers learn that this object was
            // hidden.
            follower->SetActive(GetSceneObject()->IsActive());
            rect->Pivot = own->Pivot;
            rect->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
            rect->SetPosition(own->Position());
            rect->SetRotation(own->Rotation());
            rect->SetLocalScale(own->LocalScale());
            rect->Size = own->GetRect().Size();
        }
}

void SafeAreaSetting::WhenStarted()
{
    const SceneObject* parent = GetSceneObject()->Parent();
    if (!parent || !parent->GetInParents<SafeAreaSetting>())
        ApplySafeArea();
}

void SafeAreaSetting::ApplySafeArea()
{
    RectTransform* rect = GetRect();
    if (!rect)
        return;
    const Vector2 screen = Window::Size();
    const Rect area = Window::SafeArea();
    const auto clamp = [&](Vector2 anchor)
    {
        // In a window 2000 wide with a safe area from 100 to 1900, an anchor at 0 becomes 0.05 and
        // one at 0.5 stays. Anchors only move inwards, so a later call doesn't widen them again.
        return Vector2{std::clamp(anchor.X, area.X / screen.X, (area.X + area.Width) / screen.X),
            std::clamp(anchor.Y, area.Y / screen.Y, (area.Y + area.Height) / screen.Y)};
    };
    rect->SetAnchors(clamp(rect->AnchorMin), clamp(rect->AnchorMax));
}

void TallWindowFit::Fit()
{
    constexpr float Margin = 24; // at both sides
    const Vector2 room = Window::Size() / Canvas::Scale();
    const RectTransform* content = _content ? _content->GetRect() : nullptr;
    const float width = std::max(Width, content ? content->GetRect().Width + 2 * Margin : 0);
    // Never below 1, which keeps the limits of the clamp in order.
    const float most = std::max(1.0f, room.Y / Canvas::ReferenceSize.Y);
    // With 800 units of room, a width of 500 and a most of 1.2, the 1.6 that would fit is cut to
    // 1.2.
    const float scale = width > 0 ? std::clamp(room.X / width, 1.0f, most) : 1;
    GetTransform()->SetLocalScale({scale, scale, 1});
}

} // namespace App
