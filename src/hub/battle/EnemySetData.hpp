#pragma once
#include "base/Text.hpp"
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/enemy_names.hpp"
#include "records/user/dungeon_run.hpp"

namespace App
{

// A group of enemies, in the order of its set.
struct EnemySetData
{
    struct EnemyData
    {
        Ref<const MstEnemySetRecord> EnemySetRecord;
        int32_t Lv = 1;
        Ref<Shared::BattleEnemyData> BattleEnemyData; // what the server has drawn for it

        int64_t GetEnemyId() const { return BattleEnemyData ? BattleEnemyData->EnemyId : 0; }
    };

    int64_t EnemySetId = 0;
    List<EnemyData> Enemys = List<EnemyData>::Empty();

    // Of the set's enemies those that the server has drawn; an empty group without any.
    static EnemySetData Create(int64_t enemySetId, const List<Ref<BattleEnemyData>>& battleEnemyDatas,
        const MasterdataAccessor& master = MasterdataAccessor::Instance());
    // Of those that appear during a fight, of which the server knows nothing.
    static EnemySetData CreateDummyBattle(
        int64_t enemySetId, const MasterdataAccessor& master = MasterdataAccessor::Instance());

    bool IsValid() const { return EnemySetId >= 1 && !Enemys.empty(); }
    bool IsWallDefense(const MasterdataAccessor& master = MasterdataAccessor::Instance()) const;
    const EnemyData* GetFirstEnemyData() const { return Enemys.empty() ? nullptr : &Enemys.front(); }
    void SetLv(int32_t lv); // below 1 changes nothing
    void AddLv(int32_t addLv);
};

} // namespace App
