/*
 * Answers how much of an item a player holds. Kinds with a record for each thing are counted by
 * their records; the others go through WithCounted, which names the list, the key and the counter,
 * and the number is read from the matching record.
 */
#include "data/rules/item/Possession.hpp"

#include "data/rules/item/CountedItems.hpp"
#include "data/user/CompareRecords.hpp"

#include <algorithm>

namespace Shared
{

bool IsPiece(MstItemTypeEnum type)
{
    return type == MstItemTypeEnum::Weapon || type == MstItemTypeEnum::Spirit || type == MstItemTypeEnum::Accessory;
}

int64_t GetPossession(const UserData* user, const ItemModel* item)
{
    if (!user || !item)
        return 0;
    // Counts the held records whose id, taken out by the projection `id`, equals that of the item.
    const auto pieces = [item](const auto& held, auto id) { return std::ranges::count(held, item->ItemId, id); };
    switch (item->ItemType)
    {
    case MstItemTypeEnum::Chara: return pieces(user->Charas, [](const auto& chara) { return chara->CharaId; });
    case MstItemTypeEnum::Style: return pieces(user->PlayerStyles, [](const auto& style) { return style->StyleId; });
    case MstItemTypeEnum::Still: return pieces(user->Stills, [](const auto& still) { return still->StillId; });
    case MstItemTypeEnum::Spirit: return pieces(user->Spirits, [](const auto& spirit) { return spirit->SpiritId; });
    case MstItemTypeEnum::Weapon: return pieces(user->Weapons, [](const auto& weapon) { return weapon->WeaponId; });
    case MstItemTypeEnum::Accessory:
        return pieces(user->Accessorys, [](const auto& accessory) { return accessory->AccessoryId; });
    default: break;
    }
    // Stays 0 if the kind isn't counted or the player has no such record yet.
    int64_t possession = 0;
    WithCounted(*item,
        [&](auto list, const auto& record, auto count)
        {
            if (const auto held = FindSame(user->*list, record))
                possession = held.get()->*count;
        });
    return possession;
}

int64_t GetPossession(const UserData* user, MstItemTypeEnum itemType, int64_t itemId)
{
    // No EventId is given, so for event items, where it is part of the key, the other overload is
    // needed.
    const ItemModel item{.ItemType = itemType, .ItemId = itemId};
    return GetPossession(user, &item);
}

} // namespace Shared
