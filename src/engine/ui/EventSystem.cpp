#include "engine/ui/EventSystem.hpp"

#include "engine/Clock.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Keyboard.hpp"
#include "engine/Platform.hpp"
#include "engine/Pointer.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "engine/ui/Strokes.hpp"
#include "engine/ui/TakeUp.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <optional>
#include <SDL.h>

namespace Engine::EventSystem
{

static_assert(
    int32_t(Key::Right) == SDLK_RIGHT && int32_t(Key::Up) == SDLK_UP && int32_t(Key::MouseRight) == SDL_BUTTON_RIGHT);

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
        Edit,
        Back,
        KeyDown,
        KeyUp
    };
    Kind Is;
    Vector2 Position{};
    std::string Text{};
    int Finger = 0;
    EditKey Key{};
    Engine::Key Pressed{};
};

// What the last press was for.
struct Aim
{
    Vector2 Place{};
    double Time = 0;
    bool IsTap = false; // on something that answers to one
    Handle<SceneObject> Target;
    Handle<ScrollRect> List;
};

struct Finger
{
    PointerEvent Now;
    Handle<SceneObject> Over; // what it is on
    std::optional<SDL_FingerID> Device; // while it touches
    bool IsDown = false;
    bool HasActed = false; // gone down or left in this frame
    Handle<SceneObject> LastPressed;
    double LastPress = 0;
    Aim LastAim;
};

std::deque<Step> Steps;
std::array<Finger, MostFingers> Fingers;
Handle<ITextInput> Focus;
bool IsBack = false, IsOn = true;
bool HasClicked = false; // in this frame; what comes of it is there before the next one

template <class Face>
Handle<SceneObject> HolderOf(const SceneObject* object)
{
    for (; object; object = object->Parent())
        if (object->Get<Face>())
            return const_cast<SceneObject*>(object);
    return nullptr;
}

template <class Face>
void Tell(PointerEvent& now, Handle<SceneObject> object, void (Face::*operation)(PointerEvent&))
{
    if (SceneObject* found = object)
        found->Send(operation, std::ref(now));
}

// Enter and exit go to every object between the old and the new one and what they have in common.
void MoveOver(Finger& finger, Handle<SceneObject> hit)
{
    const SceneObject* const next = hit;
    SceneObject* const before = finger.Over;
    if (before == next)
        return;
    finger.Over = hit;
    // One that goes meanwhile still knows whose it was.
    for (SceneObject* object = before; object && !(next && next->IsBelow(object)); object = object->Parent())
        Tell(finger.Now, object, &IPointerExit::OnPointerExit);
    for (SceneObject* object = hit; object && !(before && before->IsBelow(object)); object = object->Parent())
        Tell(finger.Now, object, &IPointerEnter::OnPointerEnter);
}

void Note(const Finger& finger, Touch::Phase phase)
{
    auto& touches = Pointer::Touches;
    auto known = std::find_if(
        touches.begin(), touches.end(), [&finger](const Touch& touch) { return touch.Finger == finger.Now.Finger; });
    if (known == touches.end())
        known = touches.insert(known, {.Finger = finger.Now.Finger});
    known->Position = finger.Now.Position;
    if (phase != Touch::Phase::Moved || known->Is == Touch::Phase::Stationary)
        known->Is = phase;
}

void Move(Finger& finger, Vector2 position)
{
    PointerEvent& now = finger.Now;
    now.Delta = position - now.Position;
    now.Position = Pointer::Position = position;
    if (finger.IsDown)
        Note(finger, Touch::Phase::Moved);
    if (!IsOn)
        return;
    MoveOver(finger, Canvas::Find(position).Object);
    if (!finger.IsDown || (!now.Pressed && !now.IsDragging)) // a list may drop the row that it is pulled by
        return;
    if (!now.IsDragging && (position - now.PressPosition).Length() > DragThreshold * Canvas::Scale())
    {
        now.Dragged = HolderOf<IDrag>(now.Pressed);
        now.IsDragging = now.Dragged != nullptr;
        if (now.IsDragging && now.Dragged != HolderOf<IPointerClick>(now.Pressed))
            now.IsEligibleForClick = false; // the finger scrolls the list, it doesn't tap the row
        Tell(now, now.Dragged, &IDrag::OnBeginDrag);
    }
    if (now.IsDragging)
        Tell(now, now.Dragged, &IDrag::OnDrag);
}

