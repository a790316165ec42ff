#pragma once
#include "engine/ui/CanvasElement.hpp"

#include <optional>
#include <string_view>

namespace Engine
{

// Something visible: tinted, and hit by touches within its rectangle.
class Graphic : public CanvasElement
{
public:
    Colour Tint;
    std::optional<Colour> TintInstead; // while the control that it belongs to is in some state
    Colour StateTint; // set by the control that it belongs to: pressed, disabled …
    bool IsTouchable = true;

    bool IsHit(Vector2 local, const Rect& area) const override { return IsTouchable && area.Contains(local); }
    // A control's state: "pressed", "disabled", "selected" or none. True when the graphic has a look for it, which then
    // takes the place of the state's colour.
    virtual bool ShowState(std::string_view /* state */) { return false; }
    // The size that the contents ask for; layouts use it.
    virtual Vector2 PreferredSize() const { return {}; }

    Colour ShownTint() const { return TintInstead.value_or(Tint); }

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(Tint, IsTouchable)); }
};

} // namespace Engine
