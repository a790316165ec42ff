/*
 * Opens towns, maps and places for the player, and brings the crew into line with what has been
 * reached and answered. Opening a map also enters its town and adds the places that come with it;
 * what is there already is left alone, so these steps can be repeated. The later functions work
 * out level limit, signs and crew status anew from the user data and write only what differs.
 */
#include "server/game/Maps.hpp"

#include "data/rules/chara/WordLevels.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/map/CalcMapOpen.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/rules/map/StoryMaps.hpp"
#include "data/rules/player/NewCast.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/destiny.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "records/user/profile.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"

namespace Server
{

// Doesn't look whether the place is open already; both callers in here ask GetMapPlaceData first.
void OpenPlace(Command& command, int64_t mapId, MstQuestDifficultyEnum difficulty, int64_t placeId)
{
    command.Change(&UserData::MapPlaces,
        MakeRef<MapPlaceData>(MapPlaceData{.MapId = mapId, .Difficulty = difficulty, .PlaceId = placeId}));
}

void EnterTown(Command& command, int64_t worldLayerId)
{
    if (!GetWorldLayerData(&command.User(), worldLayerId))
        command.Change(&UserData::WorldLayers, MakeRef<WorldLayerData>(WorldLayerData{.WorldLayerId = worldLayerId}));
}

void OpenMap(Command& command, const MstMapRecord& map)
{
    const MstQuestDifficultyEnum difficulty = map.QuestDifficultyType;
    EnterTown(command, map.WorldLayerId);
    if (!GetMapData(&command.User(), map.Id, difficulty))
        command.Change(&UserData::Maps, MakeRef<MapData>(MapData{.MapId = map.Id, .Difficulty = difficulty}));
    // This runs for a map that was open before, too, so places whose conditions have been met
    // since then are added.
    for (const MstMapPlaceRecord& place : command.Master().Get<MstMapPlaceRecord>())
        if (place.MapId == map.Id && CalcMapOpen::OpensWithMap(place, command.Master(), command.User(), command.Now())
            && !GetMapPlaceData(&command.User(), map.Id, place.Id, difficulty))
            OpenPlace(command, map.Id, difficulty, place.Id);
}

void OpenMaps(Command& command)
{
    for (const auto& map : CalcMapOpen::CalcMapOpenExec(command.Master(), command.User(), command.Now()))
        OpenMap(command, *map);
}

void OpenNewStops(Command& command)
{
    const MasterdataAccessor& master = command.Master();
    // Taken before the loops, since OpenPlace adds to MapPlaces while they run.
    const List<Ref<MapPlaceData>> reached = command.User().MapPlaces;
    for (const MstMapPlaceRecord& stop : master.Get<MstMapPlaceRecord>())
    {
        if (stop.PlaceType != MstMapPlaceTypeEnum::Middle)
            continue;
        // A stop opens once a place that its route leads to has been reached, and only on that
        // place's difficulty. The test asks the user data afresh each time, so two ways to reached
        // places don't open the same stop twice.
        for (const MstMapRouteRecord& way : master.Get<MstMapRouteRecord>().Each(stop.RouteId))
            for (const auto& next : reached)
                if (next->PlaceId == way.ToPlaceId
                    && !GetMapPlaceData(&command.User(), stop.MapId, stop.Id, next->Difficulty))
                    OpenPlace(command, stop.MapId, next->Difficulty, stop.Id);
    }
}

void LetPeopleGrow(Command& command)
{
    const MasterdataAccessor& master = command.Master();
    const int32_t words = int32_t(command.User().Keywords.size());
    // The limit is built from the ground up on each call, so calling again adds nothing twice.
    // With a base of 50, 4 levels for keywords and two cleared maps worth 1 each, it comes to 56.
    int32_t level =
        command.Game.NewPlayer().CharaMaxLv + AddMaxLevel(master.Get<MstKeywordCharaLvRecord>(), words, words);
    for (const auto& town : command.User().Maps)
        if (town->Clear)
            level += FieldOf(GetRecord(master.Get<MstMapRecord>(), town.get()), &MstMapRecord::AddCharaLevelmax);
    // The limit only rises: a lower result leaves the profile as it is.
    if (level > command.User().Profile->CharaMaxLv)
        command.ChangeProfile().CharaMaxLv = level;
}

void SettleCrew(Command& command)
{
    using enum MstDestinyRouteTypeFlags;
    const MasterdataAccessor& master = command.Master();
    for (const MstPlayerStyleRecord& style : master.Get<MstPlayerStyleRecord>())
    {
        const auto held = GetCharaData(&command.User(), style.CharaId);
        // Styles of people the player doesn't have, and those tied to no route, get no layer and
        // are skipped below.
        const auto layer = held && style.DestinyRouteType != Invalid
            ? master.Get<MstWorldLayerRecord>().Get(style.AddNpcWorldLayer)
            : nullptr;
        if (!layer)
            continue;
        // Nobody can answer again in the first town, and nobody is away for good; a guest comes whatever the answer.
        const auto answer = IsTutorial(layer) || !HasJoined(command.User(), master, style.CharaId)
            ? Invalid
            : FieldOf(GetDestinyData(&command.User(), layer->DestinyId), &DestinyData::SelectRouteType);
        // Someone tied to one route is suspended when the answer was another, and comes back to
        // Normal when it matches or no longer counts.
        const auto status = answer == Invalid || answer == style.DestinyRouteType ? CharaData::CharaStatus::Normal
                                                                                  : CharaData::CharaStatus::Suspend;
        // Without this, each call would report a change for everybody, even if nothing had moved.
        if (held->CurCharaStatus == status)
            continue;
        const auto chara = MakeRef<CharaData>(*held);
        chara->CurCharaStatus = status;
        command.Change(&UserData::Charas, chara);
    }
}

void FollowAnswers(Command& command)
{
    const MasterdataAccessor& master = command.Master();
    const auto answerOf = [&command](int64_t destinyId)
    { return FieldOf(GetDestinyData(&command.User(), destinyId), &DestinyData::SelectRouteType); };
    for (const MstKingSignRecord& sign : master.Get<MstKingSignRecord>())
    {
        // All three answers must fit the row; two out of three give no outcome.
        const auto outcome = master.Get<MstKingSignRouteSettingRecord>().Find(
            [&](const MstKingSignRouteSettingRecord& row)
            {
                return row.Id == sign.Id && row.DestinyRoute1 == answerOf(sign.DestinyId1)
                    && row.DestinyRoute2 == answerOf(sign.DestinyId2) && row.DestinyRoute3 == answerOf(sign.DestinyId3);
            });
        const auto held =
            FindFirst(command.User().KingSigns, [&sign](const KingSignData& one) { return one.KingSignId == sign.Id; });
        // Where no row fits, a sign that is already held keeps its RouteNo. One that has the right
        // number is not written again.
        if (outcome && outcome->RouteNo != FieldOf(held, &KingSignData::RouteNo))
            command.Change(&UserData::KingSigns,
                MakeRef<KingSignData>(KingSignData{.KingSignId = sign.Id, .RouteNo = outcome->RouteNo}));
    }
    SettleCrew(command);
}

} // namespace Server
