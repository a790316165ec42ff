// What an item is: its kind, its row in the design data, and its names.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/chara_names.hpp"
#include "records/master/common_names.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/item_names.hpp"
#include "records/master/player_style_names.hpp"
#include "records/master/spirit_names.hpp"
#include "records/master/weapon_names.hpp"
#include "records/user/item_model_names.hpp"

#include <string>

namespace Shared
{

// These tests accept null and answer false, so a caller needn't check first.
bool IsGold(const ItemModel* item);
bool IsGem(const ItemModel* item); // paid or free
bool IsWeapon(const ItemModel* item);
bool IsExp(const ItemModel* item);
// Covers materials for spirits and weapons, limit break items, upgrade supports and monoliths.
bool IsUpgradeOrLimitBreakItem(const ItemModel* item); // spent on gear
// True for every event of that type; use the next one when the event itself matters.
bool IsEventItem(const ItemModel* item, MstEventTypeEnum eventType);
bool IsEventItem(const ItemModel* item, MstEventTypeEnum eventType, int64_t eventId);

// Sums ItemCount over the matching items and ignores the rest, so a mixed list of rewards can be
// passed whole. An empty list gives 0.
int64_t GetExp(const List<Ref<ItemModel>>& items); // of all together
int64_t GetGold(const List<Ref<ItemModel>>& items);

// ---- names; empty for what is missing. The hero is "you".

std::string GetItemName(const ItemModel* item, const MasterdataAccessor& master);
// Differs from GetItemName for basic items and magic stones only.
std::string GetShopName(const ItemModel* item, const MasterdataAccessor& master); // in the lists of shops
std::string GetHeroName(const MasterdataAccessor& master);
// For the hero's id this gives the same as GetHeroName, whatever the row says.
std::string GetCharaName(const MasterdataAccessor& master, int64_t charaId);
// The style's name stands first. An unknown style gives an empty text without a character's name.
std::string GetStyleAndCharaName(const MasterdataAccessor& master, int64_t styleId); // one blank between them
std::string GetWorldLayerName(const MasterdataAccessor& master, int64_t worldLayerId);

// ---- the row of an item; none for an item of another kind

Ref<const MstBasicItemIdParamRecord> GetBasicItemIdParamRecord(const ItemModel* item, const MasterdataAccessor& master);
// A null item also gives no row, so the result has to be checked before use, even when the kind is
// known: the id may have no row.
Ref<const MstCharaRecord> GetCharaRecord(const ItemModel* item, const MasterdataAccessor& master);
Ref<const MstPlayerStyleRecord> GetStyleRecord(const ItemModel* item, const MasterdataAccessor& master);
Ref<const MstSpiritRecord> GetSpiritRecord(const ItemModel* item, const MasterdataAccessor& master);
// The item's id is read as a value of the material enum, not as a row id.
Ref<const MstSpiritMaterialRecord> GetSpiritMaterialRecord(const ItemModel* item, const MasterdataAccessor& master);
Ref<const MstSpiritAddMaxLvMaterialRecord> GetSpiritAddMaxLvMaterial(
    const ItemModel* item, const MasterdataAccessor& master);
Ref<const MstWeaponRecord> GetWeaponRecord(const ItemModel* item, const MasterdataAccessor& master);
// Found by enum value, as spirit materials are.
Ref<const MstWeaponMaterialParamRecord> GetWeaponMaterialParamRecord(
    const ItemModel* item, const MasterdataAccessor& master);
Ref<const MstWeaponUpgradeSupportRecord> GetWeaponUpgradeSupportRecord(
    const ItemModel* item, const MasterdataAccessor& master);
Ref<const MstWeaponLimitBreakItemParamRecord> GetWeaponLimitBreakItemParamRecord(
    const ItemModel* item, const MasterdataAccessor& master);
Ref<const MstAccessoryRecord> GetAccessoryRecord(const ItemModel* item, const MasterdataAccessor& master);
Ref<const MstTitleRecord> GetTitleRecord(const ItemModel* item, const MasterdataAccessor& master);
// Found by enum value too.
Ref<const MstDungeonItemParamRecord> GetDungeonItemParamRecord(const ItemModel* item, const MasterdataAccessor& master);
Ref<const MstStillRecord> GetStillRecord(const ItemModel* item, const MasterdataAccessor& master);

} // namespace Shared
