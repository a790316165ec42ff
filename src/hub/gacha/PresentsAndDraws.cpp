#include "hub/gacha/PresentsAndDraws.hpp"

#include "hub/HubHooks.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

Routine PresentsAndDraws::SendGetPresentList(Answered<ProtocolGetPresentListResponse> callback)
{
    return Send(ProtocolGetPresentListRequest(), {.Ended = std::move(callback)});
}

Routine PresentsAndDraws::SendReceivePresent(
    List<int64_t> presentUniqueIdxs, Answered<ProtocolReceivePresentResponse> callback)
{
    ProtocolReceivePresentRequest request;
    request.PresentUniqueIdxList = std::move(presentUniqueIdxs);
    return Send(std::move(request), {.Ended = std::move(callback)});
}

Routine PresentsAndDraws::SendGetPresentHistory(Answered<ProtocolGetPresentHistoryResponse> callback)
{
    return Send(ProtocolGetPresentHistoryRequest(), {.Ended = std::move(callback)});
}

Routine PresentsAndDraws::SendGacha(
    int64_t gachaSetId, bool redrawConfirm, Answered<ProtocolCmdAppGachaMsgResponse> callback)
{
    const auto merge = [this](const Ref<ProtocolCmdAppGachaMsgResponse>& answer)
    { CheckUpdateUserData(answer->UserData, "api/gacha/Gacha"); };
    return Send(ProtocolCmdAppGachaMsgRequest{.GachaSetId = gachaSetId,
                    .Force = AppPrefs::GetGachaPresentBoxOverflowWarning(),
                    .ReDrawConfirm = redrawConfirm,
                    .StepUpSubId = HubHooks::TakeNextStepUp(gachaSetId)},
        {.Store = {this, merge}, .Told = std::move(callback)});
}

Routine PresentsAndDraws::SendGachaExchange(
    int64_t gachaId, int64_t exchangeSubId, Answered<ProtocolBarStampExchangeResponse> callback)
{
    return Send(ProtocolBarStampExchangeRequest{.ExchangeId = gachaId, .ExchangeSubId = exchangeSubId},
        {.Told = std::move(callback)});
}

Routine PresentsAndDraws::SendGachaTicketExpired() { return Send(ProtocolGachaTicketExchangeRequest(), {}); }

Routine PresentsAndDraws::SendNewGachaOpen(List<int64_t> gachaIds)
{
    ProtocolGachaOpenRequest request;
    request.GachaIdsList = std::move(gachaIds);
    return Send(std::move(request), {});
}

Routine PresentsAndDraws::SendGachaConfirmInfo(
    List<int64_t> confirmIds, Answered<ProtocolGachaConfirmInfoResponse> callback)
{
    if (confirmIds.empty())
    {
        callback(nullptr);
        co_return;
    }
    ProtocolGachaConfirmInfoRequest request;
    request.ConfirmIds = std::move(confirmIds);
    co_yield Send(std::move(request), {.Told = callback});
}

} // namespace App
