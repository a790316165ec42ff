/*
 * Picks a width for the graphics level and derives the height from the screen, and measures how
 * far a screen departs from the 2:1 layout.
 */
#include "core/define/ResolutionDefine.hpp"

#include <algorithm>

namespace App::ResolutionDefine
{

namespace
{

std::map<OptionData::Graphic, int> CustomWidths;

int GetWidth(OptionData::Graphic level)
{
    // A custom width below 1 counts as not given.
    if (const auto custom = CustomWidths.find(level); custom != CustomWidths.end() && custom->second >= 1)
        return custom->second;
    return level == OptionData::Graphic::Low ? 960 : level == OptionData::Graphic::High ? 1600 : 1440;
}

} // namespace

void SetResolutionCustomizeData(std::map<OptionData::Graphic, int> widths)
{
    if (!widths.empty())
        CustomWidths = std::move(widths);
}

Vector2 GetResolution(OptionData::Graphic level, Vector2 screen)
{
    // Low on a screen of 2400 x 1080 gives 960 x 432.
    const float width = std::min(float(GetWidth(level)), screen.X);
    return {width, std::floor(width * screen.Y / screen.X)};
}

void SetFullScreen()
{
    if (!Window::IsHidden())
        Window::SetFullScreen(true);
}

float GetAspectRateHW(Vector2 screen) { return screen.Y / screen.X * 2; }

float GetCameraFovRate(Vector2 screen)
{
    const float rate = GetAspectRateHW(screen);
    // Screens within 0.002 of the layout's shape keep the cameras' view as it is. 2400 x 1080
    // gives 0.9.
    return rate > 0 && std::abs(rate - 1) > 0.002f ? rate : 1;
}

} // namespace App::ResolutionDefine
