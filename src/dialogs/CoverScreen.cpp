#include "dialogs/CoverScreen.hpp"

#include "core/util/MathUtil.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(CoverScreen)

void CoverScreen::Start(Mode mode)
{
    if (IsFading())
        return;
    _mode = mode;
    if (!IsActiveAndEnabled())
        return Finish();
    StopRoutines();
    Run(mode == Mode::In ? Fade(0, 1) : Fade(1, 0));
}

// Nobody waits for a fade that nobody sees.
void CoverScreen::WhenDisabled()
{
    if (IsFading())
        Finish();
}

void CoverScreen::Finish()
{
    const bool isIn = IsIn();
    UIUtil::SetDisplay(_coverImage, isIn);
    if (_coverImage)
        _coverImage->Tint.A = isIn ? 1 : 0;
    _mode = isIn ? Mode::InFinished : Mode::OutFinished;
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
    }
    Finish();
}

} // namespace App
