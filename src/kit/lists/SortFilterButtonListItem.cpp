/*
 * Shows one criterion either as lines of buttons or as a drop-down, and gives back the chosen ids.
 * Initialize() builds one of the two, so the code after it goes by whether _dropDown is set and by
 * what _buttonSetList holds. The all button stands above the lines: it marks them together, and
 * while it is on GetIdList() leaves their ids out, since nothing is to be restricted.
 */
#include "kit/lists/SortFilterButtonListItem.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SortFilterButtonListItem)

void SortFilterButtonListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_title, _allRoot, _lines, _allButton, _sortFilterButtonSet, _sortFilterDropDown));
}

void SortFilterButtonListItem::Initialize(const Setting& setting, const List<int64_t>& marked)
{
    _title->Text = setting.Title;
    UIUtil::SetDisplay(_allRoot, setting.IsAllButtonEnable && !setting.IsDropDown);
    _allButton->SetCheckMark(false);
    _allButton->OnTap = {this, [this](CommonCheckButton*) { OnTapAll(); }};
    if (!setting.IsDropDown)
    {
        AddLines(setting, marked);
        return;
    }
    // Kept because the drop-down knows only positions; GetIdList() uses its value as an index into
    // these to find the id.
    _options = setting.Choices;
    std::vector<std::string> names;
    for (const SortFilterChoice& option : _options)
        names.push_back(option.Name);
    _dropDown = Instantiate<AppDropdown>(_sortFilterDropDown, _lines);
    _dropDown->SetOptions(names);
    SetMarked(marked);
}

void SortFilterButtonListItem::AddLines(const Setting& setting, const List<int64_t>& marked)
{
    using enum SortFilterButtonSet::SetType;
    const bool isText = setting.Type == Text || setting.Type == LongText;
    // Ten texts with FirstLine 0 make lines of 4, 4 and 2; with FirstLine 1 they make 1, 4, 4 and
    // 1. Weapon categories take their full number, since the button set gathers them into groups
    // itself.
    const size_t max = setting.Type == WeaponCategory ? setting.Choices.size()
        : isText                                      ? SortFilterButtonSet::TextMax
                                                      : SortFilterButtonSet::IconMax;
    std::span<const SortFilterChoice> rest = setting.Choices;
    size_t length = setting.FirstLine > 0 ? setting.FirstLine : max;
    while (!rest.empty())
    {
        const auto line = rest.first(std::min(length, rest.size()));
        const auto buttons = Instantiate<SortFilterButtonSet>(_sortFilterButtonSet, _lines);
        buttons->Initialize(setting.Type, line, marked);
        buttons->OnTap = {this, &SortFilterButtonListItem::OnTapLine};
        _buttonSetList.push_back(buttons);
        rest = rest.subspan(line.size());
        length = max;
    }
}

void SortFilterButtonListItem::SetMarked(const List<int64_t>& marked)
{
    for (const auto& line : _buttonSetList)
        line->SetMarked(marked);
    if (!_dropDown)
        return;
    // When no option is marked, the first one is shown. With options 0, 5 and 7 and both 5 and 7
    // marked, the position becomes 2.
    size_t chosen = 0;
    for (size_t i = 0; i < _options.size(); ++i)
        if (std::ranges::find(marked, _options[i].Id) != marked.end())
            chosen = i; // the last one, as it can show but one
    _dropDown->SetValue(int(chosen), false);
}

List<int64_t> SortFilterButtonListItem::GetIdList() const
{
    List<int64_t> ids;
    if (_dropDown && size_t(_dropDown->Value()) < _options.size())
        ids.push_back(_options[size_t(_dropDown->Value())].Id);
    // Only the drop-down's 0 means no choice. This has to happen before the lines add theirs,
    // where 0 can be an element that was really marked.
    std::erase(ids, 0);
    if (!_allButton->IsCheckMark())
        for (const auto& line : _buttonSetList)
            std::ranges::copy(line->GetIdList(), std::back_inserter(ids));
    return ids;
}

void SortFilterButtonListItem::OnTapAll()
{
    const bool isAll = !_allButton->IsCheckMark();
    _allButton->SetCheckMark(isAll);
    // SetAllButton() doesn't call the lines' OnTap, so OnTapLine() doesn't run in between and undo
    // the mark just set.
    for (const auto& line : _buttonSetList)
        line->SetAllButton(isAll);
}

// Whoever marks everything one by one hasn't asked for all that may come yet.
void SortFilterButtonListItem::OnTapLine()
{
    // If all is on and one of ten choices is then unmarked, the all button goes off and
    // GetIdList() returns the other nine instead of nothing.
    if (std::ranges::any_of(_buttonSetList, [](const auto& line) { return !line->IsAllOn(); }))
        _allButton->SetCheckMark(false);
}

} // namespace App
