/*
 * Declares the reward dialog of a season and the rows it lists. The dialog content keeps its rows
 * as a flat vector of row settings, and a row component fills itself from one such setting through
 * Initialize. Tabs carry a RewardType, and the grid works with an index and a cell, so what a cell
 * shows depends on the index and not on the cell object.
 */
#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/events/RankingRankType.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/players/TitleIcon.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"
#include "ui/TabToggles.hpp"

namespace App
{

// What there is for a score, a place or a class: events/EventCommonRewardListItem.json
class EventCommonRewardListItem final : public QelComponent
{
public:
    struct Setting // one of them
    {
        Ref<const MstSeasonChallengeDailyRewardRecord> DailyRewardRecord;
        // Ref members start out null, so a row sets just the records that its kind of reward
        // needs.
        Ref<const MstSeasonChallengeRankingRewardRecord> RankingRewardRecord, NextRankingRewardRecord;
        Ref<const MstSeasonChallengeRankTypeRewardRecord> RankTypeRewardRecord;

        int64_t RewardSetId() const;
    };

    void Initialize(const Setting& setting);

private:
    void Bind(SceneFields& fields) override;
    void ShowRewards(int64_t rewardSetId);

    Handle<SceneObject> _dailyRoot, _seasonRoot, _rewardRoot, _rankingRoot;
    Handle<RankingRankType> _rankIcon;
    Handle<TitleIcon> _titleIcon;
    Handle<Label> _rankingText, _scoreText;
    // The scene decides how many icons a row has, which limits how many rewards fit into it.
    std::vector<Handle<ItemModelIcon>> _itemIcons;
};

// All rewards of a season, by day and at its end: events/EventCommonRewardDialogContent.json
class EventCommonRewardDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    using RewardType = RewardTypeTabToggle::RewardType;
    struct Setting
    {
        // A caller that sets nothing here gets the daily rewards.
        RewardType FocusRewardType = RewardType::Daily; // shown first
        Ref<const MstSeasonChallengeRecord> SeasonChallengeRecord;
    };

    void Initialize(const Setting& setting);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapTab(bool isOn, RewardType type);
    void ShowList();
    void OnUpdateItem(int index, SceneObject* cell);

    std::vector<Handle<Label>> _rewardText; // on the tabs
    Handle<Label> _cautionText;
    Handle<QelUIEndlessGrid> _endlessGrid;
    std::vector<Handle<RewardTypeTabToggle>> _toggles;
    Setting _setting;
    // The index given to OnUpdateItem counts in this vector, so the vector and the grid's item
    // count have to change together.
    std::vector<EventCommonRewardListItem::Setting> _items;
};

} // namespace App
