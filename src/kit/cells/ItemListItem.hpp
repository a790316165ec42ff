#pragma once
#include "engine/ClipPlayer.hpp"
#include "engine/Template.hpp"
#include "kit/cells/AccessoryListItem.hpp"
#include "kit/cells/MagicStoneListItem.hpp"
#include "kit/cells/SpiritListItem.hpp"
#include "kit/cells/WeaponListItem.hpp"
#include "kit/icons/MonolithIcon.hpp"
#include "records/master/weapon_names.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// A cell of the list of gear: any kind of it, or the entry that takes something off, with the marks that only such a
// list needs. Lists use their cells again: each Set begins by hiding everything.
class ItemListItem final : public QelComponent, public IEventSystemWeaponItem
{
public:
    enum class ItemType
    {
        Weapon,
        Spirit,
        Accessory,
        Monolith,
        MagicStone,
        Remove
    };
    using CautionType = App::CautionType;

    Callback<void(ItemListItem*)> OnTapItem, OnPressItem;

    void SetWeapon(const Handle<SceneObject>& parent, const WeaponListItem::Setting& setting); // hears of taps, too
    void SetSpirit(const SpiritListItem::Setting& setting);
    void SetAccessory(const AccessoryListItem::Setting& setting);
    void SetMonolith(const MonolithData* monolith); // nothing for none, as the next one
    void SetMagicStone(const MagicStoneListItem::Setting& setting);
    void SetRemove();

    ItemType GetItemType() const { return _type; }
    // None when it shows something else.
    Handle<WeaponListItem> GetWeaponItem() const { return Shown(_weaponItem, ItemType::Weapon); }
    Handle<SpiritListItem> GetSpiritItem() const { return Shown(_spiritItem, ItemType::Spirit); }
    Handle<AccessoryListItem> GetAccessoryItem() const { return Shown(_accessoryItem, ItemType::Accessory); }
    Handle<MonolithIcon> GetMonolith() const { return Shown(_monolithIcon, ItemType::Monolith); }
    Handle<MagicStoneListItem> GetMagicStoneItem() const { return Shown(_magicStoneItem, ItemType::MagicStone); }
    void SetIndex(int index) { _idx = index; }
    int GetIndex() const { return _idx; } // in the list

    void SetSelected(bool onOff);
    void SetEquipEnable(bool onOff);
    void SetCharaIconEnable(bool enable, int64_t styleId);
    void SetDispCaution(bool enable, CautionType type = CautionType::None);
    bool IsCheck() const;
    bool IsAnimation() const; // two marks take turns
    float CurrentAnimationAlpha() const;

    void SetCheckMarkForDismantle(bool isSelected, const Text& text = {}, float defaultAnimationTime = 0);
    float GetCheckAnimationNormalizedTime() const; // for others to pulse in step
    void SetCover(bool isEnable, const Text& text = {});
    void SetLockCover(bool isEnable);
    void SetSpiritCantDismantleCover(bool isCantDismantleForRarity, bool isLock);
    void SetDisplayText(bool isDisp, bool isDispCover, const Text& text);
    void SetFrameColor(MstWeaponMaterialEnum material);
    void SetCheckColor(MstWeaponMaterialEnum material);

    void OnTapWeaponItem(WeaponListItem* item) override;
    void OnPressWeaponItem(WeaponListItem* item) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Hide();
    template <class T>
    Handle<T> Show(Handle<T>& part, const Ref<const Template>& source, ItemType type);
    void Listen(WeaponListItem*) {} // it asks its parent: this object
    template <class T>
    void Listen(T* item);
    GearListItem* ShownGear() const;
    template <class T>
    Handle<T> Shown(const Handle<T>& part, ItemType type) const
    {
        return _type == type ? part : nullptr;
    }

    Handle<SceneObject> _items; // below it stand those that the cell has shown so far
    Ref<const Template> _weaponSource, _spiritSource, _accessorySource, _monolithSource, _magicStoneSource;
    Handle<SceneObject> _nullDisplay;
    Handle<WeaponListItem> _weaponItem;
    Handle<SpiritListItem> _spiritItem;
    Handle<AccessoryListItem> _accessoryItem;
    Handle<MonolithIcon> _monolithIcon;
    Handle<MagicStoneListItem> _magicStoneItem;
    Handle<AppButton> _removeButton;
    Handle<Image> _displayBase;
    Handle<Label> _displayText;
    Handle<SceneObject> _checkMarkObject;
    Handle<Label> _checkMarkText;
    Handle<ClipPlayer> _checkMarkAnimation;
    Handle<Image> _checkMark, _frameImage;
    Handle<SceneObject> _coverBase;
    Handle<Label> _coverText;
    Handle<ColorContainer> _colorContainer;
    Handle<SceneObject> _parent;
    ItemType _type = ItemType::Weapon;
    int _idx = 0;
    bool _isShown = false; // something, before the cell itself was seen
};

} // namespace App
