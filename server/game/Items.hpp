#pragma once
#include "records/user/gear_names.hpp"
#include "records/user/item_model_names.hpp"
#include "records/user/party_names.hpp"
#include "server/game/GameServer.hpp"
#include "server/game/Words.hpp"

namespace Server
{

// Everything that the player gains or spends goes through these two. A command that is refused afterwards has changed
// nothing.

// What result screens show: the items one by one, with the new pieces' indices, and which are the first of their kind.
// Gear beyond the stock is among them: it waits in the present box.
struct Gifts : List<Ref<ItemModel>>
{
    Gifts() : Known(Empty()) {}
};
// An item of any kind. False for what the design data don't know or nobody can own.
bool Give(Command& command, const ItemModel& item, Gifts* gifts = nullptr);
bool Give(Command& command, const List<Ref<ItemModel>>& items, Gifts* gifts = nullptr);
ItemModel MakeGold(int64_t count, EnumTagType tag = {});
ItemModel MakeQuestTicket(int64_t questId); // which some quests cost
// A row of the design data's rewards. Points for an event need its id.
bool GiveReward(Command& command, int64_t rewardId, Gifts& gifts, EnumTagType tag = {}, int64_t eventId = 0);
// What a drawn item brings: for a coat that the player has already it is that reward.
Ref<ItemModel> WorthOf(const Command& command, const Ref<ItemModel>& drawn, int64_t duplicateReward);

constexpr int32_t HomePlaces = 4; // so many people wait at home

// Goods by their count, gear by its index, stamina by its kind. False when the player lacks it, or has locked it.
bool Take(Command& command, const ItemModel& item);
bool Take(Command& command, const List<Ref<ItemModel>>& items);
bool TakeGems(Command& command, int64_t count); // the free ones first
bool Pay(Command& command, const ItemModel& price); // one in free gems takes any

// Whoever is half-way down the Bellrope Shaft keeps that piece of gear as it is until they come up.
bool IsDownTheShaft(const Command& command, int64_t PartyCharaData::* slot, int64_t uniqueIdx);
bool HasRoomFor(const Command& command, MstItemTypeEnum itemType); // for one more piece
bool IsWaiting(const Command& command, const PresentInfo& present); // in the box, and not for too long
Time GetLeaveTime(const PresentInfo& present); // when it was taken out, or is lost
int64_t CountPresents(const Command& command); // that wait in the present box
constexpr Words NoRoom{"There was no room for it.", "持ちきれなかった物です"}; // why gear lies there
constexpr Words ChoreOfOtherDay{"For a chore of another day", "前の日の用事のお礼です"};
constexpr Words FirstTimeWon{"For a fight that was won for the first time", "初めて勝った戦いのお礼です"};
constexpr Words NewAshore{"For whoever is new here", "来たばかりの人へ"};
void PutIntoPresentBox(Command& command, const ItemModel& item, const Text& message);
// A reward that waits there for the player; none when there is no such reward. Points count at once, and what an event
// pays with needs its id.
Ref<ItemModel> SendReward(Command& command, int64_t rewardId, const Text& message, int64_t eventId = 0);

Ref<WeaponData> MakeWeapon(const MasterdataAccessor& master, int64_t weaponId); // as it is found; none if unknown
Ref<WeaponData> MakeWeapon(const MasterdataAccessor& master, const ItemModel& drawn); // a dungeon draws its grade, too
int64_t UniqueIdxOf(const ItemModel& piece); // the index by which a request names a piece of gear

} // namespace Server
