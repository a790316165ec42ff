#pragma once
#include "battle/rules/status/EntityStatus.hpp"
#include "data/queries/skill/MstSkillElementRecordExtensions.hpp"

#include <optional>

namespace App
{

// One thing that an attack does: damage by its skill element, or an amount of its own.
struct DamageData
{
    FixedValueInt64 PercentageDamage; // of the target's most hit points, in per cent
    int64_t PercentageDamageMax = 0; // in whole points; 0 for no bound
    int64_t FixedDamage = 0;
    std::optional<App::SkillElementData> SkillElementData;
    int64_t Turn = 0; // of an ailment that it brings
    Ref<App::AbilityElementData> AbilityElementData; // that has made it; none for a skill
    bool InvalidOverDrivePoint = false;
    bool InvalidChainReset = false;
    bool InvalidAttributionEffect = false; // shows no element
    bool InvalidReflection = false;
    bool InvalidFlyText = false;
    MstPlayerSkillSlotEnum SkillSlotEnum{};

    // What came of it.
    FixedValueInt64 DamageResult;
    MstBattleHitTypeEnum HitTypeEnum{}; // Critical for a weakness
    bool IsCritical = false;
    bool IsGuard = false;
    bool Invalid = false; // it had no effect at all

    MstSkillEffectEnum Effect() const { return SkillElementData ? SkillElementData->Effect() : MstSkillEffectEnum{}; }
};

// What somebody does to one target at one moment: a hit, a heal, an ailment. The attacker's side fills in the first
// half, the target the other one, and then hands the damage back in its parts.
struct AttackData
{
    struct InputData
    {
        Handle<EntityStatus> Attacker; // none for the world itself
        int64_t Accuracy = 0;
        std::vector<DamageData> DamageDataList; // in the order in which they work
        std::string Text; // stands beside the number
        int64_t MotionDamageRate = 10'000; // the share of this blow of the motion
        int64_t BreakValue = 1; // break points that it takes
        MstPlayerSkillSlotEnum SkillSlotEnum{};
        int64_t SkillRecordId = 0; // 0 for no skill
        bool AbsolutelyHit = false;
        bool InvalidLastAttacker = false; // the target doesn't turn on the attacker
        bool AbsolutelyCritical = false;
        int64_t DamageBoost = 0; // on top of 10000
        bool InvalidBreakPoint = false;
        bool InvalidGuts = false;
        bool IsOverDrive = false;

        bool IsSkill() const { return SkillRecordId != 0; }
        List<App::SkillElementData> GetSkillElementDatas() const;

        // What skill and abilities add against this target; each ability that does is announced, and used.
        int64_t GetDamageBoostValue(const EntityStatus& target) const;
        int64_t GetCriticalBoostValue(const EntityStatus& target) const;
        int64_t GetCriticalDamageBoostValue(const EntityStatus& target) const;
        int64_t GetAccuracyBoostValue(const EntityStatus& target) const;
        int64_t GetEvasionBoostValue(EntityStatus& target) const;
        int64_t GetTurnBoostValue(const EntityStatus& target) const;
        int64_t GetDefenseReflectionValue(const EntityStatus& target) const;
        Boost GetHealBoostValue(const EntityStatus& target, MstCharaStatusTypeEnum targetParam) const;
        Boost GetBuffBoostValue(const EntityStatus& target, MstCharaStatusTypeEnum targetParam) const;
        Boost GetDebuffBoostValue(const EntityStatus& target, MstCharaStatusTypeEnum targetParam) const;
    };
    struct OutputData
    {
        bool Dead = false;
        bool IsBreak = false;
        bool IsMiss = false;
        bool IsReflection = false;
    };

    InputData Input;
    OutputData Output;

    bool IsCritical() const;
    bool IsWeak() const;
    bool IsGuard() const; // every part of it
    bool IsDamage() const; // whether it could hurt at all
    bool IsStatusChange() const; // for the worse
    int64_t GetDamageResult() const; // of each part only the whole points count
};

// A skill that cuts in: somebody's last one.
struct InterruptSkillData
{
    Handle<EntityStatus> Attacker;
    Ref<const MstSkillRecord> SkillRecord;
    Handle<EntityStatus> Target;
};

} // namespace App
