#pragma once
#include "base/Ref.hpp"
#include "base/Text.hpp"
#include "base/Time.hpp"
#include "records/master/common_names.hpp"
#include "records/user/party_names.hpp"
#include "records/user/user_data_names.hpp"

#include <cstdint>

namespace Shared
{

// What queries over the design data ask about the player and the moment. As it stands here there is none yet; the hub
// puts its own in place.
class PlayerView
{
public:
    virtual ~PlayerView() = default;

    virtual Time Now() const { return {}; } // by the server's clock, in the player's time zone
    virtual const UserData* User() const { return nullptr; }
    virtual bool IsLogin() const { return false; }
    virtual bool IsMasterReceived() const { return false; }

    virtual bool IsFunctionLocked(MstEventTypeEnum) const { return true; } // whether such events can't be played yet
    virtual bool IsDuringWallDefenseWave() const { return false; }

    using Parties = List<Ref<PartyData>>;
    virtual const Parties& Partys() const { return NoParties; }
    virtual const Parties& WallDefensePartys() const { return NoParties; }
    virtual const Parties& SeasonChallengePartys() const { return NoParties; }
    virtual const PartyData* RescueParty() const { return nullptr; }
    virtual int32_t GetCurrentPartyNo() const { return 0; }

private:
    static inline const Parties NoParties;
};

} // namespace Shared
