#pragma once
#include "core/App.hpp"

#include <cstdint>
#include <map>

// A draw among ids by their weights.
namespace App::Lottery
{

void SetSeed(int32_t seed);
int64_t Random(int64_t max); // each number from 0 on, below max, is equally likely; throws for a max below 1

int64_t Lot(const std::map<int64_t, int64_t>& weights); // id → weight; throws when there is nothing to win

} // namespace App::Lottery
