#include "ui/space/SimpleXform.hpp"

#include "base/Random.hpp"
#include "engine/Clock.hpp"

#include <cmath>
#include <numbers>

namespace App
{

HOVRA_COMPONENT(SimpleXform)
HOVRA_COMPONENT(SimpleXformCoin)

void SimpleXform::EachFrame()
{
    const float seconds = Clock::DeltaTime();
    if (_timeSam > _wait && (_sec == 0 || _timeSam < _wait + _sec))
        Move(seconds);
    _timeSam += seconds;
}

void SimpleXform::Move(float seconds)
{
    Transform* const place = GetTransform();
    place->SetLocalPosition(place->LocalPosition() + place->LocalRotation() * (_offset * seconds));
    place->SetLocalRotation(place->LocalRotation() * Quaternion::Euler(_rotate * seconds));
}

void SimpleXformCoin::Bind(SceneFields& fields)
{
    SimpleXform::Bind(fields);
    fields.BindOptional(NAMED(_loopSec));
}

void SimpleXformCoin::WhenStarted()
{
    static Random random(1);
    _randomValue = random.Between(0, 1);
}

void SimpleXformCoin::Move(float seconds)
{
    Transform* const place = GetTransform();
    const float turn = 2 * std::numbers::pi_v<float> * (_timeSam + _randomValue) / _loopSec;
    place->SetLocalPosition(_offset * (0.5f + 0.5f * std::sin(turn)));
    place->SetLocalRotation(place->LocalRotation() * Quaternion::Euler(_rotate * seconds));
}

} // namespace App
