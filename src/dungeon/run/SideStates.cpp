/*
 * Holds the menu states that end by sending the run back to play or on to its result. Each routine
 * does its waiting first and passes the next state to _stateMachine as its last step. Home return
 * and pause share one question, AskRetreat, and only a Yes there leads to State::Result.
 */
#include "dialogs/DialogManager.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonMenuList.hpp"
#include "dungeon/hud/DungeonTopMenuBack.hpp"
#include "dungeon/run/DungeonSystem.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "kit/rewards/DungeonTreasureNumDialogContent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

Routine RunMenus::UpdateDialog()
{
    // Taking the setting out before the wait leaves the field empty, so the next pass through this
    // state cannot open the same dialog again. Without a setting the state goes straight on to
    // Play.
    if (const auto setting = std::exchange(_treasureInfoDialogSetting, nullptr))
        co_yield DialogManager::OpenModal(setting);
    _stateMachine.Next(State::Play);
}

Routine RunMenus::UpdateMenuOperationOut()
{
    const auto menus = Dungeon<FieldMenus>();
    if (menus->GetSubMenuList() && menus->GetTopMenuBack() && !menus->GetSubMenuList()->IsInOrShow())
        menus->GetTopMenuBack()->StartFadeOut();
    Dungeon<DungeonSystem>()->SetDisplay(DisplayFlag::All, true);
    co_yield AssetUpkeep::WaitUnloadUnusedAssets();
    co_yield Dungeon<RunParty>()->UpdateActorModel();
    UIUtil::SetDisplay(_basicRoot->ScreenBg, false);
    SetupCaptureScreenButton();
    _stateMachine.Next(State::Play);
}

Reply<bool> RunMenus::OpenRetreatDialog()
{
    using Type = DungeonTreasureNumDialogContent::DungeonType;
    // Any mode other than Escape or Rescue gets the Normal dialog.
    const auto mode = _dungeonInfo.SystemMode;
    const auto setting = DungeonTreasureNumDialogContent::MakeRetreatDialog(Dungeon<RunParty>()->GetHeldThings(),
        mode == DungeonDefine::SystemMode::Escape       ? Type::Escape
            : mode == DungeonDefine::SystemMode::Rescue ? Type::Rescue
                                                        : Type::Normal);
    co_return co_await DialogManager::Ask(setting) == Dialog::ButtonType::Yes;
}

Routine RunMenus::AskRetreat()
{
    const bool isOver = co_await OpenRetreatDialog();
    if (isOver)
    {
        // The home return is entered in the result before the state changes, so it is already
        // there when State::Result begins.
        _dungeonInfo.ResultInfo.SetResultHomeReturn();
        Dungeon<FieldMenus>()->SetCaptureScreenButtonDisplay(false);
    }
    _stateMachine.Next(isOver ? State::Result : State::Play);
}

Routine RunMenus::UpdateHomeReturn() { return AskRetreat(); }
Routine RunMenus::UpdatePause() { return AskRetreat(); }

} // namespace App
