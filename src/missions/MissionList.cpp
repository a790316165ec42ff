/*
 * Fills the mission screen from the player's data and keeps the tabs, the rows, the receive-all
 * button and the navigator's words in step. PlayStart fixes the contribution event and an opening
 * line, and Setup then rebuilds the mission table, the rows of the active tab, the scroll view and
 * the tab counts, in that order. A tab tap runs Setup again. The next line to be said waits in a
 * single record, which ChangeNavigateMessage uses up.
 */
#include "missions/MissionList.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/event/ContributionPoints.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "records/master/audio.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(MissionList)

namespace
{

using TabType = MissionEntry::TabType;
using Talk = MstNavigatorTalkTypeEnum;

std::string TitleOf(TabType tab)
{
    switch (tab)
    {
    case TabType::LimitedTime: return Message::Get(MstMessageTypeEnum::MissionTabLimitedTime);
    case TabType::Beginner: return Message::Get(MstMessageTypeEnum::MissionTabBeginner);
    case TabType::Daily: return Message::Get(MstMessageTypeEnum::MissionTabDaily);
    case TabType::Normal: return Message::Get(MstMessageTypeEnum::MissionTabNormal);
    case TabType::Event: return Message::Get(MstMessageTypeEnum::MissionTabEvent);
    case TabType::Training: return Message::Get(MstMessageTypeEnum::MissionTabTraining);
    default: return ""; // the template's own
    }
}

} // namespace

void MissionList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_tabList, _quoteText, _receiveAllButton, _scrollView, _navigator, _achievementPopup, _objAllClear,
        _rowTemplates));
}

void MissionList::WhenCreated()
{
    UIUtil::AddListener(_receiveAllButton, {this, &MissionList::OnClickAllReceive});
    // No missions are known yet; CreateDetailData switches the button on when a row can be
    // received.
    UIUtil::SetButtonInteractable(_receiveAllButton, false);
    UIUtil::SetDisplay(_objAllClear, false);
}

void MissionList::PlayStart(Setting setting)
{
    _setting = std::move(setting);
    _activeTabType = _setting.ActiveTabType;
    _navigator->Initialize(MstNavigatorTypeEnum::Mission, SpineManager::Type::Normal);
    _navigator->DispMessage(false); // its words stand in a balloon of the screen's own
    _navigatorTalkRecord = FindTalk({Talk::MissionTop1, Talk::MissionTop2, Talk::MissionTop3});
    UIUtil::SetText(_quoteText, Text::Empty());
    // Has to come before Greet, which works out the points to the next rank from this event.
    TakeContributionEvent();
    Setup(true);
    Do({this, &MissionList::Greet});
}

// ---- the tabs

void MissionList::ChooseFirstTab()
{
    // Beginner works as "no preference": the first tab in enum order with something to receive
    // takes its place. If only Daily and Event have receivable rows, the lower of the two in the
    // enum opens. With nothing to receive anywhere it stays Beginner, and any other requested tab
    // is kept.
    if (_activeTabType == TabType::Beginner)
        for (int tab = 0; tab < int(TabType::Max); ++tab)
            if (CountReceivable(TabType(tab)) > 0)
            {
                _activeTabType = TabType(tab);
                break;
            }
    // Finished tabs disappear, and Daily takes over if one of them was active. This is done on the
    // first view only, so a tab finished while the screen is open stays until the next visit.
    for (const TabType tab : {TabType::Beginner, TabType::Training})
        if (IsComplete(tab))
        {
            UIUtil::SetDisplay(_tabList[size_t(tab)], false);
            if (_activeTabType == tab)
                _activeTabType = TabType::Daily;
        }
}

int64_t MissionList::CountReceivable(TabType tab) const
{
    return std::ranges::count_if(RowsOf(tab), [](const auto& row) { return row->IsReceivable(); });
}

bool MissionList::IsComplete(TabType tab) const
{
    // Also true for a tab without rows, so an empty Beginner or Training tab is hidden like a
    // finished one.
    return std::ranges::all_of(RowsOf(tab), [](const auto& row) { return row->Data->State == MissionState::COMPLETE; });
}

