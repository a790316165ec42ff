/*
 * Turns one log entry into a line with its time, message, reward and up to four name labels. Names
 * of other players pass their user id on to the callback when tapped.
 */
#include "wall/fight/WallDefenseLogItem.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseLogItem)

void WallDefenseLogItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textDate, _textMessage, _textRewardValue, _nullReward, _searcher, _mvp, _finisher, _ownOrder));
}

void WallDefenseLogItem::Initialize(const WalldefenseRewardLog& log, const Callback<void(int64_t userId)>& onTapPlayer)
{
    using enum MstMessageTypeEnum;
    const Calendar at = Calendar::Of(Clock::ToLocal(log.LogDateTime));
    // Two digits each, in local time: five past nine reads 「09:05」.
    UIUtil::SetText(_textDate, Format("「{0:D2}:{1:D2}」", {at.Hour, at.Minute}));
    UIUtil::SetText(_textMessage, log.Message);

    const auto show = [&](WallDefenseLogLabel* label, MstMessageTypeEnum title, const Text& name, int64_t userId)
    {
        // An entry without a name for this role hides the label, which also clears what an earlier
        // entry may have left on show.
        if (name.empty())
            return label->Hide();
        // An id of 0 or less belongs to nobody who could be asked, and players cannot befriend
        // themselves; both names are shown plain.
        const bool canTap = userId > 0 && userId != Hub()->GetUserId();
        label->Show(Message::Get(title), name,
            canTap ? Callback<void()>(Always, [onTapPlayer, userId] { onTapPlayer(userId); }) : nullptr);
    };
    show(_searcher, Discoverer, log.SearcherName, log.SearcherUserId);
    show(_mvp, DamageMVP, log.MvpName, log.MvpUserId);
    show(_finisher, Finisher, log.FinisherName, log.FinisherUserId);
    // Only places from 2 on get a label of their own; 1 and 0 hide it.
    if (log.MyDamageOrder > 1)
        _ownOrder->Show(Message::Get(WdDamageOrderTag, {log.MyDamageOrder}), Message::Get(You));
    else
        _ownOrder->Hide();

    UIUtil::SetDisplay(_nullReward, !log.RewardMessage.empty());
    UIUtil::SetText(_textRewardValue, log.RewardMessage);
}

} // namespace App
