/*
 * Lets rules over the design data read the player through the PlayerView interface, without
 * depending on the hub; the class behind it forwards to DataManager.
 */
#pragma once
#include "core/App.hpp"
#include "data/rules/PlayerView.hpp"

namespace App
{

class DataManager;

// The player as queries over the design data see them.
class HubPlayerView final : public PlayerView
{
public:
    explicit HubPlayerView(const DataManager& hub) : _hub(hub) {}

    Time Now() const override;
    const UserData* User() const override;
    bool IsLogin() const override;
    bool IsMasterReceived() const override;
    bool IsFunctionLocked(MstEventTypeEnum eventType) const override;
    bool IsDuringWallDefenseWave() const override;
    const Parties& Partys() const override;
    const Parties& WallDefensePartys() const override;
    const Parties& SeasonChallengePartys() const override;
    const PartyData* RescueParty() const override;
    int32_t GetCurrentPartyNo() const override;

private:
    // Held by reference and not owned, so the hub has to outlive the view.
    const DataManager& _hub;
};

} // namespace App
