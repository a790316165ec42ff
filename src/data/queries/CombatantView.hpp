#pragma once
#include "core/actor/ActorGroup.hpp"
#include "data/queries/ability/AbilityElementData.hpp"
#include "data/queries/skill/SkillElementData.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "engine/Maths.hpp"

#include <map>

namespace App
{

// Who fights, as queries over skills, abilities and enemies see them. The battle's actors implement it.
class CombatantView
{
public:
    virtual ~CombatantView() = default;

    virtual int64_t HitPoint() const = 0;
    virtual FixedValueInt64 GetMaxHitPoint() const = 0;
    virtual int32_t Level() const = 0;
    virtual int32_t CurrentBp() const = 0; // 0 for who is no player
    virtual int64_t GetMaxHpPenaltyRatio() const = 0; // per ten thousand
    virtual int64_t GetBarrierPoint() const = 0;
    virtual int64_t GetExtraPoint(MstBattleExtraPointTypeEnum type) const = 0;
    virtual int64_t GetSpeciesId() const = 0;
    virtual bool IsOverDriveReady() const = 0;
    virtual bool IsSkipTurn() const = 0;
    virtual bool IsSpellComplete() const = 0;
    virtual int32_t ContinuousSkill() const = 0; // skills used in a row so far

    virtual bool IsStatusAilment(MstStatusAilmentEnum ailment) const = 0;
    virtual const CombatantView* SenderOf(MstStatusAilmentEnum ailment) const = 0;

    // Absent for a skill that isn't theirs.
    virtual List<SkillElementData> GetSkillElements(const MstSkillRecord& skill) const = 0;
    virtual MstPlayerSkillSlotEnum GetSkillSlotEnum(const MstSkillRecord& skill) const = 0; // None for who is no player
    virtual List<AbilityElementData> GetAbilityElementDatas() const = 0;

    virtual MstAttributionEnum GetAttribution() const = 0;
    virtual std::map<MstAttributionEnum, int64_t> GetPenetrations() const = 0;
    virtual int64_t GetResistRate(const List<MstAttributionEnum>& attributions,
        const std::map<MstAttributionEnum, int64_t>& penetrations) const = 0;

    virtual App::ActorGroup Group() const = 0;
    virtual Vector3 GetPosition() const = 0;
    virtual bool IsDirection(const CombatantView& attacker, MstBattleDirectionEnum direction) const = 0;
    virtual const CombatantView* LockOnTarget() const = 0;
    virtual const CombatantView* NearestEnemy() const = 0;

    virtual MstEnemyTypeEnum EnemyType() const = 0; // Invalid for who is no enemy
    virtual bool IsBoss() const = 0;
    // Things on the field say by themselves which skills hit them.
    virtual bool IsObject() const { return false; }
    virtual bool IsValidTarget(const CombatantView&, MstSkillTargetEnum) const { return false; }
};

} // namespace App