void MissionList::Setup(bool isFirstView)
{
    // One moment serves the table and the remaining time of each row, so that they agree with each
    // other.
    _nowTime = TimeUtil::ServerTime();
    _missionTable = CreateMissionTable(Hub()->User(), _nowTime);
    // Needs the new table, and must precede the steps below, which all depend on the active tab.
    if (isFirstView)
        ChooseFirstTab();
    // Rows of either kind keep this tab visible, so a contribution mission is enough when no
    // limited-time mission is there.
    UIUtil::SetDisplay(_tabList[size_t(TabType::LimitedTime)],
        !RowsOf(TabType::LimitedTime).empty() || !RowsOf(TabType::Contribution).empty());
    CreateDetailData();
    SetupScrollView();
    SetupTab();
}

void MissionList::SetupTab()
{
    for (size_t i = 0; i < _tabList.size(); ++i)
    {
        // The index is the tab, so _tabList has to follow the order of TabType.
        const auto tab = TabType(i);
        _tabList[i]->Setup({.ButtonTitle = TitleOf(tab),
            .OnOff = tab == _activeTabType,
            .AchieveNum = CountReceivable(tab),
            .OnClick = {this, [this, tab] { OnClickTab(tab); }}});
    }
}

void MissionList::OnClickTab(TabType tab)
{
    if (!IsIdle())
        return;
    // Taken before the active tab changes. A talk line from the contribution tab is replaced on
    // leaving it, but a quote about a mission stays.
    const bool leavesContribution = _activeTabType == TabType::Contribution;
    _activeTabType = tab;
    Setup();
    ChangeNavigateMessage(leavesContribution && _isDefaultQuote);
}

// ---- the rows

void MissionList::CreateDetailData()
{
    _missionDataDetails.clear();
    // Rows whose step isn't there are dropped, and on the Event tab also those without rewards.
    // The all-clear sign depends on what remains after this.
    for (const auto& row : RowsOf(_activeTabType))
        if (auto rewards = GetMissionRewards(*row->Data);
            rewards.IsStepThere && (_activeTabType != TabType::Event || !rewards.Items.empty()))
            _missionDataDetails.push_back({row, std::move(rewards.Items)});
    UIUtil::SetButtonInteractable(_receiveAllButton,
        std::ranges::any_of(_missionDataDetails, [](const auto& row) { return row.ExtendData->IsReceivable(); }));
    UIUtil::SetDisplay(_objAllClear, _missionDataDetails.empty());
}

void MissionList::SetupScrollView()
{
    constexpr float Edge = 2, Space = 6;
    _scrollView->ClearItemAll();
    _scrollView->Initialize(false, FreeSizeScrollView::AlignType::Top);
    _scrollView->SetItemPaddingY(Edge, Edge);
    _scrollView->SetItemSpace(Space);
    // The template number is the ListType of a row, so the templates must stand in that order.
    for (size_t i = 0; i < _rowTemplates.size(); ++i)
        _scrollView->RegisterTemplateObj(int32_t(i), _rowTemplates[i]);
    _scrollView->OnDisplayItem.Add({this, &MissionList::OnDisplayItem});
    for (size_t i = 0; i < _missionDataDetails.size(); ++i)
        _scrollView->AddItem(int64_t(i), int32_t(_missionDataDetails[i].ExtendData->GetListType()));
    _scrollView->MoveScrollBarTop();
}

void MissionList::OnDisplayItem(int64_t dataId, int32_t, SceneObject* object, bool isSame)
{
    // The data id is an index into _missionDataDetails; one beyond its end is ignored, and an
    // object that already shows the row is left as it is.
    if (isSame || !object || size_t(dataId) >= _missionDataDetails.size())
        return;
    const auto& [mission, rewards] = _missionDataDetails[size_t(dataId)];
    object->Get<MissionListItem>()->Setup({.Mission = mission,
        .ItemModels = rewards,
        .NowTime = _nowTime,
        .OnClickReceive = {this, [this, data = mission->Data] { OnClickReceive(*data); }},
        .OnClickDetail = {this,
            [this, mission = mission]
            {
                if (!IsIdle())
                    return;
                UIUtil::SetText(_quoteText, Format(mission->Quote, {mission->BorderNum}));
                _isDefaultQuote = false;
            }},
        .OnLongPressItem = {this, [this](const Ref<ItemModel>& title)
            {
                if (IsIdle())
                    _setting.OnLongPressItem(title);
            }}});
}

