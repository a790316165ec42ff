/*
 * Resolves what a story scene's master row points to: its world layer, the parameters of its type,
 * its unlock conditions and its party edits. The scene carries only ids, and the functions follow
 * them through the master tables without keeping any state. GetConditionRecords expands the
 * scene's condition set, and the functions that ask about one kind of condition filter its result.
 */
#include "data/rules/drama/DramaConditions.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "records/Lookups.hpp"
#include "records/master/drama.hpp"

#include <algorithm>

namespace Shared
{

int64_t GetWorldLayerId(const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    const auto chapter = GetChapterId(scene, master);
    return chapter ? chapter->WorldLayerId : 0;
}

Ref<const MstDramaSceneTypeParamRecord> GetSceneTypeParamRecord(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    return scene ? GetRecord(master.Get<MstDramaSceneTypeParamRecord>(), scene->SceneType) : nullptr;
}

bool IsEnableReplay(const MstDramaSceneTypeParamRecord* type) { return type && type->ReplayFlag > 0; }

// Both flags have to agree: the scene's own flag counts for nothing when its type has no replay,
// or when no row exists for the type.
bool IsForceReplay(const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    return scene && scene->ForceReplayFlag > 0 && IsEnableReplay(GetSceneTypeParamRecord(scene, master));
}

List<Ref<const MstDramaSceneConditionRecord>> GetConditionRecords(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    auto conditions = List<Ref<const MstDramaSceneConditionRecord>>::Empty();
    if (!scene || scene->ConditionSetId <= 0)
        return conditions;
    // A set row whose condition can't be found is skipped, so the list may be shorter than the
    // set.
    for (const auto& row : master.Get<MstDramaSceneConditionSetRecord>().Each(scene->ConditionSetId))
        if (auto condition = GetConditionId(&row, master))
            conditions.push_back(std::move(condition));
    return conditions;
}

List<int64_t> GetConditionCharaIds(const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    List<int64_t> ids = List<int64_t>::Empty();
    for (const auto& condition : GetConditionRecords(scene, master))
        if (condition->ConditionType == MstDramaSceneConditionTypeEnum::TotalBond && condition->CharaId > 0)
            ids.push_back(condition->CharaId);
    // Only the order is settled here. A character named by two TotalBond conditions stays in the
    // list twice.
    std::sort(ids.begin(), ids.end());
    return ids;
}

bool IsExistConditionWorldLayerBondAll(const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    const auto conditions = GetConditionRecords(scene, master);
    return std::any_of(conditions.begin(), conditions.end(), [](const auto& condition)
        { return condition->ConditionType == MstDramaSceneConditionTypeEnum::WorldLayerBondAll; });
}

List<Ref<const MstDramaScenePartyEditRecord>> GetPartyEditRecords(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    if (!scene || scene->PartyEditId < 1)
        return List<Ref<const MstDramaScenePartyEditRecord>>::Empty();
    return master.Get<MstDramaScenePartyEditRecord>().GetSet(scene->PartyEditId);
}

} // namespace Shared
