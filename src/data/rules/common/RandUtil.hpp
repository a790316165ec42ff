#pragma once
#include "data/rules/common/IRand.hpp"

#include <random>

namespace Shared
{

// Random numbers. On the client they choose who greets and in which order a list stands; rewards are drawn by the
// server.
class RandUtil final : public IRand
{
public:
    RandUtil() : RandUtil(Seeds()) {} // another sequence each time
    explicit RandUtil(uint64_t seed) : _source(seed) {}

    int32_t NextInt() override { return NextInt(INT32_MAX); }
    int32_t NextInt(int32_t max) override { return NextInt(0, max); }
    int32_t NextInt(int32_t min, int32_t max) override;
    double NextDouble() override;

    static inline std::mt19937_64 Seeds; // to be seeded itself, by whatever is new with each start

private:
    std::mt19937_64 _source;
};

} // namespace Shared
