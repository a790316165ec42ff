#pragma once
#include "core/App.hpp"
#include "engine/sequence/SequenceTrack.hpp"

namespace App
{

// A tap waits here until a part of a sequence comes that may be skipped.
class TapToSkip
{
public:
    void Tap() { _isTapped = true; }
    bool IsTapped() const { return _isTapped; }
    bool Answer(SequenceSkip& skip); // true when that part is left out; its sounds end at once

private:
    enum Number // of a skip, in the sequence's file
    {
        Forget, // the tap came too early
        Use,
        UseAndKeep // it skips the next one, too
    };

    bool _isTapped = false;
};

} // namespace App
