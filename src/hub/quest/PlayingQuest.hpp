#pragma once
#include "hub/HubBase.hpp"
#include "records/user/save.hpp"

namespace App
{

// The quest that the player is in: the server keeps which one, this device keeps the run through its dungeon.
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

    Ref<DungeonExploringData> DungeonExploring; // none outside
    Ref<Shared::QuestMissionCounter> QuestMissionCounter;

    // Between two starts of the app it stands in a file that doesn't load once it was damaged or edited

    const Text& GetExploringSaveFileName() const { return _playingQuestSaveFileName; }
    void SetExploringSaveFileName(Text name) { _playingQuestSaveFileName = std::move(name); }
    void ClearExploringSaveFileName() { _playingQuestSaveFileName = {}; }
    Ref<DungeonSaveData> LoadDungeonData() const; // none when there is no good one
    static void DeleteDungeonData(); // of every run

protected:
    PlayingQuest();

private:
    Text _playingQuestSaveFileName;
};

} // namespace App
