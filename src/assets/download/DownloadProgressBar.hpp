#pragma once
#include "core/SingletonComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Label.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// How far the download is. It shows itself while one runs, and says "100.0" for a moment before it goes.
class DownloadProgressBar final : public SingletonComponent<DownloadProgressBar>
{
public:
    struct RateData // in bytes
    {
        int64_t Total = 0, Current = 0;

        float GetRateNormalized() const;
        std::string GetRateStr() const { return GetRateStr(GetRateNormalized()); }
        static std::string GetRateStr(float rate);
    };

    void SetEnable(bool isEnabled) { _enable = isEnabled; }
    void Clear(); // hides it at once

private:
    enum class State
    {
        Init,
        Idle,
        Run
    };

    void Bind(SceneFields& fields) override;
    void OnSingletonAwake() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateIdle();
    Routine UpdateRun();

    Handle<Canvas> _canvas;
    Handle<QelUIGauge> _gauge;
    Handle<Label> _rateText;

    StateMachine<State> _stateMachine{State::Init};
    bool _enable = false;
};

} // namespace App
