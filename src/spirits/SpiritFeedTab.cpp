/*
 * Runs the two pages shared by tabs that feed spirits: the list where one is chosen, and the panel
 * where its food is picked. Derived tabs say when a spirit is full and what feeding does.
 * GoToMaterials and GoToList move between the pages, with _isFeeding telling Back and Close which
 * one is up; GoOn refreshes both the tab and the panel from the user's data.
 */
#include "spirits/SpiritFeedTab.hpp"

#include "data/user/UserDataExtensions.hpp"
#include "hub/HubBase.hpp"

namespace App
{

void SpiritFeedTab::Bind(SceneFields& fields)
{
    SpiritTab::Bind(fields);
    fields.Bind(NAMED(_materialSelect, _nullMaterial, _selectText, _cannotSelect, _spiritSelectButton, _executeButton,
        _listAnimation));
}

void SpiritFeedTab::WhenCreated()
{
    SpiritTab::WhenCreated();
    OnTap(_spiritSelectButton, {this, &SpiritFeedTab::GoToMaterials});
    // The selection is read at the moment of the tap, and the derived tab gets the counts by
    // material.
    OnTap(_executeButton, {this, [this] { return Feed(_materialSelect->GetSelectMaterial()); }});
    _materialSelect->IsIdleParent = {this, [this] { return IsIdle(); }};
    // While the player picks food, the info panel follows the level that the material panel
    // reports.
    _materialSelect->OnLevelChange = {
        this, [this](const CalcSpiritLv::LvData& level) { _spiritCustomInfo->UpdateLevelStatus(level, 0); }};
}

Routine SpiritFeedTab::Open(Ref<SpiritData> spirit)
{
    ShowPage(false);
    UIUtil::Restart(_listAnimation, "Default"); // the last visit may have ended at the food
    return SpiritTab::Open(spirit);
}

Routine SpiritFeedTab::Close()
{
    // The material panel is closed first if its page is up; on the list page it is not open.
    if (_isFeeding)
        co_yield _materialSelect->Close();
    co_yield SpiritTab::Close();
}

void SpiritFeedTab::Back()
{
    // From the food, Back returns to the list; from the list, it does what it does in other tabs.
    if (_isFeeding)
        Do({this, &SpiritFeedTab::GoToList});
    else
        SpiritTab::Back();
}

void SpiritFeedTab::ShowPage(bool isFeeding)
{
    _isFeeding = isFeeding;
    UIUtil::SetDisplay(_nullMaterial, isFeeding);
    UIUtil::SetDisplay(_itemListBox, !isFeeding);
    UIUtil::SetDisplay(_spiritSelectButton, !isFeeding);
}

void SpiritFeedTab::ShowChoice()
{
    const auto& spirit = GetSpirit();
    // With no spirit chosen, the button is off but the text still invites a choice. A full spirit
    // turns the button off too and swaps that text for the other notice.
    const bool isFull = spirit && IsFull(spirit);
    UIUtil::SetButtonInteractable(_spiritSelectButton, spirit && !isFull);
    UIUtil::SetDisplay(_selectText, !isFull);
    UIUtil::SetDisplay(_cannotSelect, isFull);
}

Routine SpiritFeedTab::GoToMaterials()
{
    co_yield UIUtil::WaitForPlayAnimation(_listAnimation, "Out");
    // The page changes once the list has played out, and the panel gets its spirit before it
    // opens.
    ShowPage(true);
    _materialSelect->SetSpiritData(GetSpirit());
    co_yield _materialSelect->Open();
}

Routine SpiritFeedTab::GoToList()
{
    co_yield _materialSelect->Close();
    ShowPage(false);
    ShowListAgain(GetSpirit());
    co_yield UIUtil::WaitForPlayAnimation(_listAnimation, "Default");
}

Routine SpiritFeedTab::GoOn()
{
    // Looked up again by its unique id, so that the fullness check below sees the spirit as it is
    // now. A full one sends the player back to the list.
    const auto spirit = Shared::GetSpiritData(&Hub()->User(), GetSpirit()->UniqueIdx);
    SetSpirit(spirit);
    _materialSelect->SetSpiritData(spirit);
    if (IsFull(spirit))
        co_yield GoToList();
}

} // namespace App
