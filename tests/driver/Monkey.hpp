#pragma once
#include "engine/Maths.hpp"
#include "engine/Routine.hpp"
#include "engine/Tracked.hpp"

#include <fstream>
#include <functional>
#include <random>
#include <string>

// Somebody clumsy and impatient: taps, drags and pinches anywhere, with two fingers now and then, also while something
// loads; goes back, resizes the window, puts the app aside.
class Monkey final : public Engine::Tracked
{
public:
    // The diary has every act, the last one before a crash, too.
    Monkey(uint32_t seed, const std::string& diary, std::function<void(int minutes)> passMinutes);

    Engine::Routine Act(); // once, and gives the game a moment for it
    bool IsStuck() const; // for long nothing has changed, whatever was tried

private:
    int Pick(int count) { return int(_random() % uint32_t(count)); }
    Engine::Vector2 AnyPlace(); // more often than not on something that can be tapped
    std::ostream& Note();
    void Look();

    Engine::Routine Tap(int frames);
    Engine::Routine Drag(int frames);
    Engine::Routine TouchTwice();
    Engine::Routine Pinch();
    Engine::Routine WalkAsTaught();
    Engine::Routine GoAway();
    void Resize();

    std::mt19937 _random;
    std::ofstream _diary;
    std::function<void(int minutes)> _passMinutes;
    int _acts = 0;
    std::string _seen; // on the screen, when it last changed
    double _seenAt = 0;
    int _seenAct = 0;
};
