#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/items/ItemList.hpp"
#include "kit/results/CommonContributionRankBonus.hpp"
#include "records/master/weapon.hpp"

namespace App
{

// "Shall it be done?": how often it works, and what it takes.
class WeaponUpgradeItemCheckDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    static Ref<Dialog::Setting> MakeSetting(const Ref<const MstWeaponUpgradeRecipeRecord>& recipe, bool isSupported);
    void Initialize(const Ref<const MstWeaponUpgradeRecipeRecord>& recipe, bool isSupported);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _successRate;
    Handle<SceneObject> _support; // says that the item that is added makes sure of it
    Handle<ItemList> _costs;
    Handle<CommonContributionRankBonus> _commonContributionRankBonus;
};

} // namespace App
