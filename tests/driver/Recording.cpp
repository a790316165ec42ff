/*
 * Streams the mixer's samples to disk as they are mixed and keeps running totals for a one-line
 * summary. The header is written twice: once to reserve its 44 bytes, and again over itself at the
 * end, when the sample count is known. In between, each mixed block goes through Add, which
 * measures it and then stores it unchanged.
 */
#include "tests/driver/Recording.hpp"

#include "engine/sound/Mixer.hpp"

#include <cmath>
#include <iomanip>
#include <sstream>
#include <stdexcept>

using namespace Engine;

namespace
{

constexpr uint32_t SamplesPerSecond = SoundWave::Rate * 2;

template <typename T>
void Write(std::ostream& file, T value)
{
    file.write(reinterpret_cast<const char*>(&value), sizeof value);
}

} // namespace

Recording::Recording(const std::string& file) : _file(file, std::ios::binary)
{
    WriteHeader();
    if (!_file)
        throw std::runtime_error("the file can't be written");
    Mixer::Instance().OnMixed = {this, &Recording::Add};
}

Recording::~Recording()
{
    // The callback goes first: a block that came after the seek would be written over the start of
    // the file.
    Mixer::Instance().OnMixed = {};
    _file.seekp(0);
    WriteHeader();
}

void Recording::WriteHeader()
{
    constexpr uint16_t floats = 3, sides = 2, bits = 32;
    const uint32_t bytes = _count * sizeof(float);
    _file << "RIFF";
    Write(_file, 36 + bytes);
    _file << "WAVEfmt ";
    Write(_file, uint32_t{16});
    Write(_file, floats);
    Write(_file, sides);
    Write(_file, uint32_t{SoundWave::Rate});
    Write(_file, uint32_t{SamplesPerSecond * sizeof(float)});
    Write(_file, uint16_t{sides * sizeof(float)});
    Write(_file, bits);
    _file << "data";
    Write(_file, bytes);
}

void Recording::Add(std::span<const float> samples)
{
    for (const float sample : samples)
    {
        const float height = std::abs(sample);
        _energy += double{sample} * sample;
        _cut += height > 1;
        if (height > _peak)
        {
            _peak = height;
            // Taken before the count moves on, so the first sample has place 0.
            _peakPlace = _count;
        }
        ++_count;
    }
    _file.write(reinterpret_cast<const char*>(samples.data()), std::streamsize(samples.size_bytes()));
}

std::string Recording::Describe() const
{
    // The level is the mean square in decibels: samples that all stand at 0.5 give 0.25, which is
    // -6.0 dB. With no samples the divisor becomes 1 and the level reads as minus infinity.
    std::ostringstream text;
    text << std::fixed << std::setprecision(1) << double(_count) / SamplesPerSecond << " s at "
         << 10 * std::log10(_energy / std::max(_count, 1u)) << " dB, loudest " << std::setprecision(2) << _peak
         << " after " << std::setprecision(1) << double(_peakPlace) / SamplesPerSecond << " s, " << _cut
         << " samples cut";
    return text.str();
}
