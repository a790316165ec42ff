/*
 * Holds the states that the kinds of words share: Init places mark and line, Wait lets the word
 * come in, and Idle is where taps and new animations are accepted. Subclasses supply the looks and
 * the steps of Wait and Animation, and have to move the state machine on themselves.
 */
#include "book/words/BookWord.hpp"

#include "audio/AudioManager.hpp"
#include "audio/IAudioStatus.hpp"
#include "core/util/Lottery.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void BookWord::Bind(SceneFields& fields) { fields.Bind(NAMED(_root, _button, _rootAnimation)); }

void BookWord::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &BookWord::UpdateInit});
    _stateMachine.Register(State::Wait, {this, &BookWord::UpdateWait});
    _stateMachine.RegisterActions(State::Idle, {}, {this, &BookWord::UpdateIdle});
    _stateMachine.Register(State::Animation, {this, &BookWord::UpdateAnimation});
    UIUtil::AddListener(_button, {this, &BookWord::OnTapItem});
}

Routine BookWord::UpdateInit()
{
    AdjustSquare();
    AdjustLine();
    _stateMachine.Next(State::Wait);
    co_return;
}

bool BookWord::IsReady() const { return _stateMachine.IsState(State::Idle) || !UIUtil::IsDisplayHierarchy(_parent); }

void BookWord::PlayAnimation(std::string_view stateName)
{
    const bool toDoF = stateName == "ToDoF", toDef = stateName == "ToDef";
    // Outside Idle a request is dropped, not kept for later, and so is one for the sharpness that
    // the word already has.
    if (!_stateMachine.IsState(State::Idle) || stateName.empty() || (_isDoF ? toDoF : toDef))
        return;
    Look().ShowMark(false);
    // A name other than these two leaves the sharpness as it is.
    _isDoF = toDoF || (_isDoF && !toDef);
    _animationStateName = stateName;
    _stateMachine.Next(State::Animation);
}

void BookWord::PlayLoopAnimation(std::string_view stateName)
{
    if (_stateMachine.IsState(State::Idle))
        UIUtil::PlaySafe(Look().Animation, stateName);
}

void BookWord::Sway()
{
    UIUtil::PlaySafe(_rootAnimation, "Default");
    // A draw of 40 gives a speed of 0.6 + 0.4 = 1.0.
    if (_rootAnimation)
        _rootAnimation->SetSpeed("Default", 0.6f + float(Lottery::Random(81)) / 100);
}

void BookWord::PlayGetSound(SeMap::BundleCue cue) { _audioStatus = AudioManager::PlaySe(cue); }

void BookWord::StopGetSound()
{
    // Emptied as it is read, so a second call finds nothing to stop.
    if (const auto status = std::exchange(_audioStatus, {}))
        status->Stop();
}

void BookWord::OnTapItem()
{
    if (_stateMachine.IsState(State::Idle))
        _callback(_keywordData);
}

} // namespace App
