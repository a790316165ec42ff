/*
 * Opens a modal dialog with the details of one ability panel set, with neither header nor buttons
 * of its own.
 */
#include "growth/stars/PanelDetail.hpp"

#include "dialogs/DialogManager.hpp"
#include "kit/results/CommonAbilityAndSkillWindowDialogContent.hpp"

namespace App
{

Routine ShowPanelDetail(Ref<const MstAbilityPanelSetRecord> panelSet)
{
    const auto dialog = MakeRef<Dialog::Setting>("", "kit/AbilityAndSkillWindow");
    dialog->EnableHeader = false;
    dialog->ButtonSet = Dialog::ButtonSetType::None;
    // The record is captured by value, so the callback holds its own reference when the content is
    // set up later.
    dialog->OnSetupCustomContent = {Always, [panelSet](SceneObject* content)
        { content->Get<CommonAbilityAndSkillWindowDialogContent>()->InitializeByPanelRecord(panelSet, 1); }};
    return DialogManager::OpenModal(dialog);
}

} // namespace App
