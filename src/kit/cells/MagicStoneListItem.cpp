/*
 * Fills a card for one kind of magic stone, for an empty place, or for a stone the player doesn't
 * know yet. Initialize stores the stone and then branches on IsEmpty: ShowNone handles the last
 * two cases, the other branch sets icon, rarity, parameters and the number left. SetDispParam and
 * SetDisableCover adjust a card afterwards.
 */
#include "kit/cells/MagicStoneListItem.hpp"

#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "kit/cells/CommonIconParam.hpp"
#include "records/master/common.hpp"
#include "records/master/magic_stone.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(MagicStoneListItem)

void MagicStoneListItem::Bind(SceneFields& fields)
{
    // _nullInfo and _commonIconParam, used below, come from the base, so its Bind must run too.
    GearListItem::Bind(fields);
    fields.Bind(NAMED(_magicStoneIcon));
    fields.BindOptional(NAMED(_nullNum, _disableCover, _textNum));
}

void MagicStoneListItem::Initialize(const Setting& setting)
{
    // IsEmpty reads this member, so it is set before the branch.
    _magicStone = setting.MagicStone;
    _dispParam = setting.DispParam;
    _emptyType = setting.Type;
    SetSelected(false);
    UIUtil::SetDisplay(_nullNum, false);
    if (IsEmpty())
        ShowNone(setting);
    else
    {
        const int64_t id = _magicStone->MagicStoneId;
        UIUtil::SetDisplay(_nullInfo, true);
        SetEmpty();
        _magicStoneIcon->Initialize(id);
        SetButton(setting.IsButton);
        ShowRarity(FieldOf(GetMagicStoneRecord(_magicStone), &MstMagicStoneRecord::RarityId));
        _commonIconParam->Initialize({.DispMode = CommonIconParam::Mode::MagicStone,
            .MagicStoneItemSetting = {.MagicStone = _magicStone,
                .DispParam = setting.DispParam,
                .IsDispOtherParty = !setting.IsEdit,
                .EquipNumDict = setting.EquipNumDict},
            .CurrentParty = setting.PartyData,
            .LocalPartys = setting.LocalPartys,
            .EventTimeInfoList = setting.EventTimeInfoList});

        // A stone missing from the dictionary counts as set nowhere. With 7 owned and 3 set on
        // weapons, the card says 4.
        const auto equipped = setting.EquipNumDict.find(id);
        const int64_t count = GetPossession(QueryContext().User(), MstItemTypeEnum::MagicStone, id)
            - (equipped == setting.EquipNumDict.end() ? 0 : equipped->second);
        UIUtil::SetDisplay(_nullNum, setting.IsDisplayNum);
        UIUtil::SetText(_textNum, std::to_string(count));
    }
    _isInit = true;
}

void MagicStoneListItem::ShowNone(const Setting& setting)
{
    SetButton(false);
    UIUtil::SetDisplay(_nullInfo, setting.IsQuestion);
    // Must precede SetParamMagicStone below, or the rarity would be hidden again.
    _commonIconParam->AllHide();
    if (!setting.IsQuestion)
        return SetEmpty();
    _magicStoneIcon->Initialize(int64_t(0));
    // 0 means that not even the rarity is known, and none is shown.
    if (setting.BaseRarityId > 0)
    {
        ShowRarity(setting.BaseRarityId);
        _commonIconParam->SetParamMagicStone(DispParam::Rarity, setting.BaseRarityId);
    }
}

void MagicStoneListItem::SetDispParam(DispParam param, int64_t selectNum, int64_t equipNum)
{
    _dispParam = param;
    // The 0 stands where ShowNone passes a rarity.
    _commonIconParam->SetParamMagicStone(param, 0, selectNum, equipNum);
}

void MagicStoneListItem::SetDisableCover(bool enable, bool isButtonEnable)
{
    UIUtil::SetDisplay(_disableCover, enable);
    // Independent of the cover: a covered card can still take taps.
    SetButton(isButtonEnable);
}

} // namespace App
