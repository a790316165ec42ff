/*
 * Turns a list's setting into the entries that it shows. GetKind looks the list type up in a fixed
 * table, and GetEntries switches on the item type found there to pick the player's records.
 * Collection makes entries of most of them, leaving out what the setting excludes, and the
 * IsSelectable overloads mark those that can be looked at but not chosen. Entries that fail such a
 * rule stay in the list; the ones that are ignored or don't belong to it are left out altogether.
 */
#include "kit/lists/ItemListKind.hpp"

#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/weapon/WeaponStoneSlots.hpp"
#include "hub/style/Styles.hpp"
#include "kit/lists/FilterTest.hpp"
#include "records/master/weapon.hpp"
#include "records/user/user_data.hpp"

namespace App
{

namespace
{

using Type = ItemListBox::Type;

// ---- what can only be looked at

bool IsSelectable(Type type, const WeaponData* weapon)
{
    // The rules differ by what is done to the weapon: one in a rescue party can't be dismantled,
    // used up or given stones, but may still be upgraded. A type without a rule leaves it
    // selectable.
    switch (type)
    {
    case Type::DismantleWeapon: return !IsEquipRescueParty(weapon) && !IsKeptFromDismantling(weapon);
    case Type::LimitBreakMaterialWeapon: return !IsEquipRescueParty(weapon);
    // A weapon with 0 slots is shown, but there is nothing to set a stone into; 1 is enough.
    case Type::SetMagicStoneWeapon: return !IsEquipRescueParty(weapon) && GetMagicStoneSlotNum(weapon, Master()) >= 1;
    case Type::UpgradeWeapon: return !IsMaxUpgradeCnt(weapon, Master());
    default: return true;
    }
}

bool IsSelectable(Type type, const SpiritData* spirit)
{
    switch (type)
    {
    case Type::DismantleSpirit: return !IsEquipRescueParty(spirit) && !IsKeptFromDismantling(spirit);
    // A spirit that has evolved even once is no longer material: a count of 0 passes, 1 does not.
    case Type::LimitBreakMaterialSpirit: return !IsEquipRescueParty(spirit) && spirit->EvolutionCnt < 1;
    case Type::UpgradeSpirit: return !IsMaxLevel(spirit, Master());
    case Type::LimitBreakSpirit: return !IsMaxLimitBreakCount(spirit);
    case Type::EvolutionSpirit: return !IsMaxEvolution(spirit);
    case Type::AddMaxLvSpirit: return !IsMaxAddMaxLvCount(spirit, QueryContext().Now(), Master());
    default: return true;
    }
}

bool IsSelectable(Type type, const AccessoryData* accessory)
{
    // For other types the first half is already true, so the party is looked up for dismantling
    // alone.
    return type != Type::DismantleAccessory || !IsEquipRescueParty(accessory);
}

// ---- what there is

class Collection
{
public:
    // Holds a reference to the setting, which must therefore outlive the collection.
    explicit Collection(const ItemListBox::Setting& setting) : _it(setting) {}

    // Each thing is left out by its `ignoredBy`, and let in by its `masterId`.
    template <class T>
    void Add(const List<Ref<T>>& records, Ref<T> ItemListEntry::* record, int64_t T::* ignoredBy, int64_t T::* masterId)
    {
        // "Take off" comes before the loop so that it stands first. It depends on the records
        // handed in, not on those that pass below: if the single one is ignored, "take off"
        // remains alone.
        if (ItemListBox::IsEquipType(_it.Type) && !records.empty())
            Entries.emplace_back();
        for (const Ref<T>& thing : records)
        {
            // The two lists of ids work differently. Ignoring goes by `ignoredBy`, for a weapon
            // its unique index, so of two copies of one weapon just one can be left out; FilterIds
            // goes by `masterId` and takes both or neither. An empty FilterIds lets all in, while
            // a master id below 1 counts as no thing.
            if (!thing || thing.get()->*masterId < 1 || IsListed(_it.IgnoreIds, thing.get()->*ignoredBy)
                || (!_it.FilterIds.empty() && !IsListed(_it.FilterIds, thing.get()->*masterId)))
                continue;
            ItemListEntry& entry = Entries.emplace_back();
            entry.*record = thing;
            // There is no IsSelectable for stones, so the call must not even be compiled for them;
            // they keep the default, true.
            if constexpr (!std::is_same_v<T, MagicStoneData>)
                entry.IsSelectable = IsSelectable(_it.Type, thing);
        }
    }

