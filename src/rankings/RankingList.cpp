/*
 * Shows the ranking of one event as a scrolling list with tabs, the player's own row and further
 * windows that open over it. Show creates the window and waits for its end; Initialize sets what
 * stays the same and starts the first Load. A tap on another tab or a change of the user info asks
 * the server again through Load. Load handles the own row first, then filters the page into _rows,
 * from which the grid fills its cells by index. Requests, rows and labels all follow _tab and
 * _userInfoMode, so these have to be set before Load is called.
 */
#include "rankings/RankingList.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/time/MstDayOfWeekRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/Rankings.hpp"
#include "hub/session/AccountCommands.hpp"
#include "kit/events/EventCommonReward.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "rankings/OwnRanking.hpp"
#include "rankings/RankingRewardList.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RankingList)

using enum MstEventTypeEnum;

namespace
{

constexpr int64_t LastOfTop = 100;
constexpr size_t WholeSeason = 7; // the tab behind those of the days

struct UserInfoLabels
{
    MstMessageTypeEnum Shown{}, Next{}; // what is seen, and what the button leads to
};
using Says = MstMessageTypeEnum;
constexpr UserInfoLabels CommonLabels[] = { // by DispUserInfoMode
    {Says::RankingNormalInfo, Says::RankingPartyInfoDisp}, {Says::RankingNormalInfo, Says::RankingNormalInfoDisp}};
// The empty second entry stands for Party, a mode that an escape skips; it keeps the other entries
// at the index of their mode, with EscapeDeepParty at 2.
constexpr UserInfoLabels EscapeLabels[] = {{Says::RankingNormalInfo, Says::RankingEscapeDeepPartyInfoDisp}, {},
    {Says::EscapeDeep, Says::RankingEscapeMiddlePartyInfoDisp},
    {Says::EscapeMiddle, Says::RankingEscapeSurfacePartyInfoDisp}, {Says::EscapeSurface, Says::RankingNormalInfoDisp}};

size_t GetTodaysTab() // by the dates that players see
{
    // With Sunday as 0, Monday's 1 gives tab 0 and Sunday gives tab 6. Adding 6 rather than taking
    // 1 away keeps the unsigned value from wrapping on Sundays.
    return (size_t(GetDayOfWeek(TimeUtil::ServerTime())) + 6) % 7;
}

} // namespace

Routine RankingList::Show(Handle<SceneObject> parent, Setting setting)
{
    const Handle<RankingList> window = Instantiate<RankingList>(Template::Find("rankings/RankingList"), parent);
    // The capture copies the caller's OnClose before the assignment replaces it, so the new
    // callback tells the caller first and then destroys the window.
    setting.OnClose = {window, [window, tell = setting.OnClose]
        {
            tell();
            window->Dismiss();
        }};
    window->Initialize(setting);
    co_yield WaitUntilClosed(window);
}

void RankingList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_listRoot, _pastPlace, _emptyRoot, _ownRoot, _tabRoot, _tabEventRoot, _tabSeasonRoot,
        _userInfoRoot, _layerRoot, _lastUpdateRoot, _refreshNote, _window, _headerText, _layerText, _lastUpdateText));
    fields.Bind(NAMED(_tabEvents, _tabSeasons, _backButton, _rewardButton, _userInfoButton, _ownItem, _endlessGrid,
        _rewardListTemplate));
}

