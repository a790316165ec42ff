/*
 * Shows one of two information windows inside a dialog, for an ability or for a skill. Callers
 * that have the record go straight to the matching entry, while a panel set record is first looked
 * up and sent on by its panel type. On each path ShowOnly picks the window before it is filled.
 * Both windows get the same closing callback, which ends the dialog that Setup has stored.
 */
#include "kit/results/CommonAbilityAndSkillWindowDialogContent.hpp"

#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/map.hpp"
#include "records/master/skill.hpp"
#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonAbilityAndSkillWindowDialogContent)

void CommonAbilityAndSkillWindowDialogContent::ShowOnly(const Component* window)
{
    UIUtil::SetDisplay(_charaInfoAbilityWindow, _charaInfoAbilityWindow == window);
    UIUtil::SetDisplay(_charaInfoSkillWindow, _charaInfoSkillWindow == window);
}

InformationWindow::Closed CommonAbilityAndSkillWindowDialogContent::CloseDialog()
{
    // The window's flag is ignored, as the dialog goes either way. _dialog is read when the window
    // closes, not when the callback is made, so Setup has to have run by then.
    return {this, [this](bool) { _dialog->ForceClose(); }};
}

void CommonAbilityAndSkillWindowDialogContent::InitializeByAbility(const Ref<const MstAbilityRecord>& ability,
    int64_t styleId, const AbilityPanels& abilityPanels, int32_t addLevel,
    CharaInfoAbilityWindow::AbilityType abilityType, const Ref<const MstWorldLayerRecord>& worldLayer)
{
    ShowOnly(_charaInfoAbilityWindow);
    _charaInfoAbilityWindow->Initialize(
        CloseDialog(), GetSceneObject(), ability, styleId, abilityPanels, addLevel, abilityType, worldLayer);
}

void CommonAbilityAndSkillWindowDialogContent::InitializeBySkill(const Ref<const MstSkillRecord>& skill,
    MstPlayerSkillSlotEnum slot, int64_t styleId, const AbilityPanels& abilityPanels, int32_t addLevel)
{
    ShowOnly(_charaInfoSkillWindow);
    _charaInfoSkillWindow->Initialize(
        CloseDialog(), GetSceneObject(), skill, slot, styleId, abilityPanels, addLevel, false);
}

void CommonAbilityAndSkillWindowDialogContent::InitializeByPanelRecord(
    const Ref<const MstAbilityPanelSetRecord>& panel, int32_t addLevel)
{
    const auto& master = Master();
    const auto what = panel ? master.Get<MstAbilityPanelRecord>().Get(panel->PanelId) : nullptr;
    const int64_t styleId = GetStyle(panel, master);
    // Hides both windows first, so that an unknown panel, or a type without a case below, does not
    // leave the window of an earlier call on show.
    ShowOnly(nullptr);
    if (!what)
        return;
    switch (what->PanelType)
    {
    case MstAbilityPanelTypeEnum::SkillUp:
        return InitializeBySkill(
            master.Get<MstSkillRecord>().Get(what->SkillId), what->SkillSlot, styleId, {}, addLevel);
    case MstAbilityPanelTypeEnum::AbilityUp:
        return InitializeByAbility(master.Get<MstAbilityRecord>().Get(what->AbilityId), styleId, {}, addLevel,
            CharaInfoAbilityWindow::AbilityType::Normal, nullptr);
    case MstAbilityPanelTypeEnum::SkillElementOpen:
        // This case and StatusUp need the panel itself, not a skill or ability record, so they
        // call the window directly and must choose it themselves; the two cases above leave that
        // to the methods they call.
        ShowOnly(_charaInfoSkillWindow);
        return _charaInfoSkillWindow->InitializeByOpenElement(CloseDialog(), GetSceneObject(), panel);
    case MstAbilityPanelTypeEnum::StatusUp:
        ShowOnly(_charaInfoAbilityWindow);
        return _charaInfoAbilityWindow->InitializeByAbilityPanel(
            CloseDialog(), GetSceneObject(), what, styleId, addLevel);
    default: return;
    }
}

} // namespace App
