/*
 * Opens the portal, lists its entries and collects the hearts that the player gives. WhenCreated
 * draws an empty window and starts GetList, which fetches the entries, sorts them and redraws. A
 * heart marks its entry at once and waits in _goods; PostGoods sends the whole queue before the
 * player goes on to a profile, to Twitter, to the missions or back. _historyList and _goods refer
 * to the same entries, so a change of Liked counts for both.
 */
#include "friends/portal/SnsPortalWindow.hpp"

#include "core/Message.hpp"
#include "data/queries/mission/MstMissionSetRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "friends/portal/SnsPortalListItem.hpp"
#include "hub/home/HomeState.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "menus/MissionEntry.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/home.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/mission.hpp"
#include "records/user/mission.hpp"
#include "sns/SnsManager.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(SnsPortalWindow)

Routine SnsPortalWindow::Show(Handle<SceneObject> parent)
{
    // The player may link an account during this wait, so IsEnableSns is asked afterwards, and the
    // parent is tested then too.
    co_yield SnsManager::CoopSns();
    if (!SnsManager::IsEnableSns() || !parent)
        co_return;
    const Handle<SnsPortalWindow> window =
        Instantiate<SnsPortalWindow>(Template::Find("friend/SnsPortalWindow"), parent);
    co_yield WaitUntilClosed(window);
}

void SnsPortalWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _emptyText, _missionTop, _missionNext, _missionAchieve, _grid, _totalPoint,
        _missionRemainPoint, _goMissionButton, _backButton));
}

void SnsPortalWindow::WhenCreated()
{
    const auto goMission = [] { GoTo(MissionEntry{.ActiveTabType = MissionEntry::TabType::Normal}); };
    OnTap(_goMissionButton, {this, [this, goMission] { return Leave({Always, goMission}); }});
    UIUtil::AddListener(_backButton, {this, &SnsPortalWindow::OnTapBack});
    _grid->OnUpdateItem().AddListener({this, &SnsPortalWindow::OnUpdateItem});
    UpdateDisplay();
    UIUtil::SetDisplay(_emptyText, false); // nothing is known yet
    Do({this, &SnsPortalWindow::GetList});
}

void SnsPortalWindow::OnTapBack()
{
    Do({this, [this] { return Leave({this, [this] { GetSceneObject()->Destroy(); }}); }});
}

// ---- the list

Routine SnsPortalWindow::GetList()
{
    // Read before the new time is stored below, since the marks for new entries compare with the
    // previous visit.
    _preLastCheckTime = AppPrefs::GetSnsPortalLastCheckTime();
    Hub<HomeState>()->SetHomeButtonInfo(MstHomeButtonTypeEnum::SNS, 0);
    const auto [response, points] = co_await SnsManager::OpenPortal();
    if (IsSuccess(response))
    {
        _historyList = response->SnsHistoryDataList;
        // Latest first, with the server's order kept among equal times. The front() below relies
        // on it: entries of 10:00, 12:00 and 11:00 become 12:00, 11:00 and 10:00, and 12:00 is
        // stored as the last check.
        std::ranges::stable_sort(
            _historyList, std::greater(), [](const auto& entry) { return entry->PresentDateTime; });
        AppPrefs::SetSnsPortalLastCheckTime(_historyList.empty() ? Time() : _historyList.front()->PresentDateTime);
        AppPrefs::Save();
    }
    UpdateDisplay();
    if (points > 0)
        co_yield DialogManager::OpenNotice(
            Message::Get(MstMessageTypeEnum::Sns), Message::Get(MstMessageTypeEnum::MsgSnsPointByPortalOpen, {points}));
}

void SnsPortalWindow::UpdateDisplay()
{
    UIUtil::SetDisplay(_emptyText, _historyList.empty());
    ShowPoints();
    _grid->SetMaxItemCount(int(_historyList.size()));
    _grid->ForceUpdateItems();
}

