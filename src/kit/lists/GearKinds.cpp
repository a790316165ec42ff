/*
 * Describes the player's weapons, spirits and accessories to a list: where the items come from,
 * how many fit, how they sort and what their cards show. MakeKind fills one ListKind for any of
 * the three types, and the overloads of RarityOf, KindPicture and ValueText supply what differs
 * between them. A new kind of gear needs an overload or a fitting conversion for each.
 */
#include "kit/lists/GearKinds.hpp"

#include "art/sprites/PicturePaths.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/player/StockDef.hpp"
#include "kit/lists/ListCell.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "records/user/profile.hpp"
#include "records/user/user_data.hpp"

namespace App
{

namespace
{

using Key = SortParam::Type;

const MasterdataAccessor& Master() { return MasterdataAccessor::Instance(); }

int64_t RarityOf(const WeaponData* weapon) { return GetRarity(weapon, Master()); }
int64_t RarityOf(const SpiritData* spirit) { return CalcRarity(spirit, Master()); }
int64_t RarityOf(const AccessoryData* accessory)
{
    return FieldOf(GetAccessoryRecord(accessory), &MstAccessoryRecord::RarityId);
}

std::string KindPicture(const WeaponData* weapon) // how it strikes
{
    const auto category = GetCategory(GetWeaponRecord(weapon), Master());
    return category ? "icon/" + category->SpriteContainerName : "";
}
// Takes pointers to spirits and accessories by conversion to const void*, so their cards get no
// such picture. A weapon pointer matches the overload above exactly and prefers it.
std::string KindPicture(const void*) { return ""; }

// What the card says in its corner; a level where the key itself would tell nothing that isn't on the card.
Text ValueText(const WeaponData& weapon, Key type)
{
    const bool isAttack = type == Key::Attack;
    // Sorted by attack, the card shows the attack value; by any other key, the upgrades, so a
    // count of 3 reads "+3".
    return isAttack ? std::to_string(GetAttack(&weapon, Master())) : "+" + std::to_string(weapon.UpgradeCnt);
}
Text ValueText(const SpiritData& spirit, Key type)
{
    // These six keys show the sort value itself as a gain; the others fall back to the level, such
    // as "Lv 40".
    switch (type)
    {
    case Key::Hp:
    case Key::Strength:
    case Key::Vitality:
    case Key::Agility:
    case Key::Accuracy:
    case Key::Evasion: return "+" + std::to_string(GetSortValue(&spirit, type, Master()).Value);
    default: return "Lv " + std::to_string(spirit.Lv);
    }
}
Text ValueText(const AccessoryData& accessory, Key type)
{
    // Any key but Defense shows the attack.
    return std::to_string(type == Key::Defense ? GetDefense(&accessory) : GetAttack(&accessory));
}

template <class T>
ListKind<Ref<T>> MakeKind(List<Ref<T>> UserData::* owned, SortMode mode,
    int32_t (*getCapacity)(const MasterdataAccessor& master, int32_t userLv))
{
    ListKind<Ref<T>> kind;
    const UserData* user = QueryContext().User();
    // Worked out once, when the kind is made, from the level at that moment; 0 without a user or
    // profile.
    kind.Capacity = user && user->Profile ? getCapacity(Master(), user->Profile->UserLv) : 0;
    kind.Choice.SortMode = mode;
    kind.Choice.Sort = Key::Attack;
    kind.GetItems = {Always, [owned]
        {
            // The user is looked up again on each call, so the list reflects the gear owned then.
            const UserData* owner = QueryContext().User();
            return owner ? owner->*owned : List<Ref<T>>();
        }};
    kind.GetSortValue = {Always, [](const Ref<T>& item, Key type) { return GetSortValue(item, type, Master()); }};
    kind.GetValueText = {Always, [](const Ref<T>& item, Key type) { return item ? ValueText(*item, type) : Text(); }};
    kind.ShowItem = {Always, [](const Ref<T>& item, SceneObject* object)
        {
            const auto cell = object->Get<ListCell>();
            cell->SetPicture(GetPicturePath(item));
            cell->SetRarity(RarityOf(item));
            cell->SetKind(KindPicture(item));
            cell->SetLock(item && item->IsLock);
        }};
    return kind;
}

} // namespace

ListKind<Ref<WeaponData>> GetWeaponKind()
{
    return MakeKind(&UserData::Weapons, SortMode::Weapon, StockDef::GetWeaponMaxNum);
}

ListKind<Ref<SpiritData>> GetSpiritKind()
{
    auto kind = MakeKind(&UserData::Spirits, SortMode::Spirit, StockDef::GetSpiritMaxNum);
    // Replaces the Attack key that MakeKind sets for all kinds.
    kind.Choice.Sort = Key::Lv;
    return kind;
}

ListKind<Ref<AccessoryData>> GetAccessoryKind()
{
    return MakeKind(&UserData::Accessorys, SortMode::Accessory, StockDef::GetAccessoryMaxNum);
}

} // namespace App
