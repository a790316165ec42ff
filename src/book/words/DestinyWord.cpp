/*
 * Shows a word in the look that belongs to its level, and reveals a new one by crossing from the
 * look before to the look now. Initialize writes the text of both looks; a Change then names the
 * two looks, their clips and the sound. Reveal plays such a change and Skip jumps to its end, and
 * both finish in ShowRevealed, which clears _isNew.
 */
#include "book/words/DestinyWord.hpp"

#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/keyword.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyWord)

void DestinyWord::Bind(SceneFields& fields)
{
    BookWord::Bind(fields);
    fields.Bind(NAMED(_looks));
}

void DestinyWord::Initialize(const Setting& setting)
{
    constexpr int32_t HighestLevel = 3;
    // Comes before the fields change: Look() still follows the old _wordType here, so this hides
    // the mark left from an earlier use.
    Look().ShowMark(false);
    _parent = setting.Parent;
    _keywordData = setting.Keyword;
    _isNew = setting.IsNew;
    _isButtonEnabled = setting.IsButtonEnabled;
    _callback = setting.Callback;
    _keyword = Master().Get<MstKeywordRecord>().Get(GetKeywordId());

    // Without a keyword record the level is 0, which keeps GetWordType from reaching the case that
    // reads _keyword directly.
    const int32_t level = _keyword ? std::clamp(_keywordData->Lv, 0, HighestLevel) : 0;
    const WordType before = GetWordType(level - 1), now = GetWordType(level);
    Look(before).Write(GetBookWord(level - 1));
    // Written last, because both levels can share a look, and then the present word has to win.
    Look(now).Write(GetBookWord(level));
    // A new Destiny word of level 2 starts as Blank, the look of level 1, and becomes Dead when it
    // is revealed; one that isn't new shows Dead at once.
    _wordType = _isNew ? before : now;

    for (const WordLook& look : _looks)
        UIUtil::SetDisplay(look.Root, &look == &Look());
    UIUtil::PlaySafe(Look().Animation, "DefIn");
    UIUtil::SetButtonInteractable(_button, false);
    _isDoF = false;
    _stateMachine.Next(State::Init);
}

DestinyWord::WordType DestinyWord::GetWordType(int32_t level) const
{
    const bool isDestiny = FieldOf(_keyword, &MstKeywordRecord::KeywordType) == MstKeywordTypeEnum::Destiny;
    switch (level)
    {
    case 1: return isDestiny ? WordType::Blank : WordType::Unknown;
    case 2: return isDestiny ? WordType::Dead : WordType::Normal;
    case 3:
        if (_keyword->RouteType == MstDestinyRouteTypeFlags::B)
            return WordType::DestinyB;
        return isDestiny ? WordType::DestinyA : WordType::Normal;
    default: return WordType::Unknown;
    }
}

std::string DestinyWord::GetBookWord(int32_t level) const
{
    const auto element = GetElementRecord(_keyword, level, Master());
    return element ? CreateVarnelWord(element) : "????";
}

// ---- states

Routine DestinyWord::UpdateWait()
{
    constexpr float Overlap = 1; // seconds before its end in which it can be tapped already
    // A clip of 1.4 seconds lets the word be tapped after 0.4.
    co_yield Seconds{std::max(UIUtil::GetAnimLength(Look().Animation, "DefIn") - Overlap, 0.0f)};
    UIUtil::SetButtonInteractable(_button, _isButtonEnabled);
    UIUtil::PlaySafe(Look().Animation, _isDoF ? "DoFLoop" : "DefLoop");
    Sway();
    _stateMachine.Next(State::Idle);
}

Routine DestinyWord::UpdateAnimation()
{
    co_yield UIUtil::WaitForPlayAnimation(Look().Animation, std::exchange(_animationStateName, {}));
    // Goes through Init again and not straight to Idle, so that mark and line are set for the
    // sharpness just reached and Wait picks the matching loop.
    _stateMachine.Next(State::Init);
}

void DestinyWord::UpdateIdle()
{
    // Reveal runs while the state stays Idle. Without this check, AdjustLine would bring back the
    // marks that Reveal has just hidden.
    if (!_isNew)
        AdjustLine();
}

void DestinyWord::AdjustSquare()
{
    if (_wordType != WordType::Unknown)
        Look().PlaceMark();
}

void DestinyWord::AdjustLine()
{
    if (_wordType == WordType::Unknown)
        return;
    Look().ShowMark(!_isDoF);
    if (!_isDoF)
        Look().DrawLine(Page());
}

// ---- new words

DestinyWord::Change DestinyWord::GetDeath()
{
    return {WordType::Unknown, WordType::Blank, "GetOut", "In", SeMap::BundleCue::Se_VarnelKeyword_Result_01};
}

DestinyWord::Change DestinyWord::GetBad()
{
    return {WordType::Blank, WordType::Dead, "GetOut", "GetIn", SeMap::BundleCue::Se_VarnelKeyword_Result_01};
}

DestinyWord::Change DestinyWord::GetEvolution() const
{
    const auto route = FieldOf(_keyword, &MstKeywordRecord::RouteType);
    const WordType evolved = route == MstDestinyRouteTypeFlags::B ? WordType::DestinyB
        : route == MstDestinyRouteTypeFlags::A                    ? WordType::DestinyA
                                                                  : WordType::Normal;
    return {WordType::Dead, evolved, "EvolutionOut", "EvolutionIn", SeMap::BundleCue::Se_VarnelKeyword_Result_03};
}

// The change is taken by value because the callers pass a temporary, and the routine still needs
// it after its wait.
Routine DestinyWord::Reveal(Change change)
{
    if (_isSkipAnimation || !_stateMachine.IsState(State::Idle))
        co_return;
    for (const WordType type : {change.From, change.To})
    {
        UIUtil::SetDisplay(Look(type).Root, true);
        Look(type).ShowMark(false);
    }
    PlayGetSound(change.Sound);
    UIUtil::Restart(Look(change.From).Animation, change.OutClip);
    co_yield UIUtil::WaitForPlayAnimation(Look(change.To).Animation, change.InClip);
    // Skip may have come during the wait and shown the result already.
    if (!_isSkipAnimation)
        ShowRevealed(change);
}

void DestinyWord::Skip(const Change& change)
{
    if (!_isNew)
        return;
    // Set first, so that a Reveal that is still waiting leaves the word alone when it resumes.
    _isSkipAnimation = true;
    StopGetSound();
    ShowRevealed(change);
    // By now Look() is the new look; its clip is started and put at its end, so the word stands
    // there as if it had been played.
    UIUtil::Restart(Look().Animation, change.InClip);
    UIUtil::SetNormalizedTime(Look().Animation, change.InClip, 1);
}

void DestinyWord::ShowRevealed(const Change& change)
{
    UIUtil::SetDisplay(Look(change.From).Root, false);
    UIUtil::SetDisplay(Look(change.To).Root, true);
    _wordType = change.To;
    _isNew = false;
    AdjustSquare();
}

} // namespace App
