/*
 * Picks the scene that leads a run, and writes distances as text.
 */
#include "dungeon/DungeonDefine.hpp"

#include "base/Format.hpp"

namespace App
{

SceneDefine::StaticScene DungeonDefine::GetSystemScene(SystemMode mode)
{
    using enum SceneDefine::StaticScene;
    switch (mode)
    {
    case SystemMode::Prologue: return DungeonSystemPrologue;
    case SystemMode::Escape: return DungeonSystemEscape;
    case SystemMode::Rescue: return DungeonSystemRescue;
    // Default ends here, and so does a number that the enum doesn't name.
    default: return DungeonSystem;
    }
}

// 12.4 gives "12m".
std::string DungeonDefine::GetDistanceStr(float distance) { return Format("{0:F0}m", {distance}); }

} // namespace App
