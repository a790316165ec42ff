/*
 * Runs the present box, from fetching the list to taking presents out of it. _presentList holds
 * what the server sent, and UpdateUI derives _displayList from it by filter and order; rows and
 * the button for taking all work on that second list. Until the first answer comes, the home's
 * badge number stands in for the count. Receive sends the ids, takes over the new list and lets
 * TellReceived explain what came and what did not. Changes to the list, filter or order show after
 * the next UpdateUI.
 */
#include "home/present/PresentBoxWindow.hpp"

#include "core/Message.hpp"
#include "data/rules/player/StockDef.hpp"
#include "dialogs/DialogManager.hpp"
#include "home/present/PresentBoxFilterDialogContent.hpp"
#include "home/present/PresentBoxHistoryDialogContent.hpp"
#include "home/present/PresentBoxListItem.hpp"
#include "hub/gacha/PresentsAndDraws.hpp"
#include "hub/home/HomeState.hpp"
#include "kit/rewards/ItemGetDialogContent.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/home.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(PresentBoxWindow)

namespace
{

constexpr const char* SortKey = "PresentBoxSortType"; // 0 for the newest first, 1 for the oldest

// Compared by id, since the server's answers bring their own PresentInfo objects for the same
// present.
bool Contains(const List<Ref<PresentInfo>>& presents, const PresentInfo& one)
{
    return std::ranges::any_of(
        presents, [&](const auto& present) { return present->PresentUniqueIdx == one.PresentUniqueIdx; });
}

std::string GetCountText(int64_t count)
{
    return std::to_string(count) + "/" + std::to_string(StockDef::GetPresentMaxNum());
}

} // namespace

void PresentBoxWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_animation, _filterButton, _sortButton, _historyButton, _cancelButton, _allReceiveButton, _block,
        _grid, _emptyText, _filterOnText, _cautionText, _countText));
}

void PresentBoxWindow::WhenCreated()
{
    OnTap(_filterButton, {this, &PresentBoxWindow::ChooseFilter});
    OnTap(_historyButton, {this, &PresentBoxWindow::ShowHistory});
    // This takes what the filter lets through, not the whole box. Receive has its list by value,
    // so _displayList may change while it waits.
    OnTap(_allReceiveButton, {this, [this] { return Receive(_displayList); }});
    UIUtil::AddListener(_sortButton, {this, &PresentBoxWindow::TurnSort});
    for (AppButton* button : {_cancelButton, _block})
        UIUtil::AddListener(button, {this, &PresentBoxWindow::OnTapBack});
    _grid->OnUpdateItem().AddListener({this, &PresentBoxWindow::OnUpdateItem});

    // A stored number outside the range from 0 to Max - 1 is ignored, and the filter stays at All.
    const int32_t filter = AppPrefs::GetPresentBoxFilterType();
    if (filter >= 0 && filter < int32_t(PresentFilter::Kind::Max))
        _filterKind = PresentFilter::Kind(filter);
    _isNewestFirst = AppPrefs::GetSortType(SortKey).second != 1;
    _cautionText->Text = Message::Get(MstMessageTypeEnum::MsgPresentBoxCaution, {StockDef::GetPresentMaxNum()});
    UpdateUI();
    Do({this, &PresentBoxWindow::Open});
}

Routine PresentBoxWindow::Open()
{
    UIUtil::PlaySafe(_animation, "Default");
    const auto answer = co_await Hub<PresentsAndDraws>()->SendGetPresentList();
    // Set after a failure too: the window then shows its own empty list and a count of 0 in place
    // of the badge number.
    _isKnown = true;
    if (IsSuccess(answer))
        SetPresents(answer->PresentList);
    co_yield DialogManager::TellFailure(answer);
    UpdateUI();
}

Routine PresentBoxWindow::Close()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    // Set after the closing animation, so whoever asks IsFinish does not take the window away too
    // early.
    _isFinish = true;
}

// ---- the list

void PresentBoxWindow::SetPresents(const List<Ref<PresentInfo>>& presents)
{
    // The list and the home's badge are set together, so that both tell the same number after a
    // fetch or a receipt.
    _presentList = presents;
    Hub<HomeState>()->SetHomeButtonInfo(MstHomeButtonTypeEnum::PresentBox, int64_t(presents.size()));
}

