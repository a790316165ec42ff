/*
 * Declares the stairs: where they lead, where their icon belongs, and the latch that holds their
 * trigger after a refused touch.
 */
#pragma once
#include "dungeon/things/DungeonLabelActor.hpp"

namespace App
{

// The way out.
class DungeonStairsObject final : public DungeonLabelActor
{
public:
    int32_t SymbolNo = 0;
    int32_t DestNo = 1; // where it leads
    Vector3 GetIconPos() const;
    void ResumeTouchCancel() { _latch.Resume(); }

private:
    void Bind(SceneFields& fields) override;
    void OnEnter(Collider* other);

    Handle<SceneObject> _iconPos;
    TouchLatch _latch;
};

} // namespace App
