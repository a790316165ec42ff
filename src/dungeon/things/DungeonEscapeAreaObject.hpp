#pragma once
#include "dungeon/things/DungeonLabelActor.hpp"

namespace App
{

// The line that closes in on whoever escapes.
class DungeonEscapeAreaObject final : public DungeonLabelActor
{
public:
    void SetPosition(Vector3 position) { GetTransform()->SetPosition(position); }
};

} // namespace App