constexpr double Quick = 0.3; // seconds between two taps that are a double one

Aim AimOf(const PointerEvent& press)
{
    const Handle<SceneObject> target = HolderOf<IPointerClick>(press.Pressed);
    return {.Place = press.Position,
        .Time = Clock::RealTime(),
        .IsTap = target != nullptr,
        .Target = target,
        .List = target ? target->GetInParents<ScrollRect>() : nullptr};
}

// The second half of a double tap, when what the first one has hit has made room for something else: it wasn't meant.
// The next row of a list may be.
bool IsStray(const Aim& aim, const Aim& last)
{
    constexpr float near = 30; // units
    return last.IsTap && aim.IsTap && last.Target != aim.Target && std::abs(aim.Time - last.Time) < Quick
        && (aim.Place - last.Place).Length() < near * Canvas::Scale() && !(aim.List && aim.List == last.List);
}

void Down(Finger& finger)
{
    PointerEvent& now = finger.Now;
    Pointer::WentDown = Pointer::IsDown = finger.IsDown = true;
    Note(finger, Touch::Phase::Began);
    now.PressPosition = now.Position;
    now.IsDragging = false;
    now.Dragged = nullptr;
    now.Pressed = IsOn ? Canvas::Find(now.Position).Object : nullptr;
    const Aim aim = AimOf(now);
    const bool isStray = IsStray(aim, finger.LastAim);
    if (!isStray)
        finger.LastAim = aim;
    now.IsEligibleForClick = now.Pressed != nullptr && !isStray;
    const bool isAgain = now.Pressed == finger.LastPressed && Clock::RealTime() - finger.LastPress < Quick;
    now.ClickCount = isAgain ? now.ClickCount + 1 : 1;
    finger.LastPressed = now.Pressed;
    finger.LastPress = Clock::RealTime();
    if (Focus && HolderOf<ITextInput>(now.Pressed) == nullptr)
        SetFocus(nullptr);
    MoveOver(finger, now.Pressed);
    const Handle<SceneObject> taker = HolderOf<IPointerDown>(now.Pressed);
    Tell(now, taker, &IPointerDown::OnPointerDown);
    const Handle<ScrollRect> list = now.Pressed ? now.Pressed->GetInParents<ScrollRect>() : nullptr;
    if (list && list->GetSceneObject() != taker)
        list->OnPointerDown(now); // which stops also under a finger on one of its rows
}

void Up(Finger& finger)
{
    PointerEvent& now = finger.Now;
    finger.IsDown = false;
    Pointer::IsDown = std::any_of(Fingers.begin(), Fingers.end(), [](const Finger& other) { return other.IsDown; });
    Note(finger, Touch::Phase::Ended);
    const Handle<SceneObject> pressed = now.Pressed;
    Tell(now, HolderOf<IPointerUp>(pressed), &IPointerUp::OnPointerUp);
    if ((now.Position - now.PressPosition).Length() >= Strokes::Shortest * Canvas::Scale() && Strokes::AreHeard())
        now.IsEligibleForClick = false; // a stroke turns a page, and taps nothing
    const Handle<SceneObject> clicked = HolderOf<IPointerClick>(pressed);
    if (now.IsEligibleForClick && clicked && IsOn
        && clicked == HolderOf<IPointerClick>(Canvas::Find(now.Position).Object) && !std::exchange(HasClicked, true))
        Tell(now, clicked, &IPointerClick::OnPointerClick);
    if (now.IsDragging)
        Tell(now, now.Dragged, &IDrag::OnEndDrag);
    now.Pressed = now.Dragged = nullptr;
    now.IsDragging = now.IsEligibleForClick = false;
    if (now.Finger > 0)
        MoveOver(finger, nullptr); // only the mouse stays
}

// The number of a finger on the device; a new one gets the lowest that is free. None when there are too many.
std::optional<int> NumberOf(SDL_FingerID device)
{
    for (const std::optional<SDL_FingerID> wanted : {std::optional(device), std::optional<SDL_FingerID>()})
        for (size_t i = 0; i < Fingers.size(); ++i)
            if (Fingers[i].Device == wanted)
            {
                Fingers[i].Device = device;
                return int(i);
            }
    return std::nullopt;
}

