/*
 * Shows the base and the materials of a limit break and works out whether they overshoot what the
 * base can use. Weapons and spirits share Show, which draws the cells and sums the limit breaks;
 * spirits then get a second sum for AddMaxLvCount. The results stay in two flags, from which
 * GetSpiritOverMessage picks its text.
 */
#include "gear/checks/WeaponLimitBreakItemCheckDialogContent.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/user/GearDataExtensions.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/spirit.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponLimitBreakItemCheckDialogContent)

void WeaponLimitBreakItemCheckDialogContent::ShowCell(SceneObject* parent, const Ref<WeaponData>& weapon) const
{
    Instantiate<WeaponListItem>(_weaponListItemPrefab, parent)
        ->Initialize(
            nullptr, {.Weapon = weapon, .DispParam = WeaponListItem::DispParam::LimitBreak, .IsButton = false});
}

void WeaponLimitBreakItemCheckDialogContent::ShowCell(SceneObject* parent, const Ref<SpiritData>& spirit) const
{
    Instantiate<SpiritListItem>(_spiritListItemPrefab, parent)
        ->Initialize({.Spirit = spirit, .DispParam = SpiritListItem::DispParam::LimitBreak, .IsButton = false});
}

// Works for both kinds, as the ShowCell overloads choose the fitting prefab and both records have
// LimitBreakCnt.
template <class Gear>
void WeaponLimitBreakItemCheckDialogContent::Show(
    const Ref<Gear>& base, const List<Ref<Gear>>& materials, int32_t maxLimitBreakNum)
{
    SetTitle(MstMessageTypeEnum::LimitBreak);
    ShowCell(_nullBase, base);
    // Each material counts for itself and for the limit breaks already in it. A base at 1 with
    // materials at 0 and 2 reaches 1 + 1 + 3 = 5, which is over a maximum of 4 but not of 5.
    int32_t reached = base->LimitBreakCnt;
    for (const auto& material : materials)
    {
        if (!material)
            continue;
        ShowCell(_gridMaterial, material);
        reached += material->LimitBreakCnt + 1;
    }
    // Reaching the maximum exactly loses nothing, so only more than that counts.
    _isOverLimitBreak = !materials.empty() && reached > maxLimitBreakNum;
}

void WeaponLimitBreakItemCheckDialogContent::Initialize(
    const Ref<WeaponData>& baseWeapon, const List<Ref<WeaponData>>& materialList)
{
    Show(baseWeapon, materialList, MaxWeaponLimitBreakNum);
}

void WeaponLimitBreakItemCheckDialogContent::Initialize(
    const Ref<SpiritData>& baseSpirit, const List<Ref<SpiritData>>& materialList)
{
    Show(baseSpirit, materialList, MaxSpiritLimitBreakNum);
    if (materialList.empty())
        return;
    // Starts with the base's own count: 3 on the base and 2 and 4 on the materials make 9, which
    // is over a limit of 8. Null materials add nothing.
    int64_t raised = baseSpirit->AddMaxLvCount;
    for (const auto& material : materialList)
        raised += material ? material->AddMaxLvCount : 0;
    const auto& table = Master().Get<MstSpiritAddMaxLvMaterialUsableRecord>();
    // The limit depends on the server's time; if no record is in force, the flag isn't touched.
    for (const auto& usable : GetCurrentUsableRecordList(table, TimeUtil::ServerTime()))
        if (usable->Id > 0)
            _isOverUsableAddMaxLvMaterial = raised > usable->UsableMaxNum;
}

std::string WeaponLimitBreakItemCheckDialogContent::GetSpiritOverMessage() const
{
    using enum MstMessageTypeEnum;
    // Tested first, as either single test would hide that the other limit is passed too.
    if (_isOverLimitBreak && _isOverUsableAddMaxLvMaterial)
        return Message::Get(LimitBreakAndAddMaxLvMaterialOverMessage);
    if (_isOverLimitBreak)
        return Message::Get(LimitBreakOverMessage);
    // An empty text means that neither limit is passed.
    return _isOverUsableAddMaxLvMaterial ? Message::Get(AddMaxLvMaterialOverMessage) : "";
}

} // namespace App
