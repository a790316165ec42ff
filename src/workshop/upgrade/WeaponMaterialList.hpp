#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/items/ItemList.hpp"
#include "records/master/weapon_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// What one upgrade takes, and the item that can be added so that nothing goes wrong.
class WeaponMaterialList final : public QelComponent
{
public:
    void Initialize(const Ref<const MstWeaponUpgradeRecipeRecord>& recipe); // none takes nothing
    void PlaySelectRecipe(); // everything goes onto the bench
    void PlayDefault();
    bool IsSupported() const { return _isSelectSupportItem; }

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

    bool _isSelectSupportItem = false;
};

} // namespace App
