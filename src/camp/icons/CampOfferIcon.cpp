/*
 * Loops while unselected and changes clip when selected; the unlock effect shows the icon and
 * plays "Default" once before it falls into the same "Loop".
 */
#include "camp/icons/CampOfferIcon.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

void CampOfferIcon::SetSelect(bool onOff) { UIUtil::PlaySafe(_anim, onOff ? "Select" : "Loop"); }

void CampOfferIcon::StartUnlockEffect()
{
    SetDisplay(true);
    UIUtil::Restart(_anim, "Default");
    UIUtil::PlaySafeQueued(_anim, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

} // namespace App
