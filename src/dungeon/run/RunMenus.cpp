/*
 * Answers taps around the field and opens the screens that lie over it. A handler checks that the
 * tap is allowed, prepares what the next screen needs and then moves the state machine on. The
 * party editor and the record book hide the field through RunBattles when they open, and their
 * Terminate methods must show it again. Edits to the crew go through RunParty before the field
 * comes back.
 */
#include "dungeon/run/RunMenus.hpp"

#include "core/Message.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "dungeon/core/FieldEscape.hpp"
#include "dungeon/core/FieldLottery.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldRescue.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/DungeonHooks.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/hud/DungeonHpGaugeList.hpp"
#include "dungeon/hud/DungeonMenuList.hpp"
#include "dungeon/hud/DungeonTopMenuBack.hpp"
#include "dungeon/run/RunBattles.hpp"
#include "dungeon/run/RunParty.hpp"
#include "engine/Clock.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "kit/rewards/DungeonTreasureNumDialogContent.hpp"
#include "party/PartyEdit.hpp"
#include "records/master/escape.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"

#include <algorithm>

namespace App
{

using UISubMode = FieldMenus::UISubMode;

// ---- pause

void RunMenus::OnClickPause()
{
    const auto menus = Dungeon<FieldMenus>();
    // A pause is also refused while a capture is on screen or once the run is waiting for its
    // result.
    if (IsDisableCallback() || menus->GetUISubMode() == UISubMode::Capture || _dungeonInfo.IsNeedResult())
        return;
    menus->SetCaptureScreenButtonDisplay(false);
    // Actors are paused on their own as well as through the time scale below.
    menus->ActorEntityList.Pause(true);
    Clock::SetTimeScale(0);
    _stateMachine.Next(State::Pause);
}

// ---- the menu

void RunMenus::OnClickTopMenu(TopMenuIcon icon)
{
    const auto menus = Dungeon<FieldMenus>();
    // OpenOverField stands last because it changes the mode: it is tried after the other checks
    // have passed, and if it refuses, nothing has been shown or hidden yet.
    if (IsDisableCallback() || icon != TopMenuIcon::Open || !menus->OpenOverField(UISubMode::Menu))
        return;
    menus->GetTopMenuList()->Show(false);
    menus->GetSubMenuList()->Show(true);
    if (menus->GetHpGaugeList())
        menus->GetHpGaugeList()->Show(false);
    menus->GetTopMenuBack()->StartFadeIn();
    SetupCaptureScreenButton();
}

void RunMenus::OnClickTopMenuBack()
{
    if (!IsDisableCallback() && Dungeon<FieldMenus>()->GetUISubMode() == UISubMode::Menu)
        CloseMenu();
}

// Has no guard of its own, since TerminatePartyEdit calls it too. The checks for a tap are in
// OnClickTopMenuBack.
void RunMenus::CloseMenu()
{
    const auto menus = Dungeon<FieldMenus>();
    menus->SetCaptureScreenButtonDisplay(false);
    menus->GetTopMenuBack()->StartFadeOut();
    menus->GetSubMenuList()->Show(false);
    menus->GetTopMenuList()->Show(true);
    menus->CloseOverField();
}

void RunMenus::OnClickSubMenu(SubMenuIcon icon)
{
    const auto menus = Dungeon<FieldMenus>();
    if (IsDisableCallback() || menus->GetUISubMode() == UISubMode::Capture)
        return;
    if (icon == SubMenuIcon::HomeReturn)
    {
        // The button stays visible here and is merely disabled, whereas the branch below hides it.
        menus->SetCaptureScreenButtonEnable(false);
        _stateMachine.Next(State::HomeReturn);
    }
    else if (icon == SubMenuIcon::Varnel ? ShowVarnel() : ShowPartyEdit())
    {
        // Reached when a screen really opened. If ShowVarnel or ShowPartyEdit returns false, the
        // menu stays as it was. An icon other than HomeReturn and Varnel leads to the party
        // editor.
        menus->SetCaptureScreenButtonDisplay(false);
        _stateMachine.Next(State::MenuOperationIn);
    }
}

// What is shared lies on the device; the rest is up to whoever takes it.
void RunMenus::SetupCaptureScreenButton()
{
    const auto menus = Dungeon<FieldMenus>();
    const int64_t remaining = Dungeon<RunBattles>()->GetRemainBattleNum();
    // The button is given a clone instead of the live party, and null when there is no party.
    const auto party = _dungeonInfo.PartyData ? _dungeonInfo.PartyData->Clone() : nullptr;
    switch (_dungeonInfo.SystemMode)
    {
    case DungeonDefine::SystemMode::Default:
    {
        // Of the fights that end the run only one is fought.
        const auto last = int64_t(Dungeon<FieldLottery>()->CreateLastEventBattleDictionary().size());
        // With 5 fights open, 3 of which could end the run, 5 - 2 = 3 are reported. Without such
        // fights the inner max turns -1 into 0 and nothing is taken off; the outer one keeps the
        // result from going below zero.
        menus->SetupCaptureScreenButton(_dungeonInfo.WorldLayerId, _dungeonInfo.QuestId,
            std::max<int64_t>(remaining - std::max<int64_t>(last - 1, 0), 0), party);
        break;
    }
    case DungeonDefine::SystemMode::Escape:
        Dungeon<FieldEscape>()->SetupEscapeCaptureScreenButton(
            _dungeonInfo.EventId, _dungeonInfo.DungeonId, remaining, party);
        break;
    case DungeonDefine::SystemMode::Rescue:
        Dungeon<FieldRescue>()->SetupRescueCaptureScreenButton(
            _dungeonInfo.EventId, _dungeonInfo.RescueLayer, _dungeonInfo.RescueFloor, remaining, party);
        break;
    case DungeonDefine::SystemMode::Prologue: break;
    }
    menus->SetCaptureScreenButtonDisplay(true);
}

// ---- who is in the crew

PartyEditQuestInfo RunMenus::GetPartyEditQuestInfo() const
{
    // Fills in the records of the current mode and leaves those of the others empty. In the
    // Prologue mode the result keeps its defaults.
    const MasterdataAccessor& master = Master();
    const int64_t dungeonId = _dungeonInfo.DungeonId;
    PartyEditQuestInfo info;
    switch (_dungeonInfo.SystemMode)
    {
    case DungeonDefine::SystemMode::Default:
        info.EventType = MstEventTypeEnum::Normal;
        info.QuestRecord = master.Get<MstQuestRecord>().Get(_dungeonInfo.QuestId);
        break;
    case DungeonDefine::SystemMode::Escape:
        info.EventType = MstEventTypeEnum::Escape;
        info.EscapeRecord = master.Get<MstEscapeRecord>().Get(_dungeonInfo.EventId);
        info.EscapeDungeonSetRecord = GetEscapeDungeonByDungeonId(info.EscapeRecord, master, dungeonId);
        break;
    case DungeonDefine::SystemMode::Rescue:
        info.EventType = MstEventTypeEnum::Rescue;
        info.RescueRecord = master.Get<MstRescueRecord>().Get(_dungeonInfo.EventId);
        // The first floor of the layer that uses this dungeon is kept; later matches are passed
        // over because the record is then set.
        for (const auto& floor :
            GetLayerFloorRecords(master.Get<MstRescueLayerFloorRecord>(), _dungeonInfo.RescueLayer))
            if (!info.RescueLayerFloorRecord && floor->DungeonId == dungeonId)
                info.RescueLayerFloorRecord = floor;
        break;
    case DungeonDefine::SystemMode::Prologue: break;
    }
    return info;
}

bool RunMenus::ShowPartyEdit()
{
    const auto& source = Dungeon<FieldMenus>()->Prefabs().PartyEditScreen;
    // Checked before anything is created or hidden, so a false return leaves the field as it was.
    if (!_basicRoot->CanvasRoot || !source)
        return false;
    // An editor that still exists is used again and gets a fresh Initialize.
    if (!_partyEdit)
        _partyEdit = Instantiate<PartyEdit>(source, _basicRoot->CanvasRoot);
    const auto& party = _dungeonInfo.PartyData;
    const auto guest = party->GetExtraUnit();
    _partyEdit->OnClose = {this, &RunMenus::ClosePartyEdit};
    // The editor works on the run's own party object, but gets the guest as a separate clone.
    _partyEdit->Initialize({.Mode = PartyEditMode::Dungeon,
        .ClientParty = party,
        .ExtraUnit = guest ? guest->Clone() : nullptr,
        .QuestInfo = MakeRef<PartyEditQuestInfo>(GetPartyEditQuestInfo())});
    Dungeon<RunBattles>()->SetFieldDisplay(false);
    return true;
}

void RunMenus::ClosePartyEdit(Ref<PartyData> currentPartyData, Ref<ClientPartyData> clientPartyData)
{
    // The edits have to be handed over first, because SwapClientPartyData, called during
    // TerminatePartyEdit, reads them from RunParty.
    Dungeon<RunParty>()->SetEditedParty(std::move(currentPartyData), std::move(clientPartyData));
    TerminatePartyEdit();
}

void RunMenus::TerminatePartyEdit()
{
    // A second call does nothing, as the handle is cleared below.
    if (!_partyEdit)
        return;
    const auto party = Dungeon<RunParty>();
    party->UpdatePartyData();
    party->SwapClientPartyData();
    _partyEdit->GetSceneObject()->Destroy();
    _partyEdit = nullptr;
    Dungeon<RunBattles>()->SetFieldDisplay(true);
    CloseMenu();
    // Comes after CloseMenu, which closes the mode over the field, so that the pause is the last
    // thing said to the actors.
    Dungeon<FieldMenus>()->ActorEntityList.Pause(true); // until the crew has changed
    _stateMachine.Next(State::MenuOperationOut);
}

// ---- the record book

bool RunMenus::ShowVarnel()
{
    // The hook may be unset, and then the book counts as a screen that can't be opened.
    if (!DungeonHooks::ShowVarnel)
        return false;
    Dungeon<RunBattles>()->SetFieldDisplay(false);
    // The book is awaited in a routine of its own, so this method can report success and let
    // OnClickSubMenu change the state.
    Run(ReadVarnel());
    return true;
}

Routine RunMenus::ReadVarnel()
{
    co_yield DungeonHooks::ShowVarnel(_dungeonInfo.WorldLayerId);
    TerminateVarnelFromMenu();
}

void RunMenus::TerminateVarnelFromMenu()
{
    // Unlike TerminatePartyEdit, this does not call CloseMenu, so the menu is still open when the
    // book has gone.
    Dungeon<RunBattles>()->SetFieldDisplay(true);
    AssetUpkeep::RequestUnloadUnusedAssets(false);
    _stateMachine.Next(State::MenuOperationOut);
}

// ---- what was found

void RunMenus::OnClickInventoryTreasure()
{
    const auto menus = Dungeon<FieldMenus>();
    if (IsDisableCallback() || !menus->IsUISubModeIdle())
        return;
    // Leaving the idle mode makes the guard above turn away further taps until a dialog button
    // resets it.
    menus->ChangeUISubMode(UISubMode::Inventory);
    if (auto* hand = Dungeon<FieldWays>()->GetPlayerController())
    {
        // Ends a dash and an attack in progress, so that they don't carry on beneath the dialog.
        hand->ResetDashAttack(true);
        hand->ForceAttackFinish = true;
    }
    // Must be stored before the state changes, because the Dialog state opens what it finds here.
    _treasureInfoDialogSetting = DungeonTreasureNumDialogContent::MakeInfoDialog(Dungeon<RunParty>()->GetHeldThings());
    _treasureInfoDialogSetting->OnClick = {menus, [menus](Dialog::ButtonType) { menus->ResetUISubMode(); }};
    _stateMachine.Next(State::Dialog);
}

// ---- the right thumb

void RunMenus::OnClickActionIcon(ActionIcon icon, bool isOn, AutoMoveType autoMoveType)
{
    const auto ways = Dungeon<FieldWays>();
    DungeonPlayerCtrlManual* hand = ways ? ways->GetPlayerController() : nullptr;
    // Asks for play alone and not for IsDisableCallback, so a waiting event does not by itself
    // block these buttons.
    if (!IsPlay() || !hand)
        return;
    switch (icon)
    {
    case ActionIcon::Attack: hand->Attack(isOn); break;
    case ActionIcon::Dash:
    case ActionIcon::DashToggle:
        hand->Dash(isOn);
        // Counted on the press and while moving; a release or a press at a standstill adds
        // nothing.
        if (isOn && hand->IsMove())
            ++Hub<QuestTotals>()->DungeonTotals().DashNum;
        break;
    case ActionIcon::Auto:
        if (Dungeon<FieldMenus>()->IsUISubModeIdle())
            SetAutoMove(isOn, autoMoveType);
        break;
    case ActionIcon::Cover: SimpleInformation::Tell(MstMessageTypeEnum::BadStatusActionInvalid); break;
    }
}

void RunMenus::SetAutoMove(bool isOn, AutoMoveType autoMoveType)
{
    const auto ways = Dungeon<FieldWays>();
    DungeonPlayerCtrlManual* hand = ways ? ways->GetPlayerController() : nullptr;
    if (!hand)
        return;
    if (isOn)
    {
        hand->SetAutoToGoal(false, autoMoveType);
        ++Hub<QuestTotals>()->DungeonTotals().AutoRunNum;
        return;
    }
    // The route is dropped before control goes back to the player's hand.
    if (ways->PlayerActor)
        ways->PlayerActor->ResetNavMove();
    hand->SetMoveManual();
}

} // namespace App
