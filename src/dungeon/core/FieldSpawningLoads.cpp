#include "art/models/ObjectPoolManager.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "records/master/dungeon_drop.hpp"

namespace App
{

FieldSpawning::FieldSpawning()
{
    const auto clear = [this]
    {
        EnemySpawns.clear();
        _itemObjectList.clear();
    };
    _onClearDungeonStart.Add({this, clear});
}

void FieldSpawning::LoadTreasureModel()
{
    for (const auto& model : MasterdataAccessor::Instance().Get<MstTreasureModelRecord>())
        if (model.Id > 0)
            ObjectPoolManager::Instance()->LoadDungeonTreasure(model.Id);
}

void FieldSpawning::LoadDungeonVfx()
{
    for (const auto& effect : MasterdataAccessor::Instance().Get<MstDungeonCharaCommonVfxRecord>())
        if (effect.Id > 0)
            ObjectPoolManager::Instance()->LoadVfx(effect.VfxId);
}

void FieldSpawning::LoadItemObject()
{
    for (const auto& kind : MasterdataAccessor::Instance().Get<MstDungeonItemKindParamRecord>())
        if (kind.Id > 0)
            ObjectPoolManager::Instance()->LoadItemObject(kind.Id);
}

} // namespace App
