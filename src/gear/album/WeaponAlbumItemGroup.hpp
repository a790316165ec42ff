/*
 * Declares the album's cell and the group that holds a town's cells. A tap travels upwards: the
 * list item tells its cell, the cell turns it into a weapon id, and the callback that the group
 * gave the cell takes it to the album.
 */
#pragma once
#include "kit/cells/WeaponListItem.hpp"
#include "kit/Rows.hpp"

namespace App
{

// A weapon in the album, dark until the player has had one.
class WeaponAlbumGridItem final : public QelComponent, public IEventSystemWeaponItem
{
public:
    Callback<void(int64_t weaponId)> OnTapItem;

    void Initialize(int64_t weaponId, bool complete);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_weaponListItem, _weaponNameText, _notCompleteColor)); }
    void OnTapWeaponItem(WeaponListItem* item) override { OnTapItem(item->GetWeaponData()->WeaponId); }
    void OnPressWeaponItem(WeaponListItem*) override {}

    Handle<WeaponListItem> _weaponListItem;
    Handle<Label> _weaponNameText;
    // Comes from the scene; a complete weapon gets the default Colour instead.
    Colour _notCompleteColor;
};

// The weapons of one town.
class WeaponAlbumItemGroup final : public QelComponent
{
public:
    // Has to be set before Initialize, which copies it into the cells.
    Callback<void(int64_t weaponId)> OnTapItem;

    void Initialize(int64_t worldLayerId, const List<int64_t>& weaponIdList);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_completeNumText, _layerNameText, _cell, _grid)); }

    Handle<Label> _completeNumText, _layerNameText;
    Ref<const Template> _cell;
    Handle<SceneObject> _grid;
    Rows<WeaponAlbumGridItem> _items;
};

} // namespace App
