#pragma once
#include "hub/HubBase.hpp"
#include "records/protocol/gacha.hpp"
#include "records/protocol/present.hpp"

namespace App
{

// The present box and Lost Property.
class PresentsAndDraws : public virtual HubBase
{
public:
    Routine SendGetPresentList(Answered<ProtocolGetPresentListResponse> callback);
    Routine SendReceivePresent(List<int64_t> presentUniqueIdxs, Answered<ProtocolReceivePresentResponse> callback);
    Routine SendGetPresentHistory(Answered<ProtocolGetPresentHistoryResponse> callback);

    // These tell nobody when no answer came.
    Routine SendGacha(int64_t gachaSetId, bool redrawConfirm, Answered<ProtocolCmdAppGachaMsgResponse> callback);
    Routine SendGachaExchange(
        int64_t gachaId, int64_t exchangeSubId, Answered<ProtocolBarStampExchangeResponse> callback);
    Routine SendGachaTicketExpired(); // gives up the tickets that no longer count
    Routine SendNewGachaOpen(List<int64_t> gachaIds); // the player has seen them
    Routine SendGachaConfirmInfo(List<int64_t> confirmIds, Answered<ProtocolGachaConfirmInfoResponse> callback);
};

} // namespace App
