/*
 * Shows one kind of stone and, where the caller allows it, a button that leads to taking a copy
 * out of a weapon. After a removal the caller is told and the same dialog is filled again from
 * current data, so Initialize may run several times.
 */
#include "workshop/stones/MagicStoneInfoDialogContent.hpp"

#include "hub/item/Belongings.hpp"
#include "records/master/magic_stone.hpp"
#include "workshop/stones/MagicStoneRemoveSelectDialogContent.hpp"
#include "workshop/stones/StoneTexts.hpp"

namespace App
{

HOVRA_COMPONENT(MagicStoneInfoDialogContent)

Ref<Dialog::Setting> MagicStoneInfoDialogContent::MakeSetting(Setting setting)
{
    const auto dialog = MakeRef<Dialog::Setting>("", "workshop/MagicStoneInfoDialogContent");
    dialog->EnableHeader = false;
    dialog->EnableButtonTextOkToClose = true;
    dialog->InitializeContent<MagicStoneInfoDialogContent>(std::move(setting));
    return dialog;
}

void MagicStoneInfoDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_magicStoneName, _magicStoneIcon, _magicStoneShortText, _magicStoneValueText, _informationText,
        _buttonRoot, _weaponListButton));
}

void MagicStoneInfoDialogContent::WhenCreated()
{
    OnTap(_weaponListButton, {this, &MagicStoneInfoDialogContent::TakeOut});
}

void MagicStoneInfoDialogContent::Initialize(const Setting& setting)
{
    _setting = setting;
    const int64_t id = setting.MagicStoneId;
    const auto record = Master().Get<MstMagicStoneRecord>().Get(id);
    UIUtil::SetDisplay(_magicStoneIcon, bool(record));
    // The button needs a known stone, the caller's leave and at least one weapon entry for it.
    // This is checked on each fill, so it goes once no entry is left.
    UIUtil::SetDisplay(
        _buttonRoot, record && setting.IsRemovable && Hub<Belongings>()->GetEquipMagicStoneDictionary().contains(id));
    ShowStoneTexts(id,
        {.Name = _magicStoneName,
            .Ability = _magicStoneShortText,
            .Value = _magicStoneValueText,
            .Information = _informationText});
    // An unknown id has nothing to show, so the dialog closes itself.
    if (!record)
        return _parentDialog->ForceClose();
    _magicStoneIcon->Initialize({.MagicStone = Hub<Belongings>()->GetMagicStoneData(id),
        .DispParam = MagicStoneListItem::DispParam::Rarity,
        .IsButton = false,
        .IsDisplayNum = true});
}

Routine MagicStoneInfoDialogContent::TakeOut()
{
    // False means that nothing was taken out, so neither the caller nor the display needs an
    // update.
    if (!co_await MagicStoneRemoveSelectDialogContent::TakeOut(
            _setting.MagicStoneId, MagicStoneRemoveSelectDialogContent::DispMode::Info))
        co_return;
    _setting.OnChange();
    // Initialize assigns its argument to _setting, so it gets a copy instead of a reference to
    // _setting itself.
    Initialize(Setting(_setting));
}

} // namespace App
