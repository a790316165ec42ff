/*
 * Carries the plain steps of a script: events that end at once, a timed wait and two ways out of
 * the dungeon. The timed ones add up the frame time in UpdateEvent, and StartEvent resets their
 * counters so that a repeated run begins at zero. EventRT_Exit brings up the loading screen before
 * it asks FieldEvents for the exit, while EventRT_ForceExit asks straight away.
 */
#include "dungeon/events/kinds/FlowEvents.hpp"

#include "dialogs/NowLoading.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/Dungeon.hpp"
#include "engine/Clock.hpp"

namespace App
{

void EventRT_Nop::StartEvent()
{
    EventRT_Base::StartEvent();
    End();
}

void EventRT_Log::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(Message));
}

void EventRT_Log::StartEvent()
{
    EventRT_Base::StartEvent();
    End();
}

void EventRT_TestDialog::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(Message));
}

void EventRT_TimeWait::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(WaitTime));
    fields.BindOptional(NAMED(IsEnemyPop));
}

void EventRT_TimeWait::StartEvent()
{
    EventRT_Base::StartEvent();
    _elapsed = 0;
}

void EventRT_TimeWait::UpdateEvent()
{
    _elapsed += Clock::DeltaTime();
    // Foes are moved along from here only while FieldRun is not in play.
    if (const auto run = Dungeon<FieldRun>(); IsEnemyPop && run && !run->IsPlay())
        run->ActorEntityList.UpdateEnemyHideAppear();
    // Tested after the frame is added: a WaitTime of 0 ends in the first update, and 1 second at
    // 0.4 a frame ends in the third, at 1.2.
    if (_elapsed >= WaitTime)
        End();
}

// ---- ways out

Ref<EventRT_Exit> EventRT_Exit::CreateSymbolEncount(int32_t destNo)
{
    const auto event = MakeRef<EventRT_Exit>();
    event->DestNo = destNo;
    return event;
}

void EventRT_Exit::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.BindOptional(NAMED(DestNo));
}

void EventRT_Exit::StartEvent()
{
    EventRT_Base::StartEvent();
    _elapsed = 0;
    _fadeCountdown = 0.6f;
    const auto run = Dungeon<FieldRun>();
    const auto views = Dungeon<FieldViews>();
    if (run && run->IsEnableCameraExitAnim() && views && views->GetDungeonCamera())
        views->GetDungeonCamera()->DisableNowVirtualCamera();
}

void EventRT_Exit::UpdateEvent()
{
    const float delta = Clock::DeltaTime();
    _elapsed += delta;
    // Lowered only while above 0, so the loading screen is asked for once. With frames of 0.25
    // seconds the countdown goes 0.35, 0.1, -0.15 and the screen comes in the third update; the
    // exit follows in the fourth, at 1.0. A single long frame does both, the screen first.
    if (_fadeCountdown > 0 && (_fadeCountdown -= delta) <= 0)
        NowLoading::Instance()->Show();
    if (_elapsed <= 0.8f)
        return;
    if (const auto events = Dungeon<FieldEvents>())
        events->RequestDungeonExit(DestNo);
    End();
}

void EventRT_ForceExit::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(ExitResult));
}

void EventRT_ForceExit::StartEvent()
{
    EventRT_Base::StartEvent();
    if (const auto events = Dungeon<FieldEvents>())
        events->RequestForceExit(ExitResult, 1);
    End();
}

} // namespace App
