#pragma once
#include "dialogs/Dialog.hpp"
#include "dungeon/hud/MenuIcons.hpp"
#include "dungeon/run/RunBase.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"

namespace App
{

class PartyEdit;

// What taps around the field do, and the screens that they open over it.
class RunMenus : public virtual RunBase
{
public:
    virtual void OnClickPause();
    virtual void OnClickTopMenu(TopMenuIcon icon);
    virtual void OnClickSubMenu(SubMenuIcon icon);
    void OnClickTopMenuBack();
    virtual void OnClickInventoryTreasure();
    void OnClickActionIcon(ActionIcon icon, bool isOn, AutoMoveType autoMoveType);
    void SetAutoMove(bool isOn, AutoMoveType autoMoveType);
    void SetupCaptureScreenButton();

    // ---- screens; false when one can't be opened

    bool ShowPartyEdit();
    void ClosePartyEdit(Ref<PartyData> currentPartyData, Ref<ClientPartyData> clientPartyData);
    void TerminatePartyEdit();
    bool ShowVarnel();
    void TerminateVarnelFromMenu();

protected:
    void CloseMenu();
    PartyEditQuestInfo GetPartyEditQuestInfo() const;

    // ---- the states: SideStates.cpp

    Routine UpdateDialog();
    Routine UpdateMenuOperationOut();
    virtual Routine UpdateHomeReturn();
    virtual Routine UpdatePause();
    virtual Reply<bool> OpenRetreatDialog(); // whether the crew turns back
    Routine AskRetreat();

    Ref<Dialog::Setting> _treasureInfoDialogSetting; // what the Dialog state opens
    Handle<PartyEdit> _partyEdit;

private:
    Routine ReadVarnel();
};

} // namespace App
