#pragma once
#include "data/queries/CombatantView.hpp"
#include "records/master/common.hpp"

// Somebody in a battle, with as much of a status as a test sets.
struct FakeCombatant : App::CombatantView
{
    int64_t Hp = 1, MaxHp = 1;
    int32_t Lv = 1;

    int64_t HitPoint() const override { return Hp; }
    Shared::FixedValueInt64 GetMaxHitPoint() const override { return MaxHp; }
    int32_t Level() const override { return Lv; }
    int32_t CurrentBp() const override { return 0; }
    int64_t GetMaxHpPenaltyRatio() const override { return 0; }
    int64_t GetBarrierPoint() const override { return 0; }
    int64_t GetExtraPoint(Shared::MstBattleExtraPointTypeEnum) const override { return 0; }
    int64_t GetSpeciesId() const override { return 0; }
    bool IsOverDriveReady() const override { return false; }
    bool IsSkipTurn() const override { return false; }
    bool IsSpellComplete() const override { return false; }
    int32_t ContinuousSkill() const override { return 0; }
    bool IsStatusAilment(Shared::MstStatusAilmentEnum) const override { return false; }
    const CombatantView* SenderOf(Shared::MstStatusAilmentEnum) const override { return nullptr; }
    Shared::List<App::SkillElementData> GetSkillElements(const Shared::MstSkillRecord&) const override { return {}; }
    Shared::MstPlayerSkillSlotEnum GetSkillSlotEnum(const Shared::MstSkillRecord&) const override { return {}; }
    Shared::List<App::AbilityElementData> GetAbilityElementDatas() const override { return {}; }
    Shared::MstAttributionEnum GetAttribution() const override { return {}; }
    std::map<Shared::MstAttributionEnum, int64_t> GetPenetrations() const override { return {}; }
    int64_t GetResistRate(const Shared::List<Shared::MstAttributionEnum>&,
        const std::map<Shared::MstAttributionEnum, int64_t>&) const override
    {
        return 0;
    }
    App::ActorGroup Group() const override { return App::ActorGroup::Enemy; }
    Engine::Vector3 GetPosition() const override { return {}; }
    bool IsDirection(const CombatantView&, Shared::MstBattleDirectionEnum) const override { return false; }
    const CombatantView* LockOnTarget() const override { return nullptr; }
    const CombatantView* NearestEnemy() const override { return nullptr; }
    Shared::MstEnemyTypeEnum EnemyType() const override { return {}; }
    bool IsBoss() const override { return false; }
};
