/*
 * Fills a card with one spirit, or shows it as an empty place, and switches the marks laid over
 * it. Initialize resets the marks, decides whether a spirit is there, and only then fills the
 * icon, the rarity and the shared parameter display. The setters change single marks afterwards,
 * and the two animation getters let a list read the blink of a running cell.
 */
#include "kit/cells/SpiritListItem.hpp"

#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "kit/cells/CommonIconParam.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritListItem)

void SpiritListItem::Bind(SceneFields& fields)
{
    GearListItem::Bind(fields);
    fields.Bind(NAMED(_spiritIcon));
    fields.BindOptional(NAMED(_nullCaution, _disableCover, _nullCommonBadge));
}

void SpiritListItem::Initialize(const Setting& setting)
{
    const MasterdataAccessor& master = Master();
    _spirit = setting.Spirit;
    _dispParam = setting.DispParam;
    _emptyType = setting.Type;
    // This comes first because Hide lifts the disable cover, which also turns the button on; the
    // SetButton call below must have the last word. It also clears an old caution before line-up
    // with the new style is tested.
    Hide();

    // A spirit with id 0 counts as an empty place, just like null.
    const bool isThere = _spirit && _spirit->SpiritId > 0;
    SetButton(isThere && setting.IsButton);
    UIUtil::SetDisplay(_nullInfo, isThere);
    SetEmpty();
    if (isThere)
    {
        _spiritIcon->Initialize(_spirit);
        ShowRarity(CalcRarity(_spirit, master));
        _commonIconParam->Initialize({.DispMode = CommonIconParam::Mode::Spirit,
            .SpiritItemSetting = {.Spirit = _spirit,
                .DispParam = setting.DispParam,
                .IsDispOtherParty = !setting.IsEdit},
            .CurrentParty = setting.PartyData,
            .LocalPartys = setting.LocalPartys,
            .QuestInfo = setting.QuestInfo,
            .EventTimeInfoList = setting.EventTimeInfoList,
            .IsEnableAnimation = true,
            .DefaultAnimationAlpha = setting.CurrentAnimationAlpha});
        if (setting.StyleData && !IsTarget(_spirit, setting.StyleData, master))
            SetDispCaution(true);
    }
    else
        _commonIconParam->AllHide();
    _isInit = true;
}

void SpiritListItem::SetDispParam(DispParam param)
{
    _dispParam = param;
    _commonIconParam->SetParamSpirit(param);
}

void SpiritListItem::SetDispCaution(bool isDisp) { UIUtil::SetDisplay(_nullCaution, isDisp); }
void SpiritListItem::SetComBadge(bool onOff) { UIUtil::SetDisplay(_nullCommonBadge, onOff); }

void SpiritListItem::SetDisableCover(bool enable)
{
    UIUtil::SetDisplay(_disableCover, enable);
    // Cover and button move together, so lifting the cover makes even an empty cell tappable until
    // SetButton is called again.
    SetButton(!enable);
}

void SpiritListItem::SetProtectionIconEnable(bool onOff) { _commonIconParam->SetProtectionIcon(onOff); }

void SpiritListItem::Hide()
{
    SetSelected(false);
    SetEquipEnable(false);
    SetDisableCover(false);
    SetComBadge(false);
    SetDispCaution(false);
}

bool SpiritListItem::IsAnimation() const { return _commonIconParam && _commonIconParam->IsAnimation(); }

// With no parameter display it answers 1, which is also the default of
// Setting::CurrentAnimationAlpha.
float SpiritListItem::CurrentAnimationAlpha() const
{
    return _commonIconParam ? _commonIconParam->CurrentAnimationAlpha() : 1;
}

} // namespace App