void RankingList::WhenCreated()
{
    // Both sets of tabs report a plain index. One set is visible at a time, so OnTapTab needs not
    // know which set was tapped.
    for (const auto* tabs : {&_tabEvents, &_tabSeasons})
        for (size_t i = 0; i < tabs->size(); ++i)
            (*tabs)[i]->AddListener({this, [this, i] { OnTapTab(i); }});
    UIUtil::AddListener(_backButton, {this, &RankingList::OnTapBack});
    OnTap(_rewardButton, {this, &RankingList::ShowRewards});
    OnTap(_userInfoButton, {this, &RankingList::ChangeUserInfo});
    _endlessGrid->OnUpdateItem().AddListener({this, &RankingList::OnUpdateItem});
    // These stay hidden until there is something to show in them. For a past event Load returns
    // before it reaches the update time, the note and the user info, so those never appear.
    for (const auto& part : {_emptyRoot, _ownRoot, _userInfoRoot, _layerRoot, _lastUpdateRoot, _refreshNote})
        UIUtil::SetDisplay(part, false);
    UIUtil::SetDisplay(_ownItem, false);
}

void RankingList::Initialize(const Setting& setting)
{
    _setting = setting;
    _userInfoMode = DispUserInfoMode::Normal;
    // A running season opens on today's tab and a past one on the whole season; other events begin
    // at tab 0, which is Top100.
    _tab = !IsSeason() ? 0 : setting.IsPast ? WholeSeason : GetTodaysTab();

    const auto [start, end] = EventWindows::GetEventPeriod(setting.EventType, setting.EventId);
    UIUtil::SetText(_headerText,
        Message::Get(
            MstMessageTypeEnum::RankingHeader, {EventWindows::GetEventTitle(setting.EventType, setting.EventId)})
            + " " + AppTimeUtil::GetYmdString(start) + " ～ " + AppTimeUtil::GetYmdString(end));
    UIUtil::SetDisplay(_ownRoot, setting.IsOwn && !setting.IsPast);
    UIUtil::SetDisplay(_tabRoot, !setting.IsPast);
    UIUtil::SetDisplay(_tabEventRoot, !IsSeason());
    UIUtil::SetDisplay(_tabSeasonRoot, IsSeason());
    UIUtil::SetDisplay(_rewardButton, !setting.IsPast);
    if (setting.IsPast)
        _listRoot->SetParent(_pastPlace, false); // which has the room of all that is missing
    // Tabs and buttons are marked from _setting and _tab, so both must be in place by now.
    MarkTabs();
    Do({this, [this] { return Load(false); }});
}

void RankingList::OnTapBack()
{
    // A tap on back is dropped unless the screen is idle.
    if (IsIdle())
        _setting.OnClose();
}

// ---- tabs

RankingTypeEnum RankingList::GetRankingType() const
{
    // Outside a season the tab is an offset from Top100: tab 2 asks for the type two values after
    // it. The enum's values therefore have to be consecutive and in the order of _tabEvents.
    return IsSeason() ? RankingTypeEnum::Top100 : RankingTypeEnum(int(RankingTypeEnum::Top100) + int(_tab));
}

int32_t RankingList::GetDayOfWeek() const
{
    if (!IsSeason())
        return 0;
    // The reverse of GetTodaysTab: tab 0 gives 1 for Monday, tab 6 gives 7 % 7 = 0 for Sunday, and
    // tab 7 stands for the whole season.
    return _tab == WholeSeason ? -1 : int32_t(_tab + 1) % 7;
}

void RankingList::OnTapTab(size_t tab)
{
    // Tapping the tab that is already open doesn't load it again.
    if (!IsIdle() || tab == _tab)
        return;
    _tab = tab;
    MarkTabs();
    Do({this, [this] { return Load(false); }});
}

void RankingList::MarkTabs()
{
    for (size_t i = 0; i < Tabs().size(); ++i)
        Tabs()[i]->ChangeActive(i == _tab);
    // In a season, rewards can be opened from the whole-season tab alone, and the user info
    // changed on the tabs of days alone. The mode isn't reset by a change of tab, so Party stays
    // chosen on the whole-season tab too.
    UIUtil::SetButtonInteractable(_rewardButton, !IsSeason() || _tab == WholeSeason);
    UIUtil::SetButtonInteractable(_userInfoButton, !IsSeason() || _tab != WholeSeason);
}

// ---- rows

