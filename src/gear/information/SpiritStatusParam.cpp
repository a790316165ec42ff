/*
 * Fills a panel with what one spirit grants: the weapon category and attribution it targets, its
 * status gains, three abilities and a skill. Initialize looks up the master records, sets up the
 * abilities and leaves the skill to ShowSkill. Bind has to supply the handles before either of
 * them runs.
 */
#include "gear/information/SpiritStatusParam.hpp"

#include "core/Message.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "kit/panels/SpiritSkillItem.hpp"
#include "kit/panels/SpiritTarget.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/skill.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritStatusParam)

void SpiritStatusParam::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_spiritParamTexts, _spiritBlessingAbility, _spiritEvolutionAbility1, _spiritEvolutionAbility2,
        _spiritSkillButton, _nullSkill));
    fields.BindOptional(NAMED(_attributionIcon, _weaponTypeIcon, _targetConditionNameText));
}

void SpiritStatusParam::Initialize(const Ref<SpiritData>& spirit)
{
    const auto& master = Master();
    const auto record = GetSpiritRecord(spirit);
    const auto blessing = record ? master.Get<MstSpiritBlessingRecord>().Get(record->BlessingId) : nullptr;
    // A missing record or blessing ends it before a field is touched, so the panel keeps what it
    // showed before.
    if (!blessing)
        return;
    const std::string target = ShowTarget(
        _weaponTypeIcon, _attributionIcon, blessing->TargetWeaponCategoryId, blessing->TargetMagicAttributionId);
    // An empty target text hides the condition line.
    UIUtil::SetDisplay(_targetConditionNameText, !target.empty());
    UIUtil::SetText(_targetConditionNameText, Message::Get(MstMessageTypeEnum::TargetCondition, {target}));
    ShowStatusUps(_spiritParamTexts, GetStatusUpRecord(record, master), spirit);

    for (const auto& button : {_spiritBlessingAbility, _spiritEvolutionAbility1, _spiritEvolutionAbility2})
        button->OnTap = OnTapAbilityButton;
    _spiritBlessingAbility->Initialize(blessing->AbilityId, true);
    ShowEvolutionAbilities(*spirit, _spiritEvolutionAbility1, _spiritEvolutionAbility2);
    ShowSkill(*spirit);
}

void SpiritStatusParam::ShowSkill(const SpiritData& spirit)
{
    const auto evolution = GetSkillEvolution(&spirit);
    const auto skill = evolution ? Master().Get<MstSkillRecord>().Get(evolution->SkillId) : nullptr;
    // _nullSkill is on display exactly when a skill was found; without one the skill button is
    // left as it was.
    UIUtil::SetDisplay(_nullSkill, bool(skill));
    if (!skill)
        return;
    _spiritSkillButton->OnTap = {this, [this, evolution](const auto&, bool) { OnTapSkillButton(evolution); }};
    // The last argument says whether the skill is reached: with a Step of 3, an EvolutionCnt of 2
    // gives false and 3 gives true.
    _spiritSkillButton->Initialize(
        GetSceneObject(), evolution->SkillSlot, skill, spirit.EvolutionCnt >= evolution->Step);
}

} // namespace App
