#include "engine/Curve.hpp"

#include <algorithm>

namespace Engine
{

Curve::Curve(Ease ease) : _ease(ease) {}

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys)) {}

Curve Curve::Through(std::vector<Key> points)
{
    const auto slope = [&points](size_t from, size_t to)
    {
        const float time = points[to].Time - points[from].Time;
        return time > 0 ? (points[to].Value - points[from].Value) / time : 0;
    };
    for (size_t i = 0; i < points.size(); ++i)
        points[i].In = points[i].Out = slope(i > 0 ? i - 1 : 0, std::min(i + 1, points.size() - 1));
    return Curve(std::move(points));
}

float Curve::operator()(float time) const
{
    if (_keys.empty())
        return Apply(_ease, time);
    const auto after =
        std::upper_bound(_keys.begin(), _keys.end(), time, [](float t, const Key& key) { return t < key.Time; });
    if (after == _keys.begin())
        return _keys.front().Value;
    if (after == _keys.end())
        return _keys.back().Value;
    const Key &a = *(after - 1), &b = *after;
    const float length = b.Time - a.Time, t = (time - a.Time) / length, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * a.Out * length + (3 * t2 - 2 * t3) * b.Value
        + (t3 - t2) * b.In * length;
}

float Curve::Length() const { return _keys.empty() ? 1 : _keys.back().Time; }

} // namespace Engine
