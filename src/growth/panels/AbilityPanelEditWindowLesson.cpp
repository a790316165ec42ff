/*
 * Leads the player through raising one panel, then gives the window back its usual taps. The
 * lesson is a single routine: it locks the panel list, frees the one cell to tap, teaches the plus
 * button, and ends by sending the plan and showing the new level. It takes the usual listener off
 * the execute button and leaves the list locked on both of its ways out, so ResetPanelEdit has to
 * follow it.
 */
#include "growth/panels/AbilityPanelEditWindow.hpp"
#include "kit/tutorial/TaughtTap.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

Routine AbilityPanelEditWindow::TutorialAbilityPanelUpgrade(Ref<const MstAbilityPanelSetRecord> panelSet)
{
    const auto tutorials = TutorialManager::Instance();
    _abilityPanelEditPanelList->SetButtons(false);
    _abilityPanelEditPanelList->SetScrollEnable(false);
    _abilityPanelEditPanelList->ChangeTapTab(panelSet->PanelTab);
    co_yield Frame();
    for (const Handle<AbilityPanelEditPanelLIstItem> cell :
        _abilityPanelEditPanelList->GetPanelListItem({panelSet->LayoutId}))
    {
        cell->SetButton(true);
        co_yield tutorials->ShowAndHideMessage(MstTutorialMessageTypeEnum::AbilityPanelEdit_02);
        co_yield WaitForTaughtTap(cell->GetButton());
    }

    using Focus = TutorialManager::RectBlockSetting;
    constexpr auto NoGesture = TutorialRectBlock::Setting::GestureType::None; // while somebody talks about it
    const auto plus = _abilityPanelEditInfo->GetUpButton();
    Focus talkedAbout = Focus::Around(plus);
    talkedAbout.GestureType = NoGesture;
    co_yield tutorials->ShowRectBlock(talkedAbout);
    co_yield tutorials->ShowAndHideMessage(MstTutorialMessageTypeEnum::AbilityPanelEdit_03);
    co_yield tutorials->ShowRectBlock(Focus::Around(plus));
    tutorials->SetTransparentBlock(false);
    _isPlanTaught = true;
    co_yield _abilityPanelEditInfo->TutorialPanelEdit();
    _isPlanTaught = false;
    UpdateDisp();
    tutorials->SetTransparentBlock(true);

    co_yield tutorials->ShowRectBlock(
        {.Transform = _tutorialRoot, .Size = _tutorialRoot->GetRect()->Size, .GestureType = NoGesture});
    co_yield tutorials->ShowAndHideMessage(MstTutorialMessageTypeEnum::AbilityPanelEdit_04);
    // With Execute off the button, the tap only ends the wait below, and this routine calls Send
    // itself.
    UIUtil::RemoveAllListeners(_executeButton); // there is no question this time
    co_yield WaitForTaughtTap(_executeButton);
    if (!co_await Send())
        co_return;
    co_yield ShowLevelUp(GetTargetStyle());
    // Reached only after a successful Send, so a failed one leaves the lesson unplayed.
    tutorials->SetPlayedTutorial(MstTutorialTypeEnum::AbilityPanelEdit);
}

void AbilityPanelEditWindow::ResetPanelEdit()
{
    _isPlanTaught = false;
    _abilityPanelEditPanelList->SetButtons(true);
    _abilityPanelEditPanelList->SetScrollEnable(true);
    // Taken off first, so that Execute is not attached twice when no lesson has removed it.
    UIUtil::RemoveAllListeners(_executeButton);
    OnTap(_executeButton, {this, &AbilityPanelEditWindow::Execute});
}

} // namespace App
