#include "dungeon/core/FieldMenus.hpp"

#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "dungeon/hud/DungeonInventoryInfo.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "hub/dungeon/DungeonRewards.hpp"

namespace App
{

void FieldMenus::SetupMenuList(DungeonDefine::SystemMode, const Callback<void(TopMenuIcon)>&,
    const Callback<void(SubMenuIcon)>&, const Callback<void()>&)
{
} // to come

// ---- what was found

void FieldMenus::SetupInventoryList(const Callback<void()>& onClickTreasure)
{
    auto* inventory = GetInventoryInfo();
    if (!inventory)
        return;
    inventory->SetClickTreasure(onClickTreasure);
    inventory->SetCompleteTreasureGet({this, &FieldMenus::UpdateInventoryTreasureItem});
    inventory->SetCompleteBondGet({this, &FieldMenus::UpdateInventoryBond});
}

void FieldMenus::SetupEncountEffect() {} // to come

void FieldMenus::UpdateInventoryInfo()
{
    UpdateInventoryTreasureItem();
    UpdateInventorySupportItem();
    UpdateInventoryBond();
    UpdateInventoryFood();
}

void FieldMenus::UpdateInventoryTreasureItem()
{
    auto* inventory = GetInventoryInfo();
    if (!inventory)
        return;
    const DungeonRewardInfo held = Hub<DungeonRewards>()->CalcDungeonHoldRewardInfo();
    const bool isEscape = _dungeonMap && _dungeonMap->IsDungeonEscape();
    inventory->SetTreasureNum(int32_t(isEscape ? held.EventItemNum : held.Treasure.GetTotalNum()));
}

void FieldMenus::UpdateInventoryBond()
{
    const auto run = Dungeon<FieldRun>();
    if (GetInventoryInfo() && run->System())
        GetInventoryInfo()->SetBondNum(run->System()->GetGainBondNum());
}

void FieldMenus::UpdateInventoryFood()
{
    const auto run = Dungeon<FieldRun>();
    if (GetInventoryInfo() && run->System())
        GetInventoryInfo()->SetFoodNum(run->System()->GetFindFoodNum());
}

// ---- the right thumb's buttons

void FieldMenus::SetupActionList(
    DungeonDefine::SystemMode systemMode, const Callback<void(ActionIcon, bool, AutoMoveType)>& onAction)
{
    if (GetActionList())
        GetActionList()->Setup(systemMode, onAction);
}

void FieldMenus::DispActionList(bool isShown)
{
    if (GetActionList())
        GetActionList()->Show(isShown);
}

void FieldMenus::DispActionList(ActionIcon icon, bool isShown)
{
    if (GetActionList())
        GetActionList()->SetDisplay(icon, isShown);
}

void FieldMenus::SetActionListButtonEnable(bool isEnabled)
{
    if (GetActionList())
        GetActionList()->SetButtonEnable(isEnabled);
}

void FieldMenus::UpdateMenuDisplay() {} // to come
void FieldMenus::UpdateInventorySupportItem() {} // to come
void FieldMenus::UpdateDungeonPartyInfo(const ClientPartyData&, DungeonDefine::SystemMode) {} // to come
void FieldMenus::SetupCaptureScreenButton(int64_t, int64_t, int64_t, const Ref<ClientPartyData>&) {} // to come
void FieldMenus::SetupCaptureScreenButtonImpl(const Ref<SnsContents>&) {} // to come
void FieldMenus::SetCaptureScreenButtonDisplay(bool) {} // to come
void FieldMenus::SetCaptureScreenButtonEnable(bool) {} // to come

} // namespace App
