#pragma once
#include "dungeon/figures/DungeonCharaActor.hpp"
#include "dungeon/foes/DungeonEnemySpawn.hpp"
#include "dungeon/foes/EncountInfo.hpp"

namespace App
{

class DungeonEnemyStatusIconList;

// A foe that walks about, and stands for everybody who fights beside it.
class DungeonEnemyActor final : public DungeonCharaActor
{
public:
    struct SetupData
    {
        int32_t SymbolNo = 0;
        float LifeTime = 0; // seconds until a rare one goes; 0 for all others
        float RimLightAddRate = 1, RimLightMulRate = 1;
        bool IsHide = false; // until it is called
        int32_t BaseLv = 0, TreasureEffectAddLv = 0;
        int64_t DungeonEnemyId = 0, EnemyId = 0;
        Vector3 StartPosition;
        Quaternion StartRotation;
        std::vector<DungeonEnemySpawn::EnemyRoutePoint> RoutePoints;
        std::vector<DungeonEnemySpawn::EnemySummon> SummonEnemys;
    };

    DungeonEnemyActor() : DungeonCharaActor(ActorGroup::Enemy) {}

    Callback<void(EncountInfo)> OnEncount;

    void Setup(const SetupData& data);
    int32_t GetSymbolNo() const { return _setupData.SymbolNo; }
    int64_t GetEnemyId() const override { return _setupData.EnemyId; }
    bool IsRareEnemy() const { return _setupData.LifeTime > 0; }
    bool IsHide() const { return _isHide; }
    bool IsEscape() const { return _isEscape; }
    void AddTreasureEffectAddLv(int32_t addLv) { _setupData.TreasureEffectAddLv += addLv; }
    void ResumeEncountCancel();

private:
    SetupData _setupData;
    bool _isHide = false, _isEscape = false;
};

} // namespace App
