#include "sounds/Loudness.hpp"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace Sounds
{

namespace
{

using Engine::SoundWave;

constexpr float Silence = -100;

// A filter with two zeros and two poles.
class Biquad
{
public:
    Biquad(double b0, double b1, double b2, double a1, double a2) : _b{b0, b1, b2}, _a{a1, a2} {}
    double Next(double sample)
    {
        const double next = _b[0] * sample + _first;
        _first = _b[1] * sample - _a[0] * next + _second;
        _second = _b[2] * sample - _a[1] * next;
        return next;
    }

private:
    double _b[3], _a[2];
    double _first = 0, _second = 0;
};

float ToLoudness(double power) { return power > 0 ? static_cast<float>(-0.691 + 10 * std::log10(power)) : Silence; }

double MeanAbove(const std::vector<double>& powers, float gate)
{
    double sum = 0, count = 0;
    for (const double power : powers)
        if (ToLoudness(power) > gate)
        {
            sum += power;
            ++count;
        }
    return count > 0 ? sum / count : 0;
}

} // namespace

float PeakOf(const SoundWave& wave)
{
    float peak = 0;
    for (const float sample : wave.Samples)
        peak = std::max(peak, std::abs(sample));
    return peak > 0 ? 20 * std::log10(peak) : Silence;
}

float LoudnessOf(const SoundWave& wave)
{
    constexpr size_t step = SoundWave::Rate / 10; // blocks of 400 ms begin every 100 ms
    std::vector<double> steps(wave.Frames() / step + 1);
    for (size_t channel = 0; channel < 2; ++channel)
    {
        Biquad head(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585);
        Biquad low(1, -2, 1, -1.99004745483398, 0.99007225036621);
        for (size_t frame = 0; frame < wave.Frames(); ++frame)
        {
            const double heard = low.Next(head.Next(wave.Samples[frame * 2 + channel]));
            steps[frame / step] += heard * heard / static_cast<double>(step);
        }
    }
    std::vector<double> blocks;
    for (size_t i = 0; i + 4 < steps.size(); ++i)
        blocks.push_back(std::accumulate(&steps[i], &steps[i] + 4, 0.0) / 4);
    return ToLoudness(MeanAbove(blocks, std::max(-70.0f, ToLoudness(MeanAbove(blocks, -70)) - 10)));
}

void Amplify(SoundWave& wave, float decibels)
{
    const float factor = std::pow(10.0f, decibels / 20);
    for (float& sample : wave.Samples)
        sample *= factor;
}

} // namespace Sounds
