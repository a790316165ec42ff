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
    AnswerTo<ProtocolGetPresentListRequest> SendGetPresentList();
    AnswerTo<ProtocolReceivePresentRequest> SendReceivePresent(List<int64_t> presentUniqueIdxs);
    AnswerTo<ProtocolGetPresentHistoryRequest> SendGetPresentHistory();

    AnswerTo<ProtocolCmdAppGachaMsgRequest> SendGacha(int64_t gachaSetId, bool redrawConfirm);
    AnswerTo<ProtocolBarStampExchangeRequest> SendGachaExchange(int64_t gachaId, int64_t exchangeSubId);
    Routine SendGachaTicketExpired(); // gives up the tickets that no longer count
    Routine SendNewGachaOpen(List<int64_t> gachaIds); // the player has seen them
    AnswerTo<ProtocolGachaConfirmInfoRequest> SendGachaConfirmInfo(List<int64_t> confirmIds);
};

} // namespace App
