#include "tests/driver/Monkey.hpp"

#include "engine/Clock.hpp"
#include "engine/draw/Window.hpp"
#include "engine/Platform.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/PointerEvent.hpp"
#include "tests/driver/Shown.hpp"

#include <algorithm>
#include <cctype>

using namespace Engine;

Monkey::Monkey(uint32_t seed, const std::string& diary, std::function<void(int minutes)> passMinutes)
    : _random(seed),
      _diary(diary, std::ios::app),
      _passMinutes(std::move(passMinutes))
{
}

std::ostream& Monkey::Note() { return _diary << Clock::FrameCount() << " "; }

Vector2 Monkey::AnyPlace()
{
    std::vector<const SceneObject*> controls;
    Shown::ForEach(
        [&controls](const SceneObject* object)
        {
            if (object->GetRect() && (object->Get<IPointerDown>() || object->Get<IPointerClick>()))
                controls.push_back(object);
        });
    for (int tries = controls.empty() ? 0 : Pick(10); tries > 0; --tries)
        if (const auto* control = controls[size_t(Pick(int(controls.size())))]; Shown::WhyNotTap(control).empty())
            return Shown::CentreOf(control);
    return {float(Pick(int(Window::Size().X))), float(Pick(int(Window::Size().Y)))};
}

Routine Monkey::Act()
{
    const int kind = Pick(100);
    if (kind < 10 && !Shown::Find("GestureSwipeVertical").empty())
        co_yield WalkAsTaught();
    else if (kind < 70)
        co_yield Tap(Pick(10) ? 0 : 20);
    else if (kind < 82)
        co_yield Drag(2 + Pick(10));
    else if (kind < 90)
    {
        Note() << "back" << std::endl;
        EventSystem::PressBack();
    }
    else if (kind < 94)
        co_yield TouchTwice();
    else if (kind < 96)
        co_yield Pinch();
    else if (kind < 98)
        EventSystem::Type(Pick(2) ? "Tarry" : "海");
    else if (kind < 99)
        Resize();
    else
        co_yield GoAway();
    for (int frames = Pick(10) ? Pick(5) : Pick(60); frames > 0; --frames)
        co_yield Frame{};
    if (++_acts % 10 == 0)
        Look();
}

Routine Monkey::Tap(int frames)
{
    const Vector2 place = AnyPlace();
    const Canvas::Hit hit = Canvas::Find(place);
    const SceneObject* object = hit.Object;
    Note() << (frames ? "hold " : "tap ") << place.X << " " << place.Y << " " << (object ? Shown::PathOf(object) : "")
           << std::endl;
    EventSystem::MoveTo(place);
    EventSystem::Press();
    for (; frames > 0; --frames)
        co_yield Frame{};
    EventSystem::Release();
    co_yield Frame{};
}

Routine Monkey::Drag(int frames)
{
    const Vector2 start = AnyPlace(), end = AnyPlace();
    Note() << "drag " << start.X << " " << start.Y << " to " << end.X << " " << end.Y << std::endl;
    EventSystem::MoveTo(start);
    EventSystem::Press();
    for (int i = 1; i <= frames; ++i)
    {
        co_yield Frame{};
        EventSystem::MoveTo(start + (end - start) * (float(i) / float(frames)));
    }
    for (int stay = Pick(3) ? 0 : Pick(60); stay > 0; --stay) // a thumb on the stick
        co_yield Frame{};
    EventSystem::Release();
}

// The second finger goes down before the first has left; whichever comes first leaves first.
Routine Monkey::TouchTwice()
{
    const Vector2 places[] = {AnyPlace(), AnyPlace()};
    Note() << "two fingers " << places[0].X << " " << places[0].Y << " and " << places[1].X << " " << places[1].Y
           << std::endl;
    for (const int finger : {0, 1})
    {
        EventSystem::MoveTo(places[finger], finger);
        EventSystem::Press(finger);
        if (Pick(2))
            co_yield Frame{};
    }
    const int first = Pick(2);
    EventSystem::Release(first);
    if (Pick(2))
        co_yield Frame{};
    EventSystem::Release(1 - first);
}

Routine Monkey::Pinch()
{
    const Vector2 middle = AnyPlace();
    const float from = float(50 + Pick(400)), to = float(50 + Pick(400));
    Note() << "pinch " << middle.X << " " << middle.Y << " from " << from << " to " << to << std::endl;
    constexpr int frames = 6;
    for (int i = 0; i <= frames; ++i)
    {
        for (const int finger : {0, 1})
        {
            const float side = (from + (to - from) * float(i) / frames) * (finger ? 0.5f : -0.5f);
            EventSystem::MoveTo(middle + Vector2{side, 0}, finger);
            if (i == 0)
                EventSystem::Press(finger);
        }
        co_yield Frame{};
    }
    EventSystem::Release(0);
    EventSystem::Release(1);
}

// Nobody is so clumsy as not to follow an arrow in the end. Without it the lesson would seem to be a dead end.
Routine Monkey::WalkAsTaught()
{
    const std::vector<SceneObject*> free = Shown::Find("Tutorial/RectBlock");
    if (free.empty())
        co_return;
    const Vector2 start = Shown::CentreOf(free.front());
    Note() << "walk from " << start.X << " " << start.Y << std::endl;
    EventSystem::MoveTo(start);
    EventSystem::Press();
    for (int frames = 1; frames <= 60; ++frames)
    {
        co_yield Frame{};
        EventSystem::MoveTo(start + Vector2{0, 3 * float(frames)} * Canvas::Scale());
    }
    EventSystem::Release();
}

void Monkey::Resize()
{
    constexpr Vector2 sizes[] = {{1440, 720}, {960, 720}, {1680, 720}, {720, 360}, {1440, 720}};
    const Vector2 size = sizes[Pick(std::size(sizes))];
    Note() << "resize " << size.X << " " << size.Y << std::endl;
    Window::SetSize(size);
}

Routine Monkey::GoAway()
{
    const int minutes = Pick(4) ? 0 : Pick(600);
    Note() << "away " << minutes << std::endl;
    Background::Set(true);
    for (int frames = Pick(4); frames > 0; --frames)
        co_yield Frame{};
    _passMinutes(minutes);
    Background::Set(false);
}

void Monkey::Look()
{
    std::string seen = Shown::Describe();
    std::erase_if(seen, [](unsigned char sign) { return std::isdigit(sign); }); // what counts down does so by itself
    if (seen == _seen)
        return;
    _seen = std::move(seen);
    _seenAt = Clock::RealTime();
    _seenAct = _acts;
}

bool Monkey::IsStuck() const { return _acts - _seenAct > 300 && Clock::RealTime() - _seenAt > 60; }
