#pragma once
#include "engine/Ease.hpp"

#include <vector>

namespace Engine
{

// A value over time. Before its first key and after its last one it stays as it is there.
class Curve
{
public:
    struct Key
    {
        float Time = 0, Value = 0;
        float In = 0, Out = 0; // slopes on the way to the key and from there on
    };

    Curve(Ease ease = Ease::Linear); // from 0 to 1 in one second
    explicit Curve(std::vector<Key> keys); // in the order of their times
    static Curve Through(std::vector<Key> points); // works out the slopes for a smooth line

    float operator()(float time) const;
    float Length() const; // the time of the last key

private:
    Ease _ease = Ease::Linear; // without keys
    std::vector<Key> _keys;
};

} // namespace Engine
