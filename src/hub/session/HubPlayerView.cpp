/*
 * Answers what rules over the design data ask about the player by passing each query to the hub
 * the view was built with. It keeps no copies, so an answer is as fresh as the hub's.
 */
#include "hub/session/HubPlayerView.hpp"

#include "core/time/TimeUtil.hpp"
#include "engine/Clock.hpp"
#include "hub/DataManager.hpp"

namespace App
{

// This has been through Clock::ToLocal; don't compare it with a ServerTime() that hasn't.
Time HubPlayerView::Now() const { return Clock::ToLocal(TimeUtil::ServerTime()); }
const UserData* HubPlayerView::User() const { return &_hub.User(); }
bool HubPlayerView::IsLogin() const { return _hub.IsLogin; }
bool HubPlayerView::IsMasterReceived() const { return _hub.IsMasterReceived; }
const PlayerView::Parties& HubPlayerView::Partys() const { return _hub.Partys(); }
const PlayerView::Parties& HubPlayerView::WallDefensePartys() const { return _hub.WallDefensePartys(); }
const PlayerView::Parties& HubPlayerView::SeasonChallengePartys() const { return _hub.SeasonChallengePartys(); }
const PartyData* HubPlayerView::RescueParty() const { return _hub.RescueParty(); }
int32_t HubPlayerView::GetCurrentPartyNo() const { return _hub.GetCurrentPartyNo(); }

bool HubPlayerView::IsFunctionLocked(MstEventTypeEnum eventType) const
{
    // Drops the rest of the hub's answer and passes on just the lock.
    return _hub.IsFunctionLock(eventType).IsLocked;
}

bool HubPlayerView::IsDuringWallDefenseWave() const { return _hub.IsDuringWallDefenseWave(); }

} // namespace App
