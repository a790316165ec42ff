/*
 * Loads somebody's ranking and contribution history and shows it as one list, sorted by the end of
 * the event. `Setup` hides the window and starts `Load`, which asks the server, makes the rows and
 * hands their number to the grid; the grid then calls back for each cell it needs. A tap on a row
 * opens the ranking or the contribution dialog. Going back works only once loading is over and
 * nothing else is running.
 */
#include "rankings/RankingHistoryList.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/Rankings.hpp"
#include "rankings/RankingList.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RankingHistoryList)

namespace
{

// The last place that others may see, itself included: 3000 is kept and 3001 is dropped.
constexpr int64_t LastShownToOthers = 3000;

// The sort key of a row. The two kinds take their periods from different sources, but both give a
// pair whose second part is the end.
Time GetEnd(const RankingHistoryListItem::Setting& row)
{
    return row.IsContribution ? ContributionEvents::GetContributionEventPeriod(row.EventId).second
                              : EventWindows::GetEventPeriod(row.EventType, row.EventId).second;
}

} // namespace

Routine RankingHistoryList::Show(Handle<SceneObject> parent)
{
    const Handle<RankingHistoryList> window =
        Instantiate<RankingHistoryList>(Template::Find("rankings/RankingHistoryList"), parent);
    // `IsOwn` keeps its default of true here. The window destroys itself through the callback, and
    // that ends the wait below.
    window->Setup({.UserId = Hub()->GetUserId(),
        .RankingListParent = parent,
        .OnClickBack = {window, [window] { window->GetSceneObject()->Destroy(); }}});
    co_yield WaitUntilClosed(window);
}

void RankingHistoryList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _headerRoot, _backgroundRoot, _messageRoot, _emptyRoot, _listRoot, _backButton,
        _headerText, _endlessGrid));
}

void RankingHistoryList::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &RankingHistoryList::OnTapBack});
    // Has to be registered before `Load` forces the grid to update, or the cells would stay
    // unfilled.
    _endlessGrid->OnUpdateItem().AddListener({this, &RankingHistoryList::OnUpdateItem});
}

void RankingHistoryList::Setup(const Setting& setting)
{
    _setting = setting;
    _isLoaded = false;
    // Hidden until `Load` has its rows, so no half-filled list is seen.
    UIUtil::SetDisplay(_root, false);
    UIUtil::SetText(_headerText, Message::Get(MstMessageTypeEnum::EventHistory));
    DoNext({this, &RankingHistoryList::Load});
}

void RankingHistoryList::OnTapBack()
{
    if (IsShowList())
        _setting.OnClickBack();
}

Routine RankingHistoryList::Load()
{
    Ref<ProtocolRankingGetHistoryResponse> history;
    // For an NPC no request is sent, and `history` stays null like after a request without a
    // response.
    if (!_setting.IsNpc)
        history = co_await Hub<Rankings>()->SendGetRankingHistory(_setting.UserId);
    if (history)
        _rows = MakeRows(history->RankingHistoryDataList, history->ContributionHistoryDataList, _setting.IsOwn);

    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_headerRoot, !_setting.IsShrink);
    UIUtil::SetDisplay(_backgroundRoot, !_setting.IsShrink);
    UIUtil::SetDisplay(_messageRoot, !_setting.IsShrink);
    if (_setting.IsShrink)
        _listRoot->SetParent(_root, false); // which is as large as the other window allows
    UIUtil::SetDisplay(_emptyRoot, _rows.empty());
    // The rows are in place before the grid learns their number, because updating makes it read
    // them through `OnUpdateItem`.
    _endlessGrid->SetMaxItemCount(int(_rows.size()));
    _endlessGrid->ForceUpdateItems();
    // The failure is told over the list that is already shown. `_isLoaded` comes after it, so the
    // window can't be left by the back button while the message is open.
    if (history)
        co_yield DialogManager::TellFailure(history);
    _isLoaded = true;
}

RankingHistoryList::Rows RankingHistoryList::MakeRows(
    const List<Ref<RankingHistoryData>>& rankings, const List<Ref<ContributionHistoryData>>& contributions, bool isOwn)
{
    Rows rows;
    for (const auto& ranking : rankings)
        if (isOwn || (ranking->LastOrder >= 0 && ranking->LastOrder <= LastShownToOthers))
            rows.push_back({.EventId = ranking->EventId,
                .EventType = ranking->EventTypeEnum,
                .Order = ranking->LastOrder,
                .ScRankType = ranking->LastRankType});
    for (const auto& contribution : contributions)
        if (contribution->Rank != MstContributionRankEnum::None)
            rows.push_back({.IsContribution = true,
                .EventId = contribution->EventId,
                .ContributionRankType = contribution->Rank,
                .ContributionPoint = contribution->Point});
    // Latest end first. The sort is stable, so with equal ends rankings stay ahead of
    // contributions and each kind keeps the order it came in.
    std::ranges::stable_sort(rows, std::greater(), GetEnd);
    return rows;
}

void RankingHistoryList::OnUpdateItem(int index, SceneObject* cell)
{
    const auto item = cell->Get<RankingHistoryListItem>();
    // A negative index turns into a huge number in the cast, so this one comparison catches both
    // ends of the range.
    if (!item || size_t(index) >= _rows.size())
        return;
    const auto& row = _rows[size_t(index)];
    // The row is captured by value, because `_rows` may be replaced before the tap comes.
    const auto show = [this, row]
    {
        return row.IsContribution
            ? ShowContribution(row.EventId, row.ContributionPoint)
            : RankingList::Show(_setting.RankingListParent,
                  {.EventType = row.EventType, .EventId = row.EventId, .IsOwn = _setting.IsOwn, .IsPast = true});
    };
    // Decided when the cell is filled, so `ShowContribution` has to be set before that for
    // contribution rows to react. The empty callback makes the item switch its button off.
    const bool canShow = !row.IsContribution || ShowContribution;
    item->Setup(row, canShow ? Callback<void()>{this, [this, show] { Do({this, show}); }} : Callback<void()>());
}

} // namespace App
