/*
 * Shows the gear about to be taken apart in a grid, with what it yields, and words the warning for
 * rare pieces. ShowItems keeps the entries, and the grid's cells, the rarity checks and the
 * caution all read them from there, so it has to run before any of these can tell something.
 */
#include "gear/checks/DismantleDialogContent.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "kit/cells/ItemListItem.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

namespace
{

// An entry carries one kind of gear, so all three are asked.
bool IsRare(const ItemListEntry& item)
{
    const auto& master = Master();
    return IsHighRarity(item.Weapon, master) || IsHighRarity(item.Accessory, master)
        || IsHighRarity(item.Spirit, master);
}

} // namespace

void DismantleDialogContent::ShowItems(List<ItemListEntry> items)
{
    // Kept before the grid is updated, as OnUpdateItem looks entries up by index.
    _items = std::move(items);
    List<Ref<WeaponData>> weapons;
    List<Ref<AccessoryData>> accessories;
    // Spirits go into neither list; what they leave is shown by ShowSpiritMaterials.
    for (const auto& item : _items)
        if (item.Weapon)
            weapons.push_back(item.Weapon);
        else if (item.Accessory)
            accessories.push_back(item.Accessory);
    _yield->Show(DismantleYield::Of(weapons, accessories));

    // ShowItems runs again whenever a selection changes; clearing first keeps it to one listener.
    _endlessGrid->OnUpdateItem().Clear();
    _endlessGrid->OnUpdateItem().AddListener({this, &DismantleDialogContent::OnUpdateItem});
    _endlessGrid->SetMaxItemCount(int(_items.size()));
    _endlessGrid->ForceUpdateItems();
}

void DismantleDialogContent::ShowSpiritMaterials(
    const List<Ref<SpiritData>>& spirits, const std::array<Handle<Label>, 4>& nums)
{
    using enum MstSpiritMaterialTypeEnum;
    auto materials = GetSpiritMaterialsForDismantle(spirits);
    size_t place = 0;
    // The order has to match that of nums: Small goes to nums[0], ExLarge to nums[3].
    for (const auto size : {Small, Normal, Large, ExLarge})
        UIUtil::SetText(nums[place++], Format("{0:#,0}", {materials[size]}));
}

bool DismantleDialogContent::IsHighRarity() const { return std::ranges::any_of(_items, IsRare); }

std::string DismantleDialogContent::GetCaution() const
{
    // The first rare entry settles the wording for the whole list, and without one the empty text
    // lets a Yes through unasked.
    const auto rare = std::ranges::find_if(_items, IsRare); // spirits stand alone
    if (rare == _items.end())
        return "";
    return "<color=red>"
        + Message::Get(rare->Spirit ? MstMessageTypeEnum::MsgSpiritDismantleRarityCaution
                                    : MstMessageTypeEnum::MsgWeaponDismantleRarityCaution)
        + "</color>";
}

void DismantleDialogContent::OnUpdateItem(int index, SceneObject* cell) const
{
    const auto item = cell->Get<ItemListItem>();
    // With three entries, indices 0 to 2 are drawn and index 3 leaves the cell alone.
    if (!item || index < 0 || size_t(index) >= _items.size())
        return;
    const ItemListEntry& shown = _items[size_t(index)];
    // Stays Invalid for accessories and spirits, and is set on the cell for them too, so that no
    // colour of a weapon shown there earlier remains.
    auto material = MstWeaponMaterialEnum::Invalid;
    if (shown.Weapon)
    {
        item->SetWeapon(GetSceneObject(),
            {.Weapon = shown.Weapon, .DispParam = WeaponListItem::DispParam::Level, .IsButton = false});
        material = GetDismantleMaterial(shown.Weapon, Master());
    }
    else if (shown.Accessory)
        item->SetAccessory(
            {.Accessory = shown.Accessory, .DispParam = AccessoryListItem::DispParam::Rarity, .IsButton = false});
    else
        item->SetSpirit({.Spirit = shown.Spirit, .DispParam = _spiritParam, .IsButton = false});
    item->SetFrameColor(material);
    item->SetCheckColor(material);
}

} // namespace App