void ReadFinger(const SDL_Event& event)
{
    const auto finger = NumberOf(event.tfinger.fingerId);
    if (!finger)
        return;
    MoveTo({event.tfinger.x * Window::Size().X, (1 - event.tfinger.y) * Window::Size().Y}, *finger);
    if (event.type == SDL_FINGERDOWN)
        Press(*finger);
    else if (event.type == SDL_FINGERUP)
    {
        Release(*finger);
        Fingers[size_t(*finger)].Device.reset();
    }
}

void ReadKey(const SDL_Keysym& key)
{
    static constexpr std::pair<SDL_Keycode, EditKey> Edits[] = {{SDLK_LEFT, EditKey::Left},
        {SDLK_RIGHT, EditKey::Right}, {SDLK_HOME, EditKey::Start}, {SDLK_END, EditKey::End},
        {SDLK_BACKSPACE, EditKey::Erase}, {SDLK_DELETE, EditKey::Delete}, {SDLK_RETURN, EditKey::Submit},
        {SDLK_KP_ENTER, EditKey::Submit}};
    if (key.sym == SDLK_AC_BACK || key.sym == SDLK_ESCAPE)
        PressBack();
    else if (key.sym == SDLK_TAB)
        Press(key.mod & KMOD_SHIFT ? EditKey::Previous : EditKey::Next);
    else if ((key.sym == SDLK_v && key.mod & KMOD_CTRL) || (key.sym == SDLK_INSERT && key.mod & KMOD_SHIFT))
        Type(ClipboardText());
    for (const auto& [sym, edit] : Edits)
        if (key.sym == sym)
            Press(edit);
}

void ReadDevice()
{
    const auto place = [](float x, float y) { return Vector2{x, Window::Size().Y - y}; };
    SDL_Event event;
    while (Window::IsOpen() && SDL_PollEvent(&event))
        switch (event.type)
        {
        case SDL_QUIT:
            Background::Set(true); // whoever closes the window leaves, too: what is kept then is kept now
            FrameLoop::Quit();
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED || event.window.event == SDL_WINDOWEVENT_RESTORED)
                Background::Set(event.window.event == SDL_WINDOWEVENT_MINIMIZED);
            break;
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID) // a finger comes as such
                MoveTo(place(float(event.motion.x), float(event.motion.y)));
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button > SDL_BUTTON_RIGHT)
                break;
            if (const Key key{event.button.button}; key == Key::MouseMiddle || key == Key::MouseRight)
            {
                event.type == SDL_MOUSEBUTTONDOWN ? PressKey(key) : ReleaseKey(key);
                break;
            }
            MoveTo(place(float(event.button.x), float(event.button.y)));
            event.type == SDL_MOUSEBUTTONDOWN ? Press() : Release();
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: ReadFinger(event); break;
        case SDL_TEXTINPUT: Steps.push_back({Step::Kind::Text, {}, event.text.text}); break;
        case SDL_TEXTEDITING: Steps.push_back({Step::Kind::Composition, {}, event.edit.text}); break;
        case SDL_KEYDOWN:
            ReadKey(event.key.keysym);
            if (event.key.repeat)
                break;
            if (event.key.keysym.sym == SDLK_F11)
                Window::SetFullScreen(!Window::IsFullScreen());
            PressKey(Key(event.key.keysym.sym));
            break;
        case SDL_KEYUP: ReleaseKey(Key(event.key.keysym.sym)); break;
        default: break;
        }
}

void BeginFrame()
{
    Pointer::WentDown = IsBack = HasClicked = false;
    std::erase_if(Pointer::Touches, [](const Touch& touch) { return touch.Is == Touch::Phase::Ended; });
    for (Touch& touch : Pointer::Touches)
        touch.Is = Touch::Phase::Stationary;
    std::erase_if(Keyboard::Presses, [](const Keyboard::Press& press) { return press.Is == Touch::Phase::Ended; });
    for (Keyboard::Press& press : Keyboard::Presses)
        press.Is = Touch::Phase::Stationary;
    for (size_t i = 0; i < Fingers.size(); ++i)
    {
        Fingers[i].Now.Finger = int(i);
        Fingers[i].Now.Delta = {};
        Fingers[i].HasActed = false;
    }
}

