/*
 * Fills one list cell with any kind of gear, or with the entry that removes it. The child for a
 * kind is instantiated below _items on first use and kept, so a reused cell just switches
 * visibility and initializes that child again. _type records what is shown and decides which child
 * the getters and forwarded setters reach. Taps end in OnTapItem or OnPressItem with the cell as
 * argument; the weapon child instead reports through the IEventSystemWeaponItem overrides. Filling
 * a cell clears its check mark, so marks are set after the content.
 */
#include "kit/cells/ItemListItem.hpp"

#include "core/Message.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ItemListItem)

void ItemListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_items, _weaponSource, _spiritSource, _accessorySource, _removeButton));
    fields.BindOptional(NAMED(_monolithSource, _magicStoneSource));
    fields.BindOptional(NAMED(_nullDisplay, _displayBase, _displayText, _checkMarkObject, _checkMarkText,
        _checkMarkAnimation, _checkMark, _frameImage, _coverBase, _coverText, _colorContainer));
}

// A Set method may run before this one. _isShown then keeps Hide from wiping out the content that
// is already in place. The listener reads OnTapItem at the time of the tap, so the callback may be
// assigned later.
void ItemListItem::WhenCreated()
{
    UIUtil::AddListener(_removeButton, {this, [this] { OnTapItem(this); }});
    if (!_isShown)
        Hide();
}

void ItemListItem::Hide()
{
    // Kinds that this cell hasn't shown yet are still null in this list.
    for (Component* part : std::initializer_list<Component*>{
             _weaponItem, _spiritItem, _accessoryItem, _monolithIcon, _magicStoneItem, _removeButton})
        UIUtil::SetDisplay(part, false);
    SetCheckMarkForDismantle(false);
    UIUtil::SetDisplay(_nullDisplay, false);
}

// Picks the callbacks by what the child offers. MagicStoneListItem takes the second branch
// although it has an OnTapItem: that is a private method, not a member to assign, so the requires
// test is false. Weapons never get here, because the plain overload in the header is the better
// match for them.
template <class T>
void ItemListItem::Listen(T* item)
{
    const auto tap = [this](auto*) { OnTapItem(this); };
    if constexpr (requires { item->OnTapItem; })
        item->OnTapItem = {this, tap};
    else
    {
        item->OnTap = {this, tap};
        item->OnPress = {this, [this](auto*) { OnPressItem(this); }};
    }
}

template <class T>
Handle<T> ItemListItem::Show(Handle<T>& part, const Ref<const Template>& source, ItemType type)
{
    // Has to come before the display is switched on below, since Hide also covers the part about
    // to be shown.
    Hide();
    _isShown = true;
    _type = type;
    if (!part)
    {
        // Listeners are attached once, at creation; later calls for the same kind find the part
        // and skip this.
        part = Instantiate<T>(source, _items);
        // The cast gives Listen a plain T*, from which it can choose between the weapon overload
        // and the template.
        Listen(static_cast<T*>(part));
    }
    UIUtil::SetDisplay(part, true);
    return part;
}

void ItemListItem::SetWeapon(const Handle<SceneObject>& parent, const WeaponListItem::Setting& setting)
{
    _parent = parent;
    // The child gets this cell as its parent, not the caller's. Its taps thus come here first, and
    // _parent hears of them only if the cell has no callback of its own.
    Show(_weaponItem, _weaponSource, ItemType::Weapon)->Initialize(GetSceneObject(), setting);
}

void ItemListItem::SetSpirit(const SpiritListItem::Setting& setting)
{
    Show(_spiritItem, _spiritSource, ItemType::Spirit)->Initialize(setting);
    if (_checkMark && _colorContainer)
        _checkMark->Tint = _colorContainer->GetColor("SpiritMaterial01_Check");
    UIUtil::SetDisplay(_frameImage, false);
}

void ItemListItem::SetAccessory(const AccessoryListItem::Setting& setting)
{
    Show(_accessoryItem, _accessorySource, ItemType::Accessory)->Initialize(setting);
}

void ItemListItem::SetMonolith(const MonolithData* monolith)
{
    // Returns before Show, so the cell keeps its former content and type.
    if (!monolith)
        return;
    const auto item = MakeRef<ItemModel>();
    item->ItemType = MstItemTypeEnum::Monolith;
    item->ItemId = monolith->MonolithId;
    item->ItemCount = monolith->CurrentCnt;
    // Whether OnTapItem is set is read once, here: assign the callback before calling this.
    Show(_monolithIcon, _monolithSource, ItemType::Monolith)->Initialize(item, true, bool(OnTapItem));
}

void ItemListItem::SetMagicStone(const MagicStoneListItem::Setting& setting)
{
    // Turns away only a null stone. One with an id below 1 passes, and MagicStoneListItem draws it
    // as an empty place.
    if (setting.MagicStone)
        Show(_magicStoneItem, _magicStoneSource, ItemType::MagicStone)->Initialize(setting);
}

void ItemListItem::SetRemove()
{
    Hide();
    _isShown = true;
    _type = ItemType::Remove;
    UIUtil::SetDisplay(_removeButton, true);
}

