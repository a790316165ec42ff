/*
 * Plays a route's monologue as a Director sequence whose tracks are muted to suit the route and
 * the status of its words. Play stores its arguments, fills in the texts, chooses the tracks and
 * waits for the end. Meanwhile marks in the sequence call OnMark, which starts speech, sounds and
 * waits for a tap. Loops hold the sequence until the loop cancel is turned on, which happens when
 * the voice has ended, on an awaited tap or on a skip.
 */
#include "drama/destiny/DestinyChoiceMonologue.hpp"

#include "audio/AudioManager.hpp"
#include "base/Format.hpp"
#include "drama/destiny/DestinyChoiceResource.hpp"
#include "drama/player/DramaSystem.hpp"
#include "records/master/audio.hpp"

#include <array>

namespace App
{

HOVRA_COMPONENT(DestinyChoiceMonologue)

namespace
{

using Route = MstDestinyRouteTypeFlags;

constexpr size_t WordCount = 3;
constexpr std::array HopeTracksA = {"Word{0:D2}Destiny_Good_A", "DestinyChoice_Eff_DestinyWordTailA{0:D2}"};
constexpr std::array HopeTracksB = {"Word{0:D2}Destiny_Good_B", "DestinyChoice_Eff_DestinyWordTailB{0:D2}"};
constexpr std::array NormalTracks = {"Word{0:D2}Normal_Normal", "Word{0:D2}Normal_Good_A", "Word{0:D2}Normal_Good_B"};

// The number becomes two digits in the track name: number 1 turns "Word{0:D2}Normal_Normal" into
// "Word01Normal_Normal".
template <class Tracks>
void SetMute(Director& director, const Tracks& tracks, size_t number, bool isMuted)
{
    for (const char* track : tracks)
        director.SetMute(Format(track, {number}), isMuted);
}

} // namespace

void DestinyChoiceMonologue::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_keywordCtrls, _newKeywordCtrl, _director));
    fields.BindOperations(this, NAMED(&DestinyChoiceMonologue::OnMark));
}

Routine DestinyChoiceMonologue::Play(
    Ref<const DestinyChoicePlayParameter> parameter, Route route, Handle<DestinyChoiceResource> resource, bool isSkip)
{
    // The parameter and route go first, since Info() reads both and the calls below depend on it.
    _playParameter = parameter;
    _route = route;
    _resource = resource;
    _isSkip = isSkip;
    _isTapWait = false;
    InitTrack();
    SetKeywordText();
    _newKeywordCtrl->Initialize(route, Info().SynthesisKeyword, Info().SynthesisYell);
    SetupTrack();
    _director->Restart();
    // Set on each run, so a cancel left on by an earlier GoOn() does not carry over.
    _director->SetLoopCancelPlayableTrackAll(isSkip);
    co_yield Director::WaitForFinished(_director);
}

void DestinyChoiceMonologue::InitTrack()
{
    // Opens all groups and then closes the word tracks, so SetupTrack only has to unmute what this
    // run needs.
    _director->SetMuteTrackGroupAll(false);
    for (size_t number = 1; number <= WordCount; ++number)
    {
        SetMute(*_director, HopeTracksA, number, true);
        SetMute(*_director, HopeTracksB, number, true);
        SetMute(*_director, NormalTracks, number, true);
    }
}

void DestinyChoiceMonologue::SetupTrack()
{
    const auto& words = Info().KeywordSettings;
    // With word 2 as Hope on route A, "Word02Destiny_Good_A" and
    // "DestinyChoice_Eff_DestinyWordTailA02" are unmuted. Another status opens all three normal
    // tracks of that number. Words beyond the third are ignored, and missing ones stay muted.
    for (size_t i = 0; i < std::min(words.size(), WordCount); ++i)
        if (words[i].Status != DestinyChoicePlayParameter::KeywordSetting::KeywordStatus::Hope)
            SetMute(*_director, NormalTracks, i + 1, false);
        else
            SetMute(*_director, _route == Route::A ? HopeTracksA : HopeTracksB, i + 1, false);
    _director->SetMute("Text_A", _route != Route::A);
    _director->SetMute("Text_B", _route == Route::A);
}

void DestinyChoiceMonologue::SetKeywordText()
{
    // All or nothing: unless data and scene both have three words, no word control is initialised.
    // SetupTrack, in contrast, works with fewer.
    const auto& words = Info().KeywordSettings;
    if (words.size() != WordCount || _keywordCtrls.size() != WordCount)
        return;
    for (size_t i = 0; i < WordCount; ++i)
        if (_keywordCtrls[i])
            _keywordCtrls[i]->Initialize(_route,
                words[i].Status == DestinyChoicePlayParameter::KeywordSetting::KeywordStatus::Hope ? words[i].Id : -1);
}

void DestinyChoiceMonologue::OnMark(const SequenceMark& mark)
{
    // During a skip a mark merely releases the loops, whatever its tag, so no speech or sound
    // starts.
    if (_isSkip)
        return GoOn();
    switch (mark.Tag)
    {
    case 1: return Speak();
    // Lets loops hold again after the cancel was turned on.
    case 2: return _director->SetLoopCancelPlayableTrackAll(false);
    case 3: return WaitForTap();
    case 10011: AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_Keyword_Open_02); return;
    case 10012: AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_Keyword_Reflect_02); return;
    case 10013: AudioManager::PlayVoice(MstAudioVoiceCategoryEnum::Chara, Info().SelectionHeroVoiceId); return;
    default: return;
    }
}

void DestinyChoiceMonologue::Speak()
{
    const auto& speaker = Info().MainChara;
    const auto story = DramaSystem::Instance();
    // Null without a cue name or drama system, in which case WaitMonologueVoice goes straight on.
    _voiceAudioStatus = speaker.VoiceCueName.empty() || !story ? nullptr : story->PlayVoiceDrama(speaker.VoiceCueName);
    _resource->StartMonologueText(speaker.MonologueMessage, {this, &DestinyChoiceMonologue::OnWritten});
}

Routine DestinyChoiceMonologue::WaitMonologueVoice()
{
    while (_voiceAudioStatus && _voiceAudioStatus->Status() == PlayStatus::Playing)
        co_yield Frame{};
    _director->SetLoopCancelPlayableTrackAll(true);
}

void DestinyChoiceMonologue::WaitForTap()
{
    _isTapWait = true;
    _resource->ShowTapScreen({.OnTapScreen = {this, &DestinyChoiceMonologue::OnTap}});
}

void DestinyChoiceMonologue::OnTap()
{
    // Taps count only between WaitForTap and GoOn, so an early one cannot break the loop that
    // waits for the voice.
    if (_isTapWait)
        GoOn();
}

void DestinyChoiceMonologue::GoOn()
{
    _director->SetLoopCancelPlayableTrackAll(true);
    _isTapWait = false;
    _resource->HideTapScreen();
}

void DestinyChoiceMonologue::Skip()
{
    // Set before GoOn, so marks still to come are passed over as well.
    _isSkip = true;
    GoOn();
}

void DestinyChoiceMonologue::Stop()
{
    _director->Stop();
    // Evaluating at the full duration leaves the scene as the sequence ends, not as it was when
    // stopped.
    _director->SetTime(_director->Duration());
    _director->Evaluate();
}

} // namespace App
