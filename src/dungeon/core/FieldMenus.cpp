#include "dungeon/core/FieldMenus.hpp"

#include "dungeon/hud/DungeonActionList.hpp"

namespace App
{

void FieldMenus::SetupMenuList(DungeonDefine::SystemMode, const Callback<void(TopMenuIcon)>&,
    const Callback<void(SubMenuIcon)>&, const Callback<void()>&)
{
} // to come
void FieldMenus::SetupInventoryList(const Callback<void()>&) {} // to come
void FieldMenus::SetupEncountEffect() {} // to come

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
void FieldMenus::UpdateInventoryInfo() {} // to come
void FieldMenus::UpdateInventoryTreasureItem() {} // to come
void FieldMenus::UpdateInventorySupportItem() {} // to come
void FieldMenus::UpdateInventoryBond() {} // to come
void FieldMenus::UpdateInventoryFood() {} // to come
void FieldMenus::UpdateDungeonPartyInfo(const ClientPartyData&, DungeonDefine::SystemMode) {} // to come
void FieldMenus::SetupCaptureScreenButton(int64_t, int64_t, int64_t, const Ref<ClientPartyData>&) {} // to come
void FieldMenus::SetupCaptureScreenButtonImpl(const Ref<SnsContents>&) {} // to come
void FieldMenus::SetCaptureScreenButtonDisplay(bool) {} // to come
void FieldMenus::SetCaptureScreenButtonEnable(bool) {} // to come

} // namespace App
