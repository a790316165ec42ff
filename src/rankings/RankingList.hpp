#pragma once
#include "dialogs/Screen.hpp"
#include "kit/events/RankingTab.hpp"
#include "rankings/RankingListItem.hpp"
#include "records/master/common.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// Who did how much in an event, while it runs or long after it: a window over any screen, rankings/RankingList.json.
//   co_yield RankingList::Show(_nullWindow, {.EventType = MstEventTypeEnum::Rescue, .EventId = event->Id});
class RankingList final : public Screen
{
public:
    struct Setting
    {
        MstEventTypeEnum EventType{};
        int64_t EventId = 0;
        bool IsOwn = true; // has the player's own row
        bool IsPast = false; // it is over: there is one page, and nothing to earn
        Callback<void()> OnClose; // whoever made the window dismisses it
        Callback<void(int64_t order, int64_t score)> OnUpdateRanking; // the player's own, as the server lists them
    };

    static Routine Show(Handle<SceneObject> parent, Setting setting); // ends when it is closed
    void Initialize(const Setting& setting);
    void Dismiss() { GetSceneObject()->Destroy(); }

private:
    using DispUserInfoMode = RankingListItem::DispUserInfoMode;

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override;

    bool IsSeason() const { return _setting.EventType == MstEventTypeEnum::SeasonChallenge; }
    const std::vector<Handle<RankingTab>>& Tabs() const { return IsSeason() ? _tabSeasons : _tabEvents; }
    RankingTypeEnum GetRankingType() const;
    int32_t GetDayOfWeek() const; // from Sunday, 0; -1 for the whole event
    void OnTapTab(size_t tab);
    void MarkTabs();

    Routine Load(bool keepsPlace);
    void ShowOwnRow(List<Ref<RankingDisplayData>>& rows);
    void ShowRows(const List<Ref<RankingDisplayData>>& rows, bool keepsPlace);
    void OnUpdateItem(int index, SceneObject* cell);
    RankingListItem::Setting MakeRow(const Ref<RankingDisplayData>& row);

    Routine ChangeUserInfo();
    void ShowUserInfoLabels();
    Routine ShowRewards();
    Routine ShowProfile(int64_t userId);
    Routine ShowSns(int64_t userId);

    Handle<SceneObject> _listRoot, _pastPlace, _emptyRoot, _ownRoot, _tabRoot, _tabEventRoot, _tabSeasonRoot,
        _userInfoRoot, _layerRoot, _lastUpdateRoot, _refreshNote, _window;
    Handle<Label> _headerText, _layerText, _lastUpdateText;
    std::vector<Handle<RankingTab>> _tabEvents, _tabSeasons; // by RankingTypeEnum; from Monday on, and the whole week
    Handle<AppButton> _backButton, _rewardButton, _userInfoButton;
    Handle<RankingListItem> _ownItem;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Ref<const Template> _rewardListTemplate;

    Setting _setting;
    size_t _tab = 0;
    DispUserInfoMode _userInfoMode{};
    List<Ref<RankingDisplayData>> _rows; // those that are shown
};

} // namespace App
