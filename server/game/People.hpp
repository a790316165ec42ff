#pragma once
#include "records/master/web.hpp"
#include "records/user/profile.hpp"
#include "records/user/ranking.hpp"
#include "server/game/GameServer.hpp"

namespace Server
{

// Whom a player can meet: the other players of this server, and the neighbours, who are there for everybody.
int32_t FriendCodeOf(int64_t userId);
Ref<ProfileDisplayData> GetProfileOf(const GameServer& game, int64_t userId); // none for nobody
Ref<ProfileDisplayData> FindByFriendCode(const GameServer& game, int32_t friendCode);
const ServerNeighbour* FindNeighbour(const GameServer& game, int64_t userId);
const Text& InLanguageOf(const GameServer& game, const ServerText* text); // that the request at hand asks for

// Another player's account is saved together with the player's own, once the command has succeeded. Neighbours have
// none.
void ChangeOther(Command& command, int64_t userId, const std::function<void(ServerAccount& other)>& change);

// What somebody did, as the portals of others tell it. Only the latest are kept.
Ref<SnsHistoryData> MakeVisit(int64_t userId, MstSnsPointFromEnum way, Time time);
void Remember(ServerAccount& account, const Ref<SnsHistoryData>& visit);

// What stories call the player; so do other players until they hear of another name.
void SetHeroName(ProfileData& profile, const Text& name);

// The player's coat that a picture shows; none without it, or with too few stars.
Ref<PlayerStyleData> FindCoatOf(const Command& command, int64_t imageId);
bool SetImage(Command& command, int64_t imageId);

} // namespace Server
