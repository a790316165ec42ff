#pragma once
#include "core/SingletonComponent.hpp"
#include "dungeon/DungeonStartData.hpp"

namespace App
{

// The one door through which a mode of the game goes down into a dungeon.
//   co_yield DungeonManager::Instance()->StartDungeon(startData);
//   DungeonManager::Instance()->Play();
//   while (!DungeonManager::Instance()->IsFinished())
//       co_yield Frame();
//   co_yield DungeonManager::Instance()->Unload(mode, "Quest");
// The loading screen stands from the start to the first step, and again from the result on.
class DungeonManager final : public SingletonComponent<DungeonManager>
{
public:
    Ref<DungeonStartData> StartData; // of the run that is pending or under way
    void ClearStartData() { StartData = nullptr; }

    // Ends when the run is ready, or has finished because nothing could be loaded.
    Routine StartDungeon(Ref<DungeonStartData> startData);
    void Play();
    bool IsFinished() const; // also when there is none
    DungeonExploringResultType GetResultType() const;
    Routine Unload(DungeonDefine::SystemMode systemMode, std::string returnActiveSceneName);

    // Raised on a run they reach the player's data with its report.
    void SetDungeonEventFlag(int64_t dungeonId, int64_t dungeonEventFlagId);
    bool IsDungeonEventFlagOn(int64_t dungeonId, int64_t dungeonEventFlagId) const;
    void SetDramaFlag(int64_t dramaFlagId);
    bool IsDramaFlagOn(int64_t dramaFlagId) const;

    Ref<DungeonExploringData> GetExploringData() const; // none without a valid run
    MstQuestDifficultyEnum GetCurrentDifficulty() const;
    bool IsCurrentDifficulty(MstQuestDifficultyEnum target) const { return GetCurrentDifficulty() == target; }

private:
    void OnSetupDungeonLoading(SceneObject* panel);
};

} // namespace App
