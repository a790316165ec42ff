/*
 * Offers the sort keys of a mode and the two directions as toggles, and turns what is on back into
 * a SortParam. Initialize() sets the toggles by the record it is given, and GetSortParam() later
 * writes the choice into that same record. Whoever needs the original unchanged therefore has to
 * hand in a copy.
 */
#include "kit/lists/SortDialogContent.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SortButtonItem)
HOVRA_COMPONENT(SortDialogContent)

void SortButtonItem::Initialize(SortParam::Type type, const std::string& typeName, ToggleGroup* group, bool isOn)
{
    _type = type;
    UIUtil::SetText(_dispName, Text(typeName));
    if (!_toggle)
        return;
    _toggle->Group = group;
    _toggle->SetIsOn(isOn);
}

void SortDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullRoot, _gridButtons, _sortButtonItem, _sortToggleGroup, _orderToggleGroup, _orderToggles));
    fields.BindOptional(NAMED(_nullTitle, _scrollView));
}

void SortDialogContent::Initialize(Mode mode, const Ref<SortParam>& param, bool isShowTitle)
{
    _mode = mode;
    _sortParam = param ? param : MakeRef<SortParam>();
    UIUtil::SetDisplay(_nullTitle, isShowTitle);
    // The key buttons are made once; a later call finds them here and adds no second set.
    if (_sortButtonList.empty())
        AddButtons();
    for (size_t i = 0; i < _orderToggles.size(); ++i)
    {
        const auto type = i == 0 ? SortParam::Type::Ascending : SortParam::Type::Descending;
        // With Ascending false, the first toggle gets false == true and is off, the second gets
        // false == false and is on.
        _orderToggles[i]->Initialize(
            type, _sortParam->GetDispName(type), _orderToggleGroup, _sortParam->Ascending == (i == 0));
    }
}

void SortDialogContent::AddButtons()
{
    for (const SortParam::Type type : SortParam::GetSortTypes(_mode))
    {
        const auto button = Instantiate<SortButtonItem>(_sortButtonItem, _gridButtons);
        button->Initialize(type, _sortParam->GetDispName(type), _sortToggleGroup, type == _sortParam->SortType);
        _sortButtonList.push_back(button);
    }
}

void SortDialogContent::BringIn()
{
    UIUtil::SetDisplay(_nullRoot, true);
    if (_scrollView)
        _scrollView->SetNormalizedPosition({0, 1});
}

void SortDialogContent::Dismiss() { UIUtil::SetDisplay(_nullRoot, false); }

Ref<SortParam> SortDialogContent::GetSortParam()
{
    const auto isOn = [](const Handle<SortButtonItem>& button) { return button->GetToggle()->IsOn(); };
    const auto key = std::ranges::find_if(_sortButtonList, isOn);
    // With no key toggle on, the record keeps the key it had; the order below is treated the same
    // way.
    if (key != _sortButtonList.end())
        _sortParam->SortType = (*key)->GetSortType();
    const auto order = std::ranges::find_if(_orderToggles, isOn);
    if (order != _orderToggles.end())
        _sortParam->Ascending = (*order)->GetSortType() == SortParam::Type::Ascending;
    return _sortParam;
}

} // namespace App
