/*
 * Plays a movie in the drama by giving the player a target object, the movie's id and callbacks
 * for the beginning of drawing and of stopping. SetStageVisible switches the drama's UI and its
 * overlay effect together.
 */
#include "drama/overlay/DramaMovie.hpp"

#include "drama/overlay/DramaOverlayEffect.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaUI.hpp"

namespace App
{

HOVRA_COMPONENT(DramaMovie)

Routine DramaMovie::Play(Ref<const DramaCommandMovie> command)
{
    // Without a command or a positive id the routine is empty and the player isn't touched.
    if (!command || command->MovieId <= 0)
        return {};
    return _moviePlayer.Play(
        _movieUiObject, command->MovieId, {this, &DramaMovie::OnDrawBegin}, {this, &DramaMovie::OnStopBegin});
}

Routine DramaMovie::ForceHide(bool)
{
    // Called directly and before Stop, so this step doesn't depend on a callback from the player.
    OnStopBegin();
    _moviePlayer.Stop();
    return {};
}

void DramaMovie::WhenDestroyed()
{
    DramaPart::WhenDestroyed();
    _moviePlayer.Clean();
}

void DramaMovie::SetStageVisible(bool isVisible)
{
    const auto drama = DramaSystem::Instance();
    if (!drama)
        return;
    // Either part may be absent, and the other is still switched.
    if (const auto ui = drama->DramaUI())
        ui->SetVisible(isVisible);
    if (const auto effect = drama->DramaOverlayEffect())
        effect->SetEnable(isVisible);
}

} // namespace App
