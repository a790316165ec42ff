/*
 * Passes the field's requests on to the dungeon system set by SetDungeonSystem, and copes with
 * there being none: Play does nothing, the result is None and the waits end without yielding. It
 * also picks the tutorial setting for a quest and logs check points with the player's position.
 */
#include "dungeon/core/FieldRun.hpp"

#include "core/time/TimeUtil.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "kit/tutorial/TutorialSettings.hpp"

namespace App
{

void FieldRun::Play()
{
    if (_system)
        _system->Play();
}

DungeonExploringResultType FieldRun::GetResultType() const
{
    return _system ? _system->GetResultType() : DungeonExploringResultType::None;
}

void FieldRun::SetupDungeonTutorialSetting(int64_t questId)
{
    const auto tutorials = TutorialManager::Instance();
    const auto due = tutorials->GetNeedTutorial(MstTutorialSceneTypeEnum::Dungeon, {.PlayQuestId = questId});
    DungeonTutorialSetting = tutorials->GetDungeonSetting(due);
}

bool FieldRun::IsIconOnly(int64_t styleId) const
{
    // False for every style until SetupDungeonTutorialSetting has found a setting. The test for an
    // id above zero keeps a style id of 0 from matching a setting whose guest id is 0.
    return DungeonTutorialSetting && styleId > 0 && DungeonTutorialSetting->DispIconOnlyGuestStyleId == styleId;
}

void FieldRun::AddDungeonCheckLog(
    DungeonCheckLog::CheckPointTypeEnum type, int64_t symbolNo, int64_t eventBattleId) const
{
    // Without a player the entry is still logged, with a default vector as its position.
    const Vector3 at = PlayerActor ? PlayerActor->GetTransform()->Position() : Vector3();
    Hub<PlayingQuest>()->AddDungeonCheckLog({.CheckPointType = type,
        .SymbolNo = symbolNo,
        .EventBattleId = eventBattleId,
        .CheckTime = TimeUtil::ServerTime(),
        .PlayerPos = {at.X, at.Y, at.Z}});
}

Routine FieldRun::UnloadMap()
{
    if (_system)
        co_yield _system->UnloadMap();
}

Routine FieldRun::UpdateBattleStartWait(Ref<EventRT_Battle> ev, bool isRetry)
{
    if (_system)
        co_yield _system->UpdateBattleStartWait(ev, isRetry);
}

Routine FieldRun::UpdateBattleEndWait()
{
    if (_system)
        co_yield _system->UpdateBattleEndWait();
}

Routine FieldRun::UpdateDramaWait(int64_t dramaSceneId, bool isPlayDeactive)
{
    if (_system)
        co_yield _system->UpdateDramaWait(dramaSceneId, isPlayDeactive);
}

Routine FieldRun::UpdateTutorialWait(MstTutorialTypeEnum tutorial)
{
    if (_system)
        co_yield _system->UpdateTutorialWait(tutorial);
}

} // namespace App
