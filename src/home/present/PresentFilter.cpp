/*
 * Sorts presents into kinds and makes the list that the box shows. Arrange keeps what IsMatch
 * accepts, which in turn asks GetKind for the item's kind, and then orders the rest by id. GetText
 * gives the name of a kind for buttons and toggles.
 */
#include "home/present/PresentFilter.hpp"

#include "core/Message.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace App::PresentFilter
{

namespace
{

// The first match wins: gems, upgrade items and gold are picked out before ItemType is looked at,
// and types without a case end up in Misc.
Kind GetKind(const ItemModel& item)
{
    if (IsGem(&item))
        return Kind::Gem;
    if (IsUpgradeOrLimitBreakItem(&item))
        return Kind::UpgradeMaterial;
    if (IsGold(&item))
        return Kind::Gold;
    switch (item.ItemType)
    {
    case MstItemTypeEnum::Spirit: return Kind::Spirit;
    case MstItemTypeEnum::Weapon: return Kind::Weapon;
    case MstItemTypeEnum::Accessory: return Kind::Accessory;
    default: return Kind::Misc;
    }
}

} // namespace

std::string GetText(Kind kind)
{
    switch (kind)
    {
    case Kind::All: return Message::Get(MstMessageTypeEnum::All);
    case Kind::Gem: return Message::Get(MstMessageTypeEnum::Gem);
    case Kind::Weapon: return Message::Get(MstMessageTypeEnum::Weapon);
    case Kind::Spirit: return Message::Get(MstMessageTypeEnum::Spirit);
    case Kind::Accessory: return Message::Get(MstMessageTypeEnum::Accessory);
    case Kind::Gold: return Message::Get(MstMessageTypeEnum::Gold);
    case Kind::UpgradeMaterial: return Message::Get(MstMessageTypeEnum::UpgradeMaterial);
    case Kind::Misc: return Message::Get(MstMessageTypeEnum::Misc);
    // Max and numbers outside the enum get an empty text.
    default: return {};
    }
}

bool IsMatch(const PresentInfo* present, Kind kind)
{
    return present && present->Item && (kind == Kind::All || kind == GetKind(*present->Item));
}

List<Ref<PresentInfo>> Arrange(const List<Ref<PresentInfo>>& presents, Kind kind, bool isNewestFirst)
{
    auto shown = List<Ref<PresentInfo>>::Empty();
    // Presents that are null are dropped here, so the sort below can read the ids without asking.
    std::ranges::copy_if(presents, std::back_inserter(shown), [kind](const auto& it) { return IsMatch(it, kind); });
    // The id stands for age, a higher one being newer: 5, 9, 7 becomes 9, 7, 5 with the newest
    // first and 5, 7, 9 otherwise.
    std::ranges::stable_sort(shown,
        [isNewestFirst](const auto& a, const auto& b)
        {
            return isNewestFirst ? a->PresentUniqueIdx > b->PresentUniqueIdx
                                 : a->PresentUniqueIdx < b->PresentUniqueIdx;
        });
    return shown;
}

} // namespace App::PresentFilter
