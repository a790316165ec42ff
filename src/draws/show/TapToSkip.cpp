/*
 * Matches a waiting tap with the skip marks of a sequence.
 */
#include "draws/show/TapToSkip.hpp"

#include "audio/AudioManager.hpp"

namespace App
{

bool TapToSkip::Answer(SequenceSkip& skip)
{
    if (skip.Number == Forget)
        _isTapped = false;
    // A part that is already skipped answers false and leaves the tap unspent.
    if ((skip.Number != Use && skip.Number != UseAndKeep) || skip.Skip)
        return false;
    skip.Skip = _isTapped;
    if (_isTapped)
        AudioManager::StopSeAll();
    _isTapped = _isTapped && skip.Number == UseAndKeep;
    return skip.Skip;
}

} // namespace App
