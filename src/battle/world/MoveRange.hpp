#pragma once
#include "core/QelComponent.hpp"
#include "engine/space/AreaMark.hpp"

namespace App
{

class EntityStatus;

// How far whoever acts can go in its turn: the ground beyond can't be walked on, and the player sees where it ends.
class MoveRange final : public QelComponent
{
public:
    void SetMoveRange(Vector3 position, const EntityStatus* status); // none hides it

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Show(bool isShown);

    Handle<SceneObject> _range; // one metre wide, as it is authored
    Handle<AreaMark> _mark;
};

} // namespace App
