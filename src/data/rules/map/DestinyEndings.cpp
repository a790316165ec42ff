/*
 * Looks up the endings of a destiny and the key characters along its routes, straight from the
 * master tables.
 */
#include "data/rules/map/DestinyEndings.hpp"

#include "records/master/destiny.hpp"

namespace Shared
{

Ref<const MstDestinyEndingRecord> GetRecord(const MasterTable<MstDestinyEndingRecord>& table, int64_t destinyId,
    MstDestinyRouteTypeFlags routeType, MstDestinyEndingTypeEnum endingType)
{
    // The route flags must be equal, not just overlap: asking for A doesn't find a row that holds
    // both A and B.
    return table.Find([&](const auto& row)
        { return row.Id == destinyId && row.RouteType == routeType && row.EndingType == endingType; });
}

List<Ref<const MstDestinyCharaRecord>> GetKeyCharaRecord(
    const MstDestinyRecord* destiny, const MasterdataAccessor& master)
{
    if (!destiny)
        return {};
    // Starts as an empty list, so a destiny whose routes name no characters differs from the
    // absent list for no destiny.
    auto charas = List<Ref<const MstDestinyCharaRecord>>::Empty();
    for (const MstDestinyRouteRecord& route : master.Get<MstDestinyRouteRecord>().Each(destiny->RouteId))
        if (route.DestinyCharaId > 0)
            for (const auto& chara : master.Get<MstDestinyCharaRecord>().GetSet(route.DestinyCharaId))
                charas.push_back(chara);
    return charas;
}

} // namespace Shared
