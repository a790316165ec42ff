#pragma once
#include "base/Log.hpp"

#include <gtest/gtest.h>

// Says that the rest of the test may log errors; without it each one fails the test.
void ExpectErrors();
// The errors logged since the test began, one a line.
std::string TakeErrors();
