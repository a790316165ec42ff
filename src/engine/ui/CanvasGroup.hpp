#pragma once
#include "engine/ui/CanvasElement.hpp"

namespace Engine
{

// Fades an object with everything below it, and says whether its controls answer.
class CanvasGroup : public CanvasElement
{
public:
    float Opacity = 1;
    bool IsInteractable = true;
    bool BlocksTouches = true; // else they fall through
    bool IgnoresParents = false; // the groups around it don't count

    void Enter(CanvasState& state) override;

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(Opacity, IsInteractable, BlocksTouches, IgnoresParents));
    }
};

} // namespace Engine
