#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/AttackAreaIcon.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/SkillIcon.hpp"
#include "kit/skills/InformationWindow.hpp"
#include "records/master/ability_panel_names.hpp"
#include "records/master/common.hpp"

namespace App
{

// What a skill does, in full: content/templates/crew/CharaInfoSkillWindow.json
class CharaInfoSkillWindow final : public InformationWindow
{
public:
    // As the panels of a coat have made it, `addLevel` levels further. `isSpiritSkillChange`: a spirit has put it
    // there.
    void Initialize(const Closed& callback, const Handle<SceneObject>& parent, const Ref<const MstSkillRecord>& skill,
        MstPlayerSkillSlotEnum slot, int64_t styleId, const List<Ref<AbilityPanelData>>& abilityPanels,
        int32_t addLevel, bool isSpiritSkillChange);
    // As it will be once this panel, which opens one of its elements, is raised.
    void InitializeByOpenElement(
        const Closed& callback, const Handle<SceneObject>& parent, const Ref<const MstAbilityPanelSetRecord>& panel);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _skillName, _skillSlot, _skillLevel, _bpNum, _description;
    Handle<AttackAreaIcon> _attackAreaIcon;
    Handle<SkillIcon> _skillIcon;
    Handle<AttributionIcon> _weaponAttributionIcon;
};

} // namespace App
