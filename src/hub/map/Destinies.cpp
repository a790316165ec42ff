/*
 * Answers questions about destinies, their two routes and the king signs that depend on them. Most
 * methods take a world layer, find its destiny in the master tables and then look up what the
 * player has chosen for it. King signs are worked out in two steps: the answer being given is put
 * among the stored ones to find the route setting, and the result is then laid over the signs the
 * player holds. None of this writes to the user data; choices and bookmarks go out as requests.
 */
#include "hub/map/Destinies.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/queries/map/MstDestinyRecordExtensions.hpp"
#include "data/queries/map/MstKingSignRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/map/CalcBookmark.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/HubHooks.hpp"
#include "records/master/destiny.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Routes are bits, so both answers together are the OR of the two.
constexpr int32_t BothRoutes = int32_t(MstDestinyRouteTypeFlags::A) | int32_t(MstDestinyRouteTypeFlags::B);

// The player's destiny data is kept by destiny and not by layer, so a layer id must be turned into
// a destiny id before a search.
int64_t DestinyOf(int64_t worldLayerId) { return GetDestinyId(Master().Get<MstWorldLayerRecord>(), worldLayerId); }

} // namespace

int64_t Destinies::GetSelectedRouteNpcStyleId(int64_t worldLayerId, MstDestinyRouteTypeFlags route)
{
    // The first style of that route wins if there are several.
    for (const auto& style : GetDestinyStyleList(Master().Get<MstPlayerStyleRecord>(), worldLayerId))
        if (style->DestinyRouteType == route)
            return style->Id;
    return 0;
}

int64_t Destinies::GetSelectedRouteDramaSceneId(int64_t questId, MstDestinyRouteTypeFlags route)
{
    const auto layer = GetWorldLayerRecord(Master().Get<MstQuestRecord>().Get(questId), Master());
    // A quest may have no layer, and its Id is read here, so it is tested first. From here on a
    // missing destiny is passed along as null.
    const auto destiny = layer ? GetDestinyRecord(Master(), layer->Id) : nullptr;
    return FieldOf(GetRouteRecord(destiny, route, Master()), &MstDestinyRouteRecord::EndingDramaSceneId);
}

MstDestinyRouteTypeFlags Destinies::GetTemporarySelectedRoute(int64_t worldLayerId) const
{
    return FieldOf(GetTemporaryDestinyData(&User(), DestinyOf(worldLayerId)), &TemporaryDestinyData::SelectRouteType);
}

List<int64_t> Destinies::GetWorldLayerKeyCharacterList(int64_t worldLayerId)
{
    auto charaIds = List<int64_t>::Empty();
    const auto destiny = GetDestinyRecord(Master(), worldLayerId);
    // Characters of route A come before those of route B. Nothing is filtered, so one that is on
    // both routes is listed twice.
    for (const auto route : {MstDestinyRouteTypeFlags::A, MstDestinyRouteTypeFlags::B})
        for (const auto& chara : GetDestinyCharaRecords(destiny, route, Master()))
            charaIds.push_back(chara->CharaId);
    return charaIds;
}

bool Destinies::CheckWorldLayerDestinyRouteComplete(int64_t worldLayerId, MstDestinyRouteTypeFlags selectedRoute) const
{
    const auto destiny = GetDestinyData(&User(), DestinyOf(worldLayerId));
    // The given answer is added to those already achieved: A achieved and B selected is complete,
    // A and A is not. Without destiny data it is false whatever was selected.
    return destiny && (int32_t(destiny->AchievedRouteType) | int32_t(selectedRoute)) == BothRoutes;
}

// ---- bookmarks

Ref<CalcBookmark::CalcResult> Destinies::CalcBookmarkCheck(int64_t worldLayerId) const
{
    // The setting is built from the user data and the server's time at each call, so the result
    // holds for this moment only.
    return CalcBookmark::CalcBookmarkCheck(
        Master(), worldLayerId, CalcBookmark::CreateSetting(User(), TimeUtil::ServerTime()));
}

