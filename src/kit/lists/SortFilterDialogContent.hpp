#pragma once
#include "dialogs/Dialog.hpp"
#include "engine/Reply.hpp"
#include "kit/lists/FilterDialogContent.hpp"
#include "kit/lists/SortDialogContent.hpp"

namespace App
{

// What a list is sorted by and what it leaves out, each on a page of its own.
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
        Ref<App::SortParam> SortParam; // the same
        App::SortMode SortMode = App::SortMode::None;
        App::FilterMode FilterMode = App::FilterMode::None;
        Ref<const PartyEditQuestInfo> QuestInfo; // what a party is made up for
    };

    // Whether the player has chosen: then the setting has it, in records of its own.
    static Reply<bool> Ask(Ref<Setting> setting);

    void Initialize(Ref<Setting> setting);
    void SetCurrentMode(Mode mode);
    Ref<SortParam> GetSortParam() const { return _sortWindow ? _sortWindow->GetSortParam() : nullptr; }
    Ref<FilterParam> GetFilterParam() const { return _filterWindow ? _filterWindow->GetFilterParam() : nullptr; }

    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapSort() { SetCurrentMode(Mode::Sort); }
    void OnTapFilter() { SetCurrentMode(Mode::Filter); }

    Handle<AppButton> _filterButton, _sortButton; // the tabs, and what marks the one in front
    Handle<SceneObject> _selectFilterButton, _selectSortButton;
    Handle<FilterDialogContent> _filterWindow;
    Handle<SortDialogContent> _sortWindow;

    Ref<Setting> _setting;
};

} // namespace App