    void AddStonesForSlot(const List<Ref<MagicStoneData>>& stones)
    {
        const auto weapon = GetWeaponRecord(_it.Weapon, Master());
        const int32_t slot = _it.MagicStoneSlotIndex;
        // A negative slot means no slot in particular: the categories are then those of the weapon
        // as a whole, and no stone counts as present.
        const auto categories = slot < 0 ? GetCanEquipMagicStoneCategoryIds(weapon, Master())
                                         : GetCanEquipMagicStoneCategoryIds(weapon, slot, Master());
        const int64_t present = slot < 0 ? 0 : GetMagicStoneId(_it.Weapon, slot);
        // There is something to take off only when the slot holds a stone.
        if (present > 0 && !stones.empty())
            Entries.emplace_back();
        for (const auto& stone : stones)
        {
            if (!stone || stone->Count < 1)
                continue;
            // Stones that don't fit stay visible but can't be chosen, and neither can the one
            // already in the slot: with stone 7 present, 7 is refused although its category fits.
            const bool canEquip =
                TakesMagicStone(categories, stone->MagicStoneId, Master()) && stone->MagicStoneId != present;
            Entries.push_back({.MagicStone = stone, .IsSelectable = canEquip, .CanEquip = canEquip});
        }
    }

    List<ItemListEntry> Entries;

private:
    const ItemListBox::Setting& _it;
};

} // namespace

FilterParam::CheckEventFilterType ItemListKind::GetEventFilterType() const
{
    using enum FilterParam::CheckEventFilterType;
    // Stones, monoliths and whatever is listed as Remove have no event filter.
    switch (ItemType)
    {
    case ItemListItem::ItemType::Weapon: return Weapon;
    case ItemListItem::ItemType::Spirit: return Spirit;
    case ItemListItem::ItemType::Accessory: return Accessory;
    default: return None;
    }
}

const ItemListKind& GetKind(ItemListBox::Type type)
{
    using enum ItemListItem::ItemType;
    // The three lists of stones share these keys, so an order or filter saved from one holds for
    // the others.
    constexpr auto Stones = std::pair("MagicStoneSortType", "MagicStoneFilterType");
    // Built on the first call and kept, so the references handed out stay valid. Rows without
    // member names go by the order of the fields in ItemListKind; the last two are both texts, so
    // swapping the sort key and the filter key would still compile.
    static const std::map<Type, ItemListKind> Kinds = {
        {Type::Item, {}},
        {Type::Weapon, {.ItemType = Weapon, .SortMode = SortMode::Weapon, .FilterMode = FilterMode::Weapon}},
        {Type::Style, {}},
        {Type::Spirit, {.ItemType = Spirit, .SortMode = SortMode::Spirit, .FilterMode = FilterMode::Spirit}},
        {Type::Monolith, {.ItemType = Monolith, .SortKey = "MonolithSortType"}},
        {Type::MagicStone, {MagicStone, SortMode::MagicStone, FilterMode::MagicStone, Stones.first, Stones.second}},
        {Type::EquipWeapon,
            {Weapon, SortMode::Weapon, FilterMode::EditWeapon, "CharaEditWeaponSortType", "CharaEditWeaponFilterType"}},
        {Type::EquipSpirit,
            {Spirit, SortMode::Spirit, FilterMode::EditSpirit, "CharaEditSpiritSortType", "CharaEditSpiritFilterType"}},
        {Type::EquipAccessory,
            {Accessory, SortMode::Accessory, FilterMode::Accessory, "CharaEditAccessorySortType",
                "CharaEditAccessoryFilterType"}},
        {Type::EquipMagicStone,
            {MagicStone, SortMode::MagicStone, FilterMode::MagicStone, Stones.first, Stones.second}},
        {Type::UpgradeWeapon,
            {Weapon, SortMode::Weapon, FilterMode::UpgradeWeapon, "WeaponCustomUpgradeSortType",
                "WeaponCustomUpgradeFilterType"}},
        {Type::UpgradeSpirit,
            {Spirit, SortMode::Spirit, FilterMode::UpgradeSpirit, "SpiritCustomUpgradeSortType",
                "SpiritCustomUpgradeFilterType"}},
        {Type::DismantleWeapon,
            {Weapon, SortMode::Weapon, FilterMode::Weapon, "WeaponCustomDismantleWeaponSortType",
                "WeaponCustomDismantleWeaponFilterType"}},
        {Type::DismantleSpirit,
            {Spirit, SortMode::Spirit, FilterMode::Spirit, "SpiritCustomDismantleSortType",
                "SpiritCustomDismantleFilterType"}},
        {Type::DismantleAccessory,
            {Accessory, SortMode::Accessory, FilterMode::Accessory, "WeaponCustomDismantleAccessorySortType",
                "WeaponCustomDismantleAccessoryFilterType"}},
        {Type::LimitBreakWeapon,
            {Weapon, SortMode::Weapon, FilterMode::LimitBreakWeapon, "WeaponCustomLimitBreakSortType",
                "WeaponCustomLimitBreakFilterType"}},
        {Type::LimitBreakMaterialWeapon,
            {Weapon, SortMode::Weapon, FilterMode::Weapon, "WeaponCustomLimitBreakMaterialSortType",
                "WeaponCustomLimitBreakMaterialFilterType"}},
        {Type::LimitBreakSpirit,
            {Spirit, SortMode::Spirit, FilterMode::LimitBreakSpirit, "SpiritCustomLimitBreakSortType",
                "SpiritCustomLimitBreakFilterType"}},
        {Type::LimitBreakMaterialSpirit,
            {Spirit, SortMode::Spirit, FilterMode::Spirit, "SpiritCustomLimitBreakMaterialSortType",
                "SpiritCustomLimitBreakMaterialFilterType"}},
        {Type::EvolutionSpirit,
            {Spirit, SortMode::Spirit, FilterMode::EvolutionSpirit, "SpiritCustomEvolveSortType",
                "SpiritCustomEvolveFilterType"}},
        {Type::AddMaxLvSpirit,
            {Spirit, SortMode::Spirit, FilterMode::UpgradeSpirit, "SpiritCustomAddMaxLvSortType",
                "SpiritCustomAddMaxLvFilterType"}},
        {Type::MagicStoneRecycle,
            {MagicStone, SortMode::MagicStone, FilterMode::MagicStone, Stones.first, Stones.second}},
        {Type::SetMagicStoneWeapon,
            {Weapon, SortMode::Weapon, FilterMode::Weapon, "", "WeaponCustomEquipMagicStoneFilterType"}},
    };
    // A type without a row makes this throw std::out_of_range, so a new list type needs one above.
    return Kinds.at(type);
}

List<ItemListEntry> GetEntries(const ItemListBox::Setting& setting)
{
    using enum ItemListItem::ItemType;
    Collection all(setting);
    const UserData* user = QueryContext().User();
    // The weapon case below reads the style without asking again, so an equip list without one has
    // to end here.
    if (!user || (ItemListBox::IsEquipType(setting.Type) && !setting.Style))
        return {};
    switch (GetKind(setting.Type).ItemType)
    {
    case Weapon:
    {
        const bool isForStyle = setting.Type == Type::EquipWeapon;
        const auto category = isForStyle ? GetWeaponCategory(Master(), setting.Style->StyleId) : nullptr;
        // A copy, since the erasing must not touch the player's own weapons. It is done before Add
        // so that "take off" isn't offered when no weapon of the style's category is left.
        List<Ref<WeaponData>> weapons = user->Weapons;
        std::erase_if(weapons,
            [&](const auto& weapon)
            {
                const auto row = GetWeaponRecord(weapon, Master());
                // Weapons without a master row go from any list. For a style, a missing category
                // removes all of them rather than letting all in.
                return !row || (isForStyle && (!category || row->CategoryId != category->Id));
            });
        all.Add(weapons, &ItemListEntry::Weapon, &WeaponData::UniqueIdx, &WeaponData::WeaponId);
        break;
    }
    case Spirit:
        all.Add(user->Spirits, &ItemListEntry::Spirit, &SpiritData::UniqueIdx, &SpiritData::SpiritId);
        // Unlike a stone, a spirit that doesn't suit the style stays selectable; CanEquip merely
        // tells it apart.
        if (setting.Type == Type::EquipSpirit)
            for (ItemListEntry& entry : all.Entries)
                entry.CanEquip = IsTarget(entry.Spirit, setting.Style, Master());
        break;
    case Accessory:
        // Both ids are the accessory's own here, so ignoring one leaves out all copies of it.
        all.Add(user->Accessorys, &ItemListEntry::Accessory, &AccessoryData::AccessoryId, &AccessoryData::AccessoryId);
        break;
    case Monolith:
        // These go past Add, so neither IgnoreIds nor FilterIds applies to them.
        for (const auto& monolith : user->Monoliths)
            if (monolith)
                all.Entries.push_back({.Monolith = monolith});
        break;
    case MagicStone:
        if (setting.Type == Type::EquipMagicStone)
        {
            if (setting.Weapon)
                all.AddStonesForSlot(user->MagicStoneDatas);
        }
        else
            all.Add(user->MagicStoneDatas, &ItemListEntry::MagicStone, &MagicStoneData::MagicStoneId,
                &MagicStoneData::MagicStoneId);
        // Drops stones that are used up. "Take off" has no stone, and the first test keeps it from
        // being dropped or read.
        std::erase_if(all.Entries, [](const auto& entry) { return entry.MagicStone && entry.MagicStone->Count < 1; });
        break;
    // Items come here as well as styles, but have no entries and end up with an empty list.
    case Remove:
        if (setting.Type == Type::Style && setting.Chara)
            for (const auto& style : Hub<Styles>()->GetCharaStyleList(setting.Chara->CharaId))
                all.Entries.push_back({.Style = style});
        break;
    }
    // A member of a local is not moved by itself on return; without the move the entries would be
    // copied.
    return std::move(all.Entries);
}

bool IsKeptFromDismantling(const WeaponData* weapon)
{
    return IsListed(GetDismantleRestrictIdList(Master().Get<MstWeaponRarityRecord>()), GetRarity(weapon, Master()));
}

bool IsKeptFromDismantling(const SpiritData* spirit)
{
    // Goes by the rarity at acquisition, so a later rise doesn't change the answer.
    return IsListed(GetInitRarityDismantleRestrictIdList(Master().Get<MstSpiritRarityRecord>()),
        FieldOf(spirit, &SpiritData::InitRarityWhenAcquisition));
}

} // namespace App
