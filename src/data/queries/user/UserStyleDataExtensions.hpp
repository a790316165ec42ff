// What screens show of a style that the player has, and of its character.
#pragma once
#include "core/App.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "records/master/quest_names.hpp"

namespace App
{

int64_t CharaOf(int64_t styleId, const MasterdataAccessor& master = MasterdataAccessor::Instance()); // 0 for none
Ref<CharaData> GetCharaDataByStyleId(int64_t styleId, const QueryContext& context = {});
int64_t GetCharaID(const PlayerStyleData* style, const QueryContext& context = {});
int32_t GetCharaLevel(const PlayerStyleData* style, const QueryContext& context = {}); // 1 without a character
std::string GetCharaLevelText(const PlayerStyleData* style, const QueryContext& context = {}); // "Lv.15"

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
// Whether the character could tell one at the camp where this quest ends.
bool HasCampStory(const CharaData* chara, const MstQuestRecord* quest, const QueryContext& context = {});

} // namespace App
