#pragma once
#include "core/App.hpp"
#include "records/user/wall_defense.hpp"

namespace App
{

// A great foe before the wall, as the list of them shows it.
struct WallDefenseTargetData
{
    enum class Kind : int32_t
    {
        Own, // found by the player, who has told nobody yet
        Help, // somebody asks for help with it
        Attacked // found by the player, and others are at it
    };

    int64_t EventId = 0;
    int64_t DataId = 0; // its place in the list
    Kind TargetKind{};
    Ref<WalldefenseHelpDisplayData> HelpDisplayData; // as the server told it; may be none
};

} // namespace App