Routine RankingList::Load(bool keepsPlace)
{
    auto page = co_await Hub<Rankings>()->SendGetRanking(
        _setting.EventType, _setting.EventId, GetRankingType(), GetDayOfWeek(), false);
    // This has to come before ShowRows, because it may take a second copy of the player's row out
    // of the page.
    if (_setting.IsOwn)
        ShowOwnRow(page.DisplayDatas);
    ShowRows(page.DisplayDatas, keepsPlace);
    if (_setting.IsPast)
        co_return;
    // A default Time means that the page has no time of counting, so the label is hidden.
    UIUtil::SetDisplay(_lastUpdateRoot, page.AggregateTime != Time());
    UIUtil::SetText(_lastUpdateText,
        Message::Get(MstMessageTypeEnum::LastUpdateTime, {AppTimeUtil::GetMdHmString(page.AggregateTime)}));
    UIUtil::SetDisplay(_refreshNote, true);
    // Done after the rows are in, so that the labels change together with what they describe.
    ShowUserInfoLabels();
}

void RankingList::ShowOwnRow(List<Ref<RankingDisplayData>>& rows)
{
    const auto isOwn = [self = Hub()->GetUserId()](const auto& row) { return row && row->UserId == self; };
    const auto first = std::ranges::find_if(rows, isOwn);
    const Ref<RankingDisplayData> listed = first == rows.end() ? nullptr : *first;
    // When the player is listed exactly twice, the later row goes: with own rows at 3 and 40, the
    // one at 40 is erased. The search starts behind the first, which stays in the list and is the
    // one handed to OwnRanking.
    if (std::ranges::count_if(rows, isOwn) == 2)
        rows.erase(std::find_if(first + 1, rows.end(), isOwn));

    const OwnRanking own = OwnRanking::Of(_setting.EventType, _setting.EventId, GetDayOfWeek(), listed);
    auto item = MakeRow(own.Row);
    item.SeasonChallengeRank = own.RankType;
    item.ProfileEnable = false;
    _ownItem->Setup(item);

    // A rescue counts with a place and a score above zero, a season doesn't count at all, and
    // other events count whenever the server has listed the player.
    const bool isReported = _setting.EventType == Rescue ? own.Row->Order > 0 && own.Row->Score > 0 : !IsSeason();
    if (!listed || !isReported)
        return;
    // The caller and the cached event info get the same order and score, so that they agree with
    // the row on screen.
    _setting.OnUpdateRanking(own.Row->Order, own.Row->Score);
    Hub<Rankings>()->UpdateCachedRankingEventInfo(_setting.EventType, _setting.EventId, own.Row->Order, own.Row->Score);
}

void RankingList::ShowRows(const List<Ref<RankingDisplayData>>& rows, bool keepsPlace)
{
    _rows.clear();
    // Rows without a user or a place are dropped. The limit holds for Top100 alone: a row of order
    // 101 is left out there but kept under the other types.
    std::ranges::copy_if(rows, std::back_inserter(_rows),
        [isTop = GetRankingType() == RankingTypeEnum::Top100](const auto& row)
        { return row && row->UserId > 0 && row->Order >= 1 && (!isTop || row->Order <= LastOfTop); });
    UIUtil::SetDisplay(_endlessGrid, !_rows.empty());
    UIUtil::SetDisplay(_emptyRoot, _rows.empty());
    // keepsPlace is true when the same page is shown with other user info, and false when a new
    // tab is opened.
    _endlessGrid->SetMaxItemCount(int(_rows.size()), !keepsPlace);
    // The contents of _rows are new even if their number is the same, so the cells have to be
    // filled again.
    _endlessGrid->ForceUpdateItems();
}

void RankingList::OnUpdateItem(int index, SceneObject* cell)
{
    // The cast turns a negative index into a huge one, so a single comparison refuses both ends of
    // the range.
    if (const auto item = cell->Get<RankingListItem>(); item && size_t(index) < _rows.size())
        item->Setup(MakeRow(_rows[size_t(index)]));
}

