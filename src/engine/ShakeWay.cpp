#include "engine/ShakeWay.hpp"

#include "base/Random.hpp"
#include "engine/Ease.hpp"

#include <algorithm>

namespace Engine
{

ShakeWay::ShakeWay(const Setting& setting)
{
    static Shared::Random random(1);
    const size_t swings = size_t(std::max(2.0f, float(setting.Vibrato) * setting.Seconds));
    _turns.resize(swings + 1);
    for (size_t i = 1; i < swings; ++i)
    {
        const auto part = [&] { return std::cos(random.Between(0, setting.Randomness) * DegreesToRadians); };
        const Vector3 parts{part(), part(), part()};
        const float left = setting.FadesOut ? 1 - float(i) / float(swings) : 1;
        _turns[i] = setting.Strength * parts * (i % 2 ? left : -left);
    }
}

Vector3 ShakeWay::operator()(float share) const
{
    if (_turns.empty())
        return {};
    const float at = std::clamp(share, 0.0f, 1.0f) * float(_turns.size() - 1);
    const size_t from = std::min(size_t(at), _turns.size() - 2);
    return Lerp(_turns[from], _turns[from + 1], Apply(Ease::OutQuad, at - float(from)));
}

} // namespace Engine
