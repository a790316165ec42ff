/*
 * Turns an item, which is little more than a kind, an id and a count, into answers about what it
 * is, which row describes it and what it is called. Everything rests on the two Is helpers, which
 * check for null and for the kind before the id is used, because an id means something only
 * together with its kind. The row getters go through RowOf or RowByKind, and GetItemName picks the
 * getter or table by kind and reads the name from there. Nothing is kept between calls; the tables
 * come from the accessor passed in.
 */
#include "data/rules/item/ItemModelExtensions.hpp"

#include "base/Format.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/settings/TextRecords.hpp"
#include "records/master/camp.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/event.hpp"
#include "records/master/gacha.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/spirit.hpp"
#include "records/master/story_tour.hpp"
#include "records/master/text.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

namespace Shared
{

namespace
{

// The null check here is what lets the public tests and row getters take a null item.
bool Is(const ItemModel* item, MstItemTypeEnum type) { return item && item->ItemType == type; }
// The kind is tested first, since a weapon whose id happens to equal that of Gold is not gold.
bool Is(const ItemModel* item, MstBasicItemIdEnum id)
{
    return Is(item, MstItemTypeEnum::BasicItem) && item->ItemId == int64_t(id);
}

// Adds up the counts of the items that the test accepts, so two wanted stacks of 30 and 20 give 50
// and an empty list gives 0. The test has to reject null itself, because the item is dereferenced
// right after it; those built on Is do.
template <class F>
int64_t CountOf(const List<Ref<ItemModel>>& items, F&& isWanted)
{
    int64_t count = 0;
    for (const auto& item : items)
        if (isWanted(item))
            count += item->ItemCount;
    return count;
}

// For tables keyed by the plain id. The kind is checked before the lookup, or an item of another
// kind would get an unrelated row that shares its number.
template <class T>
Ref<const T> RowOf(const ItemModel* item, MstItemTypeEnum type, const MasterdataAccessor& master)
{
    return Is(item, type) ? master.Get<T>().Get(item->ItemId) : nullptr;
}

// Tables that name their rows by a kind.
template <class T, class Kind>
Ref<const T> RowByKind(const ItemModel* item, MstItemTypeEnum type, const MasterdataAccessor& master)
{
    // The id is the number of an enum value here, so it is cast to that enum before the table is
    // searched.
    return Is(item, type) ? GetRecord(master.Get<T>(), Kind(item->ItemId)) : nullptr;
}

// Fixed words and the patterns for Format both come from the message table, so the texts stay in
// the design data.
std::string MessageOf(const MasterdataAccessor& master, MstMessageTypeEnum id)
{
    return GetMessage(master.Get<MstMessageRecord>(), id);
}

// Takes a reference to any row type with a DisplayName; a missing row becomes an empty name, so
// callers can pass a lookup straight in.
template <class Row>
std::string DisplayNameOf(const Row& row)
{
    return row ? std::string(row->DisplayName) : "";
}

// The id of an event item is its event type. Story tours may name their points tour by tour; the
// other types have one name each.
std::string NameOfEventItem(const ItemModel& item, const MasterdataAccessor& master)
{
    // Without an event id of at least 1 there is no tour to look for, and the general name below
    // is used.
    if (item.ItemId == int64_t(MstEventTypeEnum::StoryTour) && item.EventId >= 1)
    {
        const auto points = master.Get<MstStoryTourEventPointSettingRecord>();
        const auto tour = master.Get<MstStoryTourRecord>().Get(item.EventId);
        // A known tour names its own point setting. The row flagged as default steps in only when
        // the tour itself is unknown, not when its setting is missing.
        const auto setting = tour ? points.Get(tour->EventPointId)
                                  : FindSingle(points, [](const auto& row) { return row.DefaultFlag == 1; });
        // With no setting found, control goes on to the general name of the event type instead of
        // returning an empty one.
        if (setting)
            return setting->PointName;
    }
    return DisplayNameOf(GetRecord(master.Get<MstEventItemParamRecord>(), MstEventTypeEnum(item.ItemId)));
}

// The id of an Ap item is a stamina type. Rescue, Escape and WallDefense have names of their own;
// any other number is shown under the name of Main.
std::string NameOfStamina(const ItemModel& item, const MasterdataAccessor& master)
{
    using enum MstStaminaTypeEnum;
    const auto type = MstStaminaTypeEnum(item.ItemId);
    const bool isOfEvent = type == Rescue || type == Escape || type == WallDefense;
    return DisplayNameOf(GetRecord(master.Get<MstStaminaRecord>(), isOfEvent ? type : Main));
}

} // namespace

bool IsGold(const ItemModel* item) { return Is(item, MstBasicItemIdEnum::Gold); }

// Paid and free gems are separate basic items with separate counts; this is for callers to whom
// the difference doesn't matter.
bool IsGem(const ItemModel* item)
{
    return Is(item, MstBasicItemIdEnum::PayGem) || Is(item, MstBasicItemIdEnum::FreeGem);
}

bool IsWeapon(const ItemModel* item) { return Is(item, MstItemTypeEnum::Weapon); }
bool IsExp(const ItemModel* item) { return Is(item, MstItemTypeEnum::Exp); }

// A new kind of material has to be added here by hand. Weapons, spirits and accessories themselves
// are not included, only what is used on them.
bool IsUpgradeOrLimitBreakItem(const ItemModel* item)
{
    using enum MstItemTypeEnum;
    return Is(item, SpiritMaterial) || Is(item, SpiritAddMaxLvMaterial) || Is(item, WeaponMaterial)
        || Is(item, WeaponUpgradeSupport) || Is(item, WeaponLimitBreakItem) || Is(item, Monolith);
}

// ItemId is compared with the event type, not with an event; the overload below also compares
// EventId, which tells two events of one type apart.
bool IsEventItem(const ItemModel* item, MstEventTypeEnum eventType)
{
    return Is(item, MstItemTypeEnum::EventItem) && item->ItemId == int64_t(eventType);
}

bool IsEventItem(const ItemModel* item, MstEventTypeEnum eventType, int64_t eventId)
{
    return IsEventItem(item, eventType) && item->EventId == eventId;
}

int64_t GetExp(const List<Ref<ItemModel>>& items) { return CountOf(items, IsExp); }
int64_t GetGold(const List<Ref<ItemModel>>& items) { return CountOf(items, IsGold); }

// Each kind has its own source for the name. The getters test the kind once more, which costs
// little and lets them be used alone. A kind without a case has no name, so a new kind needs one
// here.
std::string GetItemName(const ItemModel* item, const MasterdataAccessor& master)
{
    if (!item)
        return "";
    using enum MstItemTypeEnum;
    switch (item->ItemType)
    {
    case BasicItem: return DisplayNameOf(GetBasicItemIdParamRecord(item, master));
    case Chara: return GetCharaName(master, item->ItemId);
    case Exp: return MessageOf(master, MstMessageTypeEnum::Exp);
    case Style: return GetStyleRecord(item, master) ? GetStyleAndCharaName(master, item->ItemId) : "";
    case Spirit: return DisplayNameOf(GetSpiritRecord(item, master));
    case SpiritMaterial: return DisplayNameOf(GetSpiritMaterialRecord(item, master));
    case SpiritAddMaxLvMaterial: return DisplayNameOf(GetSpiritAddMaxLvMaterial(item, master));
    case Weapon: return DisplayNameOf(GetWeaponRecord(item, master));
    case WeaponMaterial: return DisplayNameOf(GetWeaponMaterialParamRecord(item, master));
    case WeaponUpgradeSupport: return DisplayNameOf(GetWeaponUpgradeSupportRecord(item, master));
    case WeaponLimitBreakItem: return DisplayNameOf(GetWeaponLimitBreakItemParamRecord(item, master));
    case Accessory: return DisplayNameOf(GetAccessoryRecord(item, master));
    // Titles keep their words in Text and have no use for DisplayNameOf.
    case Title: return FieldOf(GetTitleRecord(item, master), &MstTitleRecord::Text);
    case DungeonItem: return DisplayNameOf(GetDungeonItemParamRecord(item, master));
    // The id is that of a style, whose full name is put into the pattern from the message table.
    // Panel point items do the same with a character.
    case StarOfFate:
        return Format(
            MessageOf(master, MstMessageTypeEnum::StyleStarOfFate), {GetStyleAndCharaName(master, item->ItemId)});
    case PanelPointItem:
        return Format(MessageOf(master, MstMessageTypeEnum::StylePPItem), {GetCharaName(master, item->ItemId)});
    // The label and the name of the world layer are joined by JoinNames rather than by a pattern.
    case Bookmark:
        return JoinNames(
            {MessageOf(master, MstMessageTypeEnum::Bookmark), GetWorldLayerName(master, item->ItemId)}, master);
    case Still: return DisplayNameOf(GetStillRecord(item, master));
    case EventItem: return NameOfEventItem(*item, master);
    case Ap: return NameOfStamina(*item, master);
    case GachaTicket: return DisplayNameOf(master.Get<MstGachaTicketRecord>().Get(item->ItemId));
    case Monolith: return DisplayNameOf(master.Get<MstMonolithRecord>().Get(item->ItemId));
    case Food: return DisplayNameOf(master.Get<MstFoodRecord>().Get(item->ItemId));
    case QuestTicket:
    {
        const auto quest = master.Get<MstQuestRecord>().Get(item->ItemId);
        // The ticket bears the id of its quest. The quest is checked before formatting, so that an
        // unknown one gives no name instead of a pattern with a gap.
        return quest ? Format(MessageOf(master, MstMessageTypeEnum::QuestTicketDetail), {quest->DisplayName}) : "";
    }
    case MagicStone: return DisplayNameOf(master.Get<MstMagicStoneRecord>().Get(item->ItemId));
    case MagicStoneMaterial: return DisplayNameOf(master.Get<MstMagicStoneMaterialRecord>().Get(item->ItemId));
    // All contribution points share one name; the event in ItemId makes no difference.
    case ContributionPoint: return MessageOf(master, MstMessageTypeEnum::ContributionPoint);
    default: return "";
    }
}

// Only basic items and magic stones are called something else in shops. The order matters little
// to the result, but each step narrows what is left: first basic items with a row, then everything
// that isn't a stone, then stones.
std::string GetShopName(const ItemModel* item, const MasterdataAccessor& master)
{
    // The getter returns nothing for null or for another kind, so this one test covers both.
    if (const auto basicItem = GetBasicItemIdParamRecord(item, master))
        return basicItem->ShopName;
    if (!Is(item, MstItemTypeEnum::MagicStone))
        return GetItemName(item, master);
    // The stone's name is set into a pattern for shops, again only if its row exists.
    const auto stone = master.Get<MstMagicStoneRecord>().Get(item->ItemId);
    return stone ? Format(MessageOf(master, MstMessageTypeEnum::ShopMagicStoneName), {stone->DisplayName}) : "";
}

std::string GetHeroName(const MasterdataAccessor& master) { return MessageOf(master, MstMessageTypeEnum::You); }

// A character of type Hero gets the word for the player from the messages, and the DisplayName of
// the row is passed over. An unknown id ends in DisplayNameOf, which makes it empty.
std::string GetCharaName(const MasterdataAccessor& master, int64_t charaId)
{
    const auto chara = master.Get<MstCharaRecord>().Get(charaId);
    return chara && chara->CharaType == MstCharaTypeEnum::Hero ? GetHeroName(master) : DisplayNameOf(chara);
}

// The style's own name comes first, then that of its character, which is found through CharaId.
// Going through GetCharaName keeps the hero's special name here as well.
std::string GetStyleAndCharaName(const MasterdataAccessor& master, int64_t styleId)
{
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    return style ? JoinNames({style->DisplayName, GetCharaName(master, style->CharaId)}, master) : "";
}

// World layers keep their name in LayerName, so DisplayNameOf can't serve.
std::string GetWorldLayerName(const MasterdataAccessor& master, int64_t worldLayerId)
{
    const auto layer = master.Get<MstWorldLayerRecord>().Get(worldLayerId);
    return layer ? std::string(layer->LayerName) : "";
}

// This and the getters below differ only in the table, the kind that is let through and whether
// the id is read as an enum. The kind given must belong to the table, or the getter returns
// nothing for the right items.
Ref<const MstBasicItemIdParamRecord> GetBasicItemIdParamRecord(const ItemModel* item, const MasterdataAccessor& master)
{
    return RowByKind<MstBasicItemIdParamRecord, MstBasicItemIdEnum>(item, MstItemTypeEnum::BasicItem, master);
}

Ref<const MstCharaRecord> GetCharaRecord(const ItemModel* item, const MasterdataAccessor& master)
{
    return RowOf<MstCharaRecord>(item, MstItemTypeEnum::Chara, master);
}

Ref<const MstPlayerStyleRecord> GetStyleRecord(const ItemModel* item, const MasterdataAccessor& master)
{
    return RowOf<MstPlayerStyleRecord>(item, MstItemTypeEnum::Style, master);
}

Ref<const MstSpiritRecord> GetSpiritRecord(const ItemModel* item, const MasterdataAccessor& master)
{
    return RowOf<MstSpiritRecord>(item, MstItemTypeEnum::Spirit, master);
}

// Spirit materials are found by their enum type, unlike the materials that raise the maximum
// level, which go by plain id.
Ref<const MstSpiritMaterialRecord> GetSpiritMaterialRecord(const ItemModel* item, const MasterdataAccessor& master)
{
    return RowByKind<MstSpiritMaterialRecord, MstSpiritMaterialTypeEnum>(item, MstItemTypeEnum::SpiritMaterial, master);
}

Ref<const MstSpiritAddMaxLvMaterialRecord> GetSpiritAddMaxLvMaterial(
    const ItemModel* item, const MasterdataAccessor& master)
{
    return RowOf<MstSpiritAddMaxLvMaterialRecord>(item, MstItemTypeEnum::SpiritAddMaxLvMaterial, master);
}

Ref<const MstWeaponRecord> GetWeaponRecord(const ItemModel* item, const MasterdataAccessor& master)
{
    return RowOf<MstWeaponRecord>(item, MstItemTypeEnum::Weapon, master);
}

// The table is keyed by the same enum that GetUpgradeCosts uses for its colours.
Ref<const MstWeaponMaterialParamRecord> GetWeaponMaterialParamRecord(
    const ItemModel* item, const MasterdataAccessor& master)
{
    return RowByKind<MstWeaponMaterialParamRecord, MstWeaponMaterialEnum>(
        item, MstItemTypeEnum::WeaponMaterial, master);
}

Ref<const MstWeaponUpgradeSupportRecord> GetWeaponUpgradeSupportRecord(
    const ItemModel* item, const MasterdataAccessor& master)
{
    return RowOf<MstWeaponUpgradeSupportRecord>(item, MstItemTypeEnum::WeaponUpgradeSupport, master);
}

Ref<const MstWeaponLimitBreakItemParamRecord> GetWeaponLimitBreakItemParamRecord(
    const ItemModel* item, const MasterdataAccessor& master)
{
    return RowOf<MstWeaponLimitBreakItemParamRecord>(item, MstItemTypeEnum::WeaponLimitBreakItem, master);
}

Ref<const MstAccessoryRecord> GetAccessoryRecord(const ItemModel* item, const MasterdataAccessor& master)
{
    return RowOf<MstAccessoryRecord>(item, MstItemTypeEnum::Accessory, master);
}

Ref<const MstTitleRecord> GetTitleRecord(const ItemModel* item, const MasterdataAccessor& master)
{
    return RowOf<MstTitleRecord>(item, MstItemTypeEnum::Title, master);
}

// Dungeon items are the last of the kinds looked up by enum; stills below go by plain id again.
Ref<const MstDungeonItemParamRecord> GetDungeonItemParamRecord(const ItemModel* item, const MasterdataAccessor& master)
{
    return RowByKind<MstDungeonItemParamRecord, MstDungeonItemEnum>(item, MstItemTypeEnum::DungeonItem, master);
}

Ref<const MstStillRecord> GetStillRecord(const ItemModel* item, const MasterdataAccessor& master)
{
    return RowOf<MstStillRecord>(item, MstItemTypeEnum::Still, master);
}

} // namespace Shared
