#pragma once
#include "core/App.hpp"
#include "data/rules/common/IRand.hpp"

#include <random>

namespace App
{

// Random choices of the client: which character greets, in which order a list stands. Rewards are drawn by the server.
class RandUtil final : public IRand
{
public:
    RandUtil(); // another sequence each time
    explicit RandUtil(int32_t seed) : _source(uint64_t(seed)) {}

    int32_t NextInt() override { return NextInt(INT32_MAX); }
    int32_t NextInt(int32_t max) override { return NextInt(0, max); }
    int32_t NextInt(int32_t min, int32_t max) override;
    double NextDouble() override;

private:
    std::mt19937_64 _source;
};

} // namespace App
