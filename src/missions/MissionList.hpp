#pragma once
#include "art/living/CommonNavigateCharacter.hpp"
#include "dialogs/TaskComponent.hpp"
#include "engine/Reply.hpp"
#include "kit/results/CommonAchievementPopup.hpp"
#include "missions/MissionListItem.hpp"
#include "missions/MissionTabButton.hpp"
#include "records/master/home.hpp"
#include "ui/lists/FreeSizeScrollView.hpp"

namespace App
{

// The missions, tab by tab, and how their rewards are received. It is idle whenever it takes taps.
class MissionList final : public TaskComponent
{
public:
    using TabType = MissionEntry::TabType;

    struct Setting
    {
        TabType ActiveTabType = TabType::Beginner;
        // Presentations over the whole screen.
        Callback<Routine(List<Ref<ItemModel>> items)> OnBookMarkGetStart, OnNewComerGetStart, OnItemGetStart;
        Callback<void(const Ref<ItemModel>& title)> OnLongPressItem;
        Callback<void(int64_t questId)> OnOpenWorldQuest; // the player wants to go there at once
    };

    void PlayStart(Setting setting);

private:
    struct MissionDataDetail
    {
        Ref<ExtendMissionData> ExtendData;
        List<Ref<ItemModel>> ItemModels;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    // ---- the tabs

    void Setup(bool isFirstView = false); // anew, from the player's data
    void ChooseFirstTab();
    void SetupTab();
    void OnClickTab(TabType tab);
    void CreateDetailData();
    void SetupScrollView();
    void OnDisplayItem(int64_t dataId, int32_t templateId, SceneObject* object, bool isSame);
    int64_t CountReceivable(TabType tab) const;
    bool IsComplete(TabType tab) const;
    const MissionRows& RowsOf(TabType tab) const { return _missionTable[size_t(tab)]; }

    // ---- who comments on them

    Routine Greet();
    Ref<const MstNavigatorTalkRecord> FindTalk(std::initializer_list<MstNavigatorTalkTypeEnum> types) const;
    void ChangeNavigateMessage(bool changeDefault);
    void Say(const MstNavigatorTalkRecord& talk, int64_t number, bool isHeard);
    int64_t GetContributionNeedNextRankPoint() const;

    // ---- rewards

    Routine GetReward(List<Ref<MissionData>> missions);
    Reply<List<Ref<ItemModel>>> Request(List<Ref<MissionData>> missions); // absent without any answer
    Reply<int64_t> Present(List<Ref<ItemModel>> received); // a quest on the coast, to go to at once
    void TakeContributionEvent();
    int64_t GetContributionPoints() const;
    void OnClickReceive(const MissionData& mission);
    void OnClickAllReceive();

    std::vector<Handle<MissionTabButton>> _tabList; // by TabType
    Handle<Label> _quoteText;
    Handle<AppButton> _receiveAllButton;
    Handle<FreeSizeScrollView> _scrollView;
    Handle<CommonNavigateCharacter> _navigator;
    Handle<CommonAchievementPopup> _achievementPopup;
    Handle<SceneObject> _objAllClear;
    std::vector<Ref<const Template>> _rowTemplates; // by ExtendMissionData::ListType

    Setting _setting;
    TabType _activeTabType = TabType::Beginner;
    MissionTable _missionTable;
    std::vector<MissionDataDetail> _missionDataDetails; // the rows of the tab that is shown
    Time _nowTime; // of these
    Ref<const MstNavigatorTalkRecord> _navigatorTalkRecord; // what is to be said next
    bool _isDefaultQuote = true; // and not about a mission
    Ref<const MstContributionEventRecord> _playableContributionRecord;
    Time _contributionMasterUpdateTime; // when it was the one that runs
};

} // namespace App
