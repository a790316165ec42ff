#pragma once
#include "engine/sound/Mixer.hpp"

#include <cstdint>

namespace Engine
{

// Moves the mixer on with the frames, so that sounds end in time even where nobody hears them.
class SoundOutput
{
public:
    explicit SoundOutput(Mixer& mixer) : _mixer(mixer) {}
    SoundOutput(const SoundOutput&) = delete;
    ~SoundOutput();

    static void Start(bool isHeard); // the game's own: from here on every frame moves the sounds on

    bool Open(); // false when there is no sound card
    void Advance(float seconds);

private:
    void Send(std::span<const float> samples);

    Mixer& _mixer;
    uint32_t _device = 0;
    double _owedFrames = 0;
};

} // namespace Engine
