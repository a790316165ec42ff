#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common.hpp"
#include "records/master/destiny_names.hpp"

namespace Shared
{

constexpr bool IsRouteComplete(MstDestinyRouteTypeFlags flags) // both routes
{
    constexpr int32_t Both = int32_t(MstDestinyRouteTypeFlags::A) | int32_t(MstDestinyRouteTypeFlags::B);
    return (int32_t(flags) & Both) == Both;
}

Ref<const MstDestinyEndingRecord> GetRecord(const MasterTable<MstDestinyEndingRecord>& table, int64_t destinyId,
    MstDestinyRouteTypeFlags routeType, MstDestinyEndingTypeEnum endingType);

// The key characters of all routes; absent for no destiny. One that two routes name stands there twice.
List<Ref<const MstDestinyCharaRecord>> GetKeyCharaRecord(
    const MstDestinyRecord* destiny, const MasterdataAccessor& master);

} // namespace Shared
