#pragma once
#include "dialogs/TaskComponent.hpp"
#include "kit/lists/SortFilterDialogContent.hpp"

namespace App
{

// The buttons with which the player arranges a list. What they arrange stands in a SortFilter<T>.
class SortFilterButtons : public TaskComponent
{
public:
    using Setting = SortFilterDialogContent::Setting;

    Callback<void()> PostProcess; // after every change of what is shown
    Callback<bool()> OnOpenDialog; // false: not now
    Callback<void()> OnCloseDialog; // whichever button closed it

    void Initialize(Ref<Setting> setting) { _setting = std::move(setting); }
    void Execute(); // filters, sorts and shows the list, for the first time and whenever it has changed
    void SetFilter(const Ref<FilterParam>& filter);
    void SetSort(const Ref<SortParam>& sort); // never none

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    virtual void Filter(const FilterParam* filter) = 0;
    virtual void Sort(const SortParam& sort) = 0;
    virtual bool CanArrange() const { return IsIdle(); } // what the buttons ask first
    virtual void Save() {} // the player has chosen
    virtual bool HasTapWhenLeft() const { return true; } // a sound after the sort page that nothing was taken from

    void ShowOrder();
    void OnTapOrderButton();
    void OpenDialog(SortFilterDialogContent::Mode page);
    Routine Choose(SortFilterDialogContent::Mode page);

    Handle<AppButton> _sortButton, _orderButton, _filterButton;
    Handle<Label> _sortText, _orderText;
    Handle<SceneObject> _filterMark; // something is left out
    Ref<Setting> _setting = MakeRef<Setting>(); // what holds now
};

// A list that the player can sort and filter. Whoever has one fills OriginalList, says how, and calls Execute():
//   _shown->SortAction = {this, &Album::Sort};
//   _shown->PostProcess = {this, &Album::ShowPictures};
template <class T>
class SortFilter : public SortFilterButtons
{
public:
    List<T> OriginalList;
    const List<T>& CurrentList() const { return _currentList; } // as it is shown

    Callback<void(const FilterParam* filter, List<T>& list)> FilterAction; // takes out what isn't wanted
    Callback<void(const SortParam& sort, List<T>& list)> SortAction;

protected:
    void Filter(const FilterParam* filter) override
    {
        _currentList = OriginalList;
        FilterAction(filter, _currentList);
    }
    void Sort(const SortParam& sort) override { SortAction(sort, _currentList); }

    List<T> _currentList;
};

} // namespace App
