/*
 * Stretches its own rectangle over the parent and places up to four coloured bands around a middle
 * area of 1440 by 720. It runs once at the start.
 */
#include "drama/talk/DramaLetterBox.hpp"

#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaLetterBox)

namespace
{

constexpr Vector2 HalfScreen{720, 360};

// Each band takes its half of the parent, less half of the screen.
struct FrameConfig
{
    Vector2 AnchorMin, AnchorMax, Pivot, SizeDeltaFactor;
};
// The first two share out the height, the last two the width; _frames must follow the same order.
constexpr FrameConfig Configs[] = {
    {{0, 0.5f}, {1, 1}, {0.5f, 1}, {0, -1}},
    {{0, 0}, {1, 0.5f}, {0.5f, 0}, {0, -1}},
    {{0, 0}, {0.5f, 1}, {0, 0.5f}, {-1, 0}},
    {{0.5f, 0}, {1, 1}, {1, 0.5f}, {-1, 0}},
};

void Place(RectTransform* rect, const FrameConfig& config)
{
    if (!rect)
        return;
    rect->SetAnchors(config.AnchorMin, config.AnchorMax);
    rect->Pivot = config.Pivot;
    rect->AnchoredPosition = {};
    // In a parent 800 high, a band of the first pair gets 400 - 360 = 40.
    rect->Size = {config.SizeDeltaFactor.X * HalfScreen.X, config.SizeDeltaFactor.Y * HalfScreen.Y};
}

} // namespace

void DramaLetterBox::WhenStarted()
{
    if (!GetRect())
        return;
    Place(GetRect(), {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}});
    // Frames beyond the fourth are left alone, and fewer than four are fine.
    for (size_t i = 0; i < std::min(_frames.size(), std::size(Configs)); ++i)
    {
        if (!_frames[i])
            continue;
        UIUtil::SetColor(_frames[i]->Get<Image>(), _backgroundColor);
        Place(_frames[i]->GetRect(), Configs[i]);
    }
}

} // namespace App
