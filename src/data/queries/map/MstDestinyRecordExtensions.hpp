// The Question of a layer: its routes, and who stands for each.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/destiny_names.hpp"

#include <map>

namespace App
{

List<Ref<const MstDestinyRouteRecord>> GetRouteRecords(
    const MstDestinyRecord* destiny, const MasterdataAccessor& master);
Ref<const MstDestinyRouteRecord> GetRouteRecord(
    const MstDestinyRecord* destiny, MstDestinyRouteTypeFlags routeType, const MasterdataAccessor& master);
Ref<const MstDestinyRouteRecord> GetRecord(
    const MasterTable<MstDestinyRouteRecord>& table, int64_t routeId, MstDestinyRouteTypeFlags routeType);
std::map<MstDestinyRouteTypeFlags, int64_t> GetRouteSaveDramaFlagIds(
    const MasterTable<MstDestinyRouteRecord>& table, int64_t routeId);

List<Ref<const MstDestinyCharaRecord>> GetDestinyCharas(
    const MstDestinyRouteRecord* route, const MasterdataAccessor& master);
// Of one route, absent when there is no such route; or of all.
List<Ref<const MstDestinyCharaRecord>> GetDestinyCharaRecords(
    const MstDestinyRecord* destiny, MstDestinyRouteTypeFlags routeType, const MasterdataAccessor& master);
List<Ref<const MstDestinyCharaRecord>> GetDestinyCharaRecords(
    const MstDestinyRecord* destiny, const MasterdataAccessor& master);
Ref<const MstDestinyCharaRecord> GetDestinyCharaRecordByCharaId(
    const MasterTable<MstDestinyCharaRecord>& table, int64_t charaId);

std::string GetSnsPath(const MstDestinyEndingRecord* ending); // the film to share

} // namespace App
