/*
 * Asks whether to use a ticket, naming it in the message, and lets the item view show the cost.
 */
#include "draws/menu/GachaUseTicketDialogContent.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GachaUseTicketDialogContent)

void GachaUseTicketDialogContent::Initialize(int64_t ticketId, int64_t ticketNum)
{
    // The count is 1 whatever ticketNum says; that number goes to ShowCost separately. This is a
    // local, so its address is good only during this call.
    const ItemModel ticket{.ItemType = MstItemTypeEnum::GachaTicket, .ItemId = ticketId, .ItemCount = 1};
    UIUtil::SetText(_message, Text(Message::Get(MstMessageTypeEnum::GachaUseTicket, {GetItemName(&ticket, Master())})));
    _tickets->ShowCost(&ticket, ticketNum);
}

} // namespace App
