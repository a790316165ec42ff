/*
 * Gives a breakable thing the same interface as a fighter, with fixed and mostly empty answers: no
 * skills, abilities, weapon or animations. Its hit points are the one state held here, written by
 * SetCurrentHp and read back by GetCurrentHp. Whether it can be targeted is left to its stance.
 */
#pragma once
#include "battle/rules/status/EntityStatus.hpp"

namespace App
{

// Something on the field that breaks after a few hits. Nothing makes it better or worse.
class ObjectEntityStatus final : public EntityStatus
{
public:
    App::ActorGroup Group() const override { return App::ActorGroup::Object; }
    int64_t GetId() const override { return 0; }
    std::string GetName() const override { return ""; }
    int32_t Level() const override { return 0; }
    MstAttributionEnum GetAttribution() const override { return MstAttributionEnum::None; }
    int64_t GetSpeciesId() const override { return 0; }
    std::string GetSpeciesText() const override { return ""; }
    int64_t GetWeaponId() const override { return 0; }
    MstAttributionEnum GetWeaponAttribution() const override { return MstAttributionEnum::None; }
    std::string GetMainAnimationPath(MstMotionMainTypeEnum) const override { return ""; }
    std::vector<std::string> GetExtraAnimationPaths(const MstMotionExtraCategoryRecord&) const override { return {}; }
    MstBattleVfxSizeEnum GetVfxSizeEnum() const override { return MstBattleVfxSizeEnum::Normal; }

    // The maximum of 3 hit points is its one base value; every other type gives 0.
    int64_t GetBase(MstCharaStatusTypeEnum type) const override
    {
        return type == MstCharaStatusTypeEnum::MaxHitPoint ? 3 : 0;
    }
    int64_t GetCurrentHp() const override { return _hp; }
    // Keeps the value between 0 and the damaged maximum: where that is 3, setting 5 stores 3 and
    // setting -1 stores 0.
    void SetCurrentHp(int64_t value) override { _hp = std::clamp<int64_t>(value, 0, GetMaxHitPointDamaged()); }

    int64_t GetCharaResistRate(MstAttributionEnum) const override { return 10'000; }
    List<Ref<const MstSkillRecord>> GetSkillRecords() const override { return {}; }
    List<SkillElementData> GetSkillElements(const MstSkillRecord&) const override { return {}; }
    // Turns every status effect away: nothing is stored, and false tells the caller so.
    bool AddStatusEffectData(const StatusEffectData&) override { return false; }
    std::vector<AbilityWithOrigin> GetAbilityRecords() const override { return {}; }
    std::vector<AbilityDescriptionData> GetAllAbilityDescriptionData() const override { return {}; }
    bool IsObject() const override { return true; }
    bool IsValidTarget(const CombatantView& attacker, MstSkillTargetEnum target) const override;

private:
    // Stays 0 until SetCurrentHp first raises it.
    int64_t _hp = 0;
};

} // namespace App
