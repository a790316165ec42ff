/*
 * Collects what a shared picture says about the running fight, from BattleManager's setting and
 * the world's leading enemy.
 */
#include "battle/report/ShareBattle.hpp"

#include "battle/flow/BattleManager.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/status/EnemyEntityStatus.hpp"

namespace App
{

SnsContents::Data TellBattle(MstSnsMessageEnum messageType)
{
    const auto setting = BattleManager::Instance()->Setting();
    const auto* world = BattleWorld::Current();
    // Without a world or a leading enemy, its id and level are given as 0.
    const auto* foe = world ? world->LeaderEnemy() : nullptr;
    auto charaIds = List<int64_t>::Empty();
    // The Extra unit is named only when that place is the player's own.
    if (setting->PartyData)
        for (const auto& unit : setting->PartyData->ValidUnits())
            if (unit->Position != MstPartyUnitPositionEnum::Extra || setting->UseExtraToMyCharacter)
                charaIds.push_back(unit->Chara->CharaId);
    return SnsContents::GetBattle(
        messageType, setting->SnsQuestData, foe ? foe->GetEnemyId() : 0, foe ? foe->Level() : 0, charaIds);
}

} // namespace App
