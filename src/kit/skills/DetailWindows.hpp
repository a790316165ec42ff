#pragma once
#include "engine/Template.hpp"
#include "kit/skills/CharaInfoAbilityWindow.hpp"
#include "kit/skills/CharaInfoSkillWindow.hpp"

namespace App
{

// Opens the windows about skills and abilities below its object, one at a time:
// content/templates/crew/DetailWindows.json
//   _details->ShowAbility(ability, CharaInfoAbilityWindow::AbilityType::Normal);
class DetailWindows final : public QelComponent
{
public:
    using AbilityType = CharaInfoAbilityWindow::AbilityType;
    using Panels = List<Ref<AbilityPanelData>>; // absent: as the player has raised them

    // As they are for a coat, or by themselves.
    void ShowSkill(const Ref<const MstSkillRecord>& skill, MstPlayerSkillSlotEnum slot, int64_t styleId = 0,
        const Panels& panels = {}, int32_t addLevel = 0, bool isSpiritSkillChange = false);
    void ShowOpenElement(const Ref<const MstAbilityPanelSetRecord>& panel); // what it opens of its skill
    void ShowAbility(const Ref<const MstAbilityRecord>& ability, AbilityType type, int64_t styleId = 0,
        const Panels& panels = {}, int32_t addLevel = 0, const Ref<const MstWorldLayerRecord>& worldLayer = {});
    bool IsOpen() const { return bool(_open); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_skillWindow, _abilityWindow)); }
    template <class Window>
    Window* Open(const Ref<const Template>& source);
    void Dismiss(bool) { _open->Dismiss(); }

    Ref<const Template> _skillWindow, _abilityWindow;
    Handle<InformationWindow> _open;
};

} // namespace App
