/*
 * Answers questions about one accessory or one magic stone by way of its master record. The two
 * record getters check the given pointer for null and look the record up by id; the name, attack,
 * defense and rarity queries go through them and read a single field with FieldOf. Nothing is kept
 * between calls, so a result depends only on the arguments and the master data.
 */
#include "data/queries/user/UserAccessoryDataExtensions.hpp"

#include "data/rules/QueryContext.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"
#include "records/user/gear.hpp"

namespace App
{

namespace
{

// Both limits are inclusive and compared with RarityId: an accessory of rarity 3 is already high,
// while a stone of rarity 4 is not and one of rarity 5 is.
constexpr int64_t HighAccessoryRarity = 3, HighStoneRarity = 5;

} // namespace

Ref<const MstAccessoryRecord> GetAccessoryRecord(const AccessoryData* accessory, const MasterdataAccessor& master)
{
    return accessory ? master.Get<MstAccessoryRecord>().Get(accessory->AccessoryId) : nullptr;
}

std::string GetAccessoryName(const AccessoryData* accessory, const MasterdataAccessor& master)
{
    return FieldOf(GetAccessoryRecord(accessory, master), &MstAccessoryRecord::DisplayName);
}

int64_t GetAttack(const AccessoryData* accessory, const MasterdataAccessor& master)
{
    return FieldOf(GetAccessoryRecord(accessory, master), &MstAccessoryRecord::Atk);
}

int64_t GetDefense(const AccessoryData* accessory, const MasterdataAccessor& master)
{
    return FieldOf(GetAccessoryRecord(accessory, master), &MstAccessoryRecord::Def);
}

bool IsHighRarity(const AccessoryData* accessory, const MasterdataAccessor& master)
{
    return FieldOf(GetAccessoryRecord(accessory, master), &MstAccessoryRecord::RarityId) >= HighAccessoryRarity;
}

Ref<const MstMagicStoneRecord> GetMagicStoneRecord(const MagicStoneData* stone, const MasterdataAccessor& master)
{
    return stone ? master.Get<MstMagicStoneRecord>().Get(stone->MagicStoneId) : nullptr;
}

std::string GetMagicStoneName(const MagicStoneData* stone, const MasterdataAccessor& master)
{
    return FieldOf(GetMagicStoneRecord(stone, master), &MstMagicStoneRecord::DisplayName);
}

bool IsHighRarity(const MagicStoneData* stone, const MasterdataAccessor& master)
{
    return FieldOf(GetMagicStoneRecord(stone, master), &MstMagicStoneRecord::RarityId) >= HighStoneRarity;
}

} // namespace App
