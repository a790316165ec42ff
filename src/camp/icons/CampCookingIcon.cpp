/*
 * Plays the clips of the cooking icon and remembers in _selected whether it is chosen. PlayStart
 * shows it unselected, SetSelect switches it, and Hide picks the leaving clip from that state
 * before PlayOut hides it.
 */
#include "camp/icons/CampCookingIcon.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CampCookingIcon)

void CampCookingIcon::Bind(SceneFields& fields)
{
    CampIconBase::Bind(fields);
    fields.Bind(NAMED(_favorEff));
}

void CampCookingIcon::PlayThen(std::string_view clip, std::string_view loop)
{
    UIUtil::Restart(_anim, clip);
    UIUtil::PlaySafeQueued(_anim, loop, ClipPlayer::QueueMode::CompleteOthers);
}

void CampCookingIcon::PlayStart()
{
    // A PlayOut still waiting from Hide would otherwise switch the icon off again after it has
    // been shown here.
    StopRoutines();
    _selected = false;
    SetDisplay(true);
    PlayThen("Default", "OffLoop");
}

void CampCookingIcon::SetSelect(bool onOff)
{
    _selected = onOff;
    PlayThen(onOff ? "OffToOn" : "OnToOff", onOff ? "OnLoop" : "OffLoop");
}

void CampCookingIcon::Shake() { PlayThen("OnAppeal", "OnLoop"); }

void CampCookingIcon::Quiet(bool quiet)
{
    // A selected icon keeps its own loop.
    if (!_selected)
        UIUtil::PlaySafe(_anim, quiet ? "OffLoop02" : "OffLoop");
}

void CampCookingIcon::Hide(bool startCooking)
{
    _favorEff->SetActive(false);
    // Unselected gives "OffOut" whatever startCooking says; selected gives "OnSelect" when cooking
    // starts, else "OnOut".
    Run(PlayOut(!_selected ? "OffOut" : startCooking ? "OnSelect" : "OnOut"));
}

Routine CampCookingIcon::PlayOut(std::string clip)
{
    co_yield UIUtil::WaitForPlayAnimation(_anim, clip);
    SetDisplay(false); // what can't be seen can't be tapped
}

void CampCookingIcon::SetInteractable(bool onOff) { UIUtil::SetButtonInteractable(_button, onOff); }

} // namespace App
