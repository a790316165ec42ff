#pragma once
#include "hub/HubBase.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "records/user/dungeon_run.hpp"
#include "records/user/save.hpp"

namespace App
{

// The quest that the player is in: the server keeps which one, this device keeps the run through its dungeon. Outside a
// run its changes are ignored, and its queries answer from the player's data.
class PlayingQuest : public virtual HubBase
{
public:
    struct PlayingQuestState
    {
        bool IsResumable = false; // with this version of the app
        bool IsEntered = false;
    };
    PlayingQuestState CheckPlayingQuestDataValid() const;

    // Gives the quest up. The element is the one that would have come next.
    Routine SendQuestCancel(int64_t questId, int64_t questElementSubId);

    // ---- the run through a dungeon

    Ref<DungeonExploringData> DungeonExploring = MakeRef<DungeonExploringData>(); // never none
    bool IsValidDungeonExploring() const { return DungeonExploring && DungeonExploring->Valid; }
    void ClearDungeonExploring() { DungeonExploring = MakeRef<DungeonExploringData>(); }
    // The run that the server has drawn, where the player left that dungeon. Not when the player's data lack it.
    void BeginDungeonExploring(const Ref<DungeonExploringData>& run);
    void ApplyDungeonExploringCache(); // the player as a saved run has them

    // With nothing but these ids for who isn't in the run.
    Ref<CharaStatusData> GetCharaStatusData(int64_t userId, int64_t charaId, int64_t styleId) const;
    bool ExistCharaStatusData(int64_t userId, int64_t charaId, int64_t styleId) const;
    static int64_t CalcMaxHp(const ClientPartyUnitData& unit);
    static int64_t AdjustMaxHp(int64_t maxHp, const CharaStatusData* status); // less what the run has taken

    // Flags that the run has raised reach the player's data with its report.
    void SetTempDungeonEventFlag(int64_t dungeonId, int64_t dungeonEventFlagId);
    bool IsDungeonEventFlagOn(int64_t dungeonId, int64_t dungeonEventFlagId) const;
    void SetTempDramaFlag(int64_t dramaFlagId);
    bool IsDramaFlagOn(int64_t dramaFlagId) const;

    void SetDungeonExploringHoldTreasure(int32_t symbolNo);
    List<Ref<PartySupportItemData>> SetDungeonExploringPickedSupportItem(int64_t supportItemId, int32_t symbolNo);
    void SetDungeonExploringSupportItem(const ClientPartySupportItem& item);
    void SetDungeonExploringCharaStatusDatas(List<Ref<CharaStatusData>> statuses);
    void SetDungeonExploringWalkedAreaBits(List<int64_t> bits, int64_t rate);
    void SetDungeonExploringGimmickSwitchBit(int64_t bit);
    void SetDungeonExploringPickedItem(int32_t symbolNo, MstDungeonItemKindEnum itemKind); // once a spot
    void AddDungeonCheckLog(const DungeonCheckLog& log);

    // ---- between two starts of the app it stands in a file that doesn't load once it was damaged or edited

    const Text& GetExploringSaveFileName() const { return _playingQuestSaveFileName; }
    void SetExploringSaveFileName(Text name) { _playingQuestSaveFileName = std::move(name); } // as the server says
    void ClearExploringSaveFileName() { _playingQuestSaveFileName = {}; }
    void SaveDungeonData(); // nothing without a name
    Ref<DungeonSaveData> LoadDungeonData() const; // none when there is no good one
    static void DeleteDungeonData(); // of every run

protected:
    PlayingQuest();

private:
    std::string GetSavePath() const; // empty unless the server has given a plain name
    const UserData* RunCache() const; // what the run has changed; none outside

    Text _playingQuestSaveFileName;
};

} // namespace App
