#include "dungeon/run/RunBattles.hpp"

namespace App
{

void RunBattles::EncountPlayer(EncountInfo) {} // to come
std::vector<int32_t> RunBattles::GetLinkedEnemySymbols(int32_t, bool) { return {}; } // to come
Routine RunBattles::UpdateKnockBack(Ref<EventRT_Battle>) { return {}; } // to come
Ref<BattleBasicData> RunBattles::CreateBattleBasicData(const EventRT_Battle&) { return {}; } // to come
Routine RunBattles::UpdateBattleStartWait(Ref<EventRT_Battle>, bool) { return {}; } // to come
Routine RunBattles::UpdateBattleEndWait() { return {}; } // to come
void RunBattles::SetEventBattleResult(const DungeonBattleInfo&, DungeonBattleResultType, bool) {} // to come
bool RunBattles::ValidContinue() const { return {}; } // to come
void RunBattles::UpdateContinueInfo() {} // to come
int64_t RunBattles::GetRemainBattleNum() const { return {}; } // to come
void RunBattles::SetBlackAlternativeDestroyNum(const std::vector<int32_t>&, const DungeonEnemyInfo&) {} // to come
void RunBattles::SetRareEnemyDestroyNum(const std::vector<int32_t>&) {} // to come

} // namespace App
