#pragma once
#include "core/App.hpp"
#include "engine/SceneObject.hpp"

namespace App
{

class DungeonPlayerActor;

// Where a blow hits: whoever touches it finds its tag, and the player in its label.
class DungeonActionCollision
{
public:
    void CreateCapsule(DungeonPlayerActor* playerActor, SceneObject* root, const SceneObject* base); // one at a time
    void SetPosition(const SceneObject* base);
    bool IsEnabled() const { return _collisionObj; }
    void Destroy();

private:
    static constexpr float _height = 3; // metres

    Handle<SceneObject> _collisionObj;
};

} // namespace App
