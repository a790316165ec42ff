#pragma once
#include "engine/ui/Selectable.hpp"

namespace Engine
{

// On a label or a sign: other colours while the control around it is disabled or selected.
class StateColour final : public Component
{
public:
    Colour Disabled = Colour::Of(0x90ACC0), Selected = Colour::Of(0x3B1607);

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(Disabled, Selected)); }
    void WhenCreated() override;
    void AfterFrame() override;

    Handle<Selectable> _control;
    Handle<Graphic> _graphic;
};

} // namespace Engine
