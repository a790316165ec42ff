/*
 * Holds the last result page until a tap or, with the auto setting on, five seconds end it, and
 * runs the battle report in between. The button and the tap only set flags; WaitForLeave reads
 * them once a frame.
 */
#include "battle/productions/BattleResultExit.hpp"

#include "battle/flow/BattleManager.hpp"
#include "battle/report/BattleReport.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(BattleResultExit)

void BattleResultExit::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_tapScreen, _buttonReport, _nullBattleReport, _reportPage));
}

void BattleResultExit::WhenCreated()
{
    // A press from before WaitForLeave began is kept in the flag and served in its first pass.
    UIUtil::AddListener(_buttonReport, {this, [this] { _isReport = true; }});
}

void BattleResultExit::SetReportEnable(bool isShown) { UIUtil::SetDisplay(_buttonReport, isShown); }

Routine BattleResultExit::WaitForLeave()
{
    constexpr float AutoSeconds = 5;
    // The automatic way out passes the same test: with a dialog open it tries again each frame
    // until the dialog is gone.
    const auto leave = [this]
    {
        if (!DialogManager::IsOpenDialog())
            _isLeaving = true;
    };
    _tapScreen->Show({.OnTapScreen = {this, leave}});
    const bool isAuto = BattleManager::Instance()->Setting()->UseAutoBattleResult;
    for (float waited = 0; !_isLeaving; waited += Clock::DeltaTime())
    {
        if (std::exchange(_isReport, false))
        {
            co_yield ShowReport();
            waited = 0;
        }
        else if (isAuto && waited >= AutoSeconds)
            leave();
        co_yield Frame{};
    }
    _tapScreen->Dismiss(false);
    SetReportEnable(false);
}

Routine BattleResultExit::ShowReport()
{
    // Made at the first request and kept; later ones only initialize it again.
    if (!_battleReport)
        _battleReport = Instantiate<BattleReport>(_reportPage, _nullBattleReport);
    SetReportEnable(false);
    _tapScreen->Hide(true);
    UIUtil::SetDisplay(_battleReport, true);
    _battleReport->Initialize({});
    while (!_battleReport->IsFinish())
        co_yield Frame{};
    UIUtil::SetDisplay(_battleReport, false);
    _tapScreen->Hide(false);
    SetReportEnable(true);
}

} // namespace App
