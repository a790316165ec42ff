/*
 * Puts the sort page and the filter page into one dialog and hands the player's choice back
 * through the setting. Ask() opens the dialog and answers whether it was closed with yes;
 * Initialize() fills the pages the list has a use for, and SetCurrentMode() switches between them.
 * Only a yes makes Click() read the pages into the setting.
 */
#include "kit/lists/SortFilterDialogContent.hpp"

#include "dialogs/DialogManager.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SortFilterDialogContent)

Reply<bool> SortFilterDialogContent::Ask(Ref<Setting> setting)
{
    const auto dialog = MakeRef<Dialog::Setting>("", "kit/SortFilterDialogContent");
    dialog->EnableHeader = false;
    dialog->SetYesNo(MstMessageTypeEnum::Decide, MstMessageTypeEnum::Close);
    // The sort page writes into the record it is given, so it gets a copy and the list's own stays
    // unchanged. The setting points to the copy even when the player declines, so callers
    // shouldn't pass the one they go on using.
    if (setting->SortParam)
        setting->SortParam = MakeRef<App::SortParam>(*setting->SortParam);
    dialog->InitializeContent<SortFilterDialogContent>(setting);
    co_return co_await DialogManager::Ask(dialog) == Dialog::ButtonType::Yes;
}

void SortFilterDialogContent::Bind(SceneFields& fields)
{
    fields.BindOptional(
        NAMED(_filterButton, _sortButton, _selectFilterButton, _selectSortButton, _filterWindow, _sortWindow));
}

void SortFilterDialogContent::WhenCreated()
{
    UIUtil::AddListener(_sortButton, {this, &SortFilterDialogContent::OnTapSort});
    UIUtil::AddListener(_filterButton, {this, &SortFilterDialogContent::OnTapFilter});
}

void SortFilterDialogContent::Initialize(Ref<Setting> setting)
{
    _setting = setting;
    // A page takes part only if it has both a mode and a record; either alone isn't enough.
    const bool hasSort = setting->SortMode != SortMode::None && setting->SortParam;
    const bool hasFilter = setting->FilterMode != FilterMode::None && setting->FilterParam;
    if (_filterWindow && hasFilter)
        _filterWindow->Initialize(setting->FilterMode, setting->FilterParam, !hasSort, setting->QuestInfo);
    // The sort page shows its title only when it stands alone; with a filter page beside it, the
    // tabs appear instead.
    if (_sortWindow && hasSort)
        _sortWindow->Initialize(setting->SortMode, setting->SortParam, !hasFilter);
    UIUtil::SetDisplay(_sortButton, hasSort && hasFilter);
    UIUtil::SetDisplay(_filterButton, hasSort && hasFilter);
    // This comes last, so that the pages are filled before one of them is brought in.
    SetCurrentMode(setting->Mode);
}

void SortFilterDialogContent::SetCurrentMode(Mode mode)
{
    const bool isSort = mode == Mode::Sort;
    // The tab of the page in front can't be pressed, only the other one.
    UIUtil::SetButtonInteractable(_sortButton, !isSort);
    UIUtil::SetButtonInteractable(_filterButton, isSort);
    UIUtil::SetDisplay(_selectSortButton, isSort);
    UIUtil::SetDisplay(_selectFilterButton, !isSort);
    if (_sortWindow)
        isSort ? _sortWindow->BringIn() : _sortWindow->Dismiss();
    if (_filterWindow)
        isSort ? _filterWindow->Dismiss() : _filterWindow->BringIn();
}

void SortFilterDialogContent::Click(Dialog::ButtonType type)
{
    if (type != Dialog::ButtonType::Yes)
        return;
    // The same test as in Initialize(): a page that wasn't filled there has no choice to give and
    // must not be read.
    if (_setting->SortMode != SortMode::None && _setting->SortParam)
        _setting->SortParam = GetSortParam();
    if (_setting->FilterMode != FilterMode::None && _setting->FilterParam)
        _setting->FilterParam = GetFilterParam();
}

} // namespace App
