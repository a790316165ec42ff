/*
 * Declares what a dialog hosts to explain an ability, a skill or a panel: Setup hands over the
 * dialog, then one of the three initializers chooses a window and fills it.
 */
#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/skills/CharaInfoAbilityWindow.hpp"
#include "kit/skills/CharaInfoSkillWindow.hpp"

namespace App
{

// A dialog about one ability or skill, or about what a panel brings.
class CommonAbilityAndSkillWindowDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    using AbilityPanels = List<Ref<AbilityPanelData>>;

    void Setup(Dialog* parentDialog) override { _dialog = parentDialog; }
    void InitializeByPanelRecord(const Ref<const MstAbilityPanelSetRecord>& panel, int32_t addLevel);
    void InitializeByAbility(const Ref<const MstAbilityRecord>& ability, int64_t styleId,
        const AbilityPanels& abilityPanels, int32_t addLevel, CharaInfoAbilityWindow::AbilityType abilityType,
        const Ref<const MstWorldLayerRecord>& worldLayer);
    void InitializeBySkill(const Ref<const MstSkillRecord>& skill, MstPlayerSkillSlotEnum slot, int64_t styleId,
        const AbilityPanels& abilityPanels, int32_t addLevel);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_charaInfoAbilityWindow, _charaInfoSkillWindow)); }
    // Compares both windows with the given one, so nullptr hides the two of them.
    void ShowOnly(const Component* window);
    InformationWindow::Closed CloseDialog();

    Handle<CharaInfoAbilityWindow> _charaInfoAbilityWindow;
    Handle<CharaInfoSkillWindow> _charaInfoSkillWindow;
    // Comes from Setup and not from the scene, which is why Bind leaves it out; the closing
    // callback depends on it.
    Handle<Dialog> _dialog;
};

} // namespace App
