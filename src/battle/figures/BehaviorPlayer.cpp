/*
 * Now and then plays a second motion on a figure that idles or waits in its turn. Initialize
 * starts the loop if the model has that motion; the loop counts down a random time, plays the
 * motion and goes back to idling.
 */
#include "battle/figures/BehaviorPlayer.hpp"

#include "engine/Clock.hpp"

#include <random>

namespace App
{

void BehaviorPlayer::Initialize(CharacterActor* figure, const CharacterModel& model)
{
    _characterActor = figure;
    _model = &model;
    _idleState = model.GetAnimStateName(MstMotionMainTypeEnum::Idle);
    _behaviorState = model.GetAnimStateName(MstMotionStyleTypeEnum::Behavior);
    if (model.Find(_behaviorState))
        Run(Live());
}

bool BehaviorPlayer::IsStandingAbout() const
{
    return _characterActor && (_characterActor->IsIdleState() || _characterActor->IsTurnWaitState());
}

Routine BehaviorPlayer::Live()
{
    static std::minstd_rand Mood; // for looks alone: no lottery knows of it
    constexpr float Least = 3, Most = 6; // seconds
    while (_characterActor)
    {
        for (float left = std::uniform_real_distribution(Least, Most)(Mood); left >= 0;)
        {
            co_yield Frame();
            const ClipPlayer::State* idle = _model->Find(_idleState);
            const bool isAwake =
                _characterActor && !_characterActor->Status->IsStatusAilment(MstStatusAilmentEnum::Sleep);
            // Time counts just while the idle motion plays and the figure is awake, so a draw of 4
            // seconds can last far longer.
            if (idle && idle->IsPlaying && isAwake)
                left -= Clock::DeltaTime();
        }
        if (!IsStandingAbout())
            continue;
        _characterActor->PlayMotion(_behaviorState);
        // Ends early when the figure leaves its state, and the idle motion then stays out of the
        // new state's way.
        while (IsStandingAbout() && _model->IsPlaying(_behaviorState))
            co_yield Frame();
        if (IsStandingAbout())
            co_yield _characterActor->PlayIdleMotion();
    }
}

} // namespace App
