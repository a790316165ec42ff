#pragma once
#include "dungeon/DungeonDefine.hpp"
#include "records/master/common.hpp"
#include "records/user/party.hpp"

namespace App
{

struct ClientPartyUnitData;

// How a member of the crew is, for the gauges at the edge of the screen.
struct HpGaugeSetting
{
    MstPartyUnitPositionEnum PosEnum = MstPartyUnitPositionEnum::Max;
    DungeonDefine::SystemMode DungeonSystemMode{};
    int64_t OwnerUserId = 0, StyleId = 0;
    int64_t Hp = 0;
    float HpRate = 0, OdRate = 0; // shares of the most
    float PenaltyRate = 0; // what the run has taken from the most hit points
    bool Recoverable = false;

    static HpGaugeSetting Of(const ClientPartyUnitData& unit, DungeonDefine::SystemMode mode = {});
};

} // namespace App
