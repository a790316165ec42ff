#pragma once
#include "data/queries/lists/FilterParamExtensions.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "kit/lists/SortFilterButtonListItem.hpp"

namespace App
{

// The part of the dialog in which the player chooses what a list shows.
class FilterDialogContent final : public QelComponent
{
public:
    using FilterMode = App::FilterMode;

    // In an event, what counts more there can be asked for; without a quest, in those that can be played now.
    void Initialize(FilterMode mode, const Ref<FilterParam>& param, bool isShowTitle, const PartyEditQuestInfo* quest);
    void BringIn();
    void Dismiss();
    Ref<FilterParam> GetFilterParam() const; // the one that was handed in, if the player changed nothing
    void OnTapReset();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _nullRoot, _titleRoot, _contentRoot;
    Ref<const Template> _sortFilterButtonList;
    Handle<ScrollRect> _scrollView;
    Handle<AppButton> _sortFilterResetButton;
    std::vector<std::pair<FilterParam::FilterType, Handle<SortFilterButtonListItem>>> _filterCategoryList;
    Ref<FilterParam> _filterParam = MakeRef<FilterParam>();
};

} // namespace App
