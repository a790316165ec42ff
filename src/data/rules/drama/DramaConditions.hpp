/*
 * Declares the lookups that lead from a story scene to its layer, type, conditions and party
 * edits.
 */
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/drama_names.hpp"

namespace Shared
{

int64_t GetWorldLayerId(const MstDramaSceneRecord* scene, const MasterdataAccessor& master); // 0 for none
Ref<const MstDramaSceneTypeParamRecord> GetSceneTypeParamRecord(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master);
// False for a null type, so the result of GetSceneTypeParamRecord can be passed on unchecked.
bool IsEnableReplay(const MstDramaSceneTypeParamRecord* type);
bool IsForceReplay(const MstDramaSceneRecord* scene, const MasterdataAccessor& master);

// What must hold before the scene can be read.
List<Ref<const MstDramaSceneConditionRecord>> GetConditionRecords(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master);
// Takes only TotalBond conditions with a positive CharaId; duplicates are kept.
List<int64_t> GetConditionCharaIds(const MstDramaSceneRecord* scene, const MasterdataAccessor& master); // ascending
bool IsExistConditionWorldLayerBondAll(const MstDramaSceneRecord* scene, const MasterdataAccessor& master);

// Empty, not null, for a null scene or a PartyEditId below 1.
List<Ref<const MstDramaScenePartyEditRecord>> GetPartyEditRecords(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master);

} // namespace Shared
