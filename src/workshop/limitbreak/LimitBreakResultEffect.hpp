#pragma once
#include "dialogs/SkipScreen.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/marks/LimitBreakIconList.hpp"

namespace App
{

// A broken limit: its marks light up one by one, until the player taps.
// content/templates/workshop/LimitBreakResult.json
class LimitBreakResultEffect final : public QelComponent
{
public:
    Routine Play(Ref<WeaponData> currentWeapon, Ref<WeaponData> newWeapon);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_animation, _limitBreakIconList, _skipScreen, _tapScreen));
    }
    Routine PlayMarks(Ref<WeaponData> newWeapon);

    Handle<ClipPlayer> _animation; // "Default", "Loop" and "Out"
    Handle<LimitBreakIconList> _limitBreakIconList;
    Handle<SkipScreen> _skipScreen;
    Handle<TapScreen> _tapScreen;
};

} // namespace App
