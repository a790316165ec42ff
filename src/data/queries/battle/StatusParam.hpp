// What somebody who fights for the player is capable of.
#pragma once
#include "data/queries/ability/AbilityElementData.hpp"
#include "data/queries/battle/Might.hpp"
#include "data/queries/common/Constants.hpp"
#include "records/master/chara_names.hpp"
#include "records/master/player_style_names.hpp"
#include "records/master/weapon_names.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"

#include <map>
#include <utility>
#include <vector>

namespace App
{

// Who it is, and what they carry. Without character and style there are no values; the rest may be none.
struct StatusUnit
{
    Ref<CharaData> Chara;
    Ref<PlayerStyleData> Style;
    Ref<WeaponData> Weapon; // for none, the default weapon of the style
    Ref<AccessoryData> Accessory;
    Ref<SpiritData> BlessingSpirit;
    Ref<SpiritData> ProtectionSpirit; // the party's
    MstPartyUnitPositionEnum Position{};
    List<Ref<AbilityPanelData>> AbilityPanels;
};

struct StatusBonus // what a mode gives to everybody
{
    int64_t MaxHp = 0;
    int64_t Attack = 0;
};

class StatusParam
{
public:
    void UpdateParameter(const StatusUnit& unit, const QueryContext& context = {},
        const MightSetting* setting = nullptr, const StatusBonus& bonus = {});

    // With panels, spirits and all abilities that always work. Accuracy and evasion are 0 here.
    int64_t GetParam(MstCharaStatusTypeEnum statusType) const;
    int64_t Accuracy() const;
    int64_t Evasion() const;
    int64_t BattlePoint() const; // at the start of a battle
    int64_t GetBase(MstCharaStatusTypeEnum statusType) const; // of style, level and rarity alone

    int64_t Might() const { return _might; }
    int64_t BaseMight() const { return _baseMight; } // whatever the quest
    FixedValueInt64 CalcMight(const MightSetting* setting, const QueryContext& context = {}) const;

    const StatusUnit& Unit() const { return _unit; }
    const List<App::AbilityElementData>& AbilityElementData() const { return _abilityElementDatas; }
    void AddAbilityElementData(const App::AbilityElementData& element) { _abilityElementDatas.push_back(element); }

private:
    struct Value
    {
        int64_t Base = 0, Current = 0;
    };

    void SetBases(const MstPlayerStyleRecord* style, const QueryContext& context);
    void CalcAbilityPanels(const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
    void CalcSpirits(const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
    void CalcStatusUps(const SpiritData* spirit, int64_t statusUpId, const MasterdataAccessor& master);
    void CalcAbilityElements(bool isAttackAndDefense, const MasterdataAccessor& master);
    void AddTargetParam(MstCharaStatusTypeEnum statusType, int64_t value);
    void AddRateTargetParam(MstCharaStatusTypeEnum statusType, int64_t rate);
    int64_t Current(MstCharaStatusTypeEnum statusType) const;

    StatusUnit _unit;
    MstAttributionEnum _magicAttribution{}, _weaponAttribution{};
    std::map<MstCharaStatusTypeEnum, Value> _values;
    List<App::AbilityElementData> _abilityElementDatas;
    int64_t _might = 0, _baseMight = 0;
};

// ---- parts of it

using AbilityWithOrigin = std::pair<AbilityOrigin, Ref<const MstAbilityRecord>>;
std::vector<AbilityWithOrigin> GetAllAbilityRecords(
    const StatusUnit& unit, const MasterdataAccessor& master = MasterdataAccessor::Instance());
// What weapon and accessory do, each under the name of what it comes from.
std::vector<std::pair<MstMessageTypeEnum, AbilityElementData>> GetEquipmentAbilityElements(
    const StatusUnit& unit, const MasterdataAccessor& master = MasterdataAccessor::Instance());
// Of all abilities, then of weapon and accessory.
List<AbilityElementData> CreateAbilityElementDatas(
    const StatusUnit& unit, const MasterdataAccessor& master = MasterdataAccessor::Instance());

int64_t GetAttack(int64_t strength, const WeaponData* weapon, const List<AbilityElementData>& elements,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
// Per ten thousand, from the elements that always work; for no category those of all weapons count.
int64_t GetWeaponMasteryRateValue(const MstWeaponCategoryRecord* category, const List<AbilityElementData>& elements,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());

// Against blows of this kind; for elements, whoever is of `self`. Per ten thousand.
int64_t GetCharaResistRate(MstAttributionEnum attribution, const MstMagicAttributionRecord* self,
    const MstCharaResistPhysicsParamRecord* physics, const List<AbilityElementData>& elements,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetResistText(int64_t rate);

} // namespace App
