#pragma once

namespace App
{

// The kinds of dungeon runs.
enum class DungeonSystemMode
{
    Default,
    Prologue,
    Escape,
    Rescue
};

} // namespace App
