/*
 * Declares the calls through which the rest of the dungeon can use a run without knowing its
 * concrete class. Some answer at once with ids, state or values, while those that return a Routine
 * take several frames and have to be run to their end by the caller.
 */
#pragma once
#include "core/App.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "dungeon/foes/DungeonEnemySpawn.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/dungeon_run.hpp"

namespace Engine
{
class Canvas;
}

namespace App
{

class DungeonEnemyActor;
class EventRT_Battle;

// What the core and the things on the map may ask of a run.
class IDungeonSystem
{
public:
    // The values are single bits, so Map with UI makes 6. All is a bit of its own and not the sum
    // of the others: 6 does not contain it. As a scoped enum it needs casts or operators of its
    // own to be combined.
    enum class DisplayFlag : int32_t // these combine
    {
        All = 1,
        Map = 2,
        UI = 4
    };

    // Virtual, so that a run deleted through this interface is destroyed as what it really is.
    virtual ~IDungeonSystem() = default;

    virtual int64_t GetDungeonId() const = 0;
    virtual int64_t GetWorldLayerId() const = 0;
    // Comes before UpdateBattleEndWait, which reads what this one has noted about the fight. With
    // isRetry the fight is entered again without the knock-back.
    virtual Routine UpdateBattleStartWait(Ref<EventRT_Battle> ev, bool isRetry) = 0;
    virtual Routine UpdateBattleEndWait() = 0;
    virtual Routine UpdateDramaWait(int64_t dramaSceneId, bool isPlayDeactive) = 0;
    virtual Routine UpdateTutorialWait(MstTutorialTypeEnum tutorial) = 0;
    virtual SceneObject* ObjectRoot() const = 0;
    virtual Canvas* UICameraCanvas() const = 0;
    virtual bool IsReady() const = 0;
    virtual bool IsPlay() const = 0;
    virtual bool IsDungeonEvent() const = 0;
    virtual void Play() = 0;
    virtual bool IsFinished() const = 0;
    virtual DungeonExploringResultType GetResultType() const = 0;
    virtual Routine UnloadMap() = 0;
    virtual const ClientPartySupportItem* GetClientPartySupportItem() const = 0;
    virtual int64_t GetGainBondNum() const = 0;
    virtual int64_t GetFindFoodNum() const = 0;
    virtual bool IsDisableCallback() const = 0;
    virtual void ExecEnemyPop(const std::vector<int32_t>& enemySymbolIds, bool isCursed) = 0;
    virtual void ExecEnemySummon(
        DungeonEnemyActor* caller, const std::vector<DungeonEnemySpawn::EnemySummon>& summonEnemys) = 0;
    virtual FixedValueInt64 GetActionParamValue(
        MstDungeonActionParamCategoryEnum category, MstDungeonActionParamTypeEnum type) const = 0;
    virtual FixedValueInt64 GetLastBattleHpAddBuff() const = 0;
    virtual bool IsEnableSupportItem() const = 0;
    virtual bool IsEnableCameraExitAnim() const = 0;
};

} // namespace App
