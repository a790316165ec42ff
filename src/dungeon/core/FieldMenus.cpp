/*
 * Steers the widgets around the field: menus, action buttons, counters, gauges and the button that
 * shares a picture. One shared value, _uiSubMode, says what lies over the field; it decides
 * whether something else may open and what the update of each frame leaves alone. The Setup
 * methods come first, since they hand the callbacks to the widgets. After that the counters are
 * read afresh from the run and the rewards whenever an Update method is called.
 */
#include "dungeon/core/FieldMenus.hpp"

#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "dungeon/hud/DungeonEncountEffect.hpp"
#include "dungeon/hud/DungeonHpGaugeList.hpp"
#include "dungeon/hud/DungeonInventoryInfo.hpp"
#include "dungeon/hud/DungeonMenuList.hpp"
#include "dungeon/hud/DungeonTopMenuBack.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "hub/dungeon/DungeonRewards.hpp"
#include "sns/SnsManager.hpp"

namespace App
{

// ---- one thing at a time

bool FieldMenus::OpenOverField(UISubMode mode)
{
    // A caller has to heed the false: nothing was paused then, and a CloseOverField after it would
    // end the mode of whatever is open already.
    if (!IsUISubModeIdle())
        return false;
    _uiSubMode = mode;
    ActorEntityList.Pause(true);
    SetActionListButtonEnable(false);
    return true;
}

void FieldMenus::CloseOverField()
{
    // The mode is reset whatever it was, so a call belongs to an OpenOverField that has returned
    // true.
    ResetUISubMode();
    ActorEntityList.Pause(false);
    SetActionListButtonEnable(true);
    Tell(_prefabs.ActionList, &DungeonActionList::ReflectHoldDash);
}

// ---- menus

void FieldMenus::SetupMenuList(DungeonDefine::SystemMode systemMode, const Callback<void(TopMenuIcon)>& onClickTopMenu,
    const Callback<void(SubMenuIcon)>& onClickSubMenu, const Callback<void()>& onClickTopMenuBack)
{
    if (auto* top = GetTopMenuList())
    {
        top->SetDisplay(true);
        top->OnClick = onClickTopMenu;
    }
    if (auto* sub = GetSubMenuList())
    {
        // A run begins with the top menu out and the submenu and its way back put away. From then
        // on UpdateMenuDisplay decides about the top menu.
        sub->SetDisplay(false);
        // Both must hold: a default run on layer 0 goes without, and so does a run of another mode
        // on layer 3.
        sub->SetVarnelEnable( // the coast has no words
            systemMode == DungeonDefine::SystemMode::Default && Dungeon<FieldRun>()->GetWorldLayerId() > 0);
        sub->OnClick = onClickSubMenu;
    }
    if (auto* back = GetTopMenuBack())
    {
        back->OnClick = onClickTopMenuBack;
        back->SetEnable(false);
    }
}

// Hands that are busy see neither menu nor gauges.
void FieldMenus::UpdateMenuDisplay()
{
    // Without a player this is false, and without a controller so are the two below, which hides
    // the top menu and the gauges.
    const bool isStable = PlayerActor && PlayerActor->IsStableIdle();
    bool isAttacking = false, isMovingByItself = false;
    if (auto* hand = Dungeon<FieldWays>()->GetPlayerController())
    {
        if (_uiSubMode == UISubMode::Menu && !hand->IsPause())
            ActorEntityList.Pause(true); // play has begun again below the open menu
        isAttacking = hand->IsAttack();
        // Neither standing still nor steered by hand counts as moving by itself. A crew that runs
        // on automatic keeps its menu; one that is steered loses it until it stands again.
        isMovingByItself = !isStable && !hand->IsManual();
    }
    auto* top = GetTopMenuList();
    // An open submenu takes the place of the top menu. The gauges are not touched on this path and
    // stay as they were.
    if (const auto* sub = GetSubMenuList(); sub && sub->IsInOrShow())
    {
        if (top)
            top->Show(false);
        return;
    }
    // The mini map has hidden the top menu and the gauges itself, and for a picture the submenu is
    // put away, so the check above lets it through. Without this return the top menu could come
    // back over the map or into the picture.
    if (_uiSubMode == UISubMode::MiniMap || _uiSubMode == UISubMode::Capture)
        return;
    const bool isShown = !isAttacking && (isStable || isMovingByItself);
    if (top)
        top->Show(isShown);
    Tell(_prefabs.HpGaugeList, &DungeonHpGaugeList::Show, isShown);
}

// ---- what was found

void FieldMenus::SetupInventoryList(const Callback<void()>& onClickTreasure)
{
    auto* inventory = GetInventoryInfo();
    if (!inventory)
        return;
    inventory->SetClickTreasure(onClickTreasure);
    // When the inventory reports that something has arrived, the total is read again instead of
    // being raised by one, so the counter cannot drift from what the rewards hold.
    inventory->SetCompleteTreasureGet({this, &FieldMenus::UpdateInventoryTreasureItem});
    inventory->SetCompleteBondGet({this, &FieldMenus::UpdateInventoryBond});
}

void FieldMenus::SetupEncountEffect()
{
    Tell(_prefabs.EncountEffect, &DungeonEncountEffect::SetDisplay, false);
    Tell(_prefabs.EncountEffect2D, &DungeonEncountEffect2D::SetDisplay, false);
}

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
    // An escape dungeon counts event items, any other the whole treasure. With 3 event items and 8
    // treasures held, the counter says 3 or 8, never 11.
    inventory->SetTreasureNum(int32_t(isEscape ? held.EventItemNum : held.Treasure.GetTotalNum()));
}

