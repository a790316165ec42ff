// Skipped until it is there: what is shown of all that has happened.
#include "wall/WallDefenseSequence.hpp"

namespace App
{

bool WallDefenseSequence::CheckUpdateHighestRanking() { return false; }
Routine WallDefenseSequence::WaitForHelpNotifications(Handle<SceneObject>, Handle<SceneObject>) { return {}; }
Routine WallDefenseSequence::WaitForInvasionCutIn(int64_t) { return {}; }
Routine WallDefenseSequence::WaitForResultRanking() { return {}; }
Routine WallDefenseSequence::OpenEliminationReport(Handle<SceneObject>, bool) { return {}; }

} // namespace App
