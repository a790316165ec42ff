// What an item carries besides its kind and count: texts by a key, read and written as numbers and truth values.
#pragma once
#include "records/user/item_model.hpp"

namespace Shared
{

// 0 or false without the entry, and for an entry that is no number.
int64_t GetTargetCharaId(const ItemModel* item);
int64_t GetKeyCharaBonusCharaId(const ItemModel* item);
int64_t GetCharaBonusExp(const ItemModel* item);
int64_t GetWeaponIdx(const ItemModel* item);
int64_t GetTreasureModelId(const ItemModel* item);
int64_t GetWeaponGrade(const ItemModel* item);
int32_t GetGachaLinkNumber(const ItemModel* item);
bool IsNew(const ItemModel* item);
bool IsInPresentBox(const ItemModel* item); // gear that was given, and found no room
int64_t GetCommon(const ItemModel* item, EnumSubParamType key);

void SetKeyCharaBonusCharaId(ItemModel& item, int64_t charaId);
void SetWeaponIdx(ItemModel& item, int64_t weaponIdx);
void SetWeaponGrade(ItemModel& item, int64_t weaponGrade);
void SetAccessoryIdx(ItemModel& item, int64_t accessoryIdx);
void SetSpiritIdx(ItemModel& item, int64_t spiritIdx);
void SetTreasureModelId(ItemModel& item, int64_t treasureModelId);
void SetLottery(ItemModel& item, bool isDrawn);
void SetExchangeIds(ItemModel& item, int64_t exchangeId, int64_t exchangeSubId);
void SetCommon(ItemModel& item, EnumSubParamType key, int64_t value);
void SetCommon(ItemModel& item, EnumSubParamType key, bool value);

} // namespace Shared
