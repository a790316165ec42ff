#pragma once
#include "data/queries/lists/FilterParamExtensions.hpp"
#include "dialogs/Dialog.hpp"
#include "kit/lists/SortDialogContent.hpp"

namespace App
{

// What a list is sorted by and what it leaves out, each on a page of its own. Whoever opens it finds the player's
// choice in the Setting when the dialog was closed with Yes.
class SortFilterDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    enum class Mode
    {
        Filter,
        Sort
    };
    struct Setting
    {
        SortFilterDialogContent::Mode Mode = Mode::Filter; // the page that is shown first
        Ref<App::FilterParam> FilterParam; // none when the list has no filter
        Ref<App::SortParam> SortParam;
        App::SortMode SortMode = App::SortMode::None;
        App::FilterMode FilterMode = App::FilterMode::None;
    };

    void Initialize(Ref<Setting> setting);
    void SetCurrentMode(Mode mode);
    Ref<SortParam> GetSortParam() const { return _sortWindow ? _sortWindow->GetSortParam() : nullptr; }

    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapSort() { SetCurrentMode(Mode::Sort); }
    void OnTapFilter() { SetCurrentMode(Mode::Filter); }

    Handle<AppButton> _filterButton, _sortButton; // the tabs, and what marks the one in front
    Handle<SceneObject> _selectFilterButton, _selectSortButton;
    Handle<SortDialogContent> _sortWindow;

    Ref<Setting> _setting;
};

} // namespace App
