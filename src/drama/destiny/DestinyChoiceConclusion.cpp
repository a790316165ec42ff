/*
 * Plays the closing sequence for the route that was picked, with a spoken passage inside it. Play
 * mutes the tracks that belong to the other outcome, restarts the director and waits for its end.
 * Meanwhile the marks on the timeline arrive in OnMark, which plays the door sound or starts
 * CloseTalk beside the running timeline. A finished talk and a skipped one both end in EndTalk,
 * which puts the window away and cancels the loops of the tracks.
 */
#include "drama/destiny/DestinyChoiceConclusion.hpp"

#include "audio/AudioManager.hpp"
#include "drama/destiny/DestinyChoiceMessageWindowControl.hpp"
#include "drama/destiny/DestinyChoiceResource.hpp"
#include "drama/destiny/DestinyChoiceSystem.hpp"
#include "ui/UIUtil.hpp"

#include <array>

namespace App
{

HOVRA_COMPONENT(DestinyChoiceConclusion)

namespace
{

// SetupTrack pairs the open set of one gate with the lost set of the other. The director finds
// tracks by these texts, so they must match the names in the timeline.
constexpr std::array Gate01OpenTrackNames = {"Act_Open_Gate01", "Open_Gate01", "Off_Open_Eff_GateLost01",
    "Gate01_Open01", "Gate01_Aura01", "Gate01_Eff_Aura01", "DestinyChoice_Eff_ImpactWord01", "Gate01_Eff_Off"};
constexpr std::array Gate01LostTrackNames = {"Act_Lost_Gate01", "Lost_Gate01", "Act_LostEff_Gate01",
    "ActLost_GateLost01", "Lost_Eff_GateLost01", "Particle Aura01"};
constexpr std::array Gate02OpenTrackNames = {"Act_Open_Gate02", "Open_Gate02", "Off_Open_Eff_GateLost02",
    "Gate02_Open01", "Gate02_Aura01", "Gate02_Eff_Aura01", "DestinyChoice_Eff_ImpactWord02", "Gate02_Eff_Off"};
constexpr std::array Gate02LostTrackNames = {"Act_Lost_Gate02", "Lost_Gate02", "Act_LostEff_Gate02",
    "ActLost_GateLost02", "Lost_Eff_GateLost02", "Particle Aura02"};

template <class Names>
void SetMute(Director& director, const Names& names, bool isMuted)
{
    for (const char* name : names)
        director.SetMute(name, isMuted);
}

} // namespace

void DestinyChoiceConclusion::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_director));
    fields.BindOperations(this, NAMED(&DestinyChoiceConclusion::OnMark));
}

Routine DestinyChoiceConclusion::Play(MstDestinyRouteTypeFlags route, Ref<const DestinyChoicePlayParameter> parameter,
    Handle<DestinyChoiceResource> resource)
{
    // Stored before the director starts, because CloseTalk reads both when a mark calls for it.
    _playParameter = parameter;
    _resource = resource;
    SetupTrack(route);
    _director->Restart();
    // Without a skip this passes false and so takes back the cancelling that EndTalk did in an
    // earlier run. A Skip that came before Play takes effect here.
    _director->SetLoopCancelPlayableTrackAll(_isSkip);
    co_yield Director::WaitForFinished(_director);
}

void DestinyChoiceConclusion::SetupTrack(MstDestinyRouteTypeFlags route)
{
    const bool isA = route == MstDestinyRouteTypeFlags::A;
    // Invalid or a combination of flags throws before any track has been touched.
    if (!isA && route != MstDestinyRouteTypeFlags::B)
        throw std::out_of_range("route");
    // All groups are unmuted first, then each list gets its own state. For A, Gate01 open and
    // Gate02 lost sound, while Gate01 lost and Gate02 open are muted; B is the reverse.
    _director->SetMuteTrackGroupAll(false);
    SetMute(*_director, Gate01OpenTrackNames, !isA);
    SetMute(*_director, Gate02LostTrackNames, !isA);
    SetMute(*_director, Gate01LostTrackNames, isA);
    SetMute(*_director, Gate02OpenTrackNames, isA);
    _director->SetMute("Main Camera01", !isA);
    _director->SetMute("Main Camera02", isA);
}

void DestinyChoiceConclusion::OnMark(const SequenceMark& mark)
{
    // After a skip no talk may start any more, since Skip has already done the tidying.
    if (_isSkip)
        return;
    if (mark.Tag == 10021)
        AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_DestinyDoor_Open);
    else if (mark.Tag == 1)
        Run(CloseTalk());
}

Routine DestinyChoiceConclusion::CloseTalk()
{
    // Set before the first wait, so that a Skip during the talk knows there is a window to put
    // away.
    _isShowMessage = true;
    if (const auto system = DestinyChoiceSystem::Instance())
        system->SetActiveTapObject(true);
    const auto window = _resource->MessageWindowCtrl();
    UIUtil::SetDisplay(window, true);
    const auto& general = _playParameter->General;
    window->SetupMascotChara(general.MascotCharaId, general.MascotBodyId, general.MascotFaceId);
    // No tap is required here, unlike a talk that the player leads.
    co_yield window->Talk(general.AfterTalkInfos, {.IntervalTime = 0, .WaitTime = 4.2f, .RequireTap = false});
    EndTalk();
}

void DestinyChoiceConclusion::EndTalk()
{
    _isShowMessage = false;
    _resource->MessageWindowCtrl()->RemoveMascotChara();
    UIUtil::SetDisplay(_resource->MessageWindowCtrl(), false);
    if (const auto system = DestinyChoiceSystem::Instance())
        system->SetActiveTapObject(false);
    _director->SetLoopCancelPlayableTrackAll(true);
}

void DestinyChoiceConclusion::Skip()
{
    _isSkip = true;
    if (_isShowMessage)
    {
        // CloseTalk is stopped first, so that it can't resume and reach its own EndTalk as well.
        StopRoutines();
        EndTalk();
    }
    _director->SetLoopCancelPlayableTrackAll(true); // also before anybody has spoken
}

} // namespace App
