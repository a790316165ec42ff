/*
 * Shows the point rewards of a tour in a dialog, and on confirmation claims them from the server.
 * Show drives it all: it opens the dialog, waits for it to close, and sends the request only if
 * the content has set the shared isTaken answer. The content builds its list once in Initialize,
 * hands rows to the grid's cells as they are needed, and plays the animations before it closes
 * itself.
 */
#include "tour/StoryTourPointRewardDialogContent.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/common/Sorted.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/event/StoryTours.hpp"
#include "kit/rewards/QuestTickets.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/ranking.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(StoryTourPointRewardDialogContent)

Reply<int64_t> StoryTourPointRewardDialogContent::Show(Ref<const MstStoryTourRecord> tour)
{
    const Answer<bool> isTaken;
    const auto dialog =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::TitleRewardCheck), "tour/PointRewardDialogContent");
    dialog->SetYesNo(MstMessageTypeEnum::AllGet, MstMessageTypeEnum::Cancel);
    // The content closes the dialog itself through ForceClose, so it can stay open while the
    // rewards animate.
    dialog->EnableAutoClose = false;
    dialog->InitializeContent<StoryTourPointRewardDialogContent>(tour, isTaken);
    co_yield DialogManager::OpenModal(dialog);
    // Still false when the player cancels, or when the reward period ran out before the tap.
    // Nothing is sent then, and 0 tells the caller there is no quest to go to.
    if (!*isTaken)
        co_return 0;

    const auto answer = co_await Hub<StoryTours>()->SendStoryTourGetRewardRequest();
    co_yield DialogManager::TellFailure(answer);
    if (!IsSuccess(answer))
        co_return 0;
    const auto items = answer->GetItemList;
    if (ResultItemGet::GetPriorityList(items, true).empty()) // coppers alone are shown nowhere
        co_return 0;
    co_yield ResultItemGet::Tell(items, Message::Get(MstMessageTypeEnum::ReceiveReward));
    co_return co_await OfferTicketQuest(items);
}

void StoryTourPointRewardDialogContent::Initialize(
    const Ref<const MstStoryTourRecord>& tour, const Answer<bool>& isTaken)
{
    _tour = tour;
    _isTaken = isTaken;
    const auto& master = Master();
    const auto info = Hub<StoryTours>()->GetStoryTourInfo(tour->Id);
    // The order by NeedPoint puts the rewards already received at the front, which the Focus call
    // below relies on. With 2500 points in total and rewards taken up to 1000, the row for 1000 is
    // received, 2000 waits and 3000 is out of reach, so the grid focuses on index 1.
    for (const auto& row : Sorted(master.Get<MstStoryTourPointRewardRecord>().GetSet(tour->EventReward),
             &MstStoryTourPointRewardRecord::NeedPoint))
        if (const auto item = CreateItemModel(master.Get<MstRewardRecord>().Get(row->RewardId)))
            _items.push_back({.ItemModel = item,
                .NeedPoint = row->NeedPoint,
                .IsReceiveEnable = FieldOf(info, &StoryTourInfo::TotalEventPoint) >= row->NeedPoint,
                .IsReceived = FieldOf(info, &StoryTourInfo::GetRewardEventPoint) >= row->NeedPoint});
    _parentDialog->SetButtonInteractable(
        Dialog::ButtonType::Yes, std::ranges::any_of(_items, &StoryTourPointRewardListItem::Setting::IsWaiting));
    const auto isReceived = [](const auto& item) { return item.IsReceived; };
    _grid->OnUpdateItem().AddListener({this, &StoryTourPointRewardDialogContent::OnUpdateItem});
    _grid->SetMaxItemCount(int(_items.size()));
    _grid->Focus(int(std::ranges::find_if_not(_items, isReceived) - _items.begin()));
}

void StoryTourPointRewardDialogContent::OnUpdateItem(int index, SceneObject* cell)
{
    // A negative index turns into a huge number in the cast, so this one comparison rejects both
    // ends of the range.
    if (const auto item = cell->Get<StoryTourPointRewardListItem>(); item && size_t(index) < _items.size())
        item->Initialize(_items[size_t(index)]);
}

void StoryTourPointRewardDialogContent::Click(Dialog::ButtonType type)
{
    if (!IsIdle())
        return;
    // The period is checked at the tap, as it may have ended while the dialog was open. The dialog
    // then closes as if cancelled, and StoryTourTopSequence::Open finds the tour closed and leaves
    // for home.
    if (type == Dialog::ButtonType::Yes && AppTimeUtil::IsWithinPeriod(_tour->Start, _tour->RewardEnd))
        Do({this, &StoryTourPointRewardDialogContent::Take});
    else
        _parentDialog->ForceClose();
}

Routine StoryTourPointRewardDialogContent::Take()
{
    co_yield PlayReceivedItemAnimations();
    *_isTaken = true;
    // The answer must be set before this, because Show reads it as soon as the dialog has closed.
    _parentDialog->ForceClose();
}

// One after the other.
Routine StoryTourPointRewardDialogContent::PlayReceivedItemAnimations()
{
    Handle<StoryTourPointRewardListItem> last;
    // Goes over a copy of the cell list, since the grid may change its own list during the frames
    // this routine gives away. Inactive cells and rewards that don't wait are passed over without
    // costing a frame.
    for (const Handle<SceneObject>& cell : std::vector(_grid->GetItemList().begin(), _grid->GetItemList().end()))
        if (const auto item = cell->IsActive() ? cell->Get<StoryTourPointRewardListItem>() : nullptr;
            item && item->PlayReceiveAnimation())
        {
            last = item;
            co_yield Frame();
        }
    // The clips start one frame apart, so waiting for the last one covers the others. If none was
    // started, last is empty and the routine ends at once.
    while (last && last->IsAnimationPlaying())
        co_yield Frame();
}

} // namespace App
