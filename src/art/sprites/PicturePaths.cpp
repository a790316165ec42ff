/*
 * Maps what the player holds to the path of its picture: short names such as "item/food" for what
 * comes with the app, "2D/..." paths from SpriteManager for what lies in bundles. The overload for
 * items switches on the item's type, which also decides what its id means: a row, a character, a
 * style or a kind of event. The overloads for owned things use their own ids with the same
 * helpers. Nothing is loaded here, so a path is no proof that the picture exists.
 */
#include "art/sprites/PicturePaths.hpp"

#include "art/sprites/SpriteManager.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/event.hpp"
#include "records/master/gacha.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"

namespace App
{

namespace
{

// Goods come with the app, under the names that their rows give.
template <class Row>
std::string GoodsPicture(const Row& row)
{
    // Both checks keep a bare "item/" from being returned, which a caller couldn't tell from a
    // real path.
    return row && !row->ContainerName.empty() ? "item/" + row->ContainerName : "";
}

std::string WeaponPicture(int64_t weaponId) // of what it is used with
{
    const MasterdataAccessor& master = Master();
    // The icon goes by the id of the weapon's primary model, not by the weapon's own; a weapon
    // without such a model has no picture.
    const auto model = GetPrimaryWeaponModel(master.Get<MstWeaponRecord>().Get(weaponId), master);
    return model ? SpriteManager::GetWeaponIconPath(model->Id) : "";
}

std::string TicketPicture(const Ref<const MstGachaTicketRecord>& ticket)
{
    // The text that NameOf gives the icon type is part of the picture's name, so the two have to
    // change together.
    return ticket ? "item/ticket_" + std::string(NameOf(ticket->IconType)) : "";
}

std::string StonePicture(int64_t stoneId) { return "glass/" + std::to_string(stoneId); }

} // namespace

std::string GetPicturePath(const ItemModel* item)
{
    if (!item)
        return "";
    const MasterdataAccessor& master = Master();
    const int64_t id = item->ItemId;
    using enum MstItemTypeEnum;
    switch (item->ItemType)
    {
    case BasicItem: return GoodsPicture(GetBasicItemIdParamRecord(item, master));
    case SpiritMaterial: return GoodsPicture(GetSpiritMaterialRecord(item, master));
    case SpiritAddMaxLvMaterial: return GoodsPicture(GetSpiritAddMaxLvMaterial(item, master));
    case WeaponMaterial: return GoodsPicture(GetWeaponMaterialParamRecord(item, master));
    case DungeonItem: return GoodsPicture(GetDungeonItemParamRecord(item, master));
    // The id is a kind of event here, hence the cast; GetRecord finds the row by it.
    case EventItem: return GoodsPicture(GetRecord(master.Get<MstEventItemParamRecord>(), MstEventTypeEnum(id)));
    case MagicStoneMaterial: return GoodsPicture(master.Get<MstMagicStoneMaterialRecord>().Get(id));
    case Chara: return SpriteManager::GetCharaFacePath(id);
    case Style:
    // Both types carry a style's id. The item says nothing about clothes, so the player's own
    // choice is looked up.
    case StarOfFate: return SpriteManager::GetStyleFacePath(id, SpriteManager::GetStyleImageId(id));
    // The id is a character's, so these points show the same face as the character.
    case PanelPointItem: return SpriteManager::GetCharaFacePath(id);
    case Spirit: return SpriteManager::GetSpiritFacePath(id);
    case Weapon: return WeaponPicture(id);
    case Accessory: return SpriteManager::GetAccessoryIconPath(id);
    case Monolith: return SpriteManager::GetMonolithIconPath(id, false);
    case MagicStone: return StonePicture(id);
    // One picture for the whole type, whatever the id.
    case Ap: return "item/breath";
    case GachaTicket: return TicketPicture(master.Get<MstGachaTicketRecord>().Get(id));
    case QuestTicket: return "item/ticket_quest";
    case Food: return "item/food";
    case Title: return "item/title";
    case Bookmark: return "item/bookmark";
    case Still: return SpriteManager::GetStillThumbnailPath(id);
    case WeaponUpgradeSupport:
    case WeaponLimitBreakItem: return "item/rivet";
    case ContributionPoint: return "item/help";
    // AssetImage hides its image for an empty path, so a new item type stays without a picture
    // until it gets a case.
    default: return "";
    }
}

std::string GetPicturePath(const WeaponData* weapon) { return weapon ? WeaponPicture(weapon->WeaponId) : ""; }

std::string GetPicturePath(const SpiritData* spirit)
{
    return spirit ? SpriteManager::GetSpiritFacePath(spirit->SpiritId) : "";
}

std::string GetPicturePath(const AccessoryData* accessory)
{
    return accessory ? SpriteManager::GetAccessoryIconPath(accessory->AccessoryId) : "";
}

std::string GetPicturePath(const MagicStoneData* stone) { return stone ? StonePicture(stone->MagicStoneId) : ""; }

std::string GetPicturePath(MstAttributionEnum attribution)
{
    using enum MstAttributionEnum;
    switch (attribution)
    {
    case Fire: return "emblem/fire";
    case Water: return "emblem/water";
    case Earth: return "emblem/earth";
    case Wind: return "emblem/wind";
    case Slash: return "icon/slash";
    case Thrust: return "icon/thrust";
    case Strike: return "icon/strike";
    case Shoot: return "icon/shoot";
    case Magic: return "icon/magic";
    // Other values get a sign of their own, where the overloads for items and gear would give an
    // empty path.
    default: return "emblem/none";
    }
}

std::string GetPicturePath(const MstAbilityCategoryRecord* category)
{
    constexpr int64_t Plain = 10;
    // Category 10 is treated like a missing one and shows no sign.
    return category && category->Id != Plain ? "ability/" + category->ContainerName : "";
}

std::string GetPicturePath(const PlayerStyleData* style)
{
    // The image id comes with the data, so no lookup of the player's choice is needed as for an
    // item.
    return style ? SpriteManager::GetStyleFacePath(style->StyleId, style->ImageId) : "";
}

} // namespace App
