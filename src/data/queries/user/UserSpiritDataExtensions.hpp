// What screens show of a spirit that the player has, and what it is worth.
#pragma once
#include "core/App.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "records/master/ability_names.hpp"
#include "records/user/chara_names.hpp"

#include <map>

namespace App
{

std::string GetSpiritName(const SpiritData* spirit, const MasterdataAccessor& master);
int64_t CalcRarity(const SpiritData* spirit, const MasterdataAccessor& master);
bool IsHighRarity(const SpiritData* spirit, const MasterdataAccessor& master);
Text GetGradeName(const SpiritData* spirit, const MasterdataAccessor& master); // absent without a grade
std::string GetSpineSpiritEffectPath(int64_t spiritId, int64_t rarityId, const MasterdataAccessor& master);

// ---- blessing

int64_t GetSpiritLvStatusValue(
    const SpiritData* spirit, const MstSpiritStatusUpRecord* statusUp, const MasterdataAccessor& master);
int64_t GetStatusValue(const SpiritData* spirit, const MasterdataAccessor& master, MstCharaStatusTypeEnum statusType);
List<Ref<const MstAbilityRecord>> GetAbilityList(const SpiritData* spirit, const MasterdataAccessor& master);
// With `isAll` also those of evolutions to come.
List<Ref<const MstAbilityElementRecord>> GetAbilityElementList(
    const SpiritData* spirit, const MasterdataAccessor& master, bool isAll);
bool IsTarget(const SpiritData* spirit, const PlayerStyleData* style, const MasterdataAccessor& master);

// ---- protection

int32_t GetProtectionLevel(const SpiritData* spirit, const MasterdataAccessor& master);
bool IsOpenProtection(const SpiritData* spirit, const MasterdataAccessor& master);
int64_t GetProtectionValue(
    const SpiritData* spirit, const MasterdataAccessor& master, MstCharaStatusTypeEnum statusType);
List<Ref<const MstAbilityRecord>> GetProtectionAbilityList(const SpiritData* spirit, const MasterdataAccessor& master);

// ---- might: by it the automatic editing of parties chooses

FixedValueInt64 GetMight(const SpiritData* spirit, const MasterdataAccessor& master = MasterdataAccessor::Instance());
FixedValueInt64 GetProtectionMight(
    const SpiritData* spirit, const MasterdataAccessor& master = MasterdataAccessor::Instance());

// By the size of the material. Empty when one of them is locked.
std::map<MstSpiritMaterialTypeEnum, int64_t> GetSpiritMaterialsForDismantle(
    const List<Ref<SpiritData>>& spirits, const MasterdataAccessor& master = MasterdataAccessor::Instance());

} // namespace App
