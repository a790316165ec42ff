/*
 * Resolves a king sign and the three routes taken to a setting row, and from that to a target
 * style; a route number leads to a message instead. The routes are compared place by place, so the
 * same three in another order don't match the same row. GetRouteCharaAndKeyword takes each destiny
 * of the sign by itself and draws on the destiny, world layer and style queries.
 */
#include "data/queries/map/MstKingSignRecordExtensions.hpp"

#include "data/queries/map/MstDestinyRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "records/Lookups.hpp"
#include "records/master/destiny.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"

#include <algorithm>

namespace App
{

Ref<const MstKingSignRecord> GetRecordByDestinyId(const MasterTable<MstKingSignRecord>& table, int64_t destinyId)
{
    return FindBy(table, &MstKingSignRecord::ConfirmDestinyId, destinyId);
}

Ref<const MstKingSignRouteSettingRecord> GetKingSignRouteSetting(
    const MstKingSignRecord* sign, const KingSignRoutes& routes, const MasterdataAccessor& master)
{
    return master.Get<MstKingSignRouteSettingRecord>().Find(
        [&](const auto& row)
        {
            // The sign is tested inside the search, so a null sign matches no row and the result
            // is null.
            return sign && row.Id == sign->Id
                && KingSignRoutes{row.DestinyRoute1, row.DestinyRoute2, row.DestinyRoute3} == routes;
        });
}

Ref<const MstPlayerStyleRecord> GetKingSignTargetStyle(
    const MstKingSignRecord* sign, const KingSignRoutes& routes, const MasterdataAccessor& master)
{
    return GetPlayerStyleId(GetKingSignRouteSetting(sign, routes, master), master);
}

RouteCharasAndKeywords GetRouteCharaAndKeyword(
    const MstKingSignRecord* sign, const KingSignRoutes& routes, const MasterdataAccessor& master)
{
    RouteCharasAndKeywords result;
    if (!sign)
        return result;
    const std::array destinies = {sign->DestinyId1, sign->DestinyId2, sign->DestinyId3};
    for (size_t i = 0; i < destinies.size(); ++i)
    {
        // One destiny named more than once counts where it stands first, with its last route.
        if (std::find(destinies.begin(), destinies.begin() + i, destinies[i]) != destinies.begin() + i)
            continue;
        const auto last = std::find(destinies.rbegin(), destinies.rend(), destinies[i]);
        // Counted from the back, the distance to rend is the index plus one, hence the minus one.
        // With destinies 7, 9, 7 the first 7 finds its last place at index 2: the distance is 3
        // and routes[2] is taken. The 7 at index 2 is then skipped by the check above.
        const auto routeType = routes[size_t(destinies.rend() - last) - 1];

        const auto destiny = master.Get<MstDestinyRecord>().Get(destinies[i]);
        const auto route = GetRouteRecord(destiny, routeType, master);
        if (!route)
            continue;
        // The word is added before the layer and style are looked up, so it stays even when no
        // character is found. CharaIds can thus be shorter than Keywords, and the two must not be
        // paired by index.
        result.Keywords.push_back(route->DestinyChoiceWord);
        const auto layer = GetDestinyIdToWorldLayer(master.Get<MstWorldLayerRecord>(), destinies[i]);
        if (!layer)
            continue;
        const auto styles = GetDestinyStyleList(master.Get<MstPlayerStyleRecord>(), layer->Id);
        // Of several styles with this route type, the first in the list gives the character.
        const auto style = std::find_if(
            styles.begin(), styles.end(), [&](const auto& one) { return one->DestinyRouteType == routeType; });
        if (style != styles.end())
            result.CharaIds.push_back((*style)->CharaId);
    }
    return result;
}

Ref<const MstKingSignRouteSettingRecord> GetRecord(
    const MasterTable<MstKingSignRouteSettingRecord>& table, int64_t kingSignId, int64_t routeNo)
{
    return table.Find([&](const auto& row) { return row.Id == kingSignId && row.RouteNo == routeNo; });
}

Ref<const MstKingSignMessageParamRecord> GetMessageParamRecord(
    const MasterdataAccessor& master, int64_t kingSignId, int64_t routeNo)
{
    // The message is reached through the setting row, so an unknown sign or route number gives
    // null before any message is looked up.
    const auto setting = GetRecord(master.Get<MstKingSignRouteSettingRecord>(), kingSignId, routeNo);
    return setting ? master.Get<MstKingSignMessageParamRecord>().Get(setting->MessageId) : nullptr;
}

} // namespace App
