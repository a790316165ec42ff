#pragma once
#include "engine/Handle.hpp"
#include "engine/Maths.hpp"
#include "engine/SceneObject.hpp"

namespace Engine
{

// One press, from the finger's touching down to its leaving. Each finger has its own, which stays at its place.
struct PointerEvent
{
    int Finger = 0; // the mouse is the first one
    Vector2 Position, Delta, PressPosition; // in pixels from the lower left
    Handle<SceneObject> Pressed; // what was hit
    Handle<SceneObject> Dragged; // what takes the drag
    bool IsEligibleForClick = false; // whoever clears it, cancels the click
    bool IsDragging = false;
    int ClickCount = 0; // presses on the same thing, each soon after the one before
};

// What a component implements to be told. The object that is hit, or the nearest one around it that has the interface,
// gets the call; it need not be interactable: controls ask for themselves.
struct IPointerDown
{
    virtual ~IPointerDown() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct IPointerUp
{
    virtual ~IPointerUp() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct IPointerClick // released over the object that was pressed
{
    virtual ~IPointerClick() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;
};
struct IPointerEnter
{
    virtual ~IPointerEnter() = default;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct IPointerExit
{
    virtual ~IPointerExit() = default;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};
struct IDrag
{
    virtual ~IDrag() = default;
    virtual void OnBeginDrag(PointerEvent&) {}
    virtual void OnDrag(PointerEvent& event) = 0;
    virtual void OnEndDrag(PointerEvent&) {}
};

} // namespace Engine
