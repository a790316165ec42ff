/*
 * Picks the quest tickets out of a list of given items and offers to go to a quest that can be
 * played now. If none can, a notice names the earliest start instead. The reply is the chosen
 * quest's id, or 0 when there is no ticket, the function is locked, nothing is playable or the
 * player declines.
 */
#include "kit/rewards/QuestTickets.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"

#include <algorithm>

namespace App
{

Reply<int64_t> OfferTicketQuest(List<Ref<ItemModel>> items)
{
    std::erase_if(items, [](const auto& item) { return item->ItemType != MstItemTypeEnum::QuestTicket; });
    if (items.empty() || Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayWorldQuest))
        co_return 0;
    // A ticket's ItemId is the id of its quest, so the playable quest with the lowest id is the
    // one offered.
    std::ranges::sort(items, {}, [](const auto& ticket) { return ticket->ItemId; });
    const auto& master = Master();
    std::optional<Time> start;
    int64_t playable = 0;
    for (const auto& ticket : items)
    {
        const auto period = GetPlayablePeriodCondition(master.Get<MstQuestRecord>().Get(ticket->ItemId), master);
        // A quest without a period counts as playable at any time.
        if (!period || AppTimeUtil::IsWithinPeriod(period->Start, period->End))
        {
            playable = ticket->ItemId;
            break;
        }
        // Keeps the earliest start among the tickets passed over: starts on the 12th and the 10th
        // leave the 10th.
        start = std::min(start.value_or(period->Start), period->Start);
    }
    const std::string title = Message::Get(MstMessageTypeEnum::TitleOpenWorldQuest);
    if (playable <= 0)
    {
        const auto notice = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
        notice->Title = title;
        notice->Message =
            Message::Get(MstMessageTypeEnum::MsgStoryAvailableViewingTime, {AppTimeUtil::GetMdHmString(*start)});
        notice->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
        co_yield DialogManager::OpenModal(notice);
        co_return 0;
    }
    const bool isYes = co_await DialogManager::OpenQuestion(title,
        Message::Get(MstMessageTypeEnum::MsgTransitionWorldQuestAsk), Dialog::CancelOperationType::IgnoreOutside);
    co_return isYes ? playable : 0;
}

} // namespace App
