// Where the player's data hold the items that have one record a kind, with a count.
#pragma once
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/profile.hpp"
#include "records/user/progress.hpp"
#include "records/user/ranking.hpp"
#include "records/user/user_data.hpp"

namespace Shared
{

// Hands `f` the list for that kind of item, a new record with the item's id, and the field that counts. False without a
// call for kinds that aren't counted so.
template <class F>
bool WithCounted(const ItemModel& item, F&& f)
{
    // Each case hands over a pointer to the member list of UserData, a new record with just its
    // key fields filled in, and a pointer to the member that counts. Their types differ from case
    // to case, so `f` has to be a generic callable. The record is a copy that ends with this call;
    // `f` must copy what it wants to keep.
    const auto found = [&f](auto list, auto record, auto count)
    {
        f(list, record, count);
        return true;
    };
    // What the id stands for depends on the kind: for stars of fate it is a style, for panel point
    // items a character, for bookmarks a world layer.
    const int64_t id = item.ItemId;
    switch (item.ItemType)
    {
    case MstItemTypeEnum::BasicItem:
        return found(&UserData::BasicItems, BasicItemData{.ItemId = MstBasicItemIdEnum(id)}, &BasicItemData::ItemCount);
    case MstItemTypeEnum::SpiritMaterial:
        return found(&UserData::SpiritMaterials, SpiritMaterialData{.MaterialId = id}, &SpiritMaterialData::CurrentCnt);
    case MstItemTypeEnum::SpiritAddMaxLvMaterial:
        return found(&UserData::SpiritAddMaxLvMaterials, SpiritAddMaxLvMaterialData{.MaterialId = id},
            &SpiritAddMaxLvMaterialData::CurrentCnt);
    case MstItemTypeEnum::WeaponMaterial:
        return found(&UserData::WeaponMaterials, WeaponMaterialData{.MaterialId = id}, &WeaponMaterialData::CurrentCnt);
    case MstItemTypeEnum::WeaponUpgradeSupport:
        return found(&UserData::WeaponUpgradeSupports, WeaponUpgradeSupportData{.SupportItemId = id},
            &WeaponUpgradeSupportData::CurrentCnt);
    case MstItemTypeEnum::WeaponLimitBreakItem:
        return found(&UserData::WeaponLimitBreakItems, WeaponLimitBreakItemData{.LimitBreakItemId = id},
            &WeaponLimitBreakItemData::CurrentCnt);
    case MstItemTypeEnum::Title: return found(&UserData::Titles, TitleData{.TitleId = id}, &TitleData::CurrentCnt);
    case MstItemTypeEnum::StarOfFate:
        return found(&UserData::StarOfFates, StarOfFateData{.StyleId = id}, &StarOfFateData::StarOfFateCount);
    case MstItemTypeEnum::PanelPointItem:
        return found(
            &UserData::PanelPointItems, PanelPointItemData{.CharaId = id}, &PanelPointItemData::PanelPointItemCount);
    case MstItemTypeEnum::Bookmark:
        return found(&UserData::Bookmarks, BookmarkData{.WorldLayerId = id}, &BookmarkData::CurrentCnt);
    // The key has two parts here: ItemId carries the event type and EventId the event itself. An
    // item with ItemId 3 and EventId 7 asks for the record of type 3 in event 7, so both must be
    // set.
    case MstItemTypeEnum::EventItem:
        return found(&UserData::EventItems, EventItemData{.EventType = MstEventTypeEnum(id), .EventId = item.EventId},
            &EventItemData::ItemCount);
    case MstItemTypeEnum::GachaTicket:
        return found(&UserData::GachaTickets, GachaTicketData{.TicketId = id}, &GachaTicketData::ItemCount);
    case MstItemTypeEnum::Monolith:
        return found(&UserData::Monoliths, MonolithData{.MonolithId = id}, &MonolithData::CurrentCnt);
    case MstItemTypeEnum::Food: return found(&UserData::Foods, FoodData{.FoodId = id}, &FoodData::CurrentCnt);
    case MstItemTypeEnum::QuestTicket:
        return found(&UserData::QuestTickets, QuestTicketData{.QuestTicketId = id}, &QuestTicketData::CurrentCnt);
    case MstItemTypeEnum::MagicStone:
        return found(&UserData::MagicStoneDatas, MagicStoneData{.MagicStoneId = id}, &MagicStoneData::Count);
    case MstItemTypeEnum::MagicStoneMaterial:
        return found(&UserData::MagicStoneMaterialDatas, MagicStoneMaterialData{.MaterialId = id},
            &MagicStoneMaterialData::Count);
    // ItemId is the contribution event. The point type is part of the record too and is fixed to
    // Mission, so points of another type are not reached through an item.
    case MstItemTypeEnum::ContributionPoint:
        return found(&UserData::ContributionPointDatas,
            ContributionPointData{
                .ContributionEventId = id, .PointType = ContributionPointData::ContributionPointTypeEnum::Mission},
            &ContributionPointData::Point);
    // Weapons, spirits, accessories, characters, styles, stills and experience end up here. As `f`
    // isn't called, whatever the caller has prepared as its result stays as it was; GetPossession
    // relies on that for its 0.
    default: return false;
    }
}

} // namespace Shared
