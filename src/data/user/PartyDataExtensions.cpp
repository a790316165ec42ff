/*
 * Answers questions about party units, keeps the count of a support item within its limits, and
 * picks a party from a ranking list. The three ranking getters share FindParty, which skips empty
 * entries and returns the first one that its condition accepts.
 */
#include "data/user/PartyDataExtensions.hpp"

#include <algorithm>

namespace Shared
{

int64_t GetStyleId(const PartyUnitData* unit) { return unit && unit->CharaId >= 1 ? unit->StyleId : 0; }

bool IsEnable(const PartySupportItemData* item) { return item && item->Id >= 1 && item->Current > 0; }
bool IsMax(const PartySupportItemData* item) { return item && item->Current >= item->Max; }

void Add(PartySupportItemData& item, int32_t count)
{
    // The sum is made in 64 bits so that it can't overflow before the cap applies: 8 plus 5 with a
    // Max of 10 gives 10.
    item.Current = int32_t(std::min<int64_t>(int64_t(item.Current) + count, item.Max));
}

void Sub(PartySupportItemData& item, int32_t count)
{
    item.Current = int32_t(std::max<int64_t>(int64_t(item.Current) - count, 0));
}

namespace
{

template <class F>
Ref<RankingPartyData> FindParty(const RankingPartysData* partys, F&& isWanted)
{
    if (partys)
        for (const auto& party : partys->RankingPartyDataList)
            if (party && isWanted(*party))
                return party;
    return nullptr;
}

} // namespace

Ref<RankingPartyData> GetEscapeRankingPartyDataList(const RankingPartysData* partys, int32_t type)
{
    return FindParty(partys, [type](const RankingPartyData& party) { return party.PartyTypeIndex == type; });
}
Ref<RankingPartyData> GetWallDefenseRankingPartyDataList(const RankingPartysData* partys)
{
    // No type is compared here, so the first entry that is present wins.
    return FindParty(partys, [](const RankingPartyData&) { return true; });
}
Ref<RankingPartyData> GetRescueRankingPartyDataList(const RankingPartysData* partys)
{
    return GetWallDefenseRankingPartyDataList(partys);
}

} // namespace Shared
