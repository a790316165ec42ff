/*
 * Declares the status of a party member, which puts the rules' general questions to one unit of
 * the party. Simple answers are read inline from the unit's record or the parameter object; longer
 * ones stand in the source file. Setters for hit points, overdrive, extra points and the penalty
 * ratio write to that same record, so whoever else holds the unit sees the change at once.
 */
#pragma once
#include "battle/rules/status/EntityStatus.hpp"
#include "hub/battle/BattleBasicData.hpp"
#include "hub/battle/BattleTotalizingData.hpp"
#include "hub/party/CharacterParameter.hpp"
#include "hub/party/ClientPartyData.hpp"

namespace App
{

// A member of the party. Hit points, overdrive and the like stand in the member's own record: they last for the run.
class PlayerEntityStatus final : public EntityStatus
{
public:
    // The unit must not be null and must carry its style and status, as construction reads the one
    // and writes the other. It adds the setting's extra hit points to the record, once for each
    // status built on it.
    PlayerEntityStatus(MstPartyUnitPositionEnum unitPosition, Ref<ClientPartyUnitData> unit);

    MstPartyUnitPositionEnum UnitPosition() const { return _unitPosition; }
    const Ref<ClientPartyUnitData>& PartyUnitData() const { return _unit; }
    BattleTotalizingData::Member Member() const { return {GetStyleId(), _unit->UserId}; } // under which it is counted
    int64_t GetStyleId() const { return _unit->Style->StyleId; }
    // An empty name brings back the usual one, as GetName takes empty to mean none.
    void SetFakeName(std::string name) { _fakeName = std::move(name); } // that a lesson gives it
    int64_t GetMight() const { return _parameter.GetStatusParam().Might(); }
    int64_t GetWeaponMasteryRateValue() const;
    int64_t GetKingSignCnt() const { return _unit->Style->KingSignCnt; }
    Ref<const MstSkillRecord> GetSkillRecord(MstPlayerSkillSlotEnum slot) const;

    App::ActorGroup Group() const override { return App::ActorGroup::Player; }
    // Two members of the same style share this id; Member() also carries the user id to tell them
    // apart.
    int64_t GetId() const override { return GetStyleId(); }
    std::string GetName() const override;
    int32_t Level() const override { return _unit->Chara->Lv; }
    MstAttributionEnum GetAttribution() const override;
    int64_t GetSpeciesId() const override;
    std::string GetSpeciesText() const override;
    int64_t GetWeaponId() const override;
    MstAttributionEnum GetWeaponAttribution() const override;
    std::string GetMainAnimationPath(MstMotionMainTypeEnum type) const override;
    std::vector<std::string> GetExtraAnimationPaths(const MstMotionExtraCategoryRecord& category) const override;
    MstBattleVfxSizeEnum GetVfxSizeEnum() const override { return MstBattleVfxSizeEnum::Normal; }
    // May be null; GetWeaponId and the other weapon queries each deal with an empty hand.
    Ref<WeaponData> GetWeaponData() const override { return _parameter.GetStatusParam().Unit().Weapon; }
    Ref<AccessoryData> GetAccessoryData() const override { return _unit->Accessory; }
    Ref<SpiritData> GetSpiritData() const override { return _unit->BlessingSpirit; }

    int64_t GetBase(MstCharaStatusTypeEnum type) const override;
    int64_t GetCharaSpellRate() const override;
    int64_t GetRecoverBattlePoint() const override { return _parameter.GetStatusParam().BattlePoint(); }
    int64_t GetCurrentHp() const override { return _unit->Status->Hp; }
    void SetCurrentHp(int64_t value) override;
    int64_t GetMaxHpPenaltyRatio() const override { return _unit->Status->MaxHpPenaltyRatio; }
    // Stored as given, without limits. GetMaxHpPenalty later counts only its full hundreds, so 199
    // weighs as much as 100.
    void SetMaxHpPenaltyRatio(int64_t value) override { _unit->Status->MaxHpPenaltyRatio = value; }
    int64_t GetMaxHpPenalty() const override;
    int32_t GetOverDrivePoint() const override { return _unit->Status->OverDrivePoint; }
    void SetOverDrivePoint(int32_t point) override;
    int32_t AddOverDrivePoint(int32_t add) override;
    int64_t GetExtraPoint(MstBattleExtraPointTypeEnum type) const override;
    void SetExtraPoint(MstBattleExtraPointTypeEnum type, int64_t value) override;

    int64_t GetCharaResistRate(MstAttributionEnum attribution) const override;
    Ref<const MstCharaResistAilmentParamRecord> GetResistAilment() const override;
    Ref<const MstCharaResistDebuffParamRecord> GetResistDebuff() const override;
    List<Ref<const MstSkillRecord>> GetSkillRecords() const override;
    List<SkillElementData> GetSkillElements(const MstSkillRecord& skill) const override;
    List<SkillElementData>* FindSkillElements(const MstSkillRecord& skill) override;
    MstPlayerSkillSlotEnum GetSkillSlotEnum(const MstSkillRecord& skill) const override;
    int32_t GetAbilitySkillExpansion(int64_t skillId) const override;
    // Hides no step of the base: it calls the base version first and then feeds _parameter.
    void AddAbilityElementData(const Ref<AbilityElementData>& element) override;
    std::vector<AbilityWithOrigin> GetAbilityRecords() const override { return _parameter.GetAllAbilityRecords(); }
    std::vector<AbilityDescriptionData> GetAllAbilityDescriptionData() const override;

private:
    // The hit points come with the unit's record, which holds them before this status exists.
    bool StartsFull() const override { return false; }
    void WhenReset() override;
    bool IsMeant(const BattleBasicData::SystemAbilityData& ability) const;

    MstPartyUnitPositionEnum _unitPosition;
    // Has to stay declared before _style and _parameter: members are initialised in the order of
    // declaration, and both of those read it.
    Ref<ClientPartyUnitData> _unit;
    Ref<const MstPlayerStyleRecord> _style;
    // Keeps its own set of ability elements beside the base's; resistances and weapon mastery are
    // worked out from it.
    CharacterParameter _parameter;
    std::string _fakeName;
    // Empty until first asked for; mutable because a const getter fills it.
    mutable std::optional<int64_t> _weaponMasteryRateValue;
};

} // namespace App
