#pragma once
#include "engine/Tracked.hpp"

namespace Engine
{

// Base of scene objects and components: made with new, ended with Destroy().
class Object : public Tracked
{
public:
    // From here on every handle reads as none. The destroyed handlers run and the memory goes when the frame ends.
    void Destroy();

    static void EndFrame(); // the frame loop's part

protected:
    virtual void BeforeVanish() {} // leaves its place and takes along what belongs to it
    virtual void BeforeDelete() {}

private:
    static inline std::vector<Object*> _graveyard;
};

} // namespace Engine
