/*
 * Works out what a spirit gives to a style: status values by level and limit break, and whether
 * its blessing and protection suit the wearer. A status value starts from the blessing's status
 * rows; each names a set of level points, the two points around the level are found, and the value
 * between them is interpolated before the limit break part is added. Blessings and protections
 * carry the same target fields, so one pair of templates decides for both. The point search needs
 * a list sorted by level, which its callers here see to.
 */
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/GearDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"

#include <optional>

namespace App
{

namespace
{

// A target of 0 means no restriction, and both targets have to be met. A row for weapon category 3
// and attribution 0 suits any wearer of category 3; with category 2 it is refused before the
// attributions are looked at.
template <class Row>
bool IsMeantFor(const Row* row, const MasterdataAccessor& master, int64_t weaponCategoryId,
    const MstMagicAttributionSetKeyRecord* magicAttributions)
{
    if (!row || (row->TargetWeaponCategoryId != 0 && row->TargetWeaponCategoryId != weaponCategoryId))
        return false;
    return row->TargetMagicAttributionId == 0
        || IsContain(magicAttributions, GetTargetMagicAttributionId(row, master), master);
}

// Takes both keys from the style. Without a style nothing is suitable, not even a row with no
// restrictions.
template <class Row>
bool IsMeantFor(const Row* row, const MasterdataAccessor& master, const MstPlayerStyleRecord* style)
{
    return style && IsMeantFor(row, master, style->WeaponCategoryId, GetMagicAttributionSetKeyId(style, master));
}

} // namespace

// The two names are joined with nothing between them.
std::string GetAnotherAndName(const MstSpiritRecord* spirit)
{
    return spirit ? spirit->AnotherName + spirit->DisplayName : "";
}

List<Ref<const MstSpiritStatusUpRecord>> GetStatusUpRecord(
    const MstSpiritRecord* spirit, const MasterdataAccessor& master)
{
    const auto blessing = GetBlessingId(spirit, master);
    return blessing ? master.Get<MstSpiritStatusUpRecord>().GetSet(blessing->StatusUpId)
                    : List<Ref<const MstSpiritStatusUpRecord>>::Empty();
}

int64_t GetStatusUpValue(const MstSpiritRecord* spirit, const MasterdataAccessor& master, int32_t level,
    int32_t limitBreakCnt, MstCharaStatusTypeEnum statusType)
{
    int64_t value = 0;
    // Several rows may raise the same status, and their values add up. Each is cut to a whole
    // number before the sum.
    for (const auto& statusUp : GetStatusUpRecord(spirit, master))
        if (statusUp->TargetParam == statusType)
            value += GetLevelStatusValue(statusUp, spirit, master, level, limitBreakCnt);
    return value;
}

bool IsValid(const MstSpiritBlessingRecord* blessing, const MasterdataAccessor& master, int64_t weaponCategoryId,
    const MstMagicAttributionSetKeyRecord* magicAttributions)
{
    return IsMeantFor(blessing, master, weaponCategoryId, magicAttributions);
}

bool IsValid(
    const MstSpiritBlessingRecord* blessing, const MasterdataAccessor& master, const MstPlayerStyleRecord* style)
{
    return IsMeantFor(blessing, master, style);
}

bool IsValid(const MstSpiritProtectionRecord* protection, const MasterdataAccessor& master, int64_t weaponCategoryId,
    const MstMagicAttributionSetKeyRecord* magicAttributions)
{
    return IsMeantFor(protection, master, weaponCategoryId, magicAttributions);
}

bool IsValid(
    const MstSpiritProtectionRecord* protection, const MasterdataAccessor& master, const MstPlayerStyleRecord* style)
{
    return IsMeantFor(protection, master, style);
}

List<Ref<const MstSpiritProtectionRecord>> GetProtection(
    const MstSpiritRecord* spirit, const MasterdataAccessor& master)
{
    return spirit ? master.Get<MstSpiritProtectionRecord>().GetSet(spirit->ProtectionKeyId)
                  : List<Ref<const MstSpiritProtectionRecord>>::Empty();
}

// A protection has rows for different unit positions under the same Id, so the position is needed
// to pick one.
Ref<const MstSpiritProtectionRecord> GetSpiritProtectionRecord(
    const MasterTable<MstSpiritProtectionRecord>& table, int64_t protectionId, MstPartyUnitPositionEnum position)
{
    return table.Find([&](const auto& row) { return row.Id == protectionId && row.UnitPos == position; });
}

int32_t GetProtectionLevel(const MstSpiritRecord* spirit, const MasterdataAccessor& master)
{
    return FieldOf(GetRarityId(spirit, master), &MstSpiritRarityRecord::InitLv);
}

SpiritPoints GetSortPointLvValueRecordList(SpiritPoints points)
{
    return Sorted(std::move(points), &MstSpiritPointLvValueRecord::PointLv);
}

// The points must be sorted by rising level. With points at 1, 10 and 20, level 14 gives 10 and
// 20; level 20 gives 20 and null, as there is nothing above; level 0 gives two nulls. The upper
// point is therefore never set without the lower.
std::pair<Ref<const MstSpiritPointLvValueRecord>, Ref<const MstSpiritPointLvValueRecord>> GetMatchLvPointLvValueRecord(
    const SpiritPoints& points, int32_t level)
{
    Ref<const MstSpiritPointLvValueRecord> lower;
    for (size_t i = 0; i < points.size(); ++i)
    {
        if (points[i]->PointLv > level)
            continue;
        lower = points[i];
        if (i + 1 < points.size() && points[i + 1]->PointLv > level)
            return {lower, points[i + 1]};
    }
    return {lower, nullptr};
}

float GetLevelRate(const SpiritPoints& points, int32_t level)
{
    const auto [lower, upper] = GetMatchLvPointLvValueRecord(GetSortPointLvValueRecordList(points), level);
    // The share of the way from the lower point to the upper: level 14 between 10 and 20 gives
    // 0.4. A level without an upper point gives 0.
    return upper ? float(level - lower->PointLv) / float(upper->PointLv - lower->PointLv) : 0.0f;
}

int64_t GetLevelStatusValue(const MstSpiritStatusUpRecord* statusUp, const MstSpiritRecord* spirit,
    const MasterdataAccessor& master, int32_t level, int32_t limitBreakCnt)
{
    if (!statusUp || !spirit)
        return 0;
    const auto points =
        GetSortPointLvValueRecordList(master.Get<MstSpiritPointLvValueRecord>().GetSet(statusUp->PointLvValueId));
    const auto [lower, upper] = GetMatchLvPointLvValueRecord(points, level);
    // A value needs a point above the level; without one the whole result is 0, the limit break
    // part included.
    if (!upper)
        return 0;
    const float levelPart = GetLevelRate(points, level) * float(upper->PointLvValue - lower->PointLvValue);
    const float breakPart = GetLimitBreakCountRate(spirit, master, limitBreakCnt) * float(statusUp->MaxLimitBreakValue);
    // Both parts are cut to whole numbers before they are added, so 7.6 and 3.6 count as 10, not
    // 11. With values 100 at level 10 and 200 at level 20, level 14 gives 40 on top of 100; a
    // break rate of 0.5 on a maximum of 50 adds 25, which makes 165.
    return int64_t(levelPart) + lower->PointLvValue + int64_t(breakPart);
}

float GetLimitBreakCountRate(const MstSpiritRecord* spirit, const MasterdataAccessor& master, int32_t limitBreakCount)
{
    return GetLimitBreakCountRate(GetRarityId(spirit, master), limitBreakCount);
}

float GetLimitBreakCountRate(const MstSpiritRarityRecord* rarity, int32_t limitBreakCount)
{
    // Converting to float first keeps the fraction, which whole numbers would lose. The rate is 1
    // at the full count and is not capped here.
    return rarity && rarity->Id != 0 ? float(limitBreakCount) / float(MaxSpiritLimitBreakNum) : 0.0f;
}

List<Ref<const MstSpiritEvolutionRecord>> GetEvolutionRecord(
    const MstSpiritRecord* spirit, const MasterdataAccessor& master)
{
    // A null spirit is handled inside the condition, where it matches no row.
    return master.Get<MstSpiritEvolutionRecord>().FindAll(
        [&](const auto& row) { return spirit && row.Id == spirit->Id; });
}

List<int64_t> GetInitRarityDismantleRestrictIdList(const MasterTable<MstSpiritRarityRecord>& table)
{
    auto ids = List<int64_t>::Empty();
    // Rarities with an id of 0 or below are passed over even when they carry a restriction.
    for (const auto& rarity : table)
        if (rarity.Id > 0 && rarity.InitRarityDismantleRestriction > 0)
            ids.push_back(rarity.Id);
    return ids;
}

} // namespace App
