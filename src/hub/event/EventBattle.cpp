/*
 * Turns an event's setting into a battle ready to fight. Party, place and enemies are checked
 * before anything is built; the result of victory is worked out last, from the party that the
 * battle already holds.
 */
#include "hub/event/EventBattle.hpp"

#include "hub/battle/QuestBattles.hpp"
#include "hub/HubHooks.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/battle.hpp"

namespace App
{

Ref<BattleBasicData> CreateEventBattle(const EventBattleSetting& setting)
{
    const auto place = Master().Get<Shared::MstBattleSettingRecord>().Get(setting.BattleSettingId);
    const auto enemies = QuestBattles::CreateQuestBattleEnemySet(setting.EnemySetId);
    if (!setting.PartyData || !place || enemies->BattleEnemyDataList.empty())
        return nullptr;
    const auto battle = MakeRef<BattleBasicData>();
    battle->PlayerName = Hub<Belongings>()->GetHeroName();
    battle->MstBattleSettingRecord = place;
    battle->PartyData = setting.PartyData;
    // Party data is shared with the setting through the reference, so the caller's party changes
    // too. It comes before the result is calculated, which reads the same party.
    battle->PartyData->TakeDefaultWeapons();
    battle->MightSetting = setting.QuestInfo.CreateMightSetting();
    battle->EnemySetDatas = {EnemySetData::Create(enemies->EnemySetId, enemies->BattleEnemyDataList)};
    battle->EnemySetDatas.front().SetLv(setting.Lv);
    battle->InvalidLevelCorrect = true;
    if (const auto sns = HubHooks::CreateSnsQuestData(setting.QuestInfo))
        battle->SnsQuestData = *sns;
    battle->EventType = setting.QuestInfo.EventType;
    // RewardEventType goes in here and not the quest's EventType set above; the two may differ,
    // and an unset one is Normal.
    battle->ClientPartyBattleResult = QuestBattles::CalcBattleResult({.PartyData = battle->PartyData,
        .EnemyDatas = {enemies},
        .FixedGold = setting.FixedGold,
        .FixedExp = setting.FixedExp,
        .EventType = setting.RewardEventType});
    return battle;
}

} // namespace App
