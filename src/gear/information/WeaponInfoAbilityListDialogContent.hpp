/*
 * Declares the ability dialog's content and its row. A caller needs MakeSetting alone: it returns
 * a setting that can be opened as a modal and that brings the list to Initialize.
 */
#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/Rows.hpp"
#include "records/master/ability_names.hpp"

namespace App
{

// An ability in full.
class WeaponInfoAbilityListItem final : public QelComponent
{
public:
    // Fills the row from one element; the list drops null elements before it gets here.
    void Initialize(const MstAbilityElementRecord* ability);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_abilityName, _abilityValue, _description, _percent)); }

    Handle<Label> _abilityName, _abilityValue, _description;
    Handle<SceneObject> _percent;
};

// All abilities of a weapon or an accessory.
class WeaponInfoAbilityListDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    static Ref<Dialog::Setting> MakeSetting(const List<Ref<const MstAbilityElementRecord>>& abilityElements);
    void Initialize(const List<Ref<const MstAbilityElementRecord>>& abilityElements);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_contentRoot, _row, _emptyText)); }

    // _row is the template that _itemList repeats under _contentRoot.
    Handle<SceneObject> _contentRoot, _emptyText;
    Ref<const Template> _row;
    Rows<WeaponInfoAbilityListItem> _itemList;
};

} // namespace App
