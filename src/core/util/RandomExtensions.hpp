/*
 * Shuffles a list in place from the back, swapping each place with a random one up to and
 * including itself.
 */
#pragma once
#include "core/App.hpp"
#include "data/rules/common/RandUtil.hpp"

#include <utility>

namespace App
{

template <class List>
void Shuffle(IRand& rand, List& list)
{
    for (size_t n = list.size(); n > 1; --n)
        std::swap(list[n - 1], list[size_t(rand.NextInt(int32_t(n)))]);
}

template <class List>
void Shuffle(List& list)
{
    // Each list type has its own, which lasts between calls.
    static RandUtil rand;
    Shuffle(rand, list);
}

} // namespace App
