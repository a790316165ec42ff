#pragma once
#include "engine/Keyboard.hpp"
#include "engine/ui/PointerEvent.hpp"

#include <string>

namespace Engine
{

// Brings touches, keys and typed text to the components. Fingers, the mouse and tests' scripts take one and the same
// way; only the topmost thing at a place answers.
namespace EventSystem
{

constexpr float DragThreshold = 10; // units that a finger moves before it drags

void Start(); // joins the frame loop

constexpr int MostFingers = 10;

// What tests and the device do alike; taken up in the next frame's input phase.
void MoveTo(Vector2 pixel, int finger = 0);
void Press(int finger = 0);
void Release(int finger = 0);
void Type(std::string text);
void PressBack();
enum class EditKey
{
    Left,
    Right,
    Start,
    End,
    Erase, // what stands before the caret
    Delete, // and behind it
    Submit,
    Next, // to another field
    Previous
};
void Press(EditKey key);
void PressKey(Key key); // that is held
void ReleaseKey(Key key);

bool IsBackPressed(); // in this frame
bool IsPressed(const SceneObject* object); // a present press went down on it
void SetEnabled(bool isEnabled); // while off, nothing on the screen answers

// Whoever takes typed text; one at a time.
struct ITextInput
{
    virtual ~ITextInput() = default;
    virtual void OnText(const std::string& text) = 0;
    virtual void OnComposition(const std::string& text) = 0; // not yet decided
    virtual void OnKey(EditKey key) = 0;
    virtual void OnFocusLost() = 0;
};
void SetFocus(Handle<ITextInput> input);
bool HasFocus(const ITextInput* input);

} // namespace EventSystem
} // namespace Engine