// Also how far it is to the next thing that they are good for.
void SnsPortalWindow::ShowPoints()
{
    UIUtil::SetText(_totalPoint, std::to_string(Hub()->User().Profile->TweetPointSum));
    const auto& master = Master();
    const auto mission =
        FindBy(master.Get<MstMissionRecord>(), &MstMissionRecord::ActionType, MstMissionActionTypeEnum::TweetPoint);
    const auto steps = mission ? GetMissionSetRecords(master.Get<MstMissionSetRecord>(), mission->Id)
                               : List<Ref<const MstMissionSetRecord>>::Empty();
    const auto held = mission ? GetMissionData(&Hub()->User(), mission->Id) : nullptr;
    // Without a record of progress the mission still shows, counting from 0. It is hidden when
    // there are no steps or when it is complete.
    const bool isShown = !steps.empty() && (!held || held->State != MissionState::COMPLETE);
    UIUtil::SetDisplay(_missionTop, isShown);
    if (!isShown)
        return;
    const int64_t count = held ? held->Count : 0;
    // The first step above the count is taken as the next one, which needs the steps in ascending
    // order. With steps of 10, 30 and 60 and a count of 30, that is 60 and 30 remain; at a count
    // of 60 nothing remains and _missionAchieve shows.
    const auto next = std::ranges::find_if(steps, [count](const auto& step) { return step->ClearCount > count; });
    const int64_t remaining = next == steps.end() ? 0 : (*next)->ClearCount - count;
    UIUtil::SetDisplay(_missionAchieve, remaining == 0);
    UIUtil::SetDisplay(_missionNext, remaining > 0);
    UIUtil::SetText(_missionRemainPoint, std::to_string(remaining));
}

void SnsPortalWindow::OnUpdateItem(int index, SceneObject* cell)
{
    if (index < 0 || size_t(index) >= _historyList.size())
        return;
    const auto item = cell->Get<SnsPortalListItem>();
    const auto& history = _historyList[size_t(index)];
    item->Initialize(*history, _preLastCheckTime);
    item->OnClickGood = {this, [this, item, history]
        {
            // The order matters: while the window is busy the test stops before Liked is touched.
            // Otherwise the exchange marks the entry, and a second tap on it returns here instead
            // of queueing it twice.
            if (!IsIdle() || std::exchange(history->Liked, true))
                return;
            _goods.push_back(history);
            item->SetGoodFinish();
        }};
    // SnsPortalListItem shows the row just for entries that have PresenterDisplayData, so
    // presenter is set when a tap arrives.
    item->OnClickFriend = {this, [this, presenter = history->PresenterDisplayData](FriendListItem::ButtonType button)
        {
            const bool isProfile = button == FriendListItem::ButtonType::Profile;
            if (isProfile || button == FriendListItem::ButtonType::SNS)
                Do({this, [this, presenter, isProfile] { return ShowPresenter(presenter, isProfile); }});
        }};
}

// ---- on to somewhere else

Routine SnsPortalWindow::ShowPresenter(Ref<ProfileDisplayData> presenter, bool isProfile)
{
    if (!co_await PostGoods())
        co_return;
    if (isProfile)
        co_yield PlayerHooks::ShowPlayerProfile(GetSceneObject(), presenter);
    else
        co_yield SnsManager::ShowTwitter(presenter->UserId, presenter->TwitterAccount);
    ShowPoints(); // hearts and visits earn some
    _grid->ForceUpdateItems(); // they may be a friend now, or none any more
}

Routine SnsPortalWindow::Leave(Callback<void()> go)
{
    if (co_await PostGoods())
        go();
}

Reply<bool> SnsPortalWindow::PostGoods()
{
    // The queue is emptied before the wait, so another call does not send the same hearts. When
    // they are refused, Liked goes back to false and the buttons return, but nothing is queued
    // again: the next attempt to leave finds an empty queue and goes through, unless new hearts
    // were given.
    const auto goods = std::exchange(_goods, List<Ref<SnsHistoryData>>::Empty());
    if (goods.empty())
        co_return true;
    const bool isTaken = co_await SnsManager::SendGood(goods);
    for (const auto& history : goods)
        history->Liked = isTaken;
    if (!isTaken)
        UpdateDisplay();
    co_return isTaken;
}

} // namespace App
