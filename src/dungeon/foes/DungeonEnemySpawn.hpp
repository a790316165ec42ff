#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Where a foe stands when the run begins, and where it walks.
class DungeonEnemySpawn final : public QelComponent
{
public:
    struct EnemyRoutePoint
    {
        Vector3 Position; // in the world
        float Angle = -1; // degrees, where it looks on arrival; below 0: as it came
        float WaitTime = 0; // seconds
        void Bind(SceneFields& fields)
        {
            fields.Bind(NAMED(Position));
            fields.BindOptional(NAMED(Angle, WaitTime));
        }
    };
    struct EnemySummon // a hidden foe that comes out
    {
        int32_t Condition = 0;
        int32_t SymbolNo = 0;
        void Bind(SceneFields& fields)
        {
            fields.Bind(NAMED(SymbolNo));
            fields.BindOptional(NAMED(Condition));
        }
    };

    int32_t SymbolNo = 0;
    bool IsHide = false; // until it is called
    std::vector<EnemyRoutePoint> RouteList;
    std::vector<EnemySummon> SummonList;

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override { Run(Register()); }
    Routine Register(); // with the core, once it is there
};

} // namespace App
