// What screens show of a style that the player has, and of its character.
#pragma once
#include "data/queries/QueryContext.hpp"
#include "records/Forward.hpp"

namespace App
{

Ref<const MstPlayerStyleRecord> GetStyleRecord(
    const PlayerStyleData* style, const MasterdataAccessor& master = MasterdataAccessor::Instance());
Ref<CharaData> GetCharaDataByStyleId(int64_t styleId, const QueryContext& context = {});
int64_t GetCharaID(const PlayerStyleData* style, const QueryContext& context = {});
int32_t GetCharaLevel(const PlayerStyleData* style, const QueryContext& context = {}); // 1 without a character
std::string GetCharaLevelText(const PlayerStyleData* style, const QueryContext& context = {}); // "Lv.15"

// ---- stars of fate: they bring a style to the player, and then raise its rarity

int64_t GetCurrentStarOfFate(int64_t styleId, const QueryContext& context = {}); // what the player has
int64_t GetNeedJoinOrderStarOfFate(int64_t styleId, const QueryContext& context = {}); // 0 when it can't be ordered now
bool CanJoinOrder(const PlayerStyleData* style, const QueryContext& context = {});
int64_t GetUseStarOfFateStepRarityId(const PlayerStyleData* style, const MasterdataAccessor& master); // paid for so far
int64_t GetNeedStarOfFate(const PlayerStyleData* style, const MasterdataAccessor& master, int64_t targetRarity);
bool IsPayMaxStarOfFate(const PlayerStyleData* style, const MasterdataAccessor& master);
bool CanUnlockRarityBreakQuest(const PlayerStyleData* style, const QueryContext& context = {});

struct StarOfFateStep
{
    int64_t NeedCount = 0;
    int64_t TargetRarityId = 0; // 0 when all is paid
};
StarOfFateStep GetCurrentNeedStarOfFate(const PlayerStyleData* style, const QueryContext& context = {});

// ---- parties: the style itself, or any style of its character

using Parties = PlayerView::Parties;
Ref<PartyData> GetCurrentPartyData(const QueryContext& context = {});
bool IsInCurrentParty(const PlayerStyleData* style, const PartyData* party = GetCurrentPartyData());
bool IsInParty(const PlayerStyleData* style, const Parties& partys = QueryContext::CurrentPlayer->Partys());
bool IsInWallDefenseParty(
    const PlayerStyleData* style, const Parties& partys = QueryContext::CurrentPlayer->WallDefensePartys());
bool IsInSeasonChallengeParty(
    const PlayerStyleData* style, const Parties& partys = QueryContext::CurrentPlayer->SeasonChallengePartys());
bool IsInRescueParty(const PlayerStyleData* style, const QueryContext& context = {}); // of the challenge under way

bool IsSameCharaInCurrentParty(const PlayerStyleData* style, const PartyData* party = GetCurrentPartyData(),
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
bool IsSameCharaInParty(const PlayerStyleData* style, const Parties& partys = QueryContext::CurrentPlayer->Partys(),
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
bool IsSameCharaInWallDefenseParty(const PlayerStyleData* style,
    const Parties& wdPartys = QueryContext::CurrentPlayer->WallDefensePartys(),
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
int32_t GetSameCharaInWallDefenseParty(const PlayerStyleData* style,
    const Parties& partys = QueryContext::CurrentPlayer->WallDefensePartys(),
    const MasterdataAccessor& master = MasterdataAccessor::Instance()); // the party's number; 0 for none

// Whether the player holds a bond story of the character, of a chapter or of any for 0, that is still unread.
bool RemainUnreadDrama(
    const CharaData* chara, MstQuestDifficultyEnum difficulty, int64_t chapterId, const QueryContext& context = {});

} // namespace App
