#pragma once
#include "engine/Routine.hpp"

namespace App
{

using namespace Engine;

// Plays one effect of a story: scraps of paper, a look over the picture, clips. It stands on the template's root.
class IDramaEffectPlayer
{
public:
    virtual ~IDramaEffectPlayer() = default;
    virtual void SetOrderInLayer(int order) = 0; // so much further to the front
    virtual bool IsLoop() const = 0; // until it is stopped
    virtual void Play() = 0;
    virtual Routine WaitForPlayEnd() = 0; // of one that loops: until it has come
    virtual void Stop() = 0;
    virtual Routine WaitForStopEnd() = 0;
    virtual bool IsTerminated() const = 0; // nothing of it is left running
};

} // namespace App
