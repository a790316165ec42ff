#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/items/ItemList.hpp"
#include "records/master/weapon_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// What one upgrade takes, and the item that can be added so that nothing goes wrong, where anything can.
class WeaponMaterialList final : public QelComponent
{
public:
    void Initialize(const Ref<const MstWeaponUpgradeRecipeRecord>& recipe); // none takes nothing
    void PlaySelectRecipe(); // everything goes onto the bench
    void PlayDefault();
    void SetInARow(bool isInARow); // then it can be added for those that come later
    bool IsSupportItemSelected() const { return _isSelectSupportItem; }
    bool IsSupported() const { return _isSelectSupportItem && _canFail; } // this one

    void OnTapSupportItem();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowSupportItem();

    Handle<ItemList> _costs;
    Handle<ClipPlayer> _animation; // "Default" and "Select"
    Handle<Label> _supportItemNum;
    Handle<AppButton> _supportItemButton;
    Handle<SceneObject> _supportCheckMark;

    bool _isSelectSupportItem = false, _canFail = false, _isInARow = false;
};

} // namespace App
