// Stars of fate: they bring a style to the player, and then raise its rarity.
#pragma once
#include "data/rules/QueryContext.hpp"
#include "records/master/player_style_names.hpp"
#include "records/user/chara_names.hpp"

namespace Shared
{

Ref<const MstPlayerStyleRecord> GetStyleRecord(
    const PlayerStyleData* style, const MasterdataAccessor& master = MasterdataAccessor::Instance());
int64_t GetStyleRarityId(int64_t styleId, const QueryContext& context = {}); // the player's, or the one it starts with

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

} // namespace Shared
