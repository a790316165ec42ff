#pragma once
#include "engine/Routine.hpp"

namespace App
{

// A window that fades.
class IDramaUIWindow
{
public:
    virtual ~IDramaUIWindow() = default;
    virtual Routine Show(float duration) = 0;
    virtual Routine Hide(float duration) = 0;
};

} // namespace App
