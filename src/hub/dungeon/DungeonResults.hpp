#pragma once
#include "hub/HubBase.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/dungeon_run.hpp"
#include "records/user/item_model.hpp"

#include <vector>

namespace App
{

struct ClientPartyData;

// The report of a run that is over.
class DungeonResults : public virtual HubBase
{
public:
    // Reports the run and forgets it. Unless it was won and the server agrees, nothing that it has changed here stays.
    // Hands back what the result screens show, none without a run, and the result's code.
    Reply<std::pair<Ref<DungeonResultData>, int32_t>> SendDungeonResult(DungeonExploringResultType resultType,
        int64_t questElementSubId, int32_t exitDestNo, Ref<ClientPartyData> partyData, int32_t starMission);

    Ref<DungeonData> GetResultDungeonData(); // the player's record, as the run leaves it
    void ReportFlags(const DungeonExploringData& run); // what it has raised becomes part of what the player tells
    // What enemies left behind, points of the story tour, and gold. Nothing for a list that is absent.
    static void FillGains(DungeonResultData& result, const List<Ref<ItemModel>>& items);
    // One group after the other; absent as the items are.
    using Tags = std::vector<EnumTagType>;
    static List<Ref<ItemModel>> ExtractByTags(const List<Ref<ItemModel>>& items, const std::vector<Tags>& groups);
    static List<Ref<ItemModel>> ExtractTreasures(const List<Ref<ItemModel>>& items);
    // Stories for the camp that the first clear of a quest has opened, where nobody may rest before.
    List<int64_t> ExtractUnlockDramas(
        int64_t entryQuestId, const CampData* campData, const List<Ref<DramaSceneData>>& before) const;
    void SetLayerEndingStyleByPartyOrder(int64_t worldLayerId, int32_t entryPartyNo) const; // who stands in its picture
    static int64_t GetHoldStoryTourEventId(); // which gives points now; 0 for none
    static bool IsStarMissionLooseCondition(int64_t worldLayerId);

private:
    void Fill(DungeonResultData& result, const ProtocolQuestResultResponse& answer, int64_t questId,
        const List<Ref<DramaSceneData>>& before) const;
    List<Ref<DramaSceneData>> GetOpenScenes() const;
};

} // namespace App
