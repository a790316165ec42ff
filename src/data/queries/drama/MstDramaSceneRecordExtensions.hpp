/*
 * Declares the queries on story scenes: selecting them, reading their conditions, and looking up
 * the titles, parties and styles tied to them. Callers hand in the table or the accessor to
 * search, so the functions hold no data of their own. Lists come back as Refs to master records,
 * and lookups of a single record can return null.
 */
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/drama_names.hpp"
#include "records/master/player_style_names.hpp"

namespace App
{

List<Ref<const MstDramaSceneRecord>> GetSceneTypeList(
    const MasterTable<MstDramaSceneRecord>& table, MstDramaSceneTypeEnum sceneType);
// The chapter id is matched exactly: 0 does not mean all chapters here, unlike in
// GetCharaBondDramaList.
List<Ref<const MstDramaSceneRecord>> GetSceneTypeList(
    const MasterTable<MstDramaSceneRecord>& table, int64_t chapterId, MstDramaSceneTypeEnum sceneType);
// The bond stories of a character, in one chapter or, for 0, in all.
List<Ref<const MstDramaSceneRecord>> GetCharaBondDramaList(
    const MasterdataAccessor& master, MstQuestDifficultyEnum difficulty, int64_t chapterId, int64_t charaId);

List<Ref<const MstDramaSceneConditionRecord>> GetConditionRecords(
    const MstDramaSceneRecord* scene, MstDramaSceneConditionTypeEnum type, const MasterdataAccessor& master);
// True also for a scene that has no condition on a map place.
bool CheckDifficultyCondition(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master, MstQuestDifficultyEnum difficulty);
bool CheckNeedKeyCharaDrama(const MstDramaSceneRecord* scene, int64_t charaId); // whether it is another one's
int64_t GetBondCharaId(const MstDramaSceneRecord* scene, const MasterdataAccessor& master); // 0 for none
// Null when no condition of this type has the difficulty Another.
Ref<const MstDramaSceneConditionRecord> GetDramaSceneConditionAnother(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master, MstDramaSceneConditionTypeEnum type);
bool IsDramaReleaseOnlyAnother(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master, MstDramaSceneConditionTypeEnum type);
// Below 0 when `l` is shown first.
int64_t SortDisplayCondition(
    const MstDramaSceneConditionRecord& l, const MstDramaSceneConditionRecord& r, const MasterdataAccessor& master);
// The display settings of a condition type; SortDisplayCondition takes its order from them.
Ref<const MstDramaSceneConditionTypeParamRecord> GetRecord(
    const MasterTable<MstDramaSceneConditionTypeParamRecord>& table, MstDramaSceneConditionTypeEnum type);

std::string GetDramaTitleLabel(const MstDramaSceneRecord* scene, const MasterdataAccessor& master);
std::string GetCampDramaTitleLabel(const MstDramaSceneRecord* scene, const MasterdataAccessor& master);
// Empty for a null scene or one without a party id.
List<Ref<const MstDramaScenePartyParamRecord>> GetPartyParamRecords(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master);
// The styles whose JoinDramaSceneId names this scene; empty for a null scene.
List<Ref<const MstPlayerStyleRecord>> GetJoinDramaStyleRecords(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master);
bool IsCampDrama(const MstDramaSceneRecord* scene);

} // namespace App
