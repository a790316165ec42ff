#pragma once
#include "engine/SceneFields.hpp"

#include <algorithm>
#include <vector>

namespace Engine
{

// Colours along a way from 0 to 1; white without any.
class Gradient
{
public:
    struct Key
    {
        float time = 0;
        Colour colour;

        void Bind(SceneFields& fields) { fields.Bind(NAMED(time, colour)); }
        bool operator==(const Key&) const = default;
    };
    std::vector<Key> keys; // in the order of their times

    Colour At(float progress) const
    {
        if (keys.empty())
            return {};
        const auto next =
            std::find_if(keys.begin(), keys.end(), [progress](const Key& key) { return key.time >= progress; });
        if (next == keys.begin() || next == keys.end())
            return next == keys.end() ? keys.back().colour : next->colour;
        const Key& last = *std::prev(next);
        return Lerp(last.colour, next->colour, (progress - last.time) / (next->time - last.time));
    }
    void Bind(SceneFields& fields) { fields.Bind(NAMED(keys)); }
    bool operator==(const Gradient&) const = default;
};

} // namespace Engine
