#pragma once
#include <cstdint>

namespace Shared
{

// The same numbers from the same seed, everywhere and always.
class Random
{
public:
    explicit Random(uint32_t seed) : _state(seed) {}

    float Next() // from 0 up to, but without, 1
    {
        _state += 0x6D2B79F5;
        uint32_t t = (_state ^ _state >> 15) * (_state | 1);
        t ^= t + (t ^ t >> 7) * (t | 61);
        return float((t ^ t >> 14) >> 8) / float(1 << 24);
    }
    float Between(float least, float most) { return least + (most - least) * Next(); }

private:
    uint32_t _state;
};

} // namespace Shared
