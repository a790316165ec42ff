/*
 * Plays the celebration of a limit break from start to end: it shows itself with the old weapon's
 * marks, lights the new ones, waits for a tap and hides again.
 */
#include "workshop/limitbreak/LimitBreakResultEffect.hpp"

namespace App
{

HOVRA_COMPONENT(LimitBreakResultEffect)

Routine LimitBreakResultEffect::Play(Ref<WeaponData> currentWeapon, Ref<WeaponData> newWeapon)
{
    UIUtil::SetDisplay(this, true);
    _limitBreakIconList->Initialize({.Weapon = currentWeapon});
    _skipScreen->Show();
    co_yield _skipScreen->WaitForClip(_animation, "Default");
    UIUtil::PlaySafe(_animation, "Loop");
    _skipScreen->Show(); // the next tap is for the marks
    co_yield PlayMarks(newWeapon);
    _skipScreen->Hide();

    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    _tapScreen->Dismiss(false);
    UIUtil::SetDisplay(this, false);
}

Routine LimitBreakResultEffect::PlayMarks(Ref<WeaponData> newWeapon)
{
    // Driven by hand, one update a frame, so that a tap can end the wait early; the icon list is
    // then told to skip the rest.
    Coroutine marks;
    marks.Start(_limitBreakIconList->StartBreakAnimation(newWeapon));
    while (marks.IsRunning() && !_skipScreen->IsSkipped())
    {
        marks.Update();
        co_yield Frame();
    }
    if (_skipScreen->IsSkipped())
        _limitBreakIconList->SkipAnimation();
}

} // namespace App
