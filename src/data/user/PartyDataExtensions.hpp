// Units of a party, the support items that it carries through a run, and the parties that rankings show.
#pragma once
#include "records/user/party.hpp"

namespace Shared
{

int64_t GetStyleId(const PartyUnitData* unit); // 0 without a character: a style alone doesn't count

bool IsEnable(const PartySupportItemData* item);
bool IsMax(const PartySupportItemData* item);
void Add(PartySupportItemData& item, int32_t count); // up to the most that can be carried
void Sub(PartySupportItemData& item, int32_t count); // down to 0

// The first party that fits, or none.
Ref<RankingPartyData> GetEscapeRankingPartyDataList(const RankingPartysData* partys, int32_t type);
Ref<RankingPartyData> GetWallDefenseRankingPartyDataList(const RankingPartysData* partys);
Ref<RankingPartyData> GetRescueRankingPartyDataList(const RankingPartysData* partys);

} // namespace Shared
