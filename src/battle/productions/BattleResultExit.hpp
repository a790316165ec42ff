#pragma once
#include "core/QelComponent.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"
#include "ui/AppButton.hpp"

namespace App
{

class BattleReport;

// The way on from the last page of a fight: a tap leaves it, and a button opens the report, as often as the player
// likes.
//   co_yield _exit->WaitForLeave();
class BattleResultExit final : public QelComponent
{
public:
    void SetReportEnable(bool isShown); // it may be asked for before the page is through
    Routine WaitForLeave();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Routine ShowReport();

    Handle<TapScreen> _tapScreen;
    Handle<AppButton> _buttonReport;
    Handle<SceneObject> _nullBattleReport;
    Ref<const Template> _reportPage;
    Handle<BattleReport> _battleReport; // once it was asked for
    bool _isReport = false, _isLeaving = false;
};

} // namespace App
