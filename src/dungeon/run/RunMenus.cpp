#include "dungeon/run/RunMenus.hpp"

#include "core/Message.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

void RunMenus::OnClickPause() {} // to come
void RunMenus::OnClickTopMenu(TopMenuIcon) {} // to come
void RunMenus::OnClickSubMenu(SubMenuIcon) {} // to come
void RunMenus::OnClickTopMenuBack() {} // to come
void RunMenus::OnClickInventoryTreasure() {} // to come
void RunMenus::SetupCaptureScreenButton() {} // to come
bool RunMenus::ShowPartyEdit() { return {}; } // to come
void RunMenus::ClosePartyEdit(Ref<PartyData>, Ref<ClientPartyData>) {} // to come
void RunMenus::TerminatePartyEdit() {} // to come
bool RunMenus::ShowVarnel() { return {}; } // to come
void RunMenus::TerminateVarnelFromMenu() {} // to come

// ---- the right thumb

void RunMenus::OnClickActionIcon(ActionIcon icon, bool isOn, AutoMoveType autoMoveType)
{
    const auto ways = Dungeon<FieldWays>();
    DungeonPlayerCtrlManual* hand = ways ? ways->GetPlayerController() : nullptr;
    if (!IsPlay() || !hand)
        return;
    switch (icon)
    {
    case ActionIcon::Attack: hand->Attack(isOn); break;
    case ActionIcon::Dash:
    case ActionIcon::DashToggle:
        hand->Dash(isOn);
        if (isOn && hand->IsMove())
            ++Hub<QuestTotals>()->DungeonTotals().DashNum;
        break;
    case ActionIcon::Auto:
        if (Dungeon<FieldMenus>()->IsUISubModeIdle())
            SetAutoMove(isOn, autoMoveType);
        break;
    case ActionIcon::Cover:
        if (const auto information = SimpleInformation::Instance())
            information->SetDispMessage(Message::Get(MstMessageTypeEnum::BadStatusActionInvalid));
        break;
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
    if (ways->PlayerActor)
        ways->PlayerActor->ResetNavMove();
    hand->SetMoveManual();
}

} // namespace App
