/*
 * Shows a word in one of two looks, picked by _status, and takes it through the states that
 * BookWord drives. Initialize chooses look and sharpness and starts at Init; Wait and Animation
 * both end in Rest, which goes to Idle. The get animation starts only from Idle and ends in
 * ShowGot, whether it is played out or skipped.
 */
#include "book/words/BondWord.hpp"

#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "records/master/keyword.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BondWord)

void BondWord::Bind(SceneFields& fields)
{
    BookWord::Bind(fields);
    fields.Bind(NAMED(_looks));
}

void BondWord::WhenCreated()
{
    BookWord::WhenCreated();
    _stateMachine.Register(State::GetAnimation, {this, &BondWord::UpdateGetAnimation});
}

void BondWord::Initialize(const Setting& setting)
{
    _parent = setting.Parent;
    _keywordData = setting.Keyword;
    _index = setting.Index;
    _isButtonEnabled = setting.IsButtonEnabled;
    _callback = setting.Callback;
    _isDoF = setting.CurrentPage != GetPageNum();
    _status = IsKnown() && !setting.IsNew ? Status::Normal : Status::Unknown;

    const MasterdataAccessor& master = Master();
    // The word goes into the normal look even while the shrug is shown, so the get animation only
    // has to uncover it.
    if (const auto keyword = master.Get<MstKeywordRecord>().Get(GetKeywordId()))
        if (const auto element = GetElementRecord(keyword, _keywordData->Lv, master))
            Look(Status::Normal).Write(GetWord(element, false, true, false));

    // Index 20 is on page 20 / 16 = 1: it is blurred while page 0 is read, sharp on page 1, and
    // hidden in both looks once page 2 is reached.
    const bool isTurnedAway = GetPageNum() < setting.CurrentPage;
    for (const WordLook& look : _looks)
        UIUtil::SetDisplay(look.Root, &look == &Look() && !isTurnedAway);
    Look().ShowMark(false);
    UIUtil::PlaySafe(Look().Animation, _isDoF ? "DoFIn" : "DefIn");
    SetButton(!_isDoF);
    _stateMachine.Next(State::Init);
}

void BondWord::SetButton(bool isInteractable)
{
    UIUtil::SetButtonInteractable(_button, _isButtonEnabled && isInteractable);
}

void BondWord::Rest()
{
    UIUtil::PlaySafe(Look().Animation, _isDoF ? "DoFLoop" : "DefLoop");
    Sway();
    _stateMachine.Next(State::Idle);
}

Routine BondWord::UpdateWait()
{
    constexpr float Overlap = 0.5f; // seconds
    // A clip of 0.8 seconds makes it wait 0.3; one shorter than the overlap gives 0 and not a
    // negative time.
    co_yield Seconds{std::max(UIUtil::GetAnimLength(Look().Animation, "DoFIn") - Overlap, 0.0f)};
    Rest();
}

Routine BondWord::UpdateAnimation()
{
    co_yield UIUtil::WaitForPlayAnimation(Look().Animation, std::exchange(_animationStateName, {}));
    // A word that turns sharp while its status is still Unknown keeps its button as it was.
    if (_isDoF || _status == Status::Normal)
        SetButton(!_isDoF);
    if (!_isDoF)
        AdjustSquare();
    Rest();
}

void BondWord::AdjustSquare()
{
    if (IsKnown())
        Look().PlaceMark();
}

void BondWord::AdjustLine()
{
    const bool hasLine = IsKnown() && !_isDoF;
    Look().ShowMark(hasLine);
    if (hasLine)
        Look().DrawLine(Page());
}

// ---- a new word

void BondWord::PlayGetAnimation()
{
    if (_stateMachine.IsState(State::Idle))
        _stateMachine.Next(State::GetAnimation);
}

Routine BondWord::UpdateGetAnimation()
{
    // Both looks are visible while one goes out and the other comes in; ShowGot hides the old one.
    for (const WordLook& look : _looks)
    {
        UIUtil::SetDisplay(look.Root, true);
        look.ShowMark(false);
    }
    PlayGetSound(SeMap::BundleCue::Se_VarnelKeyword_Result_02);
    UIUtil::Restart(Look(Status::Unknown).Animation, "GetOut");
    co_yield UIUtil::WaitForPlayAnimation(Look(Status::Normal).Animation, "NewIn");
    ShowGot();
}

void BondWord::SkipGetAnimation()
{
    if (!_stateMachine.IsState(State::GetAnimation))
        return;
    StopGetSound();
    UIUtil::SetNormalizedTime(Look(Status::Normal).Animation, "NewIn", 1);
    ShowGot();
}

void BondWord::ShowGot()
{
    UIUtil::SetDisplay(Look(Status::Unknown).Root, false);
    // Has to change before the two calls below, since Look() follows _status.
    _status = Status::Normal;
    AdjustSquare();
    UIUtil::PlaySafe(Look().Animation, "NewLoop");
    _stateMachine.Next(State::Idle);
}

} // namespace App
