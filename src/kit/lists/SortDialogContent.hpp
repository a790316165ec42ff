#pragma once
#include "engine/Template.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "kit/lists/SortButtonItem.hpp"

namespace App
{

// The part of the dialog in which the player chooses what a list is sorted by.
class SortDialogContent final : public QelComponent
{
public:
    using Mode = SortMode;

    void Initialize(Mode mode, const Ref<SortParam>& param, bool isShowTitle);
    void BringIn();
    void Dismiss();
    Ref<SortParam> GetSortParam(); // the one that was handed in, with the player's choice

private:
    void Bind(SceneFields& fields) override;
    void AddButtons();

    Handle<SceneObject> _nullRoot, _nullTitle, _gridButtons;
    Ref<const Template> _sortButtonItem;
    Handle<ScrollRect> _scrollView;
    Handle<ToggleGroup> _sortToggleGroup, _orderToggleGroup;
    std::vector<Handle<SortButtonItem>> _orderToggles; // the first one is for ascending
    std::vector<Handle<SortButtonItem>> _sortButtonList;

    Mode _mode = Mode::None;
    Ref<SortParam> _sortParam = MakeRef<SortParam>();
};

} // namespace App
