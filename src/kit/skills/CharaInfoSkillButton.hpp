#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/SkillIcon.hpp"
#include "records/master/common.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Whoever shows all about somebody is told of taps on their skills and abilities.
struct ICharacterInformation
{
    virtual ~ICharacterInformation() = default;
    virtual void OnTapSkillInfo(Ref<const MstSkillRecord> skill, MstPlayerSkillSlotEnum slot, bool isSpiritSkill) = 0;
    virtual void OnTapAbilityInfo(Ref<const MstAbilityRecord> ability) = 0;
};

// A skill as a row: content/templates/crew/SkillRow.json. A tap goes to OnTap, or else to the parent.
class CharaInfoSkillButton final : public QelComponent
{
public:
    Callback<void(Ref<const MstSkillRecord>, bool isSpiritSkillChange)> OnTap;

    // In a slot of a coat; a style below 1 leaves level and lock as they are. `isSpiritSkillChange`: the spirit has put
    // it there.
    void Initialize(const Handle<SceneObject>& parent, MstPlayerSkillSlotEnum slot,
        const Ref<const MstSkillRecord>& skill, int64_t styleId, const List<Ref<AbilityPanelData>>& abilityPanels,
        bool isSpiritSkillChange);
    void Initialize(const Handle<SceneObject>& parent, MstPlayerSkillSlotEnum slot, int64_t skillId, int64_t styleId,
        const List<Ref<AbilityPanelData>>& abilityPanels);
    // Of a spirit, which may not have come so far yet.
    void Initialize(const Handle<SceneObject>& parent, MstPlayerSkillSlotEnum slot,
        const Ref<const MstSkillRecord>& skill, bool isOpen);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapButton();
    void ShowLevel(int64_t styleId, const List<Ref<AbilityPanelData>>& abilityPanels);

    Handle<SceneObject> _spiritSkillChangeIcon, _nullLock, _spiritLockTextObj;
    Handle<AppButton> _button;
    Handle<Label> _skillName, _skillSlot, _skillLevel, _bpNum;
    Handle<SkillIcon> _skillIcon;
    Handle<AttributionIcon> _weaponAttributionIcon;

    Handle<SceneObject> _parent;
    Ref<const MstSkillRecord> _skill;
    MstPlayerSkillSlotEnum _slotNo = MstPlayerSkillSlotEnum::Slot1;
    bool _isInit = false, _isSpiritSkillChange = false;
};

} // namespace App
