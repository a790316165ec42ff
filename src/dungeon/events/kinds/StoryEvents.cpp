/*
 * Plays a drama or a tutorial and ends the event once it is over. StoryEvent holds the flow:
 * UpdateEvent drives a single state, whose coroutine yields to the Play of the kind and then calls
 * End. The kinds only check their ids and hand back a routine of FieldRun, or an empty one.
 */
#include "dungeon/events/kinds/StoryEvents.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

void StoryEvent::StartEvent()
{
    EventRT_Base::StartEvent();
    // The count goes up in DestroyEvent, so it is still 0 during the whole first run.
    if (RunCount() > 0)
        End();
    else if (!_stateMachine.IsRegistered(State::Wait))
        _stateMachine.Register(State::Wait, {this, &StoryEvent::UpdateWait});
}

Routine StoryEvent::UpdateWait()
{
    co_yield Play();
    End();
}

void EventRT_Drama::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(DramaId));
}

Routine EventRT_Drama::Play()
{
    const auto run = Dungeon<FieldRun>();
    return run ? run->UpdateDramaWait(DramaId, _isPlayDeactive) : Routine();
}

Routine EventRT_RandomDrama::Play()
{
    const auto run = Dungeon<FieldRun>();
    // CanStart rules out only 0, so a negative id gets this far and is given an empty routine.
    return run && RandomDramaId > 0 ? run->UpdateDramaWait(RandomDramaId, _isPlayDeactive) : Routine();
}

void EventRT_Tutorial::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(TutorialId));
}

Routine EventRT_Tutorial::Play()
{
    const auto run = Dungeon<FieldRun>();
    const auto tutorial = Master().Get<MstTutorialParamRecord>().Get(TutorialId);
    return run && tutorial ? run->UpdateTutorialWait(tutorial->TutorialType) : Routine();
}

} // namespace App
