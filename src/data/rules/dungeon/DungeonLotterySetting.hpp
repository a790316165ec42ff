#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/LotsOf.hpp"
#include "records/master/dungeon.hpp"
#include "records/user/dungeon_run.hpp"

namespace Shared
{

// What the lotteries of one dungeon run read. All draw from the same source, and their order is part of what client and
// server agree on: no draw may be added, left out or moved.
struct DungeonLotterySetting
{
    const MasterdataAccessor& Master;
    const MstDungeonRecord& Dungeon;
    IRand& Rand;
    const List<Ref<KeyCharaBonusData>>& KeyCharaBonusDatas;
    int64_t EventId = 0;
    int64_t DropCampaignId = 0; // 0 for none
};

} // namespace Shared
