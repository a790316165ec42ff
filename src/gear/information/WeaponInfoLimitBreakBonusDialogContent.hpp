#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/cells/WeaponBonusListItem.hpp"
#include "kit/Rows.hpp"

namespace App
{

// What each broken limit of a weapon brings.
class WeaponInfoLimitBreakBonusDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    static Ref<Dialog::Setting> MakeSetting(int64_t weaponIdx);
    void Initialize(int64_t weaponIdx); // the UniqueIdx of one that the player has

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_contentRoot, _row, _empty)); }

    Handle<SceneObject> _contentRoot, _empty;
    Ref<const Template> _row;
    Rows<WeaponBonusListItem> _itemList;
};

} // namespace App
