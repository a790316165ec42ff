#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/run/DungeonSystem.hpp"
#include "engine/Clock.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

Routine RunMenus::UpdateDialog()
{
    if (const auto setting = std::exchange(_treasureInfoDialogSetting, nullptr))
        co_yield DialogManager::OpenModal(setting);
    _stateMachine.Next(State::Play);
}

Routine RunMenus::UpdateMenuOperationOut()
{
    Dungeon<DungeonSystem>()->SetDisplay(DisplayFlag::All, true);
    co_yield AssetUpkeep::WaitUnloadUnusedAssets();
    co_yield Dungeon<RunParty>()->UpdateActorModel();
    UIUtil::SetDisplay(_basicRoot->ScreenBg, false);
    SetupCaptureScreenButton();
    _stateMachine.Next(State::Play);
}

Routine RunMenus::OpenRetreatDialog(Callback<void(bool)> callback)
{
    const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    setting->Title = "<color=#ff0000>" + Message::Get(MstMessageTypeEnum::TitleCaution) + "</color>";
    setting->Message = Message::Get(MstMessageTypeEnum::RetreatCautionWithAp);
    setting->ButtonSet = Dialog::ButtonSetType::YesNo;
    setting->SetButtonText(Dialog::ButtonType::Yes, MstMessageTypeEnum::Retreat);
    setting->SetButtonText(Dialog::ButtonType::No, MstMessageTypeEnum::Cancel);
    setting->CustomContent = Dungeon<FieldMenus>()->GetTreasureNumDialogContent(); // to come: filled in
    const Answer<Dialog::ButtonType> pressed;
    co_yield DialogManager::Ask(setting, pressed);
    callback(*pressed == Dialog::ButtonType::Yes);
}

Routine RunMenus::AskRetreat()
{
    const Answer<bool> isOver;
    co_yield OpenRetreatDialog(isOver);
    Clock::SetTimeScale(1); // the pause has stopped it
    const auto menus = Dungeon<FieldMenus>();
    if (*isOver)
    {
        _dungeonInfo.ResultInfo.SetResultHomeReturn();
        menus->SetCaptureScreenButtonDisplay(false);
    }
    else
        menus->SetCaptureScreenButtonEnable(true);
    _stateMachine.Next(*isOver ? State::Result : State::Play);
}

Routine RunMenus::UpdateHomeReturn() { return AskRetreat(); }
Routine RunMenus::UpdatePause() { return AskRetreat(); }

} // namespace App
