#pragma once
#include "base/Record.hpp"

#include <random>

// Random contents for every field, absent ones among them; whole seconds, and no floats that JSON can't hold.
void FillRandomly(const Shared::RecordInfo& info, void* record, std::mt19937_64& random, int depth = 0);
