// Skipped until they are there: the fight, and what is shown of it.
#include "wall/WallDefenseSequence.hpp"

namespace App
{

bool WallDefenseSequence::IsQuestDetailReady() const { return false; }
Routine WallDefenseSequence::UpdateConfirmDialog() { return {}; }
Routine WallDefenseSequence::UpdateBattle() { return {}; }
Routine WallDefenseSequence::UpdateQuestDetail()
{
    _stateMachine.Next(State::TargetList);
    co_return;
}

Routine WallDefenseSequence::WaitForHelpNotifications(Handle<SceneObject>, Handle<SceneObject>) { return {}; }
Routine WallDefenseSequence::WaitForInvasionCutIn(int64_t) { return {}; }
Routine WallDefenseSequence::WaitForResultRanking() { return {}; }
Routine WallDefenseSequence::OpenEliminationReport(Handle<SceneObject>, bool) { return {}; }

} // namespace App
