#pragma once
#include "engine/ui/CanvasElement.hpp"

namespace Engine
{

// Shows only what lies within the object's rectangle.
class RectMask : public CanvasElement
{
public:
    void Enter(CanvasState& state) override;
};

} // namespace Engine
