#include "kit/lists/SortFilterDialogContent.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SortFilterDialogContent)

void SortFilterDialogContent::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_filterButton, _sortButton, _selectFilterButton, _selectSortButton, _sortWindow));
}

void SortFilterDialogContent::WhenCreated()
{
    UIUtil::AddListener(_sortButton, {this, &SortFilterDialogContent::OnTapSort});
    UIUtil::AddListener(_filterButton, {this, &SortFilterDialogContent::OnTapFilter});
}

void SortFilterDialogContent::Initialize(Ref<Setting> setting)
{
    _setting = setting;
    const bool hasSort = setting->SortMode != SortMode::None, hasFilter = setting->FilterMode != FilterMode::None;
    if (_sortWindow)
        _sortWindow->Initialize(setting->SortMode, setting->SortParam, !hasFilter);
    UIUtil::SetDisplay(_sortButton, hasSort && hasFilter && setting->SortParam);
    UIUtil::SetDisplay(_filterButton, hasSort && hasFilter && setting->FilterParam);
    SetCurrentMode(setting->Mode);
}

void SortFilterDialogContent::SetCurrentMode(Mode mode)
{
    const bool isSort = mode == Mode::Sort;
    UIUtil::SetButtonInteractable(_sortButton, !isSort);
    UIUtil::SetButtonInteractable(_filterButton, isSort);
    UIUtil::SetDisplay(_selectSortButton, isSort);
    UIUtil::SetDisplay(_selectFilterButton, !isSort);
    if (_sortWindow)
        isSort ? _sortWindow->BringIn() : _sortWindow->Dismiss();
}

void SortFilterDialogContent::Click(Dialog::ButtonType type)
{
    if (type == Dialog::ButtonType::Yes)
        _setting->SortParam = GetSortParam();
}

} // namespace App