void FieldMenus::UpdateInventoryBond()
{
    const auto run = Dungeon<FieldRun>();
    // As long as the run has no system there is nothing to read, and the old number stays.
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
    Tell(_prefabs.ActionList, &DungeonActionList::Setup, systemMode, onAction);
}

void FieldMenus::DispActionList(bool isShown) { Tell(_prefabs.ActionList, &DungeonActionList::Show, isShown); }

void FieldMenus::DispActionList(ActionIcon icon, bool isShown)
{
    if (GetActionList())
        GetActionList()->SetDisplay(icon, isShown);
}

void FieldMenus::SetActionListButtonEnable(bool isEnabled)
{
    Tell(_prefabs.ActionList, &DungeonActionList::SetButtonEnable, isEnabled);
}

// ---- the crew

void FieldMenus::UpdateInventorySupportItem()
{
    const auto run = Dungeon<FieldRun>();
    if (!GetHpGaugeList() || !run->IsEnableSupportItem())
        return;
    // This number stands on the gauge list and not in the inventory, so that is the widget checked
    // above. A party without flasks shows 0.
    const ClientPartySupportItem* flasks = run->System()->GetClientPartySupportItem();
    GetHpGaugeList()->SetItemNum(flasks ? flasks->GetItemTotalNum() : 0);
}

void FieldMenus::UpdateDungeonPartyInfo(const ClientPartyData& partyData, DungeonDefine::SystemMode systemMode)
{
    auto* gauges = GetHpGaugeList();
    if (!gauges)
        return;
    // The whole list of units goes in first; values follow for the valid ones alone.
    gauges->SetSortedUnits(partyData.Units);
    for (const auto& unit : partyData.ValidUnits())
        gauges->SetCharaParam(HpGaugeSetting::Of(*unit, systemMode));
}

// ---- the button that shares a picture

void FieldMenus::SetupCaptureScreenButton(
    int64_t worldLayerId, int64_t questId, int64_t remainBattleNum, const Ref<ClientPartyData>& party)
{
    // The three numbers are kept as they are now. The party is held through its Ref and read when
    // the picture is shared, so the text tells of the crew as it is then.
    SetupCaptureScreenButtonImpl({Always, [worldLayerId, questId, remainBattleNum, party]
        { return SnsContents::GetDungeonExploring(worldLayerId, questId, *party, remainBattleNum); }});
}

void FieldMenus::SetupCaptureScreenButtonImpl(Callback<SnsContents::Data()> contents)
{
    CaptureScreenButton* button = _prefabs.CaptureButton;
    // The callbacks below use the back button and the submenu without asking again, so nothing is
    // set up unless all three are there.
    if (!button || !GetTopMenuBack() || !GetSubMenuList())
        return;
    const auto hide = [this]
    {
        _uiSubMode = UISubMode::Capture;
        GetTopMenuBack()->ForceAlphaMin();
        GetSubMenuList()->SetDisplay(false);
    };
    // The picture is taken from the canvas that the button sits in, so the button needs one among
    // its parents.
    button->Setup({.CaptureRenderRoot = button->GetSceneObject()->GetInParents<Canvas>()->GetSceneObject(),
        .OnClickCallback = {this, hide},
        .PostExec = {this, [this] { GetSubMenuList()->SetDisplay(true); }},
        .OnFinishCallback = {this, [this, contents] { Run(ShareScreen(contents())); }}});
    SetCaptureScreenButtonDisplay(false);
}

// The contents come by value, since a coroutine outlives the call that starts it and a reference
// could dangle across the yield. Afterwards the mode is Menu and not Idle, because the submenu
// that PostExec has brought back is still open.
Routine FieldMenus::ShareScreen(SnsContents::Data contents)
{
    co_yield SnsManager::ShareFor(_prefabs.CaptureButton, std::move(contents));
    _uiSubMode = UISubMode::Menu;
    GetTopMenuBack()->ForceAlphaMax();
}

void FieldMenus::SetCaptureScreenButtonDisplay(bool isShown) { UIUtil::SetDisplay(_prefabs.CaptureButton, isShown); }

void FieldMenus::SetCaptureScreenButtonEnable(bool isEnabled)
{
    Tell(_prefabs.CaptureButton, &CaptureScreenButton::SetEnable, isEnabled);
}

} // namespace App