// ---- who comments on them

Routine MissionList::Greet()
{
    // The navigator speaks only once the cover is gone, so the voice doesn't start over the
    // loading screen.
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    ChangeNavigateMessage(false);
}

// Picks one at random among the lines of the given types. Null when there is no mission navigator
// or no line fits, and then nothing is said.
Ref<const MstNavigatorTalkRecord> MissionList::FindTalk(std::initializer_list<Talk> types) const
{
    const auto navigators = Master().Get<MstNavigatorRecord>();
    const auto talks = Master().Get<MstNavigatorTalkRecord>();
    const auto navigator =
        navigators.Find([](const auto& row) { return row.NavigatorType == MstNavigatorTypeEnum::Mission; });
    std::vector<Ref<const MstNavigatorTalkRecord>> found;
    if (navigator)
        for (const MstNavigatorTalkRecord& talk : talks.Each(navigator->TalkId))
            if (std::ranges::find(types, talk.CondType) != types.end())
                found.push_back(talks.Of(talk));
    return found.empty() ? nullptr : found[size_t(RandUtil().NextInt(int32_t(found.size())))];
}

// With `changeDefault` whatever was said before gives way to one of the usual lines, which isn't heard.
void MissionList::ChangeNavigateMessage(bool changeDefault)
{
    // On the contribution tab the points still needed decide: with 120 to go a line for that tab
    // is chosen and voiced, but at 0, or with all its missions complete, a usual line appears
    // silently. Elsewhere only a waiting record or changeDefault brings new words.
    const int64_t need = GetContributionNeedNextRankPoint();
    if (_activeTabType == TabType::Contribution && !_missionDataDetails.empty())
    {
        if (need < 1 || IsComplete(TabType::Contribution))
            changeDefault = true;
        else
            _navigatorTalkRecord = FindTalk({Talk::MissionContributionTab});
    }
    if (changeDefault && !_navigatorTalkRecord)
        _navigatorTalkRecord = FindTalk({Talk::MissionTop1, Talk::MissionTop2, Talk::MissionTop3});
    // Emptied as it is read, so a line is said once and later tab taps leave the quote alone.
    if (const auto talk = std::exchange(_navigatorTalkRecord, nullptr))
        Say(*talk, need, !changeDefault);
}

void MissionList::Say(const MstNavigatorTalkRecord& talk, int64_t number, bool isHeard)
{
    // The number fills the placeholder of the message, if it has one.
    UIUtil::SetText(_quoteText, Format(talk.Message, {number}));
    if (isHeard && talk.VoiceId > 0)
        AudioManager::PlayVoice(MstAudioVoiceCategoryEnum::Chara, talk.VoiceId);
    _isDefaultQuote = true;
}

int64_t MissionList::GetContributionNeedNextRankPoint() const
{
    const int64_t points = GetContributionPoints();
    // With a next border of 500 and 380 points this gives 120. Without a next rank it is 0, which
    // the caller takes as nothing left to reach.
    const auto next = GetNextBorderRank(_playableContributionRecord, Master(), points);
    return next ? next->NextPeriodBorder - points : 0;
}

// ---- the contribution event, as of one moment

void MissionList::TakeContributionEvent()
{
    // The same moment is used again for the point sum, so the event and its points match even if
    // the event ends while the screen is open.
    _contributionMasterUpdateTime = TimeUtil::ServerTime();
    _playableContributionRecord =
        GetPeriodPlayable(Master().Get<MstContributionEventRecord>(), _contributionMasterUpdateTime);
}

int64_t MissionList::GetContributionPoints() const
{
    return _playableContributionRecord ? Hub<ContributionEvents>()->GetEnableContributionPointSum(
                                             _playableContributionRecord->Id, _contributionMasterUpdateTime)
                                       : 0;
}

} // namespace App
