// Skills: what they do, cost and say, when they can be used and on whom, and what each is worth against a target.
#pragma once
#include "data/queries/skill/MstSkillElementRecordExtensions.hpp"
#include "engine/Handle.hpp"
#include "records/user/chara_names.hpp"

#include <map>

namespace App
{

enum class SkillStatus : int32_t
{
    Valid,
    NotEnoughBp,
    NotEnoughMaxHp,
    NotEnoughOverDrive,
    NotCondition,
    CannotActivate
};

enum class AttackArea : int32_t
{
    Single,
    Multiple,
    Max
};

// ---- plain facts

std::string GetDisplayName(const MasterTable<MstSkillRecord>& table, int64_t skillId);
inline bool IsSingleAttack(const MstSkillRecord* skill) { return skill && skill->SingleAttack != 0; }
inline bool IsCaution(const MstSkillRecord* skill) { return skill && skill->Caution != 0; }
inline bool IsMoveAttack(const MstSkillRecord* skill) { return skill && skill->MoveAttack != 0; }
AttackArea GetAttackArea(const MstSkillRecord* skill);
MstSkillTargetEnum GetTargetEnum(
    const MstSkillRecord* skill, const MasterdataAccessor& master = MasterdataAccessor::Instance());
int64_t GetSpellId(const MstSkillRecord* skill); // 0 for a skill that isn't one
int64_t GetBurstSlashId(const MstSkillRecord* skill);
Ref<const MstSkillSpellRecord> GetSkillSpellRecord(const MstSkillRecord* skill, const MasterdataAccessor& master);
Ref<const MstSkillBurstSlashRecord> GetSkillBurstSlashRecord(
    const MstSkillRecord* skill, const MasterdataAccessor& master);

// ---- elements

List<Ref<const MstSkillContainerRecord>> GetSkillContainerRecords(
    const MstSkillRecord* skill, const MasterdataAccessor& master);
List<Ref<const MstSkillElementRecord>> GetSkillElements(const MstSkillRecord* skill, const MasterdataAccessor& master);
// Absent for no skill.
List<SkillElementData> GetSkillElementDatas(
    const MstSkillRecord* skill, const MasterdataAccessor& master, int64_t level);
// As the panels of a style have made them.
List<SkillElementData> GetSkillElements(const MstSkillRecord* skill, const QueryContext& context, int64_t styleId,
    const List<Ref<AbilityPanelData>>& abilityPanels, MstPlayerSkillSlotEnum skillSlot, int32_t addLevel);

int64_t GetTotalDamageRate(const MstSkillRecord* skill, const MasterdataAccessor& master);
bool IsDamageSkill(const MstSkillRecord* skill, const MasterdataAccessor& master);
bool IsBlow(const MstSkillRecord* skill, const MasterdataAccessor& master); // moves its target
List<MstAttributionEnum> GetAttributionEnums(const MstSkillRecord* skill, const MasterdataAccessor& master);
int32_t GetHitCount(const MstSkillRecord* skill, const MasterdataAccessor& master, int64_t styleId);

// ---- texts

std::string GetAreaText(const MstSkillRecord* skill, const QueryContext& context = {});
std::string GetDescription(const MstSkillRecord* skill, const QueryContext& context, int64_t styleId,
    const List<Ref<AbilityPanelData>>& abilityPanels, MstPlayerSkillSlotEnum skillSlot, int32_t addLevel);
std::string GetDescriptionEnemy(const MstSkillRecord* skill, const QueryContext& context = {});

// ---- in battle

// Per ten thousand: 10000 is one full hit. Auto battle takes the skill with the most for its cost.
int64_t GetDamageRate(const MstSkillRecord& skill, const CombatantView* attacker, const CombatantView* target,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
int32_t GetCost(const MstSkillRecord& skill, const CombatantView& user,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
SkillStatus GetSkillStatus(const MstSkillRecord& skill, const CombatantView& user,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
inline bool CanInvoke(const MstSkillRecord& skill, const CombatantView& user,
    const MasterdataAccessor& master = MasterdataAccessor::Instance())
{
    return GetSkillStatus(skill, user, master) == SkillStatus::Valid;
}
bool IsValid(const MstSkillRecord* skill, const CombatantView* owner, const CombatantView* other,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
bool IsValidTarget(const MstSkillRecord* skill, const CombatantView* attacker, const CombatantView* target,
    bool isLockOnTarget, const MasterdataAccessor& master = MasterdataAccessor::Instance());
int32_t GetSkillExpansion(const MstSkillRecord* skill, const CombatantView* owner, const CombatantView* other,
    const MasterdataAccessor& master = MasterdataAccessor::Instance()); // of its area
float GetRangeDistance(const MstSkillRecord& skill, int32_t expansion); // how far it reaches; 0 around the user
// Aims the area of a skill; it stays where it is without a direction.
template <class Collision>
void UpdateDamageCollision(const Handle<Collision>& collision, Vector3 position, Vector3 direction)
{
    if (collision && direction.Normalized() != Vector3())
        collision->SetTransform(position, Quaternion::LookAt(direction));
}

// ---- effects and sounds, by the tags that motions name

struct SkillVfxTagParam
{
    int64_t VfxId = 0;
    float Scale = 0;
};
std::map<int64_t, SkillVfxTagParam> GetVfxTagTable(const MstSkillRecord* skill, const MasterdataAccessor& master);
std::map<int64_t, int64_t> GetSeTagTable(const MstSkillRecord* skill, const MasterdataAccessor& master);
List<int64_t> GetVfxIds(const MstSkillRecord* skill, const MasterdataAccessor& master); // to be loaded before
List<int64_t> GetSeIds(const MstSkillRecord* skill, const MasterdataAccessor& master);

} // namespace App
