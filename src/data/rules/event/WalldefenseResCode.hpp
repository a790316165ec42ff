#pragma once
#include <cstdint>

namespace Shared
{

// What the server answers to commands of the wall besides a success.
enum class WalldefenseResCode : int32_t
{
    TargetChanged = 6000, // since the client last heard of it
    TargetDefeated = 6001,
    Over = 6002 // the event; to an entry also that the target has changed
};

} // namespace Shared
