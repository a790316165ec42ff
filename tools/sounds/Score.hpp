#pragma once
#include "base/Json.hpp"
#include "engine/sound/SoundWave.hpp"

namespace Sounds
{

// A sound as it is written down in content/sounds.json:
//   tempo     beats a minute
//   beats     its length; seconds where there is no beat
//   loops     goes on from the beginning; whatever still rings at the end rings on there
//   sea       how loud the sea is, 0 to 1
//   room      how much of it comes back from the walls, 0 to 1
//   phrases   by a name in small letters
//   parts     each with an instrument, volume (1), pan (0), step (1 beat) and notes; a volume like [0.2, 1, 0.4] swells
//             and fades from the sound's beginning to its end
// Notes are D4 for a step, D4:3 for three, D4+A4 together, a dot for a silent step, or the name of a phrase. Bars are
// for the eye.
Engine::SoundWave PlayScore(const Shared::Json& score);

} // namespace Sounds
