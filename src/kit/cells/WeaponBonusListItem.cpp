/*
 * Fills one row with what a weapon gains at a given limit break step: added upgrade levels, the
 * name of its place bonus and the size of that bonus. Initialize works downwards and stops early
 * when the weapon, its record or a place bonus is absent.
 */
#include "kit/cells/WeaponBonusListItem.hpp"

#include "core/Message.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/weapon/WeaponStoneSlots.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponBonusListItem)

void WeaponBonusListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_lvBonus, _layerName, _layerBonus, _limitBreakIconList, _checkMark));
}

void WeaponBonusListItem::Initialize(const WeaponData* weapon, int step)
{
    // Both figures are cleared before the early returns, so a reused row doesn't keep those of
    // another weapon.
    UIUtil::SetText(_lvBonus, "");
    UIUtil::SetText(_layerBonus, "");
    UIUtil::SetDisplay(_limitBreakIconList, weapon != nullptr);
    // A weapon broken twice has the rows for steps 1 and 2 checked, and step 3 open.
    UIUtil::SetDisplay(_checkMark, weapon && weapon->LimitBreakCnt >= step);
    if (!weapon)
        return;
    _limitBreakIconList->Initialize({.Step = step});

    const MasterdataAccessor& master = Master();
    const auto record = GetWeaponRecord(weapon);
    if (!record)
        return;
    const auto rarity = master.Get<MstWeaponRarityRecord>().Get(record->RarityId);
    UIUtil::SetText(_lvBonus, "+" + std::to_string(FieldOf(rarity, &MstWeaponRarityRecord::LimitBreakAddUpgradeCnt)));
    if (!HavePlaceBonus(record, master))
        return UIUtil::SetText(_layerName, Message::Get(MstMessageTypeEnum::NoWorldLayerBonus));
    UIUtil::SetText(
        _layerName, Message::Get(MstMessageTypeEnum::WeaponPlaceBonus, {GetPlaceBonusName(record, master)}));
    const int64_t rate = FieldOf(GetRecord(master.Get<MstWeaponLimitBreakBonusRecord>(), record->RarityId, step),
        &MstWeaponLimitBreakBonusRecord::Rate);
    // The rate is a percentage of the plain value: 120 reads "+20%", while 100 or less is no gain
    // and reads "---".
    UIUtil::SetText(_layerBonus, rate > 100 ? "+" + std::to_string(rate - 100) + "%" : "---");
}

} // namespace App
