#include "engine/ui/EventSystem.hpp"

#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "engine/Pointer.hpp"
#include "engine/ui/Canvas.hpp"

#include <algorithm>
#include <deque>
#include <SDL.h>

namespace Engine::EventSystem
{

namespace
{

struct Step
{
    enum class Kind
    {
        Move,
        Press,
        Release,
        Text,
        Composition,
        Erase,
        Submit,
        Back
    };
    Kind Is;
    Vector2 Position{};
    std::string Text{};
};

std::deque<Step> Steps;
PointerEvent Now;
Handle<SceneObject> Over; // what the pointer is on
Handle<ITextInput> Focus;
bool IsBack = false, IsOn = true;

template <class Face>
Handle<SceneObject> HolderOf(const SceneObject* object)
{
    for (; object; object = object->Parent())
        if (object->Get<Face>())
            return const_cast<SceneObject*>(object);
    return nullptr;
}

template <class Face>
void Tell(Handle<SceneObject> object, void (Face::*operation)(PointerEvent&))
{
    if (SceneObject* found = object)
        found->Send(operation, std::ref(Now));
}

// Enter and exit go to every object between the old and the new one and what they have in common.
void MoveOver(Handle<SceneObject> hit)
{
    const SceneObject* const next = hit;
    SceneObject* const before = Over;
    if (before == next)
        return;
    Over = hit;
    for (Handle<SceneObject> object = before; object && !(next && next->IsBelow(object)); object = object->Parent())
        Tell(object, &IPointerExit::OnPointerExit);
    for (Handle<SceneObject> object = hit; object && !(before && before->IsBelow(object)); object = object->Parent())
        Tell(object, &IPointerEnter::OnPointerEnter);
}

void Move(Vector2 position)
{
    Now.Delta = position - Now.Position;
    Now.Position = Pointer::Position = position;
    if (!IsOn)
        return;
    MoveOver(Canvas::Find(position).Object);
    if (!Pointer::IsDown || !Now.Pressed)
        return;
    if (!Now.IsDragging && (position - Now.PressPosition).Length() > DragThreshold * Canvas::Scale())
    {
        Now.Dragged = HolderOf<IDrag>(Now.Pressed);
        Now.IsDragging = Now.Dragged != nullptr;
        if (Now.IsDragging && Now.Dragged != HolderOf<IPointerClick>(Now.Pressed))
            Now.IsEligibleForClick = false; // the finger scrolls the list, it doesn't tap the row
        Tell(Now.Dragged, &IDrag::OnBeginDrag);
    }
    if (Now.IsDragging)
        Tell(Now.Dragged, &IDrag::OnDrag);
}

void Down()
{
    Pointer::WentDown = Pointer::IsDown = true;
    Now.PressPosition = Now.Position;
    Now.IsDragging = false;
    Now.Dragged = nullptr;
    Now.Pressed = IsOn ? Canvas::Find(Now.Position).Object : nullptr;
    Now.IsEligibleForClick = Now.Pressed != nullptr;
    if (Focus && HolderOf<ITextInput>(Now.Pressed) == nullptr)
        SetFocus(nullptr);
    MoveOver(Now.Pressed);
    Tell(HolderOf<IPointerDown>(Now.Pressed), &IPointerDown::OnPointerDown);
}

void Up()
{
    Pointer::IsDown = false;
    const Handle<SceneObject> pressed = Now.Pressed;
    Tell(HolderOf<IPointerUp>(pressed), &IPointerUp::OnPointerUp);
    const Handle<SceneObject> clicked = HolderOf<IPointerClick>(pressed);
    if (Now.IsEligibleForClick && clicked && IsOn
        && clicked == HolderOf<IPointerClick>(Canvas::Find(Now.Position).Object))
        Tell(clicked, &IPointerClick::OnPointerClick);
    if (Now.IsDragging)
        Tell(Now.Dragged, &IDrag::OnEndDrag);
    Now.Pressed = Now.Dragged = nullptr;
    Now.IsDragging = Now.IsEligibleForClick = false;
}

void ReadDevice()
{
    const auto place = [](float x, float y) { return Vector2{x, Window::Size().Y - y}; };
    SDL_Event event;
    while (Window::IsOpen() && SDL_PollEvent(&event))
        switch (event.type)
        {
        case SDL_QUIT: FrameLoop::Quit(); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED || event.window.event == SDL_WINDOWEVENT_RESTORED)
                Background::Set(event.window.event == SDL_WINDOWEVENT_MINIMIZED);
            break;
        case SDL_MOUSEMOTION:
            Steps.push_back({Step::Kind::Move, place(float(event.motion.x), float(event.motion.y))});
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT)
                break;
            Steps.push_back({Step::Kind::Move, place(float(event.button.x), float(event.button.y))});
            Steps.push_back({event.type == SDL_MOUSEBUTTONDOWN ? Step::Kind::Press : Step::Kind::Release});
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            Steps.push_back(
                {Step::Kind::Move, place(event.tfinger.x * Window::Size().X, event.tfinger.y * Window::Size().Y)});
            if (event.type != SDL_FINGERMOTION)
                Steps.push_back({event.type == SDL_FINGERDOWN ? Step::Kind::Press : Step::Kind::Release});
            break;
        case SDL_TEXTINPUT: Steps.push_back({Step::Kind::Text, {}, event.text.text}); break;
        case SDL_TEXTEDITING: Steps.push_back({Step::Kind::Composition, {}, event.edit.text}); break;
        case SDL_KEYDOWN:
            if (event.key.keysym.sym == SDLK_AC_BACK || event.key.keysym.sym == SDLK_ESCAPE)
                Steps.push_back({Step::Kind::Back});
            else if (event.key.keysym.sym == SDLK_BACKSPACE)
                Steps.push_back({Step::Kind::Erase});
            else if (event.key.keysym.sym == SDLK_RETURN)
                Steps.push_back({Step::Kind::Submit});
            break;
        default: break;
        }
}

