/*
 * Looks up how much a player of a given level may hold, and tells which kinds are over that. The
 * getters that go by level differ only in the column they hand to GetLimit as a member pointer.
 * The stock checks compare a count with those getters, and IsEntrable gathers the three. Level and
 * counts come from the caller; no player record is read here.
 */
#include "data/rules/player/StockDef.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "records/master/common.hpp"
#include "records/master/player.hpp"
#include "records/master/settings.hpp"

namespace Shared::StockDef
{

namespace
{

// An exact match returns at once; until then the row with the highest Lv is remembered. With rows
// for 1 to 100, level 120 gets the limit of 100, and so does a level that falls into a gap. An
// empty table gives 0, which puts a stock of 1 over the limit.
int32_t GetLimit(const MasterdataAccessor& master, int32_t userLv, int64_t MstUserLevelSettingRecord::* limit)
{
    const auto levels = master.Get<MstUserLevelSettingRecord>();
    const MstUserLevelSettingRecord* highest = nullptr;
    for (const auto& row : levels)
    {
        if (row.Lv == userLv)
            return int32_t(row.*limit);
        if (!highest || row.Lv > highest->Lv)
            highest = &row;
    }
    return highest ? int32_t(highest->*limit) : 0;
}

} // namespace

int32_t GetWeaponMaxNum(const MasterdataAccessor& master, int32_t userLv)
{
    return GetLimit(master, userLv, &MstUserLevelSettingRecord::WeaponMax);
}

int32_t GetSpiritMaxNum(const MasterdataAccessor& master, int32_t userLv)
{
    return GetLimit(master, userLv, &MstUserLevelSettingRecord::SpiritMax);
}

int32_t GetAccessoryMaxNum(const MasterdataAccessor& master, int32_t userLv)
{
    return GetLimit(master, userLv, &MstUserLevelSettingRecord::AccessoryMax);
}

int32_t GetFriendMaxNum(const MasterdataAccessor& master, int32_t userLv)
{
    return GetLimit(master, userLv, &MstUserLevelSettingRecord::FriendMax);
}

int32_t GetSkipTicketUseMaxNum(const MasterdataAccessor& master)
{
    const auto setting =
        GetRecord(master.Get<MstCommonSettingParamRecord>(), MstCommonSettingTypeEnum::SkipTicketUseMaxNum);
    // Without a row for this setting the limit is 10.
    return setting ? int32_t(setting->LongParam1) : 10;
}

bool IsWeaponStockOver(const MasterdataAccessor& master, int32_t userLv, int32_t weaponCnt)
{
    return weaponCnt > GetWeaponMaxNum(master, userLv);
}

bool IsSpiritStockOver(const MasterdataAccessor& master, int32_t userLv, int32_t spiritCnt)
{
    return spiritCnt > GetSpiritMaxNum(master, userLv);
}

bool IsAccessoryStockOver(const MasterdataAccessor& master, int32_t userLv, int32_t accessoryCnt)
{
    return accessoryCnt > GetAccessoryMaxNum(master, userLv);
}

std::pair<bool, List<MstItemTypeEnum>> IsEntrable(
    const MasterdataAccessor& master, int32_t userLv, int32_t weaponCnt, int32_t spiritCnt, int32_t accessoryCnt)
{
    // Starts as an empty list, not an absent one, so callers get a list even when nothing is over.
    List<MstItemTypeEnum> over = List<MstItemTypeEnum>::Empty();
    if (IsWeaponStockOver(master, userLv, weaponCnt))
        over.push_back(MstItemTypeEnum::Weapon);
    if (IsSpiritStockOver(master, userLv, spiritCnt))
        over.push_back(MstItemTypeEnum::Spirit);
    if (IsAccessoryStockOver(master, userLv, accessoryCnt))
        over.push_back(MstItemTypeEnum::Accessory);
    // The checks don't stop at the first hit. With limits of 100 each, 101 weapons, 100 spirits
    // and 120 accessories give false with Weapon and Accessory.
    return {over.empty(), over};
}

} // namespace Shared::StockDef
