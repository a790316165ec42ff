#pragma once
#include "records/audio/control_sounds.hpp"
#include "records/audio/cues.hpp"

// From what the game calls a sound to its row in the design tables; 0 where there is none.
namespace Shared
{

namespace SeMap
{

Pellor::SystemSe::Cue GetCue(SystemType systemType); // of a control
int64_t GetId(BundleCue cue);

} // namespace SeMap

namespace BgmMap
{

int64_t GetId(BundleCue cue);

} // namespace BgmMap

namespace AmbMap
{

int64_t GetId(BundleCue cue);

} // namespace AmbMap
} // namespace Shared
