#include "engine/sound/SoundOutput.hpp"

#include "base/Log.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"

#include <SDL.h>

#include <algorithm>
#include <array>

namespace Engine
{

namespace
{

constexpr float LongestFrame = 1; // or a game that was halted for an hour would first mix all of that
constexpr uint32_t BytesPerSecond = SoundWave::Rate * 2 * sizeof(float);

} // namespace

SoundOutput::~SoundOutput()
{
    if (_device == 0)
        return;
    SDL_CloseAudioDevice(_device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void SoundOutput::Start(bool isHeard)
{
    static SoundOutput output(Mixer::Instance());
    if (isHeard)
        output.Open();
    FrameLoop::AddStep(FrameLoop::Phase::End, {Always, [] { output.Advance(Clock::RealDeltaTime()); }});
}

bool SoundOutput::Open()
{
    if (_device != 0)
        return true;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
    {
        Shared::Log::Info("sound", "no sound card: ", SDL_GetError());
        return false;
    }
    SDL_AudioSpec wanted{};
    wanted.freq = SoundWave::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    _device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (_device == 0)
    {
        Shared::Log::Info("sound", "no sound card: ", SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    SDL_PauseAudioDevice(_device, 0);
    return true;
}

void SoundOutput::Advance(float seconds)
{
    std::array<float, 2048> samples;
    _owedFrames += double{std::min(seconds, LongestFrame)} * SoundWave::Rate;
    while (_owedFrames >= 1)
    {
        const size_t frames = std::min(static_cast<size_t>(_owedFrames), samples.size() / 2);
        const std::span<float> part(samples.data(), frames * 2);
        _mixer.Mix(part);
        Send(part);
        _owedFrames -= static_cast<double>(frames);
    }
}

void SoundOutput::Send(std::span<const float> samples)
{
    if (_device == 0 || Window::IsMinimised())
        return;
    const uint32_t waiting = SDL_GetQueuedAudioSize(_device);
    if (waiting > BytesPerSecond / 5)
        return; // the card is slower than the frames: better a gap than a growing delay
    if (waiting == 0)
    {
        const std::vector<float> cushion(SoundWave::Rate / 10); // 50 ms, until the next frame comes
        SDL_QueueAudio(_device, cushion.data(), static_cast<uint32_t>(cushion.size() * sizeof(float)));
    }
    SDL_QueueAudio(_device, samples.data(), static_cast<uint32_t>(samples.size_bytes()));
}

} // namespace Engine
