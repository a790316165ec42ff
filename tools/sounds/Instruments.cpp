#include "sounds/Instruments.hpp"

#include "base/Random.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <complex>
#include <numbers>
#include <vector>

namespace Sounds
{

namespace
{

using Engine::SoundWave;
using Shared::Random;

constexpr double Rate = SoundWave::Rate;
constexpr double Turn = 2 * std::numbers::pi;

// Where a note writes its one channel.
class Pen
{
public:
    Pen(SoundWave& wave, const Note& note)
        : _wave(wave),
          _start(static_cast<size_t>(note.Start * Rate)),
          _left(note.Volume * std::min(1.0f, 1 - note.Pan)),
          _right(note.Volume * std::min(1.0f, 1 + note.Pan))
    {
    }
    size_t Room(double seconds) const // frames, up to the end of the wave
    {
        const size_t frames = _wave.Frames();
        return std::min(static_cast<size_t>(seconds * Rate), frames - std::min(_start, frames));
    }
    void Add(size_t frame, double sample)
    {
        _wave.Samples[(_start + frame) * 2] += static_cast<float>(sample) * _left;
        _wave.Samples[(_start + frame) * 2 + 1] += static_cast<float>(sample) * _right;
    }

private:
    SoundWave& _wave;
    size_t _start;
    float _left, _right;
};

// A sine that costs one multiplication a sample.
class Sine
{
public:
    Sine(double frequency, double phase = 0)
        : _at(std::polar(1.0, phase)),
          _step(std::polar(1.0, Turn * frequency / Rate))
    {
    }
    double Next()
    {
        _at *= _step;
        return _at.imag();
    }

private:
    std::complex<double> _at, _step;
};

class LowPass
{
public:
    explicit LowPass(double frequency) : _share(1 - std::exp(-Turn * frequency / Rate)) {}
    double Next(double sample) { return _last += (sample - _last) * _share; }

private:
    double _share, _last = 0;
};

double Decay(size_t frame, double seconds) { return std::exp(-static_cast<double>(frame) / Rate / seconds); }

double Noise(Random& random) { return random.Between(-1, 1); }

// A string, plucked a fifth from its end: its shape runs round a line as long as a wave, and loses its edge on the way.
void Pluck(SoundWave& wave, const Note& note)
{
    Pen pen(wave, note);
    Random random(note.Seed);
    const double period = Rate / note.Frequency - 0.5;
    const auto length = static_cast<size_t>(period);
    const double rest = period - static_cast<double>(length);
    const double tuning = (1 - rest) / (1 + rest); // an all-pass for the part of a sample that is left

    std::vector<double> line(length);
    for (int k = 1; k <= 40 && k * note.Frequency < 6000; ++k)
    {
        Sine partial(k * Rate / static_cast<double>(length), random.Next() * 0.8);
        const double volume = 0.7 * std::sin(std::numbers::pi * k / 5) / std::pow(k, 1.1) * random.Between(0.8f, 1);
        for (double& sample : line)
            sample += partial.Next() * volume;
    }

    const double ring = std::clamp(900 / note.Frequency, 0.9, 3.0);
    const double loss = std::pow(0.001, 1 / (ring * 1.7 * note.Frequency));
    const size_t frames = pen.Room(note.Length + ring);
    double last = 0, passed = 0, before = 0;
    for (size_t i = 0; i < frames; ++i)
    {
        double& sample = line[i % length];
        pen.Add(i, sample * std::min({1.0, static_cast<double>(i) / 72, static_cast<double>(frames - i) / 2400}));
        const double soft = (sample + last) / 2 * loss;
        last = sample;
        passed = tuning * soft + before - tuning * passed;
        before = soft;
        sample = passed;
    }
}

// Two reeds, hardly out of tune, on one bellows.
void Concertina(SoundWave& wave, const Note& note)
{
    Pen pen(wave, note);
    Random random(note.Seed);
    constexpr double attack = 0.07, release = 0.16;
    const size_t frames = pen.Room(note.Length + release);
    std::vector<std::pair<Sine, double>> partials;
    for (int k = 1; k <= 14 && k * note.Frequency < 7000; ++k)
        for (const double tune : {0.9991, 1.0009})
            partials.emplace_back(Sine(k * note.Frequency * tune, random.Next() * Turn),
                (k % 2 ? 0.16 : 0.09) / std::pow(k, 0.9) * std::exp(-k * note.Frequency / 2600));
    Sine bellows(4.3 + random.Next() * 0.6, random.Next() * Turn);
    for (size_t i = 0; i < frames; ++i)
    {
        double sample = 0;
        for (auto& [sine, volume] : partials)
            sample += sine.Next() * volume;
        const double time = static_cast<double>(i) / Rate;
        const double open = std::clamp(time / attack, 0.0, 1.0);
        const double close = std::clamp((note.Length + release - time) / release, 0.0, 1.0);
        pen.Add(i, sample * open * (2 - open) * close * close * (1 + 0.07 * bellows.Next()));
    }
}

struct Partial
{
    double Ratio, Volume, Seconds;
};

template <size_t N>
void Strike(SoundWave& wave, const Note& note, const std::array<Partial, N>& partials)
{
    Pen pen(wave, note);
    for (const Partial& partial : partials)
    {
        Sine sine(note.Frequency * partial.Ratio);
        const size_t frames = pen.Room(partial.Seconds * 7);
        for (size_t i = 0; i < frames; ++i)
            pen.Add(i,
                sine.Next() * partial.Volume * Decay(i, partial.Seconds) * std::min(1.0, static_cast<double>(i) / 48));
    }
}

void Bell(SoundWave& wave, const Note& note)
{
    Strike(wave, note,
        std::to_array<Partial>({{0.5, 0.16, 1.6}, {1, 0.3, 1.1}, {1.002, 0.12, 1.1}, {1.19, 0.12, 0.8},
            {1.5, 0.07, 0.6}, {2, 0.16, 0.55}, {2.74, 0.06, 0.3}, {4.07, 0.04, 0.15}}));
}

void Block(SoundWave& wave, const Note& note)
{
    Strike(wave, note, std::to_array<Partial>({{1, 0.6, 0.014}, {2.71, 0.22, 0.007}, {5.2, 0.08, 0.003}}));
}

void Knock(SoundWave& wave, const Note& note)
{
    Strike(wave, note, std::to_array<Partial>({{1, 0.7, 0.028}, {1.52, 0.3, 0.018}, {2.31, 0.1, 0.01}}));
}

// A sheet of paper that is drawn over another one.
void Swish(SoundWave& wave, const Note& note)
{
    Pen pen(wave, note);
    Random random(note.Seed);
    LowPass high(note.Frequency * 2), low(note.Frequency);
    const size_t frames = pen.Room(note.Length);
    for (size_t i = 0; i < frames; ++i)
    {
        const double noise = high.Next(Noise(random));
        const double swell =
            std::sin(std::numbers::pi * std::pow(static_cast<double>(i) / static_cast<double>(frames), 0.6));
        pen.Add(i, (noise - low.Next(noise)) * swell * swell);
    }
}

// A rope that takes the weight of a boat.
void Creak(SoundWave& wave, const Note& note)
{
    Pen pen(wave, note);
    Random random(note.Seed);
    LowPass wood(900);
    const size_t frames = pen.Room(note.Length);
    double phase = 0;
    for (size_t i = 0; i < frames; ++i)
    {
        const double share = static_cast<double>(i) / static_cast<double>(frames);
        phase += (note.Frequency * (0.5 + share) + 6 * Noise(random)) / Rate;
        const double slip = phase - std::floor(phase); // sticks, and lets go
        pen.Add(i, wood.Next((slip * slip * slip - 0.25) * 0.8) * std::sin(std::numbers::pi * share));
    }
}

// People are cut from paper: they hum.
void Voice(SoundWave& wave, const Note& note)
{
    Pen pen(wave, note);
    Random random(note.Seed);
    const size_t frames = pen.Room(note.Length + 0.12);
    const double vowel = 420 + random.Next() * 320;
    std::vector<std::pair<Sine, double>> partials;
    for (int k = 1; k * note.Frequency < 3800; ++k)
    {
        const double frequency = k * note.Frequency;
        const auto formant = [frequency](double centre, double width)
        { return std::exp(-(frequency - centre) * (frequency - centre) / (2 * width * width)); };
        partials.emplace_back(Sine(frequency, random.Next() * Turn),
            0.05 / k + 0.3 * formant(vowel, 110) + 0.1 * formant(vowel * 2.3, 160) + 0.03 * formant(2500, 250));
    }
    for (size_t i = 0; i < frames; ++i)
    {
        double sample = 0;
        for (auto& [sine, volume] : partials)
            sample += sine.Next() * volume;
        const double share = static_cast<double>(i) / static_cast<double>(frames);
        pen.Add(i, sample * std::pow(std::sin(std::numbers::pi * std::sqrt(share)), 0.7) * 0.5);
    }
}

// A tin whistle: hardly more than a sine, and the breath that makes it.
void Whistle(SoundWave& wave, const Note& note)
{
    Pen pen(wave, note);
    Random random(note.Seed);
    LowPass breath(note.Frequency * 1.6), air(note.Frequency * 0.8);
    const size_t frames = pen.Room(note.Length + 0.07);
    double phase = 0;
    for (size_t i = 0; i < frames; ++i)
    {
        const double time = static_cast<double>(i) / Rate;
        const double vibrato = 0.004 * std::sin(Turn * 5.2 * time) * std::clamp((time - 0.2) * 4, 0.0, 1.0);
        phase += Turn * note.Frequency * (1 + vibrato - 0.03 * std::exp(-time / 0.018)) / Rate;
        const double noise = breath.Next(Noise(random));
        const double tone = std::sin(phase) + 0.14 * std::sin(2 * phase) + 0.05 * std::sin(3 * phase);
        const double open = std::min(1.0, time / 0.03);
        const double close = std::clamp((note.Length + 0.07 - time) / 0.07, 0.0, 1.0);
        pen.Add(i, (0.4 * tone + 0.25 * (noise - air.Next(noise))) * open * close);
    }
}

// Brass, blown gently: the high tones come later than the low ones and go before them.
void Horn(SoundWave& wave, const Note& note)
{
    Pen pen(wave, note);
    const double length = std::max(note.Length, 0.1) + 0.1;
    const size_t frames = pen.Room(length);
    std::vector<std::pair<Sine, double>> partials;
    for (int k = 1; k <= 12 && k * note.Frequency < 4000; ++k)
        partials.emplace_back(Sine(k * note.Frequency), 0.34 / k * std::exp(-k * note.Frequency / 1500));
    for (size_t i = 0; i < frames; ++i)
    {
        const double time = static_cast<double>(i) / Rate;
        const double open = (1 - std::exp(-time / 0.035)) * std::clamp((length - time) / 0.1, 0.0, 1.0);
        const double less = std::cbrt(open);
        double sample = 0, share = open;
        for (auto& [sine, volume] : partials)
            sample += sine.Next() * volume * (share *= less);
        pen.Add(i, sample);
    }
}

// A fired bowl, flicked.
void Clay(SoundWave& wave, const Note& note)
{
    const double ring = std::clamp(note.Length * 0.5, 0.06, 0.6); // held short, it is damped by a hand
    Strike(wave, note,
        std::to_array<Partial>(
            {{1, 0.5, ring}, {1.004, 0.12, ring}, {2.68, 0.18, ring * 0.4}, {5.05, 0.05, ring * 0.15}}));
}

// One drop: the hole that it makes closes, so its tone rises.
void Drop(SoundWave& wave, const Note& note)
{
    Pen pen(wave, note);
    const size_t frames = pen.Room(0.2);
    double phase = 0;
    for (size_t i = 0; i < frames; ++i)
    {
        const double time = static_cast<double>(i) / Rate;
        phase += Turn * note.Frequency * (1 + 9 * time) / Rate;
        pen.Add(i, std::sin(phase) * 0.7 * Decay(i, 0.022) * std::min(1.0, static_cast<double>(i) / 96));
    }
}

// A gull: up, over the edge, and down for longer than anybody asked.
void Cry(SoundWave& wave, const Note& note)
{
    Pen pen(wave, note);
    Random random(note.Seed);
    const size_t frames = pen.Room(note.Length);
    double phase = 0;
    for (size_t i = 0; i < frames; ++i)
    {
        const double share = static_cast<double>(i) / static_cast<double>(frames);
        const double bend = share < 0.2 ? 0.8 + share : 1.06 - 0.3 * share;
        phase += Turn * (note.Frequency * bend + 25 * Noise(random)) / Rate;
        const double tone = std::sin(phase) + 0.5 * std::sin(2 * phase) + 0.3 * std::sin(3 * phase);
        pen.Add(i, 0.35 * tone * std::pow(std::sin(std::numbers::pi * std::pow(share, 0.7)), 0.8));
    }
}

} // namespace

Instrument FindInstrument(std::string_view name)
{
    constexpr std::pair<std::string_view, Instrument> instruments[] = {{"pluck", &Pluck}, {"concertina", &Concertina},
        {"bell", &Bell}, {"block", &Block}, {"knock", &Knock}, {"swish", &Swish}, {"creak", &Creak}, {"voice", &Voice},
        {"whistle", &Whistle}, {"horn", &Horn}, {"clay", &Clay}, {"drop", &Drop}, {"cry", &Cry}};
    for (const auto& [known, instrument] : instruments)
        if (known == name)
            return instrument;
    return nullptr;
}

void AddSea(SoundWave& wave, float volume, uint32_t seed)
{
    constexpr size_t seam = 2 * SoundWave::Rate;
    const size_t frames = wave.Frames();
    const double breaths = std::max(1.0, std::round(static_cast<double>(frames) / Rate / 8));
    for (size_t channel = 0; channel < 2; ++channel)
    {
        Random random(seed + static_cast<uint32_t>(channel));
        LowPass deep(240), deeper(500), foam(2400), foamLow(700);
        const size_t over = frames > seam ? seam : 0; // what runs over the end fades out over the beginning
        for (size_t i = 0; i < frames + over; ++i)
        {
            const double noise = Noise(random);
            const double turn = breaths * static_cast<double>(i) / static_cast<double>(frames);
            const double breath = 0.5 - 0.5 * std::cos(Turn * turn);
            const double bright = foam.Next(noise);
            double sample = deeper.Next(deep.Next(noise)) * (0.3 + 0.7 * breath)
                + (bright - foamLow.Next(bright)) * 0.16 * breath * breath * breath;
            if (i < over)
                sample *= std::sqrt(static_cast<double>(i) / static_cast<double>(seam));
            else if (i >= frames)
                sample *= std::sqrt(1 - static_cast<double>(i - frames) / static_cast<double>(seam));
            wave.Samples[i % frames * 2 + channel] += static_cast<float>(sample) * volume;
        }
    }
}

} // namespace Sounds
