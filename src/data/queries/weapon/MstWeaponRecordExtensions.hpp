// Weapons: their names, models, places of strength and grades.
#pragma once
#include "core/App.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/map_names.hpp"

namespace App
{

// Takes the table itself and not the whole accessor; the overload for categories differs in the
// table's type alone, so the table passed decides what the id means.
std::string GetDisplayName(const MasterTable<MstWeaponRecord>& table, int64_t weaponId);
Ref<const MstWeaponInfoRecord> GetInfo(const MstWeaponRecord* weapon, const MasterdataAccessor& master);
Ref<const MstWeaponCategoryRecord> GetCategory(const MstWeaponRecord* weapon, const MasterdataAccessor& master);
Ref<const MstWeaponModelRecord> GetWeaponModel(
    const MstWeaponRecord* weapon, const MasterdataAccessor& master); // in the right hand
Ref<const MstWeaponModelRecord> GetSubWeaponModel(
    const MstWeaponRecord* weapon, const MasterdataAccessor& master); // in the left
// The category's PrimaryLeftFlag chooses between the two getters above.
Ref<const MstWeaponModelRecord> GetPrimaryWeaponModel(const MstWeaponRecord* weapon, const MasterdataAccessor& master);
// The highest Grade among the rows of the weapon's grade bonus, and not the grade that a player's
// weapon has reached.
int64_t GetMaxGradeId(const MstWeaponRecord* weapon, const MasterdataAccessor& master);

// ---- layers in which a weapon is stronger

Ref<const MstWeaponPlaceBonusRecord> GetPlaceBonusRecord(
    const MstWeaponRecord* weapon, const MasterdataAccessor& master);
std::string GetPlaceBonusName(const MstWeaponRecord* weapon, const MasterdataAccessor& master);
// Needs the rarity's id, not the weapon's. A step without a bonus gives the neutral 10000, so
// callers can multiply by it without a check.
int64_t GetWorldLayerBonusRate(const MasterdataAccessor& master, int32_t step, int64_t weaponRarityId); // 10000 is x1
// Compare the result with 0 by "less than": step 0 is a valid answer and means that the bonus is
// there from the start.
int32_t GetFirstStepPlaceBonus(const MstWeaponRecord* weapon, const MasterdataAccessor& master); // -1 for none
// Looks at the limit break rates of the weapon's rarity alone. True says that some step goes
// beyond 100 per cent, and tells nothing about the layers where it counts.
bool HavePlaceBonus(const MstWeaponRecord* weapon, const MasterdataAccessor& master);
// Ids of the set and of the bonus have the same type, so swapping them compiles and asks something
// else.
bool IsExistPlaceBonusId(const MasterTable<MstWeaponPlaceBonusSetRecord>& table, int64_t setId, int64_t bonusId);
// From a set to its bonuses; GetWorldLayerRecords goes from one bonus to the layers whose sets
// contain it.
List<Ref<const MstWeaponPlaceBonusRecord>> GetPlaceBonusRecords(const MasterdataAccessor& master, int64_t setId);
List<Ref<const MstWorldLayerRecord>> GetWorldLayerRecords(
    const MstWeaponPlaceBonusRecord* bonus, const MasterdataAccessor& master);
// The towns whose gear is at home where the set's first bonus counts. The one that teaches has none.
List<Text> GetPlaceBonusLayerNames(const MasterdataAccessor& master, int64_t setId);

// ---- the album: where a weapon comes from

std::string GetWeaponAlbumTypeText(MstWeaponAlbumTypeEnum albumType, const QueryContext& context = {});
// The value is an id whose table depends on albumType, so both must come from the same album
// entry.
std::string GetWeaponAlbumTypeValueText(
    int64_t value, MstWeaponAlbumTypeEnum albumType, const MasterdataAccessor& master = MasterdataAccessor::Instance());

// ---- categories and rarities

std::string GetDisplayName(const MasterTable<MstWeaponCategoryRecord>& table, int64_t categoryId);
List<Ref<const MstWeaponCategoryRecord>> GetRecordByAttribution(
    const MasterTable<MstWeaponCategoryRecord>& table, MstAttributionEnum attribution);
// Holds the rarities whose DismantleRestriction is above 0; the size of that number makes no
// difference.
List<int64_t> GetDismantleRestrictIdList(const MasterTable<MstWeaponRarityRecord>& table);
// Null when the table has no row with an Id of 1 or more.
Ref<const MstWeaponRarityRecord> GetLowestRarity(const MasterTable<MstWeaponRarityRecord>& table);
int64_t GetLowestRarityTreasureModelId(const MasterTable<MstWeaponRarityRecord>& table);
Ref<const MstWeaponRarityRecord> GetRarity(const MasterTable<MstWeaponRarityRecord>& table, int32_t abilityNum);

std::string GetSuccessRateWithRankBonusToString(
    const MstWeaponUpgradeRecipeRecord& recipe, const QueryContext& context = {});

} // namespace App
