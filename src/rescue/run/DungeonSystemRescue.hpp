#pragma once
#include "dialogs/Dialog.hpp"
#include "dungeon/hud/RescueDungeonItem.hpp"
#include "dungeon/run/DungeonSystem.hpp"
#include "hub/event/RescueResultData.hpp"
#include "records/audio/cues.hpp"

namespace App
{

class DungeonAreaEvent;
class DungeonMap;

// A floor on which others have rung for help. Each of them waits in a room, the last one behind the greatest foe, and
// that room holds the way out. Whoever fails may ring as well.
class DungeonSystemRescue final : public DungeonSystem
{
public:
    // ---- rooms: Rooms.cpp

    // Where the floor's crews wait, in their order; all other rooms stay shut.
    static std::vector<DungeonAreaEvent*> GetBossEventList(const DungeonMap& map, size_t requestNum);
    void OnEnterRescueeRoom(int64_t rescueeUserId); // once for each

    // ---- the party, and what helps it in a fight: Battles.cpp

    void CreateClientPartyData(bool restart) override; // that of the challenge, once it has begun
    void SetCharaStatus(ClientPartyData& partyData, bool recovery) override; // as they came up from the floor above
    void SetBattlePower() override;
    Ref<BattleBasicData> CreateBattleBasicData(const EventRT_Battle& ev) override;
    Routine UpdateBattleStartWait(Ref<EventRT_Battle> ev, bool isRetry) override;
    Routine UpdateBattleEndWait() override;

    // ---- what lies about: Items.cpp

    void OnTouchTreasure(DungeonTreasureObject* treasure) override;

private:
    void SetupDungeonStart() override;
    void SpawnOthers() override;
    Routine UpdatePlayStart() override;
    bool ClearsMessages() override { return !std::exchange(_ignoreMessageClear, false); }
    Routine UpdatePlay() override;
    Routine EndEvent() override;
    Routine UpdateRescueEnterRoom() override;
    Routine UpdateHomeReturn() override;
    Routine UpdateAskRescueRetire() override;
    Routine UpdateAskRescueRequest() override;
    Routine UpdateRevival() override;
    Routine UpdateResult() override;
    Routine UpdateGameOverStart() override;
    Routine UpdateGameOverEnd() override;
    Routine UpdateLastProcess() override;

    Routine PlayStartRescueeInfo(); // once a run
    Routine PlayRescueSuccess(bool exit);
    Ref<Dialog::Setting> MakeQuestion(MstMessageTypeEnum title, MstMessageTypeEnum message, MstMessageTypeEnum yes,
        MstMessageTypeEnum no) const; // the title names the floor
    Routine PlayMessage(Ref<const Template> message, SeMap::BundleCue sound, bool waitsForOut);
    bool IsLastRoomEmpty() const; // its crew is safe, and everybody can go
    Routine ShowWon(Ref<RescueResultData> result);

    void SetupRescue();
    void SetupButtons();
    void DisplayEnterRescueRoom(int64_t rescueeUserId);
    void SetRoomDisplay(bool isShown); // of what would stand before a room that is looked at
    void CloseDetails();

    std::string GetRescueDungeonItem(MstDungeonItemEnum item); // and what there is to say of it
    std::string Revive();

    bool _requestRescue = false;
    int64_t _inRoomUserId = 0;
    bool _isDisplayStartRescueeInfo = false; // it was shown
    bool _ignoreMessageClear = false; // messages stay when play goes on, once
    DungeonItemStock _holdDungeonItems; // found on this floor
    DungeonItemStock _tmpDungeonItems; // not used yet
    std::string _returnSceneName = SceneDefine::GetName(SceneDefine::StaticScene::Rescue);
};

} // namespace App
