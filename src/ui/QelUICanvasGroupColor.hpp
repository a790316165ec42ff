#pragma once
#include "core/App.hpp"
#include "engine/ui/CanvasElement.hpp"

namespace App
{

// Tints an object with everything below it; the tints of the groups around it multiply.
class QelUICanvasGroupColor final : public CanvasElement
{
public:
    Colour color; // multiplied
    Colour emission{0, 0, 0, 0}; // added
    bool IsIgnoreParent = false;

    void Enter(CanvasState& state) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(color, emission, IsIgnoreParent)); }
};

} // namespace App
