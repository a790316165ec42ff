/*
 * Drives a grid over a Source, which hides the type of the items. Start has to come first: it
 * loads the saved order and filter and collects the items. Later a new filter collects again while
 * a new order just sorts what is shown, and both end in ShowItems, which gives the grid its count.
 * The grid then asks UpdateItem to fill its cells.
 */
#include "kit/lists/ListBox.hpp"

#include "dialogs/DialogManager.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(ListBox)

void ListBox::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_grid));
    fields.BindOptional(
        NAMED(_sortButton, _orderButton, _filterButton, _sortText, _count, _orderIcon, _filterMark, _empty));
}

void ListBox::WhenCreated()
{
    UIUtil::AddListener(_sortButton, {this, &ListBox::OnTapSort});
    UIUtil::AddListener(_orderButton, {this, &ListBox::OnTapOrder});
    UIUtil::AddListener(_filterButton, {this, &ListBox::OnTapFilter});
    _grid->OnUpdateItem().AddListener({this, &ListBox::UpdateItem});
}

// As many columns as there is room for, also when the screen becomes another one.
void ListBox::EachFrame()
{
    const float width = _grid->GetRect()->GetRect().Width;
    // The exchange remembers the new width at once, so the columns are counted again only in a
    // frame where it has changed.
    if (width != std::exchange(_width, width))
        _grid->FitLine();
}

void ListBox::Start(std::shared_ptr<Source> source, ListChoice choice, int64_t capacity)
{
    _source = std::move(source);
    _choice = std::move(choice);
    _capacity = capacity;
    _choice.Sort = SortParam::Load(_choice.SortKey, _choice.Sort);
    _filter = AppPrefs::GetFilterType(_choice.FilterKey);
    // Collect takes the filter by reference, so there must be one even if nothing was saved.
    if (!_filter)
        _filter = MakeRef<FilterParam>();
    UIUtil::SetDisplay(_sortButton, _choice.SortMode != SortMode::None);
    UIUtil::SetDisplay(_orderButton, _choice.SortMode != SortMode::None);
    UIUtil::SetDisplay(_filterButton, _choice.FilterMode != FilterMode::None);
    ShowChoice();
    _source->Collect(*_filter);
    ShowItems(true);
}

void ListBox::Refresh()
{
    // May be called before Start, when there is nothing to collect from.
    if (!_source)
        return;
    _source->Collect(*_filter);
    ShowItems(false);
}

void ListBox::UpdateCells() { _grid->ForceUpdateItems(); }

void ListBox::SetSort(const SortParam& sort)
{
    _choice.Sort = sort;
    ShowChoice();
    ShowItems(true);
}

void ListBox::SetFilter(const Ref<FilterParam>& filter)
{
    _filter = filter;
    ShowChoice();
    // The last filter erased from the shown items what it hid, so they have to be fetched anew
    // before this one applies.
    _source->Collect(*_filter);
    ShowItems(true);
}

void ListBox::ShowItems(bool goesToTop)
{
    // Sorted before the grid hears of the count, so that cells are filled in the final order.
    _source->Sort(_choice.Sort);
    // Counts what the player has, not what the filter left: 120 items with 30 shown and a capacity
    // of 200 give "120 / 200", and without a capacity "120".
    const std::string all = std::to_string(_source->CountAll());
    UIUtil::SetText(_count, Text(_capacity > 0 ? all + " / " + std::to_string(_capacity) : all));
    UIUtil::SetDisplay(_empty, _source->Count() == 0);
    _grid->FitLine();
    _grid->SetMaxItemCount(int(_source->Count()), goesToTop);
}

void ListBox::ShowChoice()
{
    UIUtil::SetText(_sortText, Text(_choice.Sort.GetDispName(_choice.Sort.SortType)));
    if (_orderIcon)
        _orderIcon->GetTransform()->SetLocalRotation(
            _choice.Sort.Ascending ? Quaternion::AngleAxis(180, {0, 0, 1}) : Quaternion());
    UIUtil::SetDisplay(_filterMark, IsChange(_filter, nullptr));
}

void ListBox::UpdateItem(int index, SceneObject* object)
{
    // The cast turns a negative index into a huge one, so this one test refuses both ends.
    if (!_source || size_t(index) >= _source->Count())
        return;
    if (const Handle<ListCell> cell = object->Get<ListCell>())
    {
        // A cell may still show another item, so it is cleared first. The kind's own Show comes
        // last and can override what is set here.
        cell->Clear();
        cell->SetValue(_source->ValueText(size_t(index), _choice.Sort.SortType));
        cell->SetSelected(_source->IsSelected(size_t(index)));
        cell->OnTap = {this, [this, index] { _source->Tap(size_t(index), false); }};
        cell->OnPress = {this, [this, index] { _source->Tap(size_t(index), true); }};
    }
    _source->Show(size_t(index), object);
}

void ListBox::OnTapOrder()
{
    SortParam sort = _choice.Sort;
    sort.Ascending = !sort.Ascending;
    // Saved here because SetSort doesn't do so.
    sort.Save(_choice.SortKey);
    SetSort(sort);
}

Routine ListBox::Choose(SortFilterDialogContent::Mode mode)
{
    const auto setting = MakeRef<Dialog::Setting>("", "kit/SortFilterDialogContent");
    setting->EnableHeader = false;
    setting->ButtonSet = Dialog::ButtonSetType::YesNo;
    setting->SetButtonText(Dialog::ButtonType::Yes, MstMessageTypeEnum::Decide);
    setting->SetButtonText(Dialog::ButtonType::No, MstMessageTypeEnum::Close);
    // The order is handed over as a copy, so closing the dialog with No leaves the current one
    // alone.
    const auto arranged = MakeRef<SortFilterDialogContent::Setting>(SortFilterDialogContent::Setting{.Mode = mode,
        .FilterParam = _filter,
        .SortParam = MakeRef<SortParam>(_choice.Sort),
        .SortMode = _choice.SortMode,
        .FilterMode = _choice.FilterMode});
    setting->InitializeContent<SortFilterDialogContent>(arranged);
    Answer<Dialog::ButtonType> pressed;
    co_yield DialogManager::Ask(setting, pressed);
    if (*pressed != Dialog::ButtonType::Yes)
        co_return;
    arranged->SortParam->Save(_choice.SortKey);
    AppPrefs::SetFilterType(_choice.FilterKey, arranged->FilterParam);
    // Set directly, since SetFilter sorts and shows anyway; SetSort would do it twice.
    _choice.Sort = *arranged->SortParam;
    SetFilter(arranged->FilterParam);
}

} // namespace App
