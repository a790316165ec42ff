/*
 * Runs the part in which the player picks a route: the timeline sets the scene and the menu does
 * the asking. Play prepares the menu and the tracks, restarts the director and then waits for the
 * menu, not for the timeline. The mark with tag 1 is what opens the menu and starts its selection.
 */
#include "drama/destiny/DestinyChoiceMakeDecision.hpp"

#include "audio/AudioManager.hpp"
#include "drama/destiny/DestinyChoiceMenuControl.hpp"
#include "drama/destiny/DestinyChoiceResource.hpp"
#include "drama/destiny/DestinyChoiceSystem.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceMakeDecision)

void DestinyChoiceMakeDecision::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_director));
    fields.BindOperations(this, NAMED(&DestinyChoiceMakeDecision::OnMark));
}

Routine DestinyChoiceMakeDecision::Play(
    Ref<const DestinyChoicePlayParameter> parameter, Handle<DestinyChoiceResource> resource, bool isSkip)
{
    _resource = resource;
    _isSkip = isSkip;
    const auto menu = resource->MenuCtrl();
    // Before the restart, because the selection that a mark starts reads the parameter and the
    // window.
    menu->Initialize(parameter, resource->MessageWindowCtrl());
    SetupTrack(parameter->IsWorldLayerZero());
    _director->Restart();
    while (!menu->IsFinish())
        co_yield Frame{};
    menu->Hide();
    // The timeline may still be running, as only the menu was waited for.
    _director->Stop();
}

void DestinyChoiceMakeDecision::SetupTrack(bool isWorldLayerZero)
{
    _director->SetMuteTrackGroupAll(false);
    // One of the two cameras is muted in either case.
    _director->SetMute("Main Camera", isWorldLayerZero);
    _director->SetMute("Main Camera_WordLayer00", !isWorldLayerZero);
    _director->SetMute("Gate01_ActiveEffOff", isWorldLayerZero);
    for (const char* track :
        {"Gate01_ActiveEff", "Gate01_ActiveEffMove", "Gate01_ActiveEffMoveLine", "Gate01_ActiveEffBtm"})
        _director->SetMute(track, !isWorldLayerZero);
}

void DestinyChoiceMakeDecision::OnMark(const SequenceMark& mark)
{
    if (mark.Tag == 10013 && !_isSkip)
        AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_DestinyDoor_Appear);
    if (mark.Tag != 1)
        return;
    _resource->MenuCtrl()->Show();
    // There is nothing to skip while the player decides; the menu brings the button back once the
    // route is settled.
    _resource->SetVisibleSkipButton(false);
    if (_isSkip) // here it ends
    {
        // Time, screen and objects return to normal before the player has to choose.
        DestinyChoiceSystem::SetTimeScale(DestinyChoiceSystem::TimeScale::Default);
        _resource->HideBlackScreen();
        _resource->SetVisibleHideObjects(true);
    }
    _resource->MenuCtrl()->StartSelect(_isSkip);
}

} // namespace App
