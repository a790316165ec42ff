/*
 * Follows master data from a destiny to its routes and from a route to the characters set on it.
 * The route queries look rows up by the destiny's RouteId, and the character queries build on them
 * by following each route's DestinyCharaId. A null destiny or route gives an empty list or null,
 * so these calls can be chained without checks in between.
 */
#include "data/queries/map/MstDestinyRecordExtensions.hpp"

#include "data/queries/audio/MstMovieFileRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "records/master/common.hpp"
#include "records/master/destiny.hpp"

namespace App
{

List<Ref<const MstDestinyRouteRecord>> GetRouteRecords(
    const MstDestinyRecord* destiny, const MasterdataAccessor& master)
{
    return destiny ? master.Get<MstDestinyRouteRecord>().GetSet(destiny->RouteId)
                   : List<Ref<const MstDestinyRouteRecord>>::Empty();
}

Ref<const MstDestinyRouteRecord> GetRouteRecord(
    const MstDestinyRecord* destiny, MstDestinyRouteTypeFlags routeType, const MasterdataAccessor& master)
{
    return destiny ? GetRecord(master.Get<MstDestinyRouteRecord>(), destiny->RouteId, routeType) : nullptr;
}

// Rows of one route set share their Id, so the route type is needed as well to pick a single row.
Ref<const MstDestinyRouteRecord> GetRecord(
    const MasterTable<MstDestinyRouteRecord>& table, int64_t routeId, MstDestinyRouteTypeFlags routeType)
{
    return table.Find([&](const auto& route) { return route.Id == routeId && route.RouteType == routeType; });
}

std::map<MstDestinyRouteTypeFlags, int64_t> GetRouteSaveDramaFlagIds(
    const MasterTable<MstDestinyRouteRecord>& table, int64_t routeId)
{
    std::map<MstDestinyRouteTypeFlags, int64_t> ids;
    // If a route type occurs twice in the set, the later row's flag overwrites the earlier one.
    for (const auto& route : table.Each(routeId))
        ids[route.RouteType] = route.RouteSaveDramaFlagId;
    return ids;
}

List<Ref<const MstDestinyCharaRecord>> GetDestinyCharas(
    const MstDestinyRouteRecord* route, const MasterdataAccessor& master)
{
    return route ? master.Get<MstDestinyCharaRecord>().GetSet(route->DestinyCharaId)
                 : List<Ref<const MstDestinyCharaRecord>>::Empty();
}

List<Ref<const MstDestinyCharaRecord>> GetDestinyCharaRecords(
    const MstDestinyRecord* destiny, MstDestinyRouteTypeFlags routeType, const MasterdataAccessor& master)
{
    const auto route = GetRouteRecord(destiny, routeType, master);
    return route ? GetDestinyCharas(route, master) : List<Ref<const MstDestinyCharaRecord>>();
}

List<Ref<const MstDestinyCharaRecord>> GetDestinyCharaRecords(
    const MstDestinyRecord* destiny, const MasterdataAccessor& master)
{
    auto charas = List<Ref<const MstDestinyCharaRecord>>::Empty();
    // Characters are gathered route by route and repeats aren't removed: one set that two routes
    // share is listed twice.
    for (const auto& route : GetRouteRecords(destiny, master))
        for (auto& chara : GetDestinyCharas(route, master))
            charas.push_back(std::move(chara));
    return charas;
}

Ref<const MstDestinyCharaRecord> GetDestinyCharaRecordByCharaId(
    const MasterTable<MstDestinyCharaRecord>& table, int64_t charaId)
{
    return FindBy(table, &MstDestinyCharaRecord::CharaId, charaId);
}

std::string GetSnsPath(const MstDestinyEndingRecord* ending)
{
    return AddExt(FieldOf(ending, &MstDestinyEndingRecord::SnsMoviePath), ".mp4");
}

} // namespace App
