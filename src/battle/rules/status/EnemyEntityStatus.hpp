#pragma once
#include "battle/rules/status/EntityStatus.hpp"
#include "hub/battle/EnemySetData.hpp"

#include <deque>

namespace App
{

// An enemy of a set. It acts by rules that depend on how it goes for it; each of them is a list of turns.
class EnemyEntityStatus final : public EntityStatus
{
public:
    explicit EnemyEntityStatus(const EnemySetData::EnemyData& enemy);

    const EnemySetData::EnemyData& EnemyData() const { return _enemy; }
    const Ref<const MstEnemyRecord>& EnemyRecord() const { return _record; } // none for an unknown one
    int64_t GetEnemyId() const { return _enemy.GetEnemyId(); }
    MstEnemySizeTypeEnum GetSize() const;
    bool IsWallDefense() const; // never moves
    bool IsLeader = false; // the first one of the fight
    void SetLevel(int32_t level); // and makes it whole
    MstEnemyTargetTypeEnum GetTargetType(int64_t skillId) const;
    std::pair<Text, Text> GetSkillDisplayText(int64_t skillId) const;
    int64_t GetBaseDropGold() const;
    int64_t GetBaseDropExp() const;
    Ref<ItemModel> GetDropItemRecord() const;
    int64_t GetTreasureModelId() const;

    // ---- what it does next

    void CheckActionRule(); // the state of the fight may have changed its mind
    void PrepareNextAction(); // after a turn
    void ResetActionRuleIndex() { _skillSetIndex = 0; }
    std::deque<Ref<const MstSkillRecord>> QueueSkillRecords; // of its next turn; empty when it has no rules
    Event<> OnNextAction; // it has another one in mind

    App::ActorGroup Group() const override { return App::ActorGroup::Enemy; }
    int64_t GetId() const override { return GetEnemyId(); }
    std::string GetName() const override;
    int32_t Level() const override { return _enemy.Lv; }
    MstAttributionEnum GetAttribution() const override;
    int64_t GetSpeciesId() const override;
    std::string GetSpeciesText() const override;
    int64_t GetWeaponId() const override { return 0; }
    MstAttributionEnum GetWeaponAttribution() const override { return MstAttributionEnum::None; }
    std::string GetMainAnimationPath(MstMotionMainTypeEnum type) const override;
    std::vector<std::string> GetExtraAnimationPaths(const MstMotionExtraCategoryRecord& category) const override;
    MstBattleVfxSizeEnum GetVfxSizeEnum() const override;
    MstEnemyTypeEnum EnemyType() const override;

    int64_t GetBase(MstCharaStatusTypeEnum type) const override;
    float GetMove(int32_t bp) const override;
    using EntityStatus::GetMove;
    int64_t GetCurrentHp() const override { return _hp; }
    void SetCurrentHp(int64_t value) override;

    int64_t GetCharaResistRate(MstAttributionEnum attribution) const override;
    Ref<const MstCharaResistAilmentParamRecord> GetResistAilment() const override;
    Ref<const MstCharaResistDebuffParamRecord> GetResistDebuff() const override;
    List<Ref<const MstSkillRecord>> GetSkillRecords() const override { return _skills; }
    List<SkillElementData> GetSkillElements(const MstSkillRecord& skill) const override;
    std::vector<AbilityWithOrigin> GetAbilityRecords() const override;
    std::vector<AbilityDescriptionData> GetAllAbilityDescriptionData() const override;

private:
    bool CheckEnemyActionRuleSetRecord();
    void UpdateNextSkillRecords();

    EnemySetData::EnemyData _enemy;
    Ref<const MstEnemyRecord> _record;
    int64_t _hp = 0;
    List<Ref<const MstSkillRecord>> _skills;
    Ref<const MstEnemyActionRuleSetRecord> _ruleRecord;
    int32_t _skillSetIndex = 0; // turns of its rules so far
    bool _isIdleLogged = false;
};

} // namespace App
