/*
 * Fills an accessory card from a setting, or turns it into an empty place. The picture, the rarity
 * and the signs around it are set just when there is an accessory; otherwise the signs are hidden,
 * so that a reused card shows nothing of its former content.
 */
#include "kit/cells/AccessoryListItem.hpp"

#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "kit/cells/CommonIconParam.hpp"
#include "records/master/item.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AccessoryListItem)

void AccessoryListItem::Bind(SceneFields& fields)
{
    GearListItem::Bind(fields);
    fields.Bind(NAMED(_accessoryIcon));
}

void AccessoryListItem::Initialize(const Setting& setting)
{
    // Stored before the calls below, because IsEmpty() answers from _accessory.
    _accessory = setting.Accessory;
    _dispParam = setting.DispParam;
    _emptyType = setting.Type;
    SetSelected(false);

    const bool isThere = _accessory && _accessory->AccessoryId > 0;
    SetButton(isThere && setting.IsButton);
    UIUtil::SetDisplay(_nullInfo, isThere);
    SetEmpty();
    if (isThere)
    {
        _accessoryIcon->Initialize(_accessory->AccessoryId);
        ShowRarity(FieldOf(GetAccessoryRecord(_accessory), &MstAccessoryRecord::RarityId));
        // While a party is being edited IsEdit turns off the signs for use in other parties; the
        // user in the current party is still shown.
        _commonIconParam->Initialize({.DispMode = CommonIconParam::Mode::Accessory,
            .AccessoryItemSetting = {.Accessory = _accessory,
                .DispParam = setting.DispParam,
                .IsDispOtherParty = !setting.IsEdit},
            .CurrentParty = setting.PartyData,
            .LocalPartys = setting.LocalPartys,
            .QuestInfo = setting.QuestInfo,
            .EventTimeInfoList = setting.EventTimeInfoList,
            .IsEnableAnimation = true});
    }
    else
        _commonIconParam->AllHide();
    _isInit = true;
}

void AccessoryListItem::SetDispParam(DispParam param)
{
    // Changes the value below the picture without setting up the card again.
    _dispParam = param;
    _commonIconParam->SetParamAccessory(param);
}

} // namespace App
