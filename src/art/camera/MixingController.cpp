#include "art/camera/MixingController.hpp"

#include "art/ArtHooks.hpp"
#include "engine/Clock.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(MixingController)

namespace
{

enum Child : size_t
{
    Near,
    Far,
    Bird,
    BirdFix,
    Area,
    AreaEnemy
};
constexpr float Whole = 100;

} // namespace

void MixingController::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(AttenRate, _type, _distance, _followOffsetControllers));
}

void MixingController::SetDistance(float distance) { _distance = std::clamp(distance, 0.0f, Whole); }

void MixingController::SetLookAtPosition(Vector3 position)
{
    for (const auto& controller : _followOffsetControllers)
        if (controller)
            controller->SetLookAtPosition(position);
}

float MixingController::TargetWeight(size_t child) const
{
    const auto only = [child](size_t one) { return child == one ? Whole : 0; };
    if (_type == Type::BirdView_Fix || ArtHooks::IsActorBirdView())
        return only(BirdFix);
    switch (_type)
    {
    case Type::BirdView: return only(Bird);
    case Type::AreaAttack: return only(Area);
    case Type::AreaAttackEnemy: return only(AreaEnemy);
    default: return child == Far ? _distance : child >= Bird && child <= AreaEnemy ? 0 : Whole - _distance;
    }
}

void MixingController::EachFrame()
{
    if (!_camera)
        return;
    _camera->Weights.resize(_camera->GetSceneObject()->Children().size());
    const float share = std::min(1.0f, Clock::DeltaTime() * AttenRate);
    for (size_t i = 0; i < _camera->Weights.size(); ++i)
        _camera->Weights[i] = Lerp(_camera->Weights[i], TargetWeight(i), share);
}

} // namespace App
