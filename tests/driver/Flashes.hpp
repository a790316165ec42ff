#pragma once
#include "engine/draw/Png.hpp"
#include "engine/Tracked.hpp"

#include <deque>
#include <string>

// Looks at every frame, and keeps a picture of what is there for a moment only, unlike what was there before and what
// comes after.
class Flashes final : public Engine::Tracked
{
public:
    explicit Flashes(std::string folder); // from now on
    ~Flashes();

private:
    void See();
    size_t CountPixels(size_t length) const; // that were different for so many frames
    void Keep(size_t length) const;

    std::string _folder;
    std::deque<Engine::Bitmap> _frames; // small ones; the last two show what came after
    int _count = 0, _quietUntil = 0;
};
