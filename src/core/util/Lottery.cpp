/*
 * Draws ids with chances in proportion to their weights. Every draw comes from one generator,
 * seeded by the clock on first use unless SetSeed() replaces that state.
 */
#include "core/util/Lottery.hpp"

#include "engine/Clock.hpp"

#include <random>
#include <stdexcept>

namespace App::Lottery
{

namespace
{

std::mt19937_64& Source()
{
    static std::mt19937_64 source{uint64_t(Clock::UtcNow().Ticks)};
    return source;
}

} // namespace

void SetSeed(int32_t seed) { Source().seed(uint64_t(seed)); }

int64_t Random(int64_t max)
{
    if (max <= 0)
        throw std::out_of_range("max must be > min!");
    // The highest draw that is kept. For a count of 10, UINT64_MAX ends in 5, so the top six draws
    // are thrown away and each remainder is left equally often.
    const uint64_t count = uint64_t(max), last = UINT64_MAX - (UINT64_MAX % count + 1) % count;
    uint64_t draw = Source()();
    while (draw > last) // the rest would make small numbers likelier
        draw = Source()();
    return int64_t(draw % count);
}

int64_t Lot(const std::map<int64_t, int64_t>& weights)
{
    int64_t sum = 0;
    for (const auto& [id, weight] : weights)
        sum += weight;
    int64_t draw = Random(sum);
    // With weights 2 and 3, draws 0 and 1 win the first id, 2 to 4 the second; a weight of 0 never
    // wins.
    for (const auto& [id, weight] : weights)
        if ((draw -= weight) < 0)
            return id;
    return 0;
}

} // namespace App::Lottery
