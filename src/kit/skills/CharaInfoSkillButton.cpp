/*
 * Fills a row with a skill's name, slot, cost, level and icon, and reports taps on it. The two
 * shorter Initialize overloads end in the longest one: the first looks the skill up by its id, the
 * second passes style 0 and then sets level and locks itself. The longest one also keeps the
 * skill, slot and parent that OnTapButton hands on later.
 */
#include "kit/skills/CharaInfoSkillButton.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "kit/skills/SkillFacts.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharaInfoSkillButton)

void CharaInfoSkillButton::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _skillName, _skillSlot, _bpNum, _skillIcon));
    fields.BindOptional(
        NAMED(_skillLevel, _weaponAttributionIcon, _spiritSkillChangeIcon, _nullLock, _spiritLockTextObj));
}

void CharaInfoSkillButton::WhenCreated() { UIUtil::AddListener(_button, {this, &CharaInfoSkillButton::OnTapButton}); }

void CharaInfoSkillButton::Initialize(const Handle<SceneObject>& parent, MstPlayerSkillSlotEnum slot,
    const Ref<const MstSkillRecord>& skill, int64_t styleId, const List<Ref<AbilityPanelData>>& abilityPanels,
    bool isSpiritSkillChange)
{
    _parent = parent;
    // A record with an id below 1 counts as no skill, so the code below only has to test `_skill`
    // for null.
    _skill = skill && skill->Id > 0 ? skill : nullptr;
    _slotNo = slot;
    _isSpiritSkillChange = isSpiritSkillChange;
    _isInit = true;
    ShowWeaponAttribution(_weaponAttributionIcon, _skill);
    UIUtil::SetDisplay(_skillIcon, bool(_skill));
    UIUtil::SetText(_skillName, _skill ? _skill->DisplayName : Text::Empty());
    UIUtil::SetText(_skillSlot, _skill ? GetSlotText(slot) : "1");
    UIUtil::SetText(_bpNum, _skill ? std::to_string(_skill->Cost) : "");
    // An empty row is done here, with slot "1" and no name or cost; its level and locks are not
    // touched.
    if (!_skill)
        return;
    UIUtil::SetDisplay(_spiritSkillChangeIcon, isSpiritSkillChange);
    UIUtil::SetDisplay(_spiritLockTextObj, false);
    if (styleId > 0)
        ShowLevel(styleId, abilityPanels);
    _skillIcon->Initialize({_skill, GetSkillElements(_skill, {}, styleId, abilityPanels, slot, 0)});
}

void CharaInfoSkillButton::ShowLevel(int64_t styleId, const List<Ref<AbilityPanelData>>& abilityPanels)
{
    const auto& master = Master();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    // A skill that a spirit has put there is found by style and slot, any other by the skill
    // itself and the style.
    const auto panel = _isSpiritSkillChange ? AbilityPanelUtil::GetAbilityPanelSetRecord(style, _slotNo, master)
                                            : AbilityPanelUtil::GetAbilityPanelSetRecord(_skill, styleId, master);
    // Without a panel the level is 1 and the lock stays as it is. With one, level 0 shows the lock
    // and still reads "1", because the label never goes below 1; level 3 hides the lock and reads
    // "3".
    const int32_t level = panel ? AbilityPanelUtil::GetPanelLevel(panel, styleId, abilityPanels, master) : 1;
    if (panel)
        UIUtil::SetDisplay(_nullLock, level < 1);
    UIUtil::SetText(_skillLevel, std::to_string(std::max(level, 1)));
}

void CharaInfoSkillButton::Initialize(const Handle<SceneObject>& parent, MstPlayerSkillSlotEnum slot, int64_t skillId,
    int64_t styleId, const List<Ref<AbilityPanelData>>& abilityPanels)
{
    const auto skill = Master().Get<MstSkillRecord>().Get(skillId);
    Initialize(parent, slot, skill, styleId, abilityPanels, false);
}

void CharaInfoSkillButton::Initialize(
    const Handle<SceneObject>& parent, MstPlayerSkillSlotEnum slot, const Ref<const MstSkillRecord>& skill, bool isOpen)
{
    UIUtil::SetDisplay(this, bool(skill));
    if (!skill)
        return;
    // This has to come first, because it hides the spirit lock text that is set below. Style 0
    // keeps it from working out a level.
    Initialize(parent, slot, skill, 0, {}, false);
    UIUtil::SetText(_skillLevel, "1");
    UIUtil::SetDisplay(_spiritLockTextObj, !isOpen);
    UIUtil::SetDisplay(_nullLock, !isOpen);
    UIUtil::SetButtonInteractable(_button, isOpen);
}

void CharaInfoSkillButton::OnTapButton()
{
    // Taps before the first Initialize are dropped. After it an empty row reports taps as well, so
    // whoever listens must expect a null skill.
    if (!_isInit)
        return;
    if (OnTap)
        OnTap(_skill, _isSpiritSkillChange);
    else if (_parent)
        _parent->Send(&ICharacterInformation::OnTapSkillInfo, _skill, _slotNo, _isSpiritSkillChange);
}

} // namespace App
