/*
 * Fills a detail panel for one stone: its icon, its name and the ability found under its id, or
 * the empty look when there is no stone. Initialize keeps the whole setting, because the tap
 * handlers later read its readiness callback and the stored stone. Taps leave through OnShowInfo
 * and OnShowAbility, and only while IsReady holds.
 */
#include "gear/stones/SimpleMagicStoneInfo.hpp"

#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/magic_stone.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SimpleMagicStoneInfo)

void SimpleMagicStoneInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullInfo, _nullEmpty, _magicStoneIcon, _magicStoneName, _ablityItem));
}

// A default setting takes the same path, so the party data and readiness callback of the stone
// before are dropped too.
void SimpleMagicStoneInfo::SetEmpty() { Initialize({}); }

void SimpleMagicStoneInfo::Initialize(const Setting& setting)
{
    _setting = setting;
    _magicStoneData = setting.MagicStone;
    const bool isThere = bool(_magicStoneData);
    UIUtil::SetDisplay(_nullInfo, isThere);
    UIUtil::SetDisplay(_nullEmpty, !isThere);
    UIUtil::SetDisplay(_magicStoneIcon, isThere);
    UIUtil::SetText(_magicStoneName, isThere ? GetMagicStoneName(_magicStoneData) : "");
    // A stone without an ability row still gets its icon and name; only the ability item stays
    // hidden.
    const auto ability = isThere ? Master().Get<MstAbilityElementRecord>().Get(_magicStoneData->MagicStoneId) : nullptr;
    UIUtil::SetDisplay(_ablityItem, bool(ability));
    if (!isThere)
        return;
    _magicStoneIcon->Initialize({.MagicStone = _magicStoneData,
        .DispParam = MagicStoneListItem::DispParam::Rarity,
        .PartyData = setting.PartyData,
        .LocalPartys = setting.LocalPartys,
        .QuestInfo = setting.QuestInfo});
    // Tap and press share one handler, so both ask for the stone's info.
    _magicStoneIcon->OnTap = _magicStoneIcon->OnPress = {this, &SimpleMagicStoneInfo::OnTouchIcon};
    if (!ability)
        return;
    _ablityItem->InitializeAbility(ability);
    _ablityItem->SetButton(true);
    _ablityItem->OnTap = {this, &SimpleMagicStoneInfo::OnTapAbility};
}

void SimpleMagicStoneInfo::OnTouchIcon(MagicStoneListItem* cell) const
{
    if (IsReady())
        OnShowInfo(cell ? cell->GetMagicStoneData() : nullptr);
}

void SimpleMagicStoneInfo::OnTapAbility() const
{
    if (const auto stone = GetMagicStoneRecord(_magicStoneData); stone && IsReady())
        OnShowAbility({Master().Get<MstAbilityElementRecord>().Get(stone->Id)});
}

} // namespace App