RankingListItem::Setting RankingList::MakeRow(const Ref<RankingDisplayData>& row)
{
    // Turns a routine of this class into a callback for a row. The user id is read when the tap
    // comes and captured by value, so refilling the cell later doesn't change whose page opens.
    const auto onTap = [this](Routine (RankingList::*show)(int64_t))
    {
        return Callback<void(RankingListItem*)>{this, [this, show](RankingListItem* item)
            { Do({this, [this, show, userId = item->GetUserId()] { return (this->*show)(userId); }}); }};
    };
    return {.EventType = _setting.EventType,
        .EventId = _setting.EventId,
        .DayOfWeek = GetDayOfWeek(),
        .UserInfoMode = _userInfoMode,
        .ProfileEnable = !_setting.IsPast,
        .DisplayData = row,
        .OnClickSns = onTap(&RankingList::ShowSns),
        .OnClickProfile = onTap(&RankingList::ShowProfile)};
}

// ---- who they are, or with whom

Routine RankingList::ChangeUserInfo()
{
    using enum DispUserInfoMode;
    // An escape goes from Normal through the deep, middle and surface parties and back; other
    // events switch between Normal and Party. The step by + 1 relies on the order of the three
    // escape modes in the enum.
    const bool isLast = _userInfoMode == EscapeSurfaceParty || _userInfoMode == Party;
    if (isLast)
        _userInfoMode = Normal;
    else if (_setting.EventType == Escape)
        _userInfoMode = _userInfoMode == Normal ? EscapeDeepParty : DispUserInfoMode(int(_userInfoMode) + 1);
    else
        _userInfoMode = Party;
    return Load(true);
}

void RankingList::ShowUserInfoLabels()
{
    const bool isEscape = _setting.EventType == Escape;
    // The arrays differ in length and decay to a pointer here, so nothing checks the index. It
    // fits because ChangeUserInfo never takes other events beyond Party, which is 1.
    const UserInfoLabels labels = (isEscape ? EscapeLabels : CommonLabels)[size_t(_userInfoMode)];
    UIUtil::SetDisplay(_userInfoRoot, true);
    UIUtil::SetDisplay(_layerRoot, isEscape);
    UIUtil::SetText(_layerText, Message::Get(labels.Shown));
    UIUtil::SetText(_userInfoButton, Message::Get(labels.Next));
}

// ---- what opens over it

Routine RankingList::ShowRewards()
{
    // Events other than seasons have a reward list of their own, opened in this window; a season
    // uses the common reward dialog, set to its season part.
    if (!IsSeason())
    {
        co_yield RankingRewardList::Show(_rewardListTemplate, _window, {_setting.EventType, _setting.EventId});
        co_return;
    }
    const auto dialog = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::TitleRewardCheck), "events/EventCommonRewardDialogContent");
    dialog->SetButtonText(Dialog::ButtonType::Ok, MstMessageTypeEnum::Close);
    dialog->InitializeContent<EventCommonRewardDialogContent>(
        EventCommonRewardDialogContent::Setting{.FocusRewardType = EventCommonRewardDialogContent::RewardType::Season,
            .SeasonChallengeRecord = Master().Get<MstSeasonChallengeRecord>().Get(_setting.EventId)});
    co_yield DialogManager::OpenModal(dialog);
}

Routine RankingList::ShowProfile(int64_t userId)
{
    const auto profile = co_await Hub<AccountCommands>()->SendGetProfileDisplayData(userId);
    // Without a profile nothing opens, and the list stays as it was.
    if (profile)
        co_yield PlayerHooks::ShowPlayerProfile(_window, profile);
}

Routine RankingList::ShowSns(int64_t userId)
{
    const auto profile = co_await Hub<AccountCommands>()->SendGetProfileDisplayData(userId);
    if (profile)
        co_yield PlayerHooks::ShowTwitter(profile);
}

} // namespace App
