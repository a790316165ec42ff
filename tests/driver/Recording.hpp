#pragma once
#include "engine/Callback.hpp"

#include <fstream>
#include <span>
#include <string>

// Keeps what players hear as a wave file, also what is too loud for them, and says how loud it was.
class Recording final : public Engine::Tracked
{
public:
    explicit Recording(const std::string& file); // from now on
    ~Recording();

    // "31.5 s at -21.3 dB, loudest 1.08 after 12.4 s, 17 samples cut"
    std::string Describe() const;

private:
    void Add(std::span<const float> samples);
    void WriteHeader(); // with the length so far

    std::ofstream _file;
    uint32_t _count = 0; // samples, both sides counted
    uint32_t _cut = 0;
    double _energy = 0;
    float _peak = 0;
    uint32_t _peakPlace = 0;
};