void Update()
{
    ReadDevice();
    Pointer::WentDown = IsBack = false;
    Now.Delta = {};
    // One press or release a frame: a quick tap is seen by whoever looks once a frame.
    for (bool goesOn = true; goesOn && !Steps.empty();)
    {
        const Step step = std::move(Steps.front());
        Steps.pop_front();
        ITextInput* const input = Focus;
        switch (step.Is)
        {
        case Step::Kind::Move: Move(step.Position); break;
        case Step::Kind::Press:
            Down();
            goesOn = false;
            break;
        case Step::Kind::Release:
            Up();
            goesOn = false;
            break;
        case Step::Kind::Text: input ? input->OnText(step.Text) : void(); break;
        case Step::Kind::Composition: input ? input->OnComposition(step.Text) : void(); break;
        case Step::Kind::Erase: input ? input->OnErase() : void(); break;
        case Step::Kind::Submit: input ? input->OnSubmit() : void(); break;
        case Step::Kind::Back: IsBack = true; break;
        }
    }
}

} // namespace

void Start() { FrameLoop::AddStep(FrameLoop::Phase::Input, &Update); }

void MoveTo(Vector2 pixel) { Steps.push_back({Step::Kind::Move, pixel}); }
void Press() { Steps.push_back({Step::Kind::Press}); }
void Release() { Steps.push_back({Step::Kind::Release}); }
void Type(std::string text) { Steps.push_back({Step::Kind::Text, {}, std::move(text)}); }
void PressBack() { Steps.push_back({Step::Kind::Back}); }

bool IsBackPressed() { return IsBack; }

bool IsPressed(const SceneObject* object)
{
    const SceneObject* pressed = Now.Pressed;
    return Pointer::IsDown && pressed && pressed->IsBelow(object);
}

void SetEnabled(bool isEnabled) { IsOn = isEnabled; }

void SetFocus(Handle<ITextInput> input)
{
    const Handle<ITextInput> left = std::exchange(Focus, input);
    if (Window::IsOpen() && input)
        SDL_StartTextInput();
    else if (Window::IsOpen())
        SDL_StopTextInput();
    if (left && left != input)
        left->OnFocusLost();
}

bool HasFocus(const ITextInput* input) { return input && Focus == input; }

} // namespace Engine::EventSystem
