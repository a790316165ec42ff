/*
 * Plays the opening timeline, in which the keywords of both routes appear according to their
 * status. Play resets the mutes, fills in the texts, mutes what doesn't fit each word, and only
 * then restarts the director and waits for its end. The words are numbered through both routes,
 * and that number is part of the track names. Marks on the timeline play the sounds and, on a
 * retry, jump to the end; FadeIn clears the dark tint which that jump leaves.
 */
#include "drama/destiny/DestinyChoiceIntroduction.hpp"

#include "audio/AudioManager.hpp"
#include "base/Format.hpp"
#include "engine/Tween.hpp"
#include "ui/UIUtil.hpp"

#include <array>

namespace App
{

HOVRA_COMPONENT(DestinyChoiceIntroduction)

namespace
{

using Route = MstDestinyRouteTypeFlags;
using Status = DestinyChoiceIntroduction::KeywordSetting::KeywordStatus;

// Route A has 1 to 3 and route B 4 to 6, so the middle ones are 2 and 5.
constexpr int TrackIdxStart = 1, TrackIdxEnd = 6; // the words, those of the first door before the others
constexpr size_t WordsOfDoor = 3;

constexpr const char* TrackNameDeath = "Death";
// Muted for a word whose status is neither Hope nor Death.
constexpr std::array WrittenTrackNames = {
    "Destiny_Bad", "Destiny_Destiny", "DestinyChoice_Eff_ChangeLine_L", "DestinyChoice_Eff_DestinyWordTail"};
// Muting these together hides a word altogether.
constexpr std::array RootTrackNames = {"BadRoot", "Destiny_GoodRoot", TrackNameDeath};

// The number is padded to two digits: "Death" and 2 give "Death02".
std::string TrackOf(const char* name, int number) { return Format("{0}{1:D2}", {name, number}); }

std::string GetDestinyTrackGroupName(int number)
{
    return Format("2D/DestinyChoice_DestinyWord/DestinyWord{0:D2}/Destiny", {number});
}

template <class Names>
void SetMute(Director& director, const Names& names, int number, bool isMuted)
{
    for (const char* name : names)
        director.SetMute(TrackOf(name, number), isMuted);
}

} // namespace

void DestinyChoiceIntroduction::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(
        _routeAKeywordCtrls, _routeBKeywordCtrls, _destinyChoiceIntroductionText, _deathVisionObjects, _director));
    fields.BindOptional(NAMED(_black));
    fields.BindOperations(this, NAMED(&DestinyChoiceIntroduction::OnMark));
}

Routine DestinyChoiceIntroduction::Play(Ref<const DestinyChoicePlayParameter> parameter, bool isSkip, bool isSkipRetry)
{
    // Replaces whatever an earlier Skip has left; a Skip during the run sets it again.
    _isSkip = isSkip;
    _isSkipRetry = isSkipRetry;
    // Has to come before SetupTrack, which only mutes and never unmutes.
    InitTrack();
    const auto& wordsA = parameter->Route(Route::A).KeywordSettings;
    const auto& wordsB = parameter->Route(Route::B).KeywordSettings;
    if (parameter->IsWorldLayerZero())
    {
        SetKeywordTextWorldLayerZero(_routeAKeywordCtrls, Route::A, wordsA);
        SetKeywordTextWorldLayerZero(_routeBKeywordCtrls, Route::B, wordsB);
        for (int number = TrackIdxStart; number <= TrackIdxEnd; ++number) // only the one in the middle of each door
            SetupTrack(number,
                number == 2       ? wordsA.front().Status
                    : number == 5 ? wordsB.front().Status
                                  : Status::Unknown,
                number != 2 && number != 5);
    }
    else
    {
        SetKeywordText(_routeAKeywordCtrls, Route::A, wordsA);
        SetKeywordText(_routeBKeywordCtrls, Route::B, wordsB);
        // The count runs on from A to B. With three words for A, the first word of B gets number
        // 4.
        int number = TrackIdxStart;
        for (const auto* words : {&wordsA, &wordsB})
            for (const KeywordSetting& word : *words)
                SetupTrack(number++, word.Status, false);
    }
    // The mutes are complete before the timeline starts from the beginning.
    _director->Restart();
    co_yield Director::WaitForFinished(_director);
}

// Takes back each kind of mute that SetupTrack can set, so that the statuses of an earlier run
// don't linger.
void DestinyChoiceIntroduction::InitTrack()
{
    _director->SetMuteTrackGroupAll(false);
    for (int number = TrackIdxStart; number <= TrackIdxEnd; ++number)
    {
        SetMute(*_director, RootTrackNames, number, false);
        SetMute(*_director, WrittenTrackNames, number, false);
        _director->SetMuteTrackGroupFromPath(GetDestinyTrackGroupName(number), false);
    }
}

