#pragma once
#include "base/Time.hpp"
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/wall_defense.hpp"
#include "ui/QelUIGauge.hpp"
#include "wall/WallDefenseUtil.hpp"

namespace App
{

// How the storm stands: between waves the time until the next one; during a wave the time that is left, and a gauge
// that fills with what has passed as soon as one of its Apostles is beaten: wall/WaveInfo.json
class WallDefenseWaveInfo final : public QelComponent
{
public:
    enum class Mode
    {
        None, // the server hasn't said, or no wave is left
        Normal, // between waves
        Wave
    };

    // A countdown is over: the server should be asked how the storm goes on. Every 20 seconds, until that is known.
    Callback<void()> RequestCheckWaveInfo;

    Mode GetMode() const;
    const Ref<const MstWdWaveScheduleRecord>& GetCurrentSchedule() const { return _schedule; }

    void Refresh(); // the server has answered
    void UpdateGauge(); // to what is true now

    // Shows the wave as it was, for one of the two presentations that may follow.
    void PrepareEffectDefault(Time lastEffectTime);
    void PrepareEffectEnd();
    // Apostles were beaten, by these coats; who has beaten the others is unknown.
    Routine PlayGaugeUpEffDefault(int64_t newDestroyCount, List<int64_t> mvpStyles, Time lastEffectTime,
        WallDefenseUtil::SkipCondition skipCondition);
    Routine PlayGaugeUpEffMax(List<int64_t> mvpStyles); // the wave is over

private:
    enum class State
    {
        None,
        Off,
        OffToOn,
        On
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateNone();
    Routine UpdateOff();
    Routine UpdateOffToOn();
    Routine UpdateOn();

    void SetSchedule(const Ref<const MstWdWaveScheduleRecord>& schedule);
    void Show(bool isWave);
    void CountDown(Time end);
    float GetGaugeRate(Time now) const;
    void PlayGaugeUp(int64_t styleId);

    Handle<SceneObject> _root, _waveCount, _start;
    Handle<ClipPlayer> _animation; // "OffLoop", "OffToOn", "OnLoop", "OnToOff"
    Handle<Label> _textTitle, _textWave, _textStart, _textTime;
    Handle<QelUIGauge> _gauge;
    Handle<SceneObject> _gaugeUpRoot;
    Ref<const Template> _gaugeUp;

    StateMachine<State> _stateMachine{State::None};
    Ref<const MstWdWaveScheduleRecord> _schedule; // of the wave that is shown
    int64_t _lastRequest = 0; // in which 20 seconds the server was asked
    bool _isEnding = false; // a wave is over, and shown until everybody has seen it
};

} // namespace App
