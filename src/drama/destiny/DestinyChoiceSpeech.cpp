#include "drama/destiny/DestinyChoiceSpeech.hpp"

#include "audio/AudioManager.hpp"
#include "base/Format.hpp"
#include "drama/destiny/DestinyChoiceResource.hpp"
#include "records/master/audio.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceSpeechA)
HOVRA_COMPONENT(DestinyChoiceSpeechB)

namespace
{

constexpr size_t PatternTrackIdxStart = 1, PatternTrackIdxEnd = 4; // how many may speak

std::string TrackOf(const char* form, char side, size_t number)
{
    return Format(form, {std::string_view(&side, 1), number});
}

} // namespace

void DestinyChoiceSpeech::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_director));
    fields.BindOperations(this, NAMED(&DestinyChoiceSpeech::OnMark, &DestinyChoiceSpeech::OnTimelineSkip));
}

Routine DestinyChoiceSpeech::Play(
    Ref<const DestinyChoicePlayParameter> parameter, Handle<DestinyChoiceResource> resource, bool isSkip)
{
    _resource = resource;
    _isSkip = isSkip;
    const KeyCharas& charasA = parameter->Route(MstDestinyRouteTypeFlags::A).KeyCharaSettings;
    const KeyCharas& charasB = parameter->Route(MstDestinyRouteTypeFlags::B).KeyCharaSettings;
    _routeKeyCharaSettings = parameter->Route(_route).KeyCharaSettings;
    InitTrack();
    SetupTrack(charasA.size(), charasB.size());
    if (charasA.empty() || charasB.empty())
        co_return;
    _director->Restart();
    co_yield Director::WaitForFinished(_director);
}

void DestinyChoiceSpeech::Stop()
{
    _director->Stop();
    _director->SetTime(_director->Duration());
    _director->Evaluate();
}

void DestinyChoiceSpeech::InitTrack()
{
    _director->SetMuteTrackGroupAll(false);
    for (size_t number = PatternTrackIdxStart; number <= PatternTrackIdxEnd; ++number)
    {
        for (const char side : {'L', 'R'})
            _director->SetMute(TrackOf("Chara{0}{1:D2}_Pos", side, number), true);
        MuteSpeaker(number, true);
        _director->SetMute(TrackOf("Skip{0}{1:D2}", Side(), number), true);
    }
}

void DestinyChoiceSpeech::SetupTrack(size_t countA, size_t countB)
{
    const auto isPattern = [](size_t count) { return count >= PatternTrackIdxStart && count <= PatternTrackIdxEnd; };
    if (!isPattern(countA) || !isPattern(countB))
        return;
    _director->SetMute(TrackOf("Chara{0}{1:D2}_Pos", 'L', countA), false);
    _director->SetMute(TrackOf("Chara{0}{1:D2}_Pos", 'R', countB), false);
    const size_t count = _routeKeyCharaSettings.size();
    for (size_t number = 1; number <= count; ++number)
        MuteSpeaker(number, false);
    _director->SetMute(TrackOf("Skip{0}{1:D2}", Side(), count), false);
}

void DestinyChoiceSpeech::MuteSpeaker(size_t number, bool isMuted)
{
    for (const char* form : {"Chara{0}{1:D2}", "Chara{0}{1:D2}Heart", "Chara{0}{1:D2}Message"})
        _director->SetMute(TrackOf(form, Side(), number), isMuted);
}

void DestinyChoiceSpeech::OnMark(const SequenceMark& mark)
{
    using Cue = SeMap::BundleCue;
    if (_isSkip)
        return;
    const int tag = mark.Tag;
    if (tag >= 1 && tag <= int(PatternTrackIdxEnd))
        PlayVoice(size_t(tag - 1));
    else if (tag == 10006)
        AudioManager::PlaySe(Cue::Se_DestinyChoice_KeyCharacter_CutIn_01);
    else if (tag == 10009)
        AudioManager::PlaySe(Cue::Se_DestinyChoice_Light_01);
    else if (tag == 10010)
    {
        AudioManager::PlaySe(Cue::Se_DestinyChoice_DestinyDoor_Light_02);
        _resource->ResetKeyCharaOffset(_route);
    }
    else if (tag == 10013 && _route == MstDestinyRouteTypeFlags::B)
        AudioManager::PlaySe(Cue::Se_DestinyChoice_DestinyDoor_Appear);
    else if (tag == 10111)
        _resource->SetKeyCharaOffset(_route);
    else if (tag % 100 == 7 && tag / 1000 == 10 + int(_routeKeyCharaSettings.size())) // 13207: the second of three
        AudioManager::PlaySe(Cue::Se_DestinyChoice_KeyCharacter_CutIn_02);
}

// The marks count from the last one who may speak to the first.
void DestinyChoiceSpeech::PlayVoice(size_t reverseOrderIndex) const
{
    const size_t index = PatternTrackIdxEnd - 1 - reverseOrderIndex;
    if (index >= _routeKeyCharaSettings.size())
        return;
    if (const int64_t voiceId = _routeKeyCharaSettings[index].VoiceId; voiceId > 0)
        AudioManager::PlayVoice(MstAudioVoiceCategoryEnum::Chara, voiceId);
}

// Those who aren't there leave their time out.
void DestinyChoiceSpeech::OnTimelineSkip(SequenceSkip& skip)
{
    if (skip.Number == int(_routeKeyCharaSettings.size()))
        skip.Skip = true;
}

} // namespace App
