#include "dialogs/CoverScreen.hpp"

#include "core/util/MathUtil.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(CoverScreen)

void CoverScreen::Start(Mode mode)
{
    if (_mode == Mode::In || _mode == Mode::Out)
        return;
    _mode = mode;
    StopRoutines();
    Run(mode == Mode::In ? Fade(0, 1) : Fade(1, 0));
}

Routine CoverScreen::Fade(float from, float to)
{
    if (_coverImage)
    {
        UIUtil::SetDisplay(_coverImage, true);
        float opacity = from;
        _coverImage->Tint.A = opacity;
        while (opacity != to)
        {
            co_yield Frame{};
            opacity = MathUtil::Clamp(opacity + (to - from) * Clock::DeltaTime() * _fadeSpeed, 0.0f, 1.0f);
            _coverImage->Tint.A = opacity;
        }
        co_yield Frame{}; // the last step is seen
        UIUtil::SetDisplay(_coverImage, to == 1);
    }
    _mode = to == 1 ? Mode::InFinished : Mode::OutFinished;
}

} // namespace App
