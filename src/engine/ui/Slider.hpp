#pragma once
#include "engine/ui/Selectable.hpp"

namespace Engine
{

// A value that a finger pulls along a line; also a scroll bar, whose handle has a length.
class Slider : public Selectable, public IDrag
{
public:
    enum class Way
    {
        Right,
        Left,
        Up,
        Down
    };

    Event<float> OnValueChanged;
    Way Direction = Way::Right;
    float Least = 0, Most = 1;
    bool IsWhole = false;
    Handle<SceneObject> Fill; // stretched from the start to the value
    Handle<SceneObject> Knob; // stands at the value
    float KnobLength = 0; // above 0: share of the line that it covers

    float Value() const { return _value; }
    void SetValue(float value, bool tells = true);
    float Share() const { return Most == Least ? 0 : (_value - Least) / (Most - Least); }

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override { Follow(event); }

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

private:
    void Follow(const PointerEvent& event);
    void Show();

    float _value = 0;
};

} // namespace Engine

ENUM_MEMBERS(Engine::Slider::Way, {"Right", 0}, {"Left", 1}, {"Up", 2}, {"Down", 3});
