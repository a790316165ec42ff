#pragma once
#include "kit/cells/WeaponListItem.hpp"
#include "kit/icons/CommonItemIcon.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/icons/KeyCharacterIcon.hpp"
#include "kit/icons/TreasureIcon.hpp"

namespace App
{

// A closed chest, or what lay in it: quest/TreasureCell.json
class TreasureResultListItem final : public QelComponent, public IEventSystemWeaponItem
{
public:
    enum class OpenEffectType
    {
        None,
        Default,
        Shine, // while a rare one is opened
        ShineLoop // afterwards
    };

    Callback<void(int)> OnClickTreasure, OnClickWeapon, OnPressWeapon, OnClickGoods; // with its index

    void SetDisplay(bool isShown);
    void SetIndex(int index) { _idx = index; }
    void HideIcon();
    void SetTreasure(int64_t treasureModelId);
    void StartTreasureIn();
    void SetTreasureInteractable(bool isEnabled);
    void SetWeapon(
        const Ref<WeaponData>& weapon, OpenEffectType effectType, bool isNew, bool isFirst, bool isWeaponType = false);
    void SetKeycharaId(int64_t charaId, bool playIn);
    void SetDisplayKeycharaIcon(bool isShown);
    void SetCommonItem(MstItemTypeEnum itemType, int64_t itemId, int64_t num);
    void PlayEffect(const Ref<const Template>& effect); // over it; it ends by itself

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapWeaponItem(WeaponListItem*) override { OnClickWeapon(_idx); }
    void OnPressWeaponItem(WeaponListItem*) override { OnPressWeapon(_idx); }
    void ShowName(const ItemModel* item); // none hides it
    void ReplaceEffect(const Ref<const Template>& source, OpenEffectType type);

    Handle<SceneObject> _root, _effectParent, _rootNewMark;
    Handle<TreasureIcon> _treasureIcon;
    Handle<CommonItemIcon> _itemIcon;
    Handle<ItemModelIcon> _otherIcon; // for what is neither Salvage nor goods
    Handle<WeaponListItem> _weaponIcon;
    Handle<KeyCharacterIcon> _keycharaIcon;
    Handle<Label> _itemName;
    Handle<AppButton> _goodsButton; // over whatever isn't Salvage
    Ref<const Template> _openEffectSmall, _openEffectBig, _openEffectBigLoop;
    Handle<SceneObject> _openEffect;
    OpenEffectType _currentEffType = OpenEffectType::None;
    int _idx = 0;
};

} // namespace App
