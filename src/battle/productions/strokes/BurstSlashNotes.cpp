/*
 * Times and grades one stroke. Initialize sets the countdown; EachFrame lowers _time, moves the
 * ring to match and then updates the state, so the states see the time of the current frame. Pre
 * waits until the ring is due, Wait for a tap or the end of the window, and Action or Miss records
 * the grade and lingers for the result clip. Action() only raises a flag, which Wait picks up.
 */
#include "battle/productions/strokes/BurstSlashNotes.hpp"

#include "audio/AudioManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/productions/strokes/BurstSlashMain.hpp"
#include "engine/Clock.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(BurstSlashNotes)

void BurstSlashNotes::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _nullNotes, _clipPlayer, _clipPlayerNotes, _clipPlayerResult));
}

void BurstSlashNotes::WhenCreated()
{
    UIUtil::SetDisplay(_root, false);
    _stateMachine.Register(State::Pre, {this, &BurstSlashNotes::UpdatePre});
    _stateMachine.Register(State::Wait, {this, &BurstSlashNotes::UpdateWait});
    _stateMachine.Register(State::Action, {this, &BurstSlashNotes::UpdateAction});
    _stateMachine.Register(State::Miss, {this, &BurstSlashNotes::UpdateMiss});
}

void BurstSlashNotes::Initialize(BurstSlashMain* burstSlashMain, float duration)
{
    _burstSlashMain = burstSlashMain;
    // The perfect moment lies a whole window before the blow, so that the latest good tap still
    // comes before it lands. For a blow at 2.4 seconds and a window of 0.3, _time starts at 2.1
    // and reaches -0.3 as the blow lands.
    _time = duration - burstSlashMain->GoodAndGreat();
    _stateMachine.Next(State::Pre);
}

// Or-ing keeps a tap that was already taken; outside Wait the flag stays as it was.
void BurstSlashNotes::Action() { _action |= _stateMachine.IsState(State::Wait); }

void BurstSlashNotes::EachFrame()
{
    if (!_burstSlashMain)
        return;
    _time -= Clock::DeltaTime();
    SetTime(_time);
    _stateMachine.Update();
}

void BurstSlashNotes::SetTime(float time) const
{
    if (!UIUtil::IsDisplayHierarchy(_clipPlayerNotes))
        return;
    const float approach = _burstSlashMain->Duration();
    if (_clipPlayerNotes->IsFinished("Default"))
        UIUtil::Restart(_clipPlayerNotes, "Default");
    // With an approach of 0.5, 0.5 seconds left give 0, 0.25 give about 0.44 and 0 gives 68/77,
    // the closed ring. The rest of the clip plays while the tap is late, until the clamp holds it
    // at 1.
    UIUtil::SetNormalizedTime(
        _clipPlayerNotes, "Default", std::clamp((approach - time) / approach * ANIMATION_JUST_FRAME, 0.0f, 1.0f));
}

Routine BurstSlashNotes::UpdatePre()
{
    while (_time >= _burstSlashMain->Duration())
        co_yield Frame();
    _stateMachine.Next(State::Wait);
}

// A tap during the first clip is judged after it.
Routine BurstSlashNotes::UpdateWait()
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_nullNotes, true);
    _clipPlayerNotes->SetSpeed("Default", 0); // the time alone moves it
    UIUtil::Restart(_clipPlayerNotes, "Default");
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "In");
    UIUtil::Restart(_clipPlayer, "Loop");
    while (!_action && _time >= -_burstSlashMain->GoodAndGreat())
        co_yield Frame();
    // Lateness is tested before the tap: one taken during the first clip is still a miss if the
    // window has closed by now.
    _stateMachine.Next(_time < -_burstSlashMain->GoodAndGreat() ? State::Miss : State::Action);
}

Routine BurstSlashNotes::UpdateAction()
{
    const float off = std::abs(_time);
    // The bounds are exclusive and early counts like late. With 0.1 and 0.3, being off by 0.05 is
    // Great, by 0.1 Good and by 0.3 Miss.
    Grade(off < _burstSlashMain->Great()            ? Result::Great
            : off < _burstSlashMain->GoodAndGreat() ? Result::Good
                                                    : Result::Miss);
    return WaitForFinish();
}

Routine BurstSlashNotes::UpdateMiss()
{
    _action = true; // the next tap is for the next one
    Grade(Result::Miss);
    return WaitForFinish();
}

void BurstSlashNotes::Grade(Result result)
{
    _result = result;
    if (CharacterActor* active = NormalBattleSystem::ActiveCharacter())
        active->ShakeCamera(0.1f, 2);
    // The names of the Result members are the names of the clips, so the two must change together.
    UIUtil::Restart(_clipPlayerResult, NameOf(result));
    if (result != Result::Miss)
        AudioManager::PlaySe(result == Result::Great ? SeMap::BundleCue::Se_Burstslash_Success_02
                                                     : SeMap::BundleCue::Se_Burstslash_Success_01);
    Leave();
}

void BurstSlashNotes::Leave() const
{
    UIUtil::SetDisplay(_nullNotes, false);
    UIUtil::Restart(_clipPlayer, "Out");
}

Routine BurstSlashNotes::WaitForFinish()
{
    constexpr float RealSeconds = 2.0f / 3;
    // The wait runs in game time, so it is scaled to last 2/3 of a real second: at a scale of 0.25
    // it is about 0.17. The scale is read once, at the start.
    co_yield Seconds(Clock::TimeScale() * RealSeconds);
    _stateMachine.Next(State::Finish);
}

void BurstSlashNotes::SetForceFinish()
{
    if (IsFinish())
        return;
    Leave();
    _stateMachine.Next(State::Finish);
}

} // namespace App
