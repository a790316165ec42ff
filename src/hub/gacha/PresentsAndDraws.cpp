/*
 * Sends the commands of the present box and the gacha, each as one request through Ask, and hands
 * the answer on to the caller. A draw does more than the rest: it reads a stored setting, takes
 * the next step for its set and passes the user data in the answer on.
 */
#include "hub/gacha/PresentsAndDraws.hpp"

#include "hub/HubHooks.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

AnswerTo<ProtocolGetPresentListRequest> PresentsAndDraws::SendGetPresentList()
{
    return Ask(ProtocolGetPresentListRequest());
}

AnswerTo<ProtocolReceivePresentRequest> PresentsAndDraws::SendReceivePresent(List<int64_t> presentUniqueIdxs)
{
    ProtocolReceivePresentRequest request;
    request.PresentUniqueIdxList = std::move(presentUniqueIdxs);
    return Ask(std::move(request));
}

AnswerTo<ProtocolGetPresentHistoryRequest> PresentsAndDraws::SendGetPresentHistory()
{
    return Ask(ProtocolGetPresentHistoryRequest());
}

AnswerTo<ProtocolCmdAppGachaMsgRequest> PresentsAndDraws::SendGacha(int64_t gachaSetId, bool redrawConfirm)
{
    // The user data lie inside this answer, so the draw has to hand them to CheckUpdateUserData
    // itself, under the name of the command they came from.
    const auto merge = [this](const Ref<ProtocolCmdAppGachaMsgResponse>& answer)
    { CheckUpdateUserData(answer->UserData, "api/gacha/Gacha"); };
    return Ask(ProtocolCmdAppGachaMsgRequest{.GachaSetId = gachaSetId,
                   .Force = AppPrefs::GetGachaPresentBoxOverflowWarning(),
                   .ReDrawConfirm = redrawConfirm,
                   .StepUpSubId = HubHooks::TakeNextStepUp(gachaSetId)},
        {.Store = {this, merge}});
}

AnswerTo<ProtocolBarStampExchangeRequest> PresentsAndDraws::SendGachaExchange(int64_t gachaId, int64_t exchangeSubId)
{
    return Ask(ProtocolBarStampExchangeRequest{.ExchangeId = gachaId, .ExchangeSubId = exchangeSubId});
}

Routine PresentsAndDraws::SendGachaTicketExpired() { return Ask(ProtocolGachaTicketExchangeRequest()); }

Routine PresentsAndDraws::SendNewGachaOpen(List<int64_t> gachaIds)
{
    ProtocolGachaOpenRequest request;
    request.GachaIdsList = std::move(gachaIds);
    return Ask(std::move(request));
}

AnswerTo<ProtocolGachaConfirmInfoRequest> PresentsAndDraws::SendGachaConfirmInfo(List<int64_t> confirmIds)
{
    // With no ids there is nothing to confirm, so no request goes out and the caller gets null,
    // which it must tell apart from an answer.
    if (confirmIds.empty())
        return nullptr;
    ProtocolGachaConfirmInfoRequest request;
    request.ConfirmIds = std::move(confirmIds);
    return Ask(std::move(request));
}

} // namespace App
