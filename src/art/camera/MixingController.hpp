#pragma once
#include "core/App.hpp"
#include "engine/camera/MixingCamera.hpp"
#include "ui/camera/FollowOffsetController.hpp"

namespace App
{

// Leads the mixing camera on its object to the view that the fight asks for. Its children: the near and the far view,
// which mix by the distance; the view from above, a fixed one of these; the two of an attack on an area.
class MixingController final : public Component
{
public:
    enum class Type
    {
        Normal,
        BirdView,
        BirdView_Fix,
        AreaAttack,
        AreaAttackEnemy,
        Max
    };

    float AttenRate = 3; // the share of its way that a weight makes in a second

    void SetType(Type type) { _type = type; }
    void SetDistance(float distance); // 0: the near view, 100: the far one
    void SetLookAtPosition(Vector3 position);

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override { _camera = Get<MixingCamera>(); }
    void EachFrame() override;
    float TargetWeight(size_t child) const;

    Handle<MixingCamera> _camera;
    Type _type = Type::Normal;
    float _distance = 0;
    std::vector<Handle<FollowOffsetController>> _followOffsetControllers;
};

} // namespace App

ENUM_MEMBERS(App::MixingController::Type, {"Normal", 0}, {"BirdView", 1}, {"BirdView_Fix", 2}, {"AreaAttack", 3},
    {"AreaAttackEnemy", 4}, {"Max", 5});
