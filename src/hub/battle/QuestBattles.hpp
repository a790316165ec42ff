#pragma once
#include "hub/battle/BattleBasicData.hpp"
#include "hub/HubBase.hpp"
#include "hub/party/ClientPartyBattleResult.hpp"
#include "records/master/quest_names.hpp"

namespace App
{

// What a quest's battle needs to know, and what victory will bring.
class QuestBattles : public virtual HubBase
{
public:
    struct CalcBattleResultSetting
    {
        Ref<ClientPartyData> PartyData;
        List<Ref<EnemyData>> EnemyDatas; // with what the server has drawn for them
        int64_t FixedGold = 0, FixedExp = 0; // from 1 on in place of what the enemies bring
        int64_t FixedSpiritExp = 0; // from 1 on in place of what one fight teaches
        MstEventTypeEnum EventType = MstEventTypeEnum::Normal;
        int64_t QuestId = 0, EventId = 0, DungeonId = 0; // tell which level the battle is meant for
        std::map<int64_t, int32_t> ForceCharaLvTable; // by character: as if it had that level
        std::map<int64_t, int64_t> FixedCharaBonusExpTable;

        void TakeLessons(const List<Ref<ItemModel>>& items); // of fights that were skipped
    };
    static Ref<ClientPartyBattleResult> CalcBattleResult(const CalcBattleResultSetting& setting);

    Ref<BattleBasicData> CreateQuestBattleBasicData(int64_t worldLayerId, int64_t questBattleId,
        const Ref<const MstQuestRecord>& quest, const Ref<const MstQuestElementRecord>& questElement);
    // Enemies that bring nothing by themselves.
    static Ref<EnemyData> CreateQuestBattleEnemySet(int64_t enemySetId);
};

} // namespace App