void PresentBoxWindow::UpdateUI()
{
    _displayList = PresentFilter::Arrange(_presentList, _filterKind, _isNewestFirst);
    UIUtil::SetText(_filterButton, PresentFilter::GetText(_filterKind));
    UIUtil::SetText(
        _sortButton, Message::Get(_isNewestFirst ? MstMessageTypeEnum::FromNewest : MstMessageTypeEnum::FromOldest));
    // An empty list means nothing before the first answer, so the empty sign waits for _isKnown.
    // The filter's hint comes with it whenever a filter other than All is set.
    const bool isEmpty = _isKnown && _displayList.empty();
    UIUtil::SetDisplay(_emptyText, isEmpty);
    UIUtil::SetDisplay(_filterOnText, isEmpty && _filterKind != PresentFilter::Kind::All);
    const int64_t waiting = Hub<HomeState>()->GetHomeButtonInfo(MstHomeButtonTypeEnum::PresentBox).BadgeNum;
    UIUtil::SetButtonInteractable(_allReceiveButton, _isKnown ? !_displayList.empty() : waiting > 0);
    _countText->Text = GetCountText(_isKnown ? int64_t(_presentList.size()) : waiting);
    _grid->SetMaxItemCount(int(_displayList.size()));
    _grid->ForceUpdateItems();
}

void PresentBoxWindow::OnUpdateItem(int index, SceneObject* cell)
{
    if (index >= int(_displayList.size()))
        return;
    const auto item = cell->Get<PresentBoxListItem>();
    item->Initialize(_displayList[size_t(index)]);
    // Set anew at each filling of the row. The present is held by Ref and goes to Receive as a
    // list of one.
    item->OnTapReceive = {
        this, [this](const Ref<PresentInfo>& present) { Do({this, [this, present] { return Receive({present}); }}); }};
}

void PresentBoxWindow::TurnSort()
{
    // This is a plain listener and not a Routine, so it asks for itself whether something is still
    // running.
    if (!IsIdle())
        return;
    _isNewestFirst = !_isNewestFirst;
    AppPrefs::SetSortType(SortKey, 0, _isNewestFirst ? 0 : 1);
    UpdateUI();
}

Routine PresentBoxWindow::ChooseFilter()
{
    // On Cancel there is no kind, and neither the filter nor the stored value is touched.
    if (const auto kind = co_await PresentBoxFilterDialogContent::Ask(_filterKind))
    {
        _filterKind = *kind;
        AppPrefs::SetPresentBoxFilterType(int32_t(*kind));
        AppPrefs::Save();
    }
    UpdateUI();
}

Routine PresentBoxWindow::ShowHistory()
{
    const auto answer = co_await Hub<PresentsAndDraws>()->SendGetPresentHistory();
    co_yield IsSuccess(answer) ? PresentBoxHistoryDialogContent::Show(answer->PresentList)
                               : DialogManager::TellFailure(answer);
    UpdateUI();
}

// ---- taking

Routine PresentBoxWindow::Receive(List<Ref<PresentInfo>> wanted)
{
    List<int64_t> ids;
    for (const auto& present : wanted)
        ids.push_back(present->PresentUniqueIdx);
    if (ids.empty())
        co_return;
    const auto answer = co_await Hub<PresentsAndDraws>()->SendReceivePresent(std::move(ids));
    if (IsSuccess(answer))
    {
        // This must come before TellReceived, which reads _presentList to see what has stayed in
        // the box. If the answer has no list, the old one is kept.
        if (!answer->LatestPresentList.IsAbsent())
            SetPresents(answer->LatestPresentList);
        co_yield TellReceived(wanted, answer->ReceivedPresentList);
    }
    else
        co_yield DialogManager::TellFailure(answer);
    UpdateUI();
}

// No coroutine itself: it reads both lists before it returns the dialog's Routine, so the
// references need not outlive the call.
Routine PresentBoxWindow::TellReceived(const List<Ref<PresentInfo>>& wanted, const List<Ref<PresentInfo>>& received)
{
    ItemGetDialogContent::Setting told{.Title = Message::Get(MstMessageTypeEnum::TitlePresentReceive), .ShowGem = true};
    for (const auto& present : received)
        told.DataList.push_back(present->Item);
    // Say 1, 2 and 3 were wanted and 1 was received. If the new _presentList still has 2 but not
    // 3, then 2 sets NumberOver and 3 sets DateTimeOver.
    for (const auto& present : wanted)
        if (!Contains(received, *present)) // there is no room for what has stayed; the rest came too late
            (Contains(_presentList, *present) ? told.NumberOver : told.DateTimeOver) = true;
    // With nothing received there are no items to show, so a caution with the reasons replaces the
    // usual dialog.
    if (received.empty())
        return ItemGetDialogContent::CautionDialog(told.Title, 0, told.DateTimeOver, told.NumberOver);
    const auto dialog = ItemGetDialogContent::MakeSetting(std::move(told));
    dialog->EnableButtonTextOkToClose = false;
    return DialogManager::OpenModal(dialog);
}

} // namespace App
