/*
 * Fills one town's part of the album: its name, how many of its weapons the player has had, and a
 * cell for each weapon. The same test against the user's collection serves the count and the
 * cells' colours, so the two agree.
 */
#include "gear/album/WeaponAlbumItemGroup.hpp"

#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "hub/HubBase.hpp"
#include "records/master/map.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponAlbumGridItem)
HOVRA_COMPONENT(WeaponAlbumItemGroup)

void WeaponAlbumGridItem::Initialize(int64_t weaponId, bool complete)
{
    _weaponListItem->Initialize(GetSceneObject(), {.Weapon = MakeRef<WeaponData>(WeaponData{.WeaponId = weaponId})});
    _weaponListItem->SetColor(complete ? Colour() : _notCompleteColor);
    UIUtil::SetText(_weaponNameText, GetDisplayName(Master().Get<MstWeaponRecord>(), weaponId));
}

void WeaponAlbumItemGroup::Initialize(int64_t worldLayerId, const List<int64_t>& weaponIdList)
{
    // An unknown layer leaves texts and cells as they are.
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(worldLayerId);
    if (!layer)
        return;
    UIUtil::SetText(_layerNameText, GetLayerPlaceName(layer));
    const auto& collection = Hub()->User().WeaponCollections;
    const auto isComplete = [&](int64_t weaponId)
    { return std::ranges::count(collection, weaponId, &WeaponCollectionData::WeaponId) > 0; };
    // Counts within this town's list only: for weapons 3, 5 and 8 with 5 and 9 in the collection
    // it reads 1/3.
    UIUtil::SetText(_completeNumText,
        std::to_string(std::ranges::count_if(weaponIdList, isComplete)) + "/" + std::to_string(weaponIdList.size()));
    _items.Show(_cell, _grid, weaponIdList,
        [&](WeaponAlbumGridItem* item, int64_t weaponId)
        {
            item->OnTapItem = OnTapItem;
            item->Initialize(weaponId, isComplete(weaponId));
        });
}

} // namespace App
