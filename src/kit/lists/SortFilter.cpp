/*
 * Filters and sorts a list when its owner asks for it, and again when the player changes the
 * arrangement by button or dialog. _setting holds what applies now, and the dialog works on a copy
 * that is taken over only on a yes. The Filter() and Sort() hooks change the list itself;
 * PostProcess comes after them, so that it finds the finished list.
 */
#include "kit/lists/SortFilter.hpp"

#include "core/Message.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

void SortFilterButtons::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_sortButton, _orderButton, _filterButton, _sortText, _orderText, _filterMark));
}

void SortFilterButtons::WhenCreated()
{
    UIUtil::AddListener(_sortButton, {this, [this] { OpenDialog(SortFilterDialogContent::Mode::Sort); }});
    UIUtil::AddListener(_filterButton, {this, [this] { OpenDialog(SortFilterDialogContent::Mode::Filter); }});
    UIUtil::AddListener(_orderButton, {this, &SortFilterButtons::OnTapOrderButton});
}

void SortFilterButtons::Execute()
{
    // The filter has to come first: SortFilter<T> refills its current list from OriginalList
    // there, which drops any earlier sorting.
    SetFilter(_setting->FilterParam);
    SetSort(_setting->SortParam);
    PostProcess();
}

void SortFilterButtons::SetFilter(const Ref<FilterParam>& filter)
{
    _setting->FilterParam = filter;
    UIUtil::SetDisplay(_filterMark, IsChange(filter, nullptr));
    Filter(filter);
}

void SortFilterButtons::SetSort(const Ref<SortParam>& sort)
{
    _setting->SortParam = sort;
    Sort(*sort);
    UIUtil::SetText(_sortText, Text(sort->GetDispName(sort->SortType)));
    ShowOrder();
}

void SortFilterButtons::ShowOrder()
{
    UIUtil::SetText(_orderText,
        Text(Message::Get(_setting->SortParam->Ascending ? MstMessageTypeEnum::AscendingOrder
                                                         : MstMessageTypeEnum::DescendingOrder)));
}

void SortFilterButtons::OnTapOrderButton()
{
    if (!CanArrange() || !_setting->SortParam)
        return;
    _setting->SortParam->Ascending = !_setting->SortParam->Ascending;
    // Sorting again is enough, as the direction has no say in which items the filter lets through.
    Sort(*_setting->SortParam);
    ShowOrder();
    Save();
    PostProcess();
}

void SortFilterButtons::OpenDialog(SortFilterDialogContent::Mode page)
{
    // Without an OnOpenDialog the answer counts as yes, and it isn't asked while CanArrange() says
    // no.
    if (CanArrange() && (!OnOpenDialog || OnOpenDialog()))
        Do({this, [this, page] { return Choose(page); }});
}

Routine SortFilterButtons::Choose(SortFilterDialogContent::Mode page)
{
    // Ask() replaces records in the setting it gets, so it gets a copy and _setting stays as it
    // was if the player declines.
    const auto chosen = MakeRef<Setting>(*_setting);
    chosen->Mode = page;
    if (co_await SortFilterDialogContent::Ask(chosen))
    {
        SetFilter(chosen->FilterParam);
        SetSort(chosen->SortParam);
        Save();
        PostProcess();
    }
    else if (page == SortFilterDialogContent::Mode::Sort && HasTapWhenLeft())
        AppButton::PlaySe(SeMap::SystemType::Tap);
    OnCloseDialog();
}

} // namespace App
