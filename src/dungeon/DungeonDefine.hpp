#pragma once
#include "core/SceneDefine.hpp"

namespace App::DungeonDefine
{

// Who sent the crew down, which says which scene leads the run and what it may do.
enum class SystemMode : int32_t
{
    Default,
    Prologue,
    Escape,
    Rescue
};

enum class DungeonExitResultEnum : int32_t // of an event that ends the run
{
    None,
    Return,
    Completed,
    Uncompleted
};

enum class DungeonStratumEnum : int8_t // the storey of a cell
{
    None = -128,
    BF5 = -5,
    BF4,
    BF3,
    BF2,
    BF1,
    F1,
    F2,
    F3,
    F4,
    F5,
    MIN = BF5,
    MAX = F5,
    SETMIN = BF2,
    SETMAX = F3
};

SceneDefine::StaticScene GetSystemScene(SystemMode mode);
constexpr bool IsEnableSupportItem(SystemMode mode) { return mode == SystemMode::Default; }
constexpr bool IsEnableCameraExitAnim(SystemMode mode) { return mode != SystemMode::Rescue; }
constexpr bool IsEnableLoadingPrefab(SystemMode mode) { return mode != SystemMode::Prologue; }
std::string GetDistanceStr(float distance); // whole metres

} // namespace App::DungeonDefine

ENUM_MEMBERS(App::DungeonDefine::DungeonStratumEnum, {"None", -128}, {"BF5", -5}, {"BF4", -4}, {"BF3", -3}, {"BF2", -2},
    {"BF1", -1}, {"F1", 0}, {"F2", 1}, {"F3", 2}, {"F4", 3}, {"F5", 4});