void SetKey(Key key, Touch::Phase phase)
{
    std::erase_if(Keyboard::Presses, [key](const Keyboard::Press& press) { return press.What == key; });
    Keyboard::Presses.push_back({key, phase});
}

// One press or release of a finger or key a frame: a quick one is seen by whoever looks once a frame.
bool MustWait(const Step& step)
{
    return Fingers[size_t(step.Finger)].HasActed
        || (step.Is == Step::Kind::KeyUp && Keyboard::Is(step.Pressed, Touch::Phase::Began));
}

void Update()
{
    ReadDevice();
    BeginFrame();
    while (!Steps.empty() && !MustWait(Steps.front()))
    {
        const Step step = std::move(Steps.front());
        Steps.pop_front();
        Finger& finger = Fingers[size_t(step.Finger)];
        finger.HasActed = step.Is == Step::Kind::Press || step.Is == Step::Kind::Release;
        ITextInput* const input = Focus;
        switch (step.Is)
        {
        case Step::Kind::Move: Move(finger, step.Position); break;
        case Step::Kind::Press: Down(finger); break;
        case Step::Kind::Release: Up(finger); break;
        case Step::Kind::Text: input ? input->OnText(step.Text) : void(); break;
        case Step::Kind::Composition: input ? input->OnComposition(step.Text) : void(); break;
        case Step::Kind::Edit: input ? input->OnKey(step.Key) : void(); break;
        case Step::Kind::Back:
            input ? SetFocus(nullptr) : void(); // that's what lies on top
            IsBack = !input;
            break;
        case Step::Kind::KeyDown: input ? void() : SetKey(step.Pressed, Touch::Phase::Began); break;
        case Step::Kind::KeyUp:
            if (Keyboard::IsDown(step.Pressed))
                SetKey(step.Pressed, Touch::Phase::Ended);
            break;
        }
    }
}

} // namespace

void Start() { FrameLoop::AddStep(FrameLoop::Phase::Input, &Update); }

void MoveTo(Vector2 pixel, int finger) { Steps.push_back({Step::Kind::Move, pixel, {}, finger}); }
void Press(int finger) { Steps.push_back({.Is = Step::Kind::Press, .Finger = finger}); }
void Release(int finger) { Steps.push_back({.Is = Step::Kind::Release, .Finger = finger}); }
void Type(std::string text) { Steps.push_back({Step::Kind::Text, {}, std::move(text)}); }
void PressBack() { Steps.push_back({Step::Kind::Back}); }
void Press(EditKey key) { Steps.push_back({.Is = Step::Kind::Edit, .Key = key}); }
void PressKey(Key key) { Steps.push_back({.Is = Step::Kind::KeyDown, .Pressed = key}); }
void ReleaseKey(Key key) { Steps.push_back({.Is = Step::Kind::KeyUp, .Pressed = key}); }

bool IsBackPressed() { return IsBack; }

bool IsPressed(const SceneObject* object)
{
    return std::any_of(Fingers.begin(), Fingers.end(),
        [object](const Finger& finger)
        {
            const SceneObject* pressed = finger.Now.Pressed;
            return finger.IsDown && pressed && pressed->IsBelow(object);
        });
}

void SetEnabled(bool isEnabled) { IsOn = isEnabled; }

void TakeUp(SceneObject* object, bool isAgain)
{
    constexpr int steps = 20; // a drag is a way, not a leap
    for (Finger& finger : Fingers)
    {
        PointerEvent& now = finger.Now;
        const bool isHeld = now.Pressed && (now.Pressed->IsActiveInTree() || HolderOf<IPointerUp>(now.Pressed))
            && !(isAgain && now.Pressed == object);
        if (!IsOn || !finger.IsDown || isHeld || Canvas::Find(now.PressPosition).Object != object)
            continue;
        const Vector2 way = now.Position - now.PressPosition;
        now.Position = now.PressPosition;
        now.Pressed = object;
        now.Dragged = nullptr;
        now.IsDragging = now.IsEligibleForClick = false;
        Tell(now, HolderOf<IPointerDown>(object), &IPointerDown::OnPointerDown);
        for (int i = 1; i <= steps; ++i)
            Move(finger, now.PressPosition + way * (float(i) / steps));
    }
}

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
