#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/IRand.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/user/dungeon_run_names.hpp"

namespace Shared::CalcDungeonLottery
{

// Everything random about a run: treasures, then enemies with their drops, then the story of the rest at its end. The
// server draws the same from the same source. Throws when design data are missing.
DungeonLotteryData GetDungeonLotteryData(const MasterdataAccessor& master, const MstDungeonRecord& dungeon, IRand& rand,
    const List<Ref<KeyCharaBonusData>>& keyCharaBonusDatas, int64_t eventId, int64_t dropCampaignId);

} // namespace Shared::CalcDungeonLottery
