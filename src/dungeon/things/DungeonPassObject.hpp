#pragma once
#include "dungeon/things/DungeonLabelActor.hpp"

namespace App
{

// Stands in a way, which leads through it or doesn't. It changes from one look to another; what stops walkers belongs
// to these.
class DungeonPassObject : public DungeonLabelActor
{
public:
    int32_t SymbolNo = 0;
    Vector3 GetCenter() const; // of the way through
    Vector3 GetPassBounds() const { return _passSize; }

protected:
    void Bind(SceneFields& fields) override;
    static void ShowOnly(std::initializer_list<Handle<SceneObject>> looks, const SceneObject* shown);

private:
    Vector3 _passCenter, _passSize{3, 3, 1};
};

} // namespace App