int64_t Destinies::GetBookmarkNum(int64_t bookmarkId) const
{
    for (const auto& bookmark : User().Bookmarks)
        if (bookmark->WorldLayerId == bookmarkId)
            return bookmark->CurrentCnt;
    return 0;
}

AnswerTo<ProtocolUseBookmarkRequest> Destinies::SendUseBookmark(int64_t worldLayerId)
{
    ProtocolUseBookmarkRequest request;
    request.TargetWorldLayerId = worldLayerId;
    return Ask(std::move(request));
}

AnswerTo<ProtocolChangeDestinyRequest> Destinies::SendChangeDestiny(
    int64_t worldLayerId, MstDestinyRouteTypeFlags route)
{
    ProtocolChangeDestinyRequest request;
    request.WorldLayerId = worldLayerId;
    request.SelectRoute = route;
    return Ask(std::move(request));
}

// ---- king signs

std::pair<Ref<const MstKingSignRecord>, Ref<const MstKingSignRouteSettingRecord>> Destinies::
    GetKingSignRouteSettingRecord(int64_t worldLayerId, MstDestinyRouteTypeFlags selected) const
{
    const auto destiny = GetDestinyRecord(Master(), worldLayerId);
    const auto sign = destiny ? GetRecordByDestinyId(Master().Get<MstKingSignRecord>(), destiny->Id) : nullptr;
    // Both halves of the pair are null then, so callers can test the sign alone.
    if (!sign)
        return {};
    // The destiny of this layer takes the answer being given, and the other two take what the
    // player's data says. For a sign of destinies 4, 5 and 6 asked from the layer of 5, `selected`
    // is the second route, while 4 and 6 are looked up.
    const auto routeOf = [&](int64_t destinyId)
    {
        return destinyId == destiny->Id ? selected
                                        : FieldOf(GetDestinyData(&User(), destinyId), &DestinyData::SelectRouteType);
    };
    const KingSignRoutes routes{routeOf(sign->DestinyId1), routeOf(sign->DestinyId2), routeOf(sign->DestinyId3)};
    return {sign, GetKingSignRouteSetting(sign, routes, Master())};
}

List<Ref<KingSignData>> Destinies::CalcKingSignDatas(const KingSignCalcParam& param) const
{
    // Without a dungeon, an ending or a valid layer nothing is being settled, and the held signs
    // are returned as they are, not cloned as below.
    if ((!param.IsDungeon && !param.IsEnding) || !param.WorldLayerValid())
        return User().KingSigns;
    // A dungeon takes the route from the hook, an ending the temporary choice. If both flags are
    // set, the dungeon wins.
    const auto selected =
        param.IsDungeon ? HubHooks::GetDestinyRouteType() : GetTemporarySelectedRoute(param.WorldLayerId);
    const auto [sign, setting] = GetKingSignRouteSettingRecord(param.WorldLayerId, selected);
    auto signs = List<Ref<KingSignData>>::Empty();
    // A layer without a sign gives an empty list and not the held signs.
    if (!sign)
        return signs;
    const KingSignData settled{
        .KingSignId = sign->Id, .RouteNo = FieldOf(setting, &MstKingSignRouteSettingRecord::RouteNo)};
    // The settled sign takes the place of the held one with its id, and the others are cloned, so
    // changes to the result don't reach the player's records.
    for (const auto& held : User().KingSigns)
        signs.push_back(held->KingSignId == sign->Id ? MakeRef<KingSignData>(settled) : Clone(held));
    // A sign that the player doesn't hold yet is added at the end: with 1 and 2 held and 3
    // settled, the result is 1, 2, 3.
    if (std::ranges::none_of(signs, [&sign](const auto& held) { return held->KingSignId == sign->Id; }))
        signs.push_back(MakeRef<KingSignData>(settled));
    return signs;
}

} // namespace App
