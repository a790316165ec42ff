#pragma once
#include "core/App.hpp"
#include "records/Forward.hpp"

#include <cstdint>
#include <utility>

namespace App
{

// What queries over the design data ask about the player. As it stands here there is none yet; the hub puts its own in
// place.
class PlayerView
{
public:
    virtual ~PlayerView() = default;

    virtual const UserData* User() const { return nullptr; }
    virtual bool IsLogin() const { return false; }
    virtual bool IsMasterReceived() const { return false; }

    virtual bool IsFunctionLocked(MstEventTypeEnum) const { return true; } // whether such events can't be played yet
    virtual std::pair<MstEventTypeEnum, int64_t> PlayableSerialEvent() const { return {}; } // kind and id, or zeros
    virtual bool IsDuringWallDefenseWave() const { return false; }
};

} // namespace App
