#pragma once
#include "hub/HubBase.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/dungeon_run.hpp"

namespace App
{

struct ClientPartyData;

// The report of a run that is over.
class DungeonResults : public virtual HubBase
{
public:
    static constexpr int32_t ResCodeNoAnswer = -2;

    // Reports the run and forgets it. Unless it was won and the server agrees, nothing that it has changed here stays.
    // Hands back what the result screens show, none without a run, and the result's code.
    Routine SendDungeonResult(DungeonExploringResultType resultType, int64_t questElementSubId, int32_t exitDestNo,
        Ref<ClientPartyData> partyData, int32_t starMission, Callback<void(Ref<DungeonResultData>, int32_t)> callback);

    Ref<DungeonData> GetResultDungeonData(); // the player's record, as the run leaves it
    static List<Ref<ItemModel>> ExtractTreasures(const List<Ref<ItemModel>>& items);
    // Stories for the camp that the first clear of a quest has opened, where nobody may rest before.
    List<int64_t> ExtractUnlockDramas(
        int64_t entryQuestId, const CampData* campData, const List<Ref<DramaSceneData>>& before) const;
    void SetLayerEndingStyleByPartyOrder(int64_t worldLayerId, int32_t entryPartyNo) const; // who stands in its picture
    static int64_t GetHoldStoryTourEventId(); // which gives points now; 0 for none
    static bool IsStarMissionLooseCondition(int64_t worldLayerId);

private:
    void ReportFlags(const DungeonExploringData& run);
    void Fill(DungeonResultData& result, const ProtocolQuestResultResponse& answer, int64_t questId,
        const List<Ref<DramaSceneData>>& before) const;
    List<Ref<DramaSceneData>> GetOpenScenes() const;
};

} // namespace App
