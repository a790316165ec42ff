// The king sign: how a story ends for good, by the routes taken in three destinies.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common_names.hpp"
#include "records/master/destiny_names.hpp"
#include "records/master/player_style_names.hpp"

#include <array>
#include <string>
#include <vector>

namespace App
{

using KingSignRoutes = std::array<MstDestinyRouteTypeFlags, 3>; // in the order of the sign's destinies

// The one that this destiny settles.
Ref<const MstKingSignRecord> GetRecordByDestinyId(const MasterTable<MstKingSignRecord>& table, int64_t destinyId);
Ref<const MstKingSignRouteSettingRecord> GetKingSignRouteSetting(
    const MstKingSignRecord* sign, const KingSignRoutes& routes, const MasterdataAccessor& master);
Ref<const MstPlayerStyleRecord> GetKingSignTargetStyle(
    const MstKingSignRecord* sign, const KingSignRoutes& routes, const MasterdataAccessor& master);

// Who stands for the routes, and the words that chose them; not each route has both.
struct RouteCharasAndKeywords
{
    std::vector<int64_t> CharaIds;
    std::vector<std::string> Keywords;
};
RouteCharasAndKeywords GetRouteCharaAndKeyword(
    const MstKingSignRecord* sign, const KingSignRoutes& routes, const MasterdataAccessor& master);

Ref<const MstKingSignRouteSettingRecord> GetRecord(
    const MasterTable<MstKingSignRouteSettingRecord>& table, int64_t kingSignId, int64_t routeNo);
Ref<const MstKingSignMessageParamRecord> GetMessageParamRecord(
    const MasterdataAccessor& master, int64_t kingSignId, int64_t routeNo);

} // namespace App