void DestinyChoiceIntroduction::SetupTrack(int number, Status status, bool isForceHide)
{
    // A list with too many words runs past 6, and the surplus is ignored here instead of asking
    // for tracks under such numbers.
    if (number < TrackIdxStart || number > TrackIdxEnd)
        return;
    if (isForceHide)
        SetMute(*_director, RootTrackNames, number, true);
    // Each status loses what doesn't suit it. For word 2, Hope mutes "Death02", Death mutes the
    // whole group under DestinyWord02/Destiny, and the rest lose the written tracks.
    switch (status)
    {
    case Status::Hope: _director->SetMute(TrackOf(TrackNameDeath, number), true); break;
    case Status::Death: _director->SetMuteTrackGroupFromPath(GetDestinyTrackGroupName(number), true); break;
    default: SetMute(*_director, WrittenTrackNames, number, true); break;
    }
}

// Fills the labels only if there are exactly three settings and three controls; otherwise they
// stay as they were. A word that isn't owned goes in as -1, though its status still decides the
// tracks.
void DestinyChoiceIntroduction::SetKeywordText(
    const Words& words, Route route, const std::vector<KeywordSetting>& keywords)
{
    if (keywords.size() != WordsOfDoor || words.size() != WordsOfDoor)
        return;
    for (size_t i = 0; i < WordsOfDoor; ++i)
        if (words[i])
            words[i]->Initialize(route, keywords[i].IsOwned() ? keywords[i].Id : -1);
}

// The first setting goes to the control in the middle, index 1, which matches tracks 2 and 5 in
// Play. The outer two get no text, as their tracks are hidden.
void DestinyChoiceIntroduction::SetKeywordTextWorldLayerZero(
    const Words& words, Route route, const std::vector<KeywordSetting>& keywords)
{
    if (!keywords.empty() && words.size() == WordsOfDoor)
        words[1]->Initialize(route, keywords.front().IsOwned() ? keywords.front().Id : -1);
}

void DestinyChoiceIntroduction::OnMark(const SequenceMark& mark)
{
    using Cue = SeMap::BundleCue;
    if (_isSkip)
        return;
    switch (mark.Tag)
    {
    // Reached only without a skip, so a retry that is also skipped doesn't jump.
    case 10:
        if (_isSkipRetry)
            GoToEnd();
        break;
    case 50: AudioManager::PlayAmb(AmbMap::BundleCue::Amb_DestinyChoice_A); break;
    case 10001: AudioManager::PlaySe(Cue::Se_DestinyChoice_DeathVision); break;
    case 10002: AudioManager::PlaySe(Cue::Se_DestinyChoice_DestinyDoor_Close); break;
    case 10003: AudioManager::PlaySe(Cue::Se_DestinyChoice_DestinyDoor_Light_01); break;
    case 10004: AudioManager::PlaySe(Cue::Se_DestinyChoice_Keyword_Open_01); break;
    case 10005: AudioManager::PlaySe(Cue::Se_DestinyChoice_Keyword_Reflect_01); break;
    default: break;
    }
}

// The answer stands already.
void DestinyChoiceIntroduction::GoToEnd()
{
    // Evaluate applies the state at the end time although the director no longer runs, so the last
    // picture stands at once.
    _director->Stop();
    _director->SetTime(_director->Duration());
    _director->Evaluate();
    UIUtil::SetDisplay(_destinyChoiceIntroductionText, false);
    for (const auto& vision : _deathVisionObjects)
        UIUtil::SetDisplay(vision, false);
    if (_black)
        SetBlack({0, 0, 0, 0.5f}); // until FadeIn, behind the words about it
}

Routine DestinyChoiceIntroduction::FadeIn()
{
    constexpr float duration = 1; // seconds
    // Without the image there is nothing to fade, and the caller isn't kept waiting for a second.
    if (!_black)
        co_return;
    // Starts from the present tint, which is half black after GoToEnd, and goes down to an alpha
    // of 0.
    const auto fade =
        Tween::Go(_black->Tint, Colour{0, 0, 0, 0}, duration, {this, &DestinyChoiceIntroduction::SetBlack});
    co_yield Seconds{duration};
    // Keeps a tween that is a little behind from calling SetBlack after this routine has ended.
    if (fade)
        fade->Kill();
}

} // namespace App
