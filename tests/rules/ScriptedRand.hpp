#pragma once
#include "data/rules/common/IRand.hpp"

#include <string>
#include <vector>

// Gives the draws that a test wrote down and records every bound that was asked for: "10000 3 1..5 f" are a draw below
// 10000, one below 3, one from 1 on and below 5, and a fraction. Once the script is used up, every draw is the least.
class ScriptedRand final : public Shared::IRand
{
public:
    explicit ScriptedRand(std::vector<double> draws = {}) : _draws(std::move(draws)) {}

    std::string Asked;

    int32_t NextInt() override { return int32_t(Next("any")); }
    int32_t NextInt(int32_t max) override { return int32_t(Next(std::to_string(max))); }
    int32_t NextInt(int32_t min, int32_t max) override
    {
        return min + int32_t(Next(std::to_string(min) + ".." + std::to_string(max)));
    }
    double NextDouble() override { return Next("f"); }

private:
    double Next(const std::string& bound)
    {
        Asked += (Asked.empty() ? "" : " ") + bound;
        return _at < _draws.size() ? _draws[_at++] : 0;
    }

    std::vector<double> _draws;
    size_t _at = 0;
};
