#pragma once
#include "kit/buttons/CommonCheckButton.hpp"
#include "kit/lists/SortFilterButtonSet.hpp"
#include "ui/AppDropdown.hpp"

namespace App
{

// One criterion, as a dialog offers it: a title, and what can be marked or chosen.
class SortFilterButtonListItem final : public QelComponent
{
public:
    struct Setting
    {
        std::string Title;
        std::vector<SortFilterChoice> Choices;
        SortFilterButtonSet::SetType Type = SortFilterButtonSet::SetType::Text;
        size_t FirstLine = 0; // how many stand in it; 0: as many as fit
        bool IsAllButtonEnable = true;
        bool IsDropDown = false; // one can be chosen; an id of 0 stands for none
    };

    void Initialize(const Setting& setting, const List<int64_t>& marked);
    void SetMarked(const List<int64_t>& marked);
    void ClearAll() { _allButton->SetCheckMark(false); }
    List<int64_t> GetIdList() const; // of what is marked; none when that is everything

private:
    void Bind(SceneFields& fields) override;
    void AddLines(const Setting& setting, const List<int64_t>& marked);
    void OnTapAll();
    void OnTapLine();

    Handle<Label> _title;
    Handle<SceneObject> _allRoot, _lines;
    Handle<CommonCheckButton> _allButton;
    Ref<const Template> _sortFilterButtonSet, _sortFilterDropDown;
    std::vector<Handle<SortFilterButtonSet>> _buttonSetList;
    Handle<AppDropdown> _dropDown;
    std::vector<SortFilterChoice> _options; // of the drop-down
};

} // namespace App
