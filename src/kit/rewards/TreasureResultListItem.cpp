/*
 * Shows one cell of the treasure list as a closed chest, a weapon or some other item. Each of the
 * three setters first hides whatever the cell showed before, because cells are reused, and then
 * turns on its own parts. Opening effects live under a parent of their own, which HideIcon leaves
 * alone, so each setter decides for itself whether they stay visible.
 */
#include "kit/rewards/TreasureResultListItem.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Template.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TreasureResultListItem)

void TreasureResultListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _treasureIcon, _itemIcon, _weaponIcon, _rootNewMark));
    fields.BindOptional(NAMED(_otherIcon, _keycharaIcon, _itemName, _goodsButton, _effectParent, _openEffectSmall,
        _openEffectBig, _openEffectBigLoop));
}

void TreasureResultListItem::WhenCreated()
{
    // The index is read at the time of the tap, so after a reuse SetIndex is enough and the
    // listeners stay as they are.
    _treasureIcon->OnClick = {this, [this] { OnClickTreasure(_idx); }};
    UIUtil::AddListener(_goodsButton, {this, [this] { OnClickGoods(_idx); }});
}

void TreasureResultListItem::SetDisplay(bool isShown) { UIUtil::SetDisplay(_root, isShown); }

void TreasureResultListItem::HideIcon()
{
    UIUtil::SetDisplay(_treasureIcon, false);
    UIUtil::SetDisplay(_itemIcon, false);
    UIUtil::SetDisplay(_otherIcon, false);
    UIUtil::SetDisplay(_weaponIcon, false);
    UIUtil::SetDisplay(_rootNewMark, false);
    UIUtil::SetDisplay(_goodsButton, false);
    SetDisplayKeycharaIcon(false);
    ShowName(nullptr);
}

void TreasureResultListItem::ShowName(const ItemModel* item)
{
    UIUtil::SetDisplay(_itemName, item != nullptr);
    UIUtil::SetText(_itemName, GetItemName(item, Master()));
}

void TreasureResultListItem::SetTreasure(int64_t treasureModelId)
{
    HideIcon();
    UIUtil::SetDisplay(_effectParent, false);
    _treasureIcon->SetIcon(true, treasureModelId, true);
}

void TreasureResultListItem::StartTreasureIn()
{
    UIUtil::SetDisplay(_treasureIcon, true);
    _treasureIcon->StartIn();
}

void TreasureResultListItem::SetTreasureInteractable(bool isEnabled) { _treasureIcon->SetInteractable(isEnabled); }

void TreasureResultListItem::SetWeapon(
    const Ref<WeaponData>& weapon, OpenEffectType effectType, bool isNew, bool isFirst, bool isWeaponType)
{
    HideIcon();
    UIUtil::SetDisplay(_weaponIcon, true);
    // Without weapon data the name stays hidden, as HideIcon left it.
    if (weapon)
        ShowName(MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::Weapon, .ItemId = weapon->WeaponId}));
    _weaponIcon->Initialize(GetSceneObject(),
        {.Weapon = weapon, .DispParam = WeaponListItem::DispParam::Rarity, .IsWeaponType = isWeaponType});
    UIUtil::SetDisplay(_effectParent, true);
    using enum OpenEffectType;
    // A shining weapon gets the big effect on its reveal and the loop on each later fill, while
    // others get the small one on their reveal only. On a later fill a small effect may stay, but
    // one left by a shining weapon, such as a loop from the cell's earlier use, is hidden.
    if (effectType == Shine)
        ReplaceEffect(isFirst ? _openEffectBig : _openEffectBigLoop, isFirst ? Shine : ShineLoop);
    else if (isFirst)
        ReplaceEffect(_openEffectSmall, Default);
    else if (_currentEffType != Default)
        UIUtil::SetDisplay(_effectParent, false);
    UIUtil::SetDisplay(_rootNewMark, isNew);
}

// The cell owns at most one opening effect, so the old one is destroyed first. With no template or
// no parent there is none afterwards, but the type is still noted for the next SetWeapon.
void TreasureResultListItem::ReplaceEffect(const Ref<const Template>& source, OpenEffectType type)
{
    if (_openEffect)
        _openEffect->Destroy();
    _openEffect = source && _effectParent ? Instantiate(source, _effectParent) : nullptr;
    _currentEffType = type;
}

// Has to follow SetWeapon, whose HideIcon turns this icon off again.
void TreasureResultListItem::SetKeycharaId(int64_t charaId, bool playIn)
{
    SetDisplayKeycharaIcon(true);
    if (_keycharaIcon)
        _keycharaIcon->Setup(GetSceneObject(), charaId, playIn);
}

void TreasureResultListItem::SetDisplayKeycharaIcon(bool isShown) { UIUtil::SetDisplay(_keycharaIcon, isShown); }

void TreasureResultListItem::SetCommonItem(MstItemTypeEnum itemType, int64_t itemId, int64_t num)
{
    HideIcon();
    UIUtil::SetDisplay(_effectParent, false);
    UIUtil::SetDisplay(_itemIcon, true);
    UIUtil::SetDisplay(_goodsButton, true);
    const auto item = MakeRef<ItemModel>(ItemModel{.ItemType = itemType, .ItemId = itemId, .ItemCount = num});
    ShowName(item);
    // When the common icon reports that it can't show this type, the general one takes over, if
    // the cell has one.
    if (_itemIcon->SetType(itemType, itemId, num) || !_otherIcon)
        return;
    UIUtil::SetDisplay(_otherIcon, true);
    _otherIcon->Initialize(item, num > 1);
}

// Placed under the root and not under _effectParent, which SetTreasure has just hidden.
void TreasureResultListItem::PlayEffect(const Ref<const Template>& effect) { Instantiate(effect, _root); }

} // namespace App
