/*
 * Attaches an effect to a model according to a level difference. SetDiffLv finds the record and,
 * if the effect has to change, hands a request to the Load state, which waits for the pool and
 * then swaps the effects.
 */
#include "dungeon/foes/DungeonCharaStatusVfx.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "core/util/CommonUtil.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/dungeon/MstDungeonParamRecordExtensions.hpp"
#include "records/master/model.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonCharaStatusVfx)

void DungeonCharaStatusVfx::OnAwake()
{
    DungeonBaseActor::OnAwake();
    _stateMachine.Register(State::Load, {this, &DungeonCharaStatusVfx::UpdateLoad});
    OnUpdate.Add({this, [this] { _stateMachine.Update(); }});
}

void DungeonCharaStatusVfx::WhenDestroyed()
{
    Clear();
    DungeonBaseActor::WhenDestroyed();
}

void DungeonCharaStatusVfx::Clear()
{
    // Forgetting the record lets the same effect be requested again later.
    _current = nullptr;
    CommonUtil::SafeDestroy(_effect);
}

void DungeonCharaStatusVfx::SetDiffLv(int32_t diffLv)
{
    const MasterdataAccessor& master = Master();
    // A call during loading is dropped, not queued, so the caller has to repeat it.
    if (!_stateMachine.IsState(State::Idle))
        return;
    // An empty result is cached too, so each difference is looked up once.
    const auto [found, isNew] = _cacheLvToParams.try_emplace(diffLv);
    if (isNew)
        found->second = GetBuffLvRecord(master.Get<MstDungeonCharaStatusTypeParamRecord>(), diffLv);
    const auto& param = found->second;
    if (!param)
        return Clear();
    // Compares effects, not levels: two differences sharing one effect leave it running.
    if (_current && _current->Id == param->StatusVfxId)
        return;
    _request = master.Get<MstDungeonCharaStatusVfxRecord>().Get(param->StatusVfxId);
    _stateMachine.Next(State::Load);
}

Routine DungeonCharaStatusVfx::UpdateLoad()
{
    if (_request)
    {
        const auto pool = ObjectPoolManager::Instance();
        pool->LoadVfx(_request->VfxId);
        co_yield pool->WaitForLoading();
        // The old effect stays until the new one has loaded, so there is no gap.
        Clear();
        _current = _request;
        const auto node = Master().Get<MstModelNodeCharaRecord>().Get(_request->Node);
        SceneObject* place = node ? FindTransUtil::FindFirstByName(_modelRoot, node->NodeName) : nullptr;
        if (const auto source = pool->GetVfxPrefab(_request->VfxId); source && place)
        {
            _effect = Instantiate(source, place);
            _effect->GetTransform()->SetLocalPosition({_request->PosX, _request->PosY, _request->PosZ});
        }
    }
    _stateMachine.Next(State::Idle);
}

} // namespace App
