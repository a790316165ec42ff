#pragma once
#include "engine/ui/Slider.hpp"

namespace Engine
{

// A window onto a larger content that a finger pulls; it glides on and springs back.
class ScrollRect : public Component, public IDrag, public IPointerDown
{
public:
    enum class MovementType
    {
        Unrestricted,
        Elastic,
        Clamped
    };

    Handle<SceneObject> Content;
    Handle<SceneObject> Viewport; // the object itself, if none is named
    bool Horizontal = false, Vertical = true;
    MovementType Movement = MovementType::Elastic;
    float Elasticity = 0.1f; // seconds to spring back
    float DecelerationRate = 0.135f; // of the speed, left after a second
    Handle<Slider> HorizontalBar, VerticalBar;
    Vector2 Velocity; // units a second
    Event<Vector2> OnValueChanged;

    Vector2 Offset() const; // the content's anchored position
    void SetOffset(Vector2 offset);
    Vector2 NormalizedPosition() const; // 0 to 1 from the lower left
    void SetNormalizedPosition(Vector2 share);
    bool IsDragging() const { return _isDragging; }

    void OnPointerDown(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void AfterFrame() override;
    void WhenDisabled() override;

    float _minScrollbarSize = 0.15f; // of its bar, so that a finger finds the knob of a long list, too

private:
    Vector2 Excess(Vector2 offset) const; // how far the content would leave its window
    void ShowBars();

    Vector2 _dragStart, _contentStart, _before;
    bool _isDragging = false;
    int _finger = 0; // that drags
};

} // namespace Engine

ENUM_MEMBERS(Engine::ScrollRect::MovementType, {"Unrestricted", 0}, {"Elastic", 1}, {"Clamped", 2});
