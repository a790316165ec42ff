#include "assets/download/DownloadProgressBar.hpp"

#include "assets/download/DownloadManager.hpp"
#include "base/Format.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DownloadProgressBar)

float DownloadProgressBar::RateData::GetRateNormalized() const
{
    return Total < 1 ? 0 : std::clamp(float(Current) / float(Total), 0.0f, 1.0f);
}

std::string DownloadProgressBar::RateData::GetRateStr(float rate)
{
    const float percent = rate * 100;
    return percent < 0.1f ? "0.0" : percent >= 100 ? "100.0" : Format("{0:F1}", {percent});
}

void DownloadProgressBar::Bind(SceneFields& fields) { fields.Bind(NAMED(_canvas, _gauge, _rateText)); }

void DownloadProgressBar::OnSingletonAwake()
{
    SetSceneObjectActive(_canvas, false);
    _stateMachine.Register(State::Idle, {this, &DownloadProgressBar::UpdateIdle});
    _stateMachine.Register(State::Run, {this, &DownloadProgressBar::UpdateRun});
    _stateMachine.Next(State::Idle);
}

void DownloadProgressBar::Clear()
{
    _enable = false;
    SetSceneObjectActive(_canvas, false);
    _stateMachine.Next(State::Idle);
}

Routine DownloadProgressBar::UpdateIdle()
{
    const auto downloads = DownloadManager::Instance();
    while (!_enable || downloads->Downloads.empty())
        co_yield Frame{};
    _stateMachine.Next(State::Run);
}

Routine DownloadProgressBar::UpdateRun()
{
    const auto downloads = DownloadManager::Instance();
    SetSceneObjectActive(_canvas, true);
    do
    {
        const RateData rate{downloads->TotalDownloadSize(), downloads->FinishedDownloadSize()};
        UIUtil::SetGaugeValue(_gauge, rate.GetRateNormalized());
        UIUtil::SetText(_rateText, rate.GetRateStr());
        co_yield Frame{};
    } while (_enable && !downloads->Downloads.empty());

    UIUtil::SetGaugeValue(_gauge, 1);
    UIUtil::SetText(_rateText, Text("100.0"));
    co_yield Seconds{0.5f};
    SetSceneObjectActive(_canvas, false);
    _stateMachine.Next(State::Idle);
}

} // namespace App
