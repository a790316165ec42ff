/*
 * Leads a run from its start data to its unloading. StartDungeon covers the screen, loads the
 * system scene and waits until the run is ready; Play sets it going; Unload waits for its end,
 * then removes map and scene. The run itself is FieldRun, looked up afresh at each call, so the
 * queries still answer when none is loaded: finished, with no result. Flags are kept by
 * PlayingQuest, not here.
 */
#include "dungeon/DungeonManager.hpp"

#include "core/SceneLoader.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonLoading.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "records/master/quest.hpp"
#include "records/user/profile.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonManager)

bool DungeonStartData::IsValid() const
{
    using enum DungeonDefine::SystemMode;
    // Default and Prologue need a quest; Escape and Rescue pass with QuestId 0. A mode outside
    // these four fails whatever its ids are.
    const bool hasQuest = SystemMode == Default || SystemMode == Prologue;
    return (hasQuest ? QuestId > 0 : SystemMode == Escape || SystemMode == Rescue) && DungeonId > 0;
}

Routine DungeonManager::StartDungeon(Ref<DungeonStartData> startData)
{
    // Stored before the cover is shown, because OnSetupDungeonLoading reads it to fill the panel.
    StartData = startData;
    NowLoading::Setting cover;
    if (DungeonDefine::IsEnableLoadingPrefab(startData->SystemMode))
        cover.Content = {Template::Find(DungeonLoading::TemplatePath), {this, &DungeonManager::OnSetupDungeonLoading}};
    if (const auto& profile = Hub()->User().Profile; profile && profile->PrologueStep == MstPrologueStepEnum::Quest02)
        cover.InfoType = NowLoading::InfoType::Hide;
    co_yield NowLoading::Instance()->ShowAndWaitFinish(cover);
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(
        SceneDefine::GetName(DungeonDefine::GetSystemScene(startData->SystemMode)));
    // Looked up each frame: if the scene brought no FieldRun, or it goes away, the wait ends
    // instead of lasting for ever.
    while (const auto run = Dungeon<FieldRun>())
    {
        // A finish counts only once System() is there; until then the loop waits on.
        if (run->IsReady() || (run->System() && run->IsFinished()))
            break;
        co_yield Frame();
    }
}

void DungeonManager::OnSetupDungeonLoading(SceneObject* panel)
{
    const auto loading = panel ? panel->Get<DungeonLoading>() : nullptr;
    if (loading && StartData)
        loading->Setup(StartData->WorldLayerId, StartData->QuestId, StartData->DungeonId, StartData->DungeonDepth);
}

void DungeonManager::Play()
{
    if (const auto run = Dungeon<FieldRun>())
        run->Play();
}

bool DungeonManager::IsFinished() const
{
    const auto run = Dungeon<FieldRun>();
    return !run || run->IsFinished();
}

DungeonExploringResultType DungeonManager::GetResultType() const
{
    const auto run = Dungeon<FieldRun>();
    return run ? run->GetResultType() : DungeonExploringResultType::None;
}

Routine DungeonManager::Unload(DungeonDefine::SystemMode systemMode, std::string returnActiveSceneName)
{
    // With no run loaded nothing is touched, StartData included.
    if (!Dungeon<FieldRun>())
        co_return;
    while (!IsFinished())
        co_yield Frame();
    // Looked up again, since the run may have gone during the wait.
    if (const auto run = Dungeon<FieldRun>())
        co_yield run->UnloadMap();
    // The caller's scene becomes the active one before the system scene goes, so the scene being
    // unloaded isn't the active one.
    SceneLoader::SetActiveScene(returnActiveSceneName);
    co_yield SequenceManager::Instance()->UnloadAsync(SceneDefine::GetName(DungeonDefine::GetSystemScene(systemMode)));
    co_yield Hub<AssetUpkeep>()->RequestAndWaitUnloadUnusedAssets(true);
    ClearStartData();
    co_yield Frame();
}

void DungeonManager::SetDungeonEventFlag(int64_t dungeonId, int64_t dungeonEventFlagId)
{
    Hub<PlayingQuest>()->SetTempDungeonEventFlag(dungeonId, dungeonEventFlagId);
}

bool DungeonManager::IsDungeonEventFlagOn(int64_t dungeonId, int64_t dungeonEventFlagId) const
{
    return Hub<PlayingQuest>()->IsDungeonEventFlagOn(dungeonId, dungeonEventFlagId);
}

void DungeonManager::SetDramaFlag(int64_t dramaFlagId) { Hub<PlayingQuest>()->SetTempDramaFlag(dramaFlagId); }
bool DungeonManager::IsDramaFlagOn(int64_t dramaFlagId) const
{
    return Hub<PlayingQuest>()->IsDramaFlagOn(dramaFlagId);
}

Ref<DungeonExploringData> DungeonManager::GetExploringData() const
{
    const auto quest = Hub<PlayingQuest>();
    return quest && quest->IsValidDungeonExploring() ? quest->DungeonExploring : nullptr;
}

MstQuestDifficultyEnum DungeonManager::GetCurrentDifficulty() const
{
    // Events have no quest (QuestId 0) and so give Invalid, as StartData does once it is cleared.
    const auto quest =
        StartData && StartData->QuestId > 0 ? Master().Get<MstQuestRecord>().Get(StartData->QuestId) : nullptr;
    return quest ? quest->QuestDifficultyType : MstQuestDifficultyEnum::Invalid;
}

} // namespace App
