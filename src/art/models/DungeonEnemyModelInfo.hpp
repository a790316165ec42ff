#pragma once
#include "core/QelComponent.hpp"
#include "engine/ground/Collider.hpp"

#include <algorithm>

namespace App
{

// How large a foe is that walks in a dungeon, and where signs hang over it.
class DungeonEnemyModelInfo final : public QelComponent
{
public:
    static constexpr float ColRadiusMin = 1; // metres

    Handle<SceneObject> OffsetTrans; // steps aside in motions that ask for it
    Handle<SceneObject> StatusIconTrans; // above
    Vector3 ColCenter{0, 1, 0};
    Collider::DirAxis ColDir = Collider::DirAxis::Y;
    float ColRadius() const { return std::max(ColRadiusMin, _colRadius); }
    float ColHeight() const { return std::max(ColRadius() * 2, _colHeight); }

private:
    void Bind(SceneFields& fields) override;

    float _colRadius = 1, _colHeight = 2;
};

} // namespace App
