#pragma once
#include "data/rules/chara/CalcCharaLv.hpp"
#include "hub/battle/BattleConstants.hpp"
#include "hub/HubBase.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "hub/quest/QuestResultData.hpp"

#include <optional>

namespace App
{

struct DramaResult;

// The reports of a quest's parts, all but dungeons, and what the result screens compare.
class QuestResults : public virtual HubBase
{
public:
    using Items = List<Ref<ItemModel>>;

    Reply<Items> SendQuestDramaResult(Ref<DramaResult> dramaResult, int64_t questId, int64_t questElementSubId);
    Reply<Items> SendQuestBattleResult(int64_t questId, int64_t questElementSubId, List<int64_t> bondUpCharaIds,
        BattleConstants::BattleResultEnum battleResult);
    // A treasure can only be taken while the quest can be played.
    Reply<std::pair<QuestEntry::CheckResult, Items>> SendQuestRewardResult(int64_t questId, int64_t questElementSubId);
    AnswerTo<ProtocolQuestResultRequest> SendQuestLayerEndingResult(int64_t questId, int64_t questElementSubId,
        Ref<DramaResult> dramaResult, MstDestinyRouteTypeFlags authenticRoute);

    // ---- for the result screens

    QuestResultDiffData CreateQuestResultDiffData(int64_t dungeonId) const; // the player as of now
    // Of a quest that was skipped.
    static Ref<QuestResultData> CreateQuestResultData(int64_t dungeonId, int64_t gainUserExp, const Items& itemModels,
        const QuestResultDiffData& before, const QuestResultDiffData& after);

    struct PlayerRankResult
    {
        std::optional<CalcCharaLv::LvData> BeforeLvData, AfterLvData;

        bool IsValid() const { return BeforeLvData && AfterLvData; }
        bool IsLvUp() const { return IsValid() && BeforeLvData->Lv < AfterLvData->Lv; }
        bool IsLvMax() const { return IsValid() && AfterLvData->IsLvMax(); }
    };
    static PlayerRankResult CreatePlayerRankResult(const QuestElementResultDungeonData* dungeon);

private:
    AnswerTo<ProtocolQuestResultRequest> SendResult(ProtocolQuestResultRequest request);
};

} // namespace App