// Null for a monolith, for the remove entry and for a cell not filled yet, so the setters below do
// nothing then.
GearListItem* ItemListItem::ShownGear() const
{
    switch (_type)
    {
    case ItemType::Weapon: return _weaponItem;
    case ItemType::Spirit: return _spiritItem;
    case ItemType::Accessory: return _accessoryItem;
    case ItemType::MagicStone: return _magicStoneItem;
    default: return nullptr;
    }
}

void ItemListItem::SetSelected(bool onOff)
{
    if (GearListItem* item = ShownGear())
        item->SetSelected(onOff);
}

void ItemListItem::SetEquipEnable(bool onOff)
{
    if (GearListItem* item = ShownGear())
        item->SetEquipEnable(onOff);
}

void ItemListItem::SetCharaIconEnable(bool enable, int64_t styleId)
{
    if (GearListItem* item = ShownGear(); item && _type != ItemType::MagicStone)
        item->SetCharaIconEnable(enable, styleId);
}

// The getters give null for a kind that isn't shown, so at most one branch runs. A spirit takes no
// caution type.
void ItemListItem::SetDispCaution(bool enable, CautionType type)
{
    if (const auto weapon = GetWeaponItem())
        weapon->SetDispCaution(enable, type);
    if (const auto spirit = GetSpiritItem())
        spirit->SetDispCaution(enable);
}

bool ItemListItem::IsCheck() const { return UIUtil::IsDisplayHierarchy(_checkMark) && _checkMark->IsEnabled(); }
bool ItemListItem::IsAnimation() const { return _spiritItem && _spiritItem->IsAnimation(); }
float ItemListItem::CurrentAnimationAlpha() const { return _spiritItem ? _spiritItem->CurrentAnimationAlpha() : 1; }

// ---- marks

void ItemListItem::SetCheckMarkForDismantle(bool isSelected, const Text& text, float defaultAnimationTime)
{
    UIUtil::SetDisplay(_checkMarkObject, isSelected);
    UIUtil::SetDisplay(_checkMark, isSelected);
    // The label follows the text alone, whatever isSelected says.
    UIUtil::SetDisplay(_checkMarkText, !text.empty());
    UIUtil::SetText(_checkMarkText, text);
    // A cell marked later can join the pulse of the others: given 0.4 from another cell's
    // GetCheckAnimationNormalizedTime, its clip goes on from 0.4. The default 0 leaves the clip
    // where it is.
    if (isSelected && defaultAnimationTime > 0)
        UIUtil::SetNormalizedTime(_checkMarkAnimation, "Default", defaultAnimationTime);
}

float ItemListItem::GetCheckAnimationNormalizedTime() const
{
    return UIUtil::GetNormalizedTime(_checkMarkAnimation, "Default");
}

void ItemListItem::SetCover(bool isEnable, const Text& text)
{
    UIUtil::SetDisplay(_coverBase, isEnable);
    if (isEnable)
        UIUtil::SetText(_coverText, text);
}

void ItemListItem::SetLockCover(bool isEnable) { SetCover(isEnable, Message::Get(MstMessageTypeEnum::IsLocked)); }

void ItemListItem::SetSpiritCantDismantleCover(bool isCantDismantleForRarity, bool isLock)
{
    // The lock wins when both reasons hold. With neither, the other branch takes the cover away.
    if (isLock)
        SetLockCover(true);
    else
        SetCover(isCantDismantleForRarity, Message::Get(MstMessageTypeEnum::CantSpiritDismantleForRarity));
}

void ItemListItem::SetDisplayText(bool isDisp, bool isDispCover, const Text& text)
{
    UIUtil::SetDisplay(_nullDisplay, isDisp);
    UIUtil::SetDisplay(_displayBase, isDispCover);
    UIUtil::SetText(_displayText, text);
}

void ItemListItem::SetFrameColor(MstWeaponMaterialEnum material)
{
    if (!_frameImage || !_colorContainer)
        return;
    using enum MstWeaponMaterialEnum;
    const char* const name = material == Blue ? "WeaponMaterial01_Outline"
        : material == Green                   ? "WeaponMaterial03_Outline"
        : material == Red                     ? "WeaponMaterial02_Outline"
                                              : "";
    if (*name || material == Invalid)
        _frameImage->Tint = _colorContainer->GetColor(name); // white for no material
    // Depends on the current type, so fill the cell before colouring its frame.
    UIUtil::SetDisplay(_frameImage, !GetSpiritItem()); // Glims have none
}

void ItemListItem::SetCheckColor(MstWeaponMaterialEnum material)
{
    if (material <= MstWeaponMaterialEnum::Red)
        UIUtil::SetColor(_checkMark, {});
}

// ---- taps of the weapon's cell, which knows no callbacks

void ItemListItem::OnTapWeaponItem(WeaponListItem* item)
{
    // The cell's own callback replaces the message to the parent. Taps and presses are decided
    // apart: with only OnTapItem set, presses still go to _parent.
    if (OnTapItem)
        OnTapItem(this);
    else if (_parent)
        _parent->Send(&IEventSystemWeaponItem::OnTapWeaponItem, item);
}

void ItemListItem::OnPressWeaponItem(WeaponListItem* item)
{
    if (OnPressItem)
        OnPressItem(this);
    else if (_parent)
        _parent->Send(&IEventSystemWeaponItem::OnPressWeaponItem, item);
}

} // namespace App
