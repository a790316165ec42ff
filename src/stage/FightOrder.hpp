#pragma once
#include "hub/battle/BattleBasicData.hpp"

#include <string>

namespace App
{

// A fight in a few words, for whoever wants to see one: "1000041 1000041 level=3 crew=5 first-strike".
//   numbers        foe sets, in the order in which they come
//   level, crew    levels of the foes, and of Tarry, Gorm and Isaura in place of the player's party
//   field          a row of MstBattleSetting
//   flasks, guest  how many; who else comes along (a coat)
//   time, turns    limits
//   alone          the guest fights without the others
//   ready          everybody has a second wind, strokes saved up, knots to draw, and reaches every foe
//   layer          the tide that it belongs to
//   ability        what everybody of the crew has besides
//   lesson         a tutorial's number, to explain it
//   first-strike, dash, from-behind, surrounded, waves, leader, continue, auto, careful
//   wall           an attack of all before the wall: the leader counts, and what it loses; time and turns are short
//   challenge      the other event's: a foe that grows from phase to phase, against the score of the last time
//   rescue         the guest is who was picked up; with proofs and with things found on the way
//   shot           a blow before the first turn: 1, 2 or 3 for how well it hits
struct FightOrder
{
    Ref<BattleBasicData> Setting;
    bool IsAuto = false;

    // An unknown word throws std::invalid_argument.
    static FightOrder Read(const std::string& words);
    static void FollowTheWall(BattleBasicData& setting); // as the word "wall" says
    static Ref<ClientPartyUnitData> MakeMember(MstPartyUnitPositionEnum position, int64_t styleId, int32_t level);
    static Ref<ClientPartyData> MakeCrew(int32_t level, int32_t flasks = 0, int64_t guestStyleId = 0,
        MstPartyUnitPositionEnum guestPosition = MstPartyUnitPositionEnum::Main4);
};

} // namespace App
