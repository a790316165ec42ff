// Spirits: what their blessing and protection give, and to whom.
#pragma once
#include "base/Time.hpp"
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/common_names.hpp"
#include "records/master/player_style_names.hpp"
#include "records/master/spirit_names.hpp"

#include <string>
#include <utility>

namespace App
{

std::string GetAnotherAndName(const MstSpiritRecord* spirit);

// ---- blessing: for who wears the spirit

List<Ref<const MstSpiritStatusUpRecord>> GetStatusUpRecord(
    const MstSpiritRecord* spirit, const MasterdataAccessor& master);
int64_t GetStatusUpValue(const MstSpiritRecord* spirit, const MasterdataAccessor& master, int32_t level,
    int32_t limitBreakCnt, MstCharaStatusTypeEnum statusType);

// Whether it works for these weapons and elements.
bool IsValid(const MstSpiritBlessingRecord* blessing, const MasterdataAccessor& master, int64_t weaponCategoryId,
    const MstMagicAttributionSetKeyRecord* magicAttributions);
bool IsValid(
    const MstSpiritBlessingRecord* blessing, const MasterdataAccessor& master, const MstPlayerStyleRecord* style);

// ---- protection: for the whole party, by the position in it

bool IsValid(const MstSpiritProtectionRecord* protection, const MasterdataAccessor& master, int64_t weaponCategoryId,
    const MstMagicAttributionSetKeyRecord* magicAttributions);
bool IsValid(
    const MstSpiritProtectionRecord* protection, const MasterdataAccessor& master, const MstPlayerStyleRecord* style);
List<Ref<const MstSpiritProtectionRecord>> GetProtection(
    const MstSpiritRecord* spirit, const MasterdataAccessor& master);
Ref<const MstSpiritProtectionRecord> GetSpiritProtectionRecord(
    const MasterTable<MstSpiritProtectionRecord>& table, int64_t protectionId, MstPartyUnitPositionEnum position);
int32_t GetProtectionLevel(const MstSpiritRecord* spirit, const MasterdataAccessor& master); // from which it works

// ---- what levels and limit breaks add

// The points between which a level lies, in the order given; the upper one is none at the end.
using SpiritPoints = List<Ref<const MstSpiritPointLvValueRecord>>;
SpiritPoints GetSortPointLvValueRecordList(SpiritPoints points);
std::pair<Ref<const MstSpiritPointLvValueRecord>, Ref<const MstSpiritPointLvValueRecord>> GetMatchLvPointLvValueRecord(
    const SpiritPoints& points, int32_t level);
float GetLevelRate(const SpiritPoints& points, int32_t level); // the way from one point to the next; 0 at the end

// What a status gains from level and limit breaks together; 0 from the last point of its levels on.
int64_t GetLevelStatusValue(const MstSpiritStatusUpRecord* statusUp, const MstSpiritRecord* spirit,
    const MasterdataAccessor& master, int32_t level, int32_t limitBreakCnt);

float GetLimitBreakCountRate(
    const MstSpiritRecord* spirit, const MasterdataAccessor& master, int32_t limitBreakCount); // 1 for all of them
float GetLimitBreakCountRate(const MstSpiritRarityRecord* rarity, int32_t limitBreakCount);

List<Ref<const MstSpiritEvolutionRecord>> GetEvolutionRecord(
    const MstSpiritRecord* spirit, const MasterdataAccessor& master);
List<int64_t> GetInitRarityDismantleRestrictIdList(const MasterTable<MstSpiritRarityRecord>& table);

} // namespace App
