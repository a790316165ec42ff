#include "dungeon/run/RunMenus.hpp"

namespace App
{

void RunMenus::OnClickPause() {} // to come
void RunMenus::OnClickTopMenu(TopMenuIcon) {} // to come
void RunMenus::OnClickSubMenu(SubMenuIcon) {} // to come
void RunMenus::OnClickTopMenuBack() {} // to come
void RunMenus::OnClickInventoryTreasure() {} // to come
void RunMenus::OnClickActionIcon(ActionIcon, bool, AutoMoveType) {} // to come
void RunMenus::SetAutoMove(bool, AutoMoveType) {} // to come
void RunMenus::SetupCaptureScreenButton() {} // to come
bool RunMenus::ShowPartyEdit() { return {}; } // to come
void RunMenus::ClosePartyEdit(Ref<PartyData>, Ref<ClientPartyData>) {} // to come
void RunMenus::TerminatePartyEdit() {} // to come
bool RunMenus::ShowVarnel() { return {}; } // to come
void RunMenus::TerminateVarnelFromMenu() {} // to come

} // namespace App
