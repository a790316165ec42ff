#pragma once
#include "dungeon/things/DungeonLabelActor.hpp"

namespace App
{

// A place that is only marked.
class DungeonLocatorObject final : public DungeonLabelActor
{
public:
    enum class LocatorType : int32_t
    {
        StartPoint,
        EnemyIconPoint, // the small map shows a foe there
        AutoTarget // whoever walks by itself comes past
    };

    int32_t SymbolNo = 0;
    bool IsAutoTarget = false, IsSearchTarget = false;
    int32_t AutoRunNo = 0;
    LocatorType Type{};
    Callback<void(DungeonLocatorObject*)> OnTouch; // of an AutoTarget, also while it goes on

private:
    void Bind(SceneFields& fields) override;
    void OnStay(Collider* other);
};

} // namespace App
