// What screens show of a weapon that the player has, and what it is worth.
#pragma once
#include "core/App.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "records/master/ability_names.hpp"

namespace App
{

struct MightSetting;

bool IsValid(const WeaponData* weapon, const QueryContext& context = {}); // whether the player still has it
std::string GetWeaponName(
    const WeaponData* weapon, const MasterdataAccessor& master, bool isCrown, bool isUpgradeCount);
std::string GetCrownName(const WeaponData* weapon, const MasterdataAccessor& master);
std::string GetGradeString(const WeaponData* weapon, const MasterdataAccessor& master);
int64_t GetRarity(const WeaponData* weapon, const MasterdataAccessor& master);
bool IsHighRarity(const WeaponData* weapon, const MasterdataAccessor& master);
MstWeaponMaterialEnum GetDismantleMaterial(const WeaponData* weapon, const MasterdataAccessor& master);

// Weapons that nobody owns, to be shown or used in place of none. With `enableAbility` they have what their slots begin
// with.
Ref<WeaponData> CreateDummyWeaponData(int64_t weaponId, bool enableAbility, int32_t upgradeCnt, int32_t limitBreakCnt,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
Ref<WeaponData> CreateDummyDefaultWeaponData(
    int64_t categoryId, const MasterdataAccessor& master = MasterdataAccessor::Instance());

// ---- attack

FixedValueInt64 GetCrownBonus(const WeaponData* weapon, const MasterdataAccessor& master); // a factor
int64_t GetAttack(const WeaponData* weapon, const MasterdataAccessor& master);
int64_t GetMaxAttack(const WeaponData* weapon, const MasterdataAccessor& master); // with all upgrades there can be
int64_t GetEquipAttack(const WeaponData* weapon, const MasterdataAccessor& master); // what it alone gives its wearer

bool IsCanEquip(const WeaponData* weapon, int64_t styleId, const QueryContext& context = {});

// ---- abilities and magic stones

List<int64_t> GetAllElementIds(const WeaponData* weapon); // its own, then those of the stones
List<Ref<const MstAbilityElementRecord>> GetAbilityElementRecords(
    const WeaponData* weapon, const MasterdataAccessor& master);
List<Ref<const MstAbilityElementRecord>> GetAbilityElementRecordsByMagicStone(
    const WeaponData* weapon, const MasterdataAccessor& master);
List<Ref<const MstAbilityElementRecord>> GetAllAbilityElementRecords(
    const WeaponData* weapon, const MasterdataAccessor& master);
bool HaveMagicStone(const WeaponData* weapon, int64_t magicStoneId);
bool HaveMagicStone(const WeaponData* weapon);
int64_t GetMagicStoneId(const WeaponData* weapon, int32_t index); // 0 for an empty slot
int32_t GetMagicStoneSlotNum(const WeaponData* weapon, const MasterdataAccessor& master);

// ---- the bonus in some world layers

int64_t GetLayerBonusRate(const WeaponData* weapon, const MasterdataAccessor& master); // 10000 is x1
FixedValueInt64 GetLayerBonusAddRate(const WeaponData* weapon, const MasterdataAccessor& master); // per cent beyond it
std::string GetLayerBonusRateStr(const WeaponData* weapon, const MasterdataAccessor& master); // "+120", or "---"
std::string GetLayerBonusAddRateStr(const WeaponData* weapon, const MasterdataAccessor& master); // "+20%", or "---"

// ---- might: by it the automatic editing of parties chooses

// Without a setting an owned weapon's value is remembered until ClearWeaponMightDec(), also when the layers differ.
FixedValueInt64 GetMight(const WeaponData* weapon, const MasterdataAccessor& master = MasterdataAccessor::Instance(),
    const List<int64_t>& targetWorldLayer = {}, const MightSetting* setting = nullptr);
void ClearWeaponMightDec();

} // namespace App
