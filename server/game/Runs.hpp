#pragma once
#include "records/master/common.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/user/dungeon_run.hpp"
#include "records/user/party_names.hpp"
#include "records/user/progress.hpp"
#include "records/user/rescue_names.hpp"
#include "records/user/rules.hpp"
#include "server/game/Items.hpp"

#include <set>

namespace Server
{

// Runs through dungeons, of quests and of events. Everything that one may pay is drawn when it begins.

constexpr int32_t AllStars = 3; // of a dungeon
constexpr size_t MostStatuses = 64; // of a crew, as clients tell them; more than any has members

// What a dungeon has still to give in one run.
struct RunLimit
{
    int64_t Gold = 0, SpiritExp = 0;
};

// Where somebody fights, and who.
struct Battleground
{
    int32_t PartyNo = 0;
    int64_t QuestId = 0, DungeonId = 0;
    MstEventTypeEnum EventType = MstEventTypeEnum::Normal;
    int64_t EventId = 0;
    int64_t WorldLayerId = 0;
    std::map<int64_t, int32_t> CharaLvs; // that count for more experience; without them those of now
    Ref<RescueChallengeInfo> Challenge; // whose crew it is, whatever has become of its party since
    int64_t GuestStyleId = 0; // who fights along
    std::set<int64_t> GuestStyleIds; // who can do so in this run; the client tells in which fights they did
    Ref<RunLimit> Limit; // none outside of dungeons
};
List<Ref<PartyCharaData>> GetCrew(const Command& command, const Battleground& where);
// Those of the crew who have an answer to the town's Question find better weapons there.
Ref<DungeonLotteryData> DrawRun(Command& command, const MstDungeonRecord& dungeon, const Battleground& where);
// Draws it and keeps what it may pay with the player's new ServerRun.
Ref<DungeonExploringData> BeginRun(Command& command, const MstDungeonRecord& dungeon, const Battleground& where);
// The client tells where it was, whom it met and what it opened, the run that was drawn says what that brings. Each run
// pays once: false for any other.
bool PayRun(Command& command, const ElementDungeonResult& result, Battleground where, Gifts& gifts);
// What the crew has picked up, as far as it lies about there.
List<Ref<ItemModel>> GetPicked(const Command& command, const DungeonExploringData& told);
void TakeContinues(Command& command, const DungeonExploringData* told); // also of a lost one
// With everybody's level of now, which counts for all that follows, and all that the dungeon gives in one run.
Battleground SetOut(const Command& command, Battleground where);
// What was learned: by everybody alike, by some people more, and by each spirit.
struct Lessons
{
    int64_t Exp = 0, SpiritExp = 0;
    std::map<int64_t, int64_t> BonusExps; // of each character
};
// A fight that was won: what the enemies leave behind, and experience for the party and its spirits.
Lessons PayFight(Command& command, const Battleground& where, const EnemyData& enemies, Gifts& gifts);
Lessons PayExp(Command& command, const Battleground& where, int64_t exp);
// One that always stands at its place can be opened once, whatever the run.
void OpenChest(Command& command, const Battleground& where, const TreasureData& chest, Gifts& gifts);
// What is found there; things that only count within the dungeon are left behind.
void GiveFound(Command& command, const ItemModel* item, Gifts& gifts);

// The one who ended most fights grows closer to the others. `gains` is what the answer tells.
void RaiseBattleBond(
    Command& command, const List<int64_t>& charaIds, int64_t questId, int64_t worldLayerId, CalcBond::Result& gains);

} // namespace Server
