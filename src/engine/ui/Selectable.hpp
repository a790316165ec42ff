#pragma once
#include "engine/ui/Graphic.hpp"
#include "engine/ui/PointerEvent.hpp"

namespace Engine
{

// The colours that a control gives its graphic, state by state.
struct ColourBlock
{
    Colour Normal, Highlighted, Pressed = Colour::Of(0xd6d6d6), Selected, Disabled{1, 1, 1, 0.5f};
    float Multiplier = 1;
    float FadeDuration = 0.1f;

    void Bind(SceneFields& fields)
    {
        fields.Bind(NAMED(Normal, Highlighted, Pressed, Selected, Disabled, Multiplier, FadeDuration));
    }
};

// Base of every control: whether it answers, whether it is pressed, and how that looks.
class Selectable : public Component, public IPointerDown, public IPointerUp, public IPointerEnter, public IPointerExit
{
public:
    bool Interactable = true;
    Handle<Graphic> TargetGraphic; // the object's own, if none is named
    ColourBlock Colours;

    bool IsInteractable() const; // as the groups around it say, too
    virtual bool IsPressed() const { return _isPressed && _isInside; }
    virtual bool IsSelected() const { return false; }

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;

protected:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(Interactable, Colours));
        fields.BindOptional(NAMED(TargetGraphic));
    }
    void WhenCreated() override;
    void WhenDisabled() override;
    void AfterFrame() override; // fades the graphic towards the state's colour

private:
    bool _isPressed = false, _isInside = false, _isShown = false;
};

} // namespace Engine
