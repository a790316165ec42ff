/*
 * Lists the tickets that the player holds and leads from one of them to the draw it pays for.
 * OnRefresh collects and sorts the records and gives the grid their number; OnUpdateItem fills one
 * cell from the record at its index. The cell itself looks up the draw, its end and the matching
 * warning.
 */
#include "draws/menu/GachaTicketList.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "hub/HubBase.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(GachaTicketList)
HOVRA_COMPONENT(GachaTicketListItem)

namespace
{

constexpr int64_t FewDays = 10;

std::string GetDeadLineMessage(bool isDeleted, Time end)
{
    using enum MstMessageTypeEnum;
    // With exactly ten days left the plain message still holds. One tick less, and the text names
    // the time that remains.
    if (end.UtcTicks() - TimeUtil::ServerTime().UtcTicks() >= FewDays * TicksPerDay)
        return Message::Get(isDeleted ? GachaExpireTicketDelete : GachaExpireTicketExchange);
    return Message::Get(isDeleted ? GachaExpireTicketDeleteFewRemaining : GachaExpireTicketExchangeFewRemaining,
        {AppTimeUtil::GetRemainingString(end)});
}

} // namespace

void GachaTicketListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_icon, _title, _ticketNum, _limitDate, _deadLineText, _deadLineTipsBase, _timeLimit, _deadLine,
        _textColorContainer, _gachaButton));
}

void GachaTicketListItem::Initialize(
    const Ref<const MstGachaTicketRecord>& ticket, const Callback<void(int64_t gachaId)>& gotoGacha)
{
    const auto& master = Master();
    _icon->Initialize(
        MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::GachaTicket, .ItemId = ticket->Id, .ItemCount = 1}),
        false);
    UIUtil::SetText(_title, ticket->DisplayName);
    UIUtil::SetText(_ticketNum, Text(std::to_string(GachaUtil::GetGachaTicketNum(ticket.get()))));

    // The ticket's own Id serves as the key of the gacha set here, and the set leads on to the
    // draw.
    const auto set = master.Get<MstGachaSetRecord>().Get(ticket->Id);
    const int64_t gachaId = FieldOf(set, &MstGachaSetRecord::GachaId);
    const auto gacha = master.Get<MstGachaRecord>().Get(gachaId);
    // False for a missing draw, for one without an end and for one already over, so the deadline
    // is shown only while it lies ahead.
    const bool ends = gacha && !DateTimeDef::IsInfinity(gacha->End) && gacha->End >= TimeUtil::ServerTime();
    UIUtil::SetDisplay(_timeLimit, ends);
    UIUtil::SetDisplay(_deadLine, ends);
    if (ends)
    {
        const bool isDeleted = ticket->ExpiredTicketDeleteFlag != 0;
        UIUtil::SetText(_limitDate, Text(AppTimeUtil::GetYmdHmString(gacha->End)));
        UIUtil::SetText(_deadLineText, Text(GetDeadLineMessage(isDeleted, gacha->End)));
        const Colour colour = _textColorContainer->GetColor(isDeleted ? "CautionLv2" : "CautionLv1");
        UIUtil::SetColor(_deadLineText, colour);
        UIUtil::SetColor(_deadLineTipsBase, colour);
    }
    // A cell can be filled again with another ticket. Without this, a tap would also go to the
    // draw of the earlier one.
    UIUtil::RemoveAllListeners(_gachaButton);
    UIUtil::AddListener(_gachaButton, {this, [gachaId, gotoGacha] { gotoGacha(gachaId); }});
}

void GachaTicketList::OnRefresh()
{
    GachaListWindow::OnRefresh();
    _records.clear();
    // Tickets used up, and those the master data does not know, get no cell.
    for (const auto& held : Hub()->User().GachaTickets)
        if (held->ItemCount > 0)
            if (auto ticket = Master().Get<MstGachaTicketRecord>().Get(held->TicketId))
                _records.push_back(std::move(ticket));
    // Highest Priority first, and among equals the higher Id: (2, 5), (1, 20), (2, 9) become (2,
    // 9), (2, 5), (1, 20).
    std::ranges::sort(
        _records, std::greater(), [](const auto& ticket) { return std::pair(ticket->Priority, ticket->Id); });
    _grid->SetMaxItemCount(int(_records.size()));
    _grid->ForceUpdateItems();
}

void GachaTicketList::OnUpdateItem(int index, SceneObject* cell)
{
    // The cast turns a negative index into a huge one, so this one comparison rejects both ends.
    if (size_t(index) < _records.size())
        cell->Get<GachaTicketListItem>()->Initialize(_records[size_t(index)],
            {this, [this](int64_t gachaId)
                {
                    // Copied before Close, so that nothing after it has to read a member of this
                    // window.
                    const auto menu = _menu;
                    if (!GachaScreen::Top()->IsIdle())
                        return;
                    Close();
                    menu->Initialize(gachaId, false);
                }});
}

} // namespace App
