/*
 * Finds story scenes by type, chapter or bond character, and answers questions about their
 * conditions, titles, party and styles. The condition queries go through the GetConditionRecords
 * defined here, which narrows the scene's conditions to one type; the difficulty check, the bond
 * character and the search for Another all start from that list. The remaining functions follow an
 * id from the scene into another table, or search a table for rows that point back at the scene.
 * All of it is read-only and works from the tables passed in.
 */
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/player_style.hpp"

#include <algorithm>

namespace App
{

namespace
{

using ConditionType = MstDramaSceneConditionTypeEnum;

// A null scene yields a null title, so both label functions can pass their scene on unchecked.
Ref<const MstDramaSceneTitleRecord> TitleOf(const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    return scene ? master.Get<MstDramaSceneTitleRecord>().Get(scene->DramaTitleId) : nullptr;
}

} // namespace

List<Ref<const MstDramaSceneRecord>> GetSceneTypeList(
    const MasterTable<MstDramaSceneRecord>& table, MstDramaSceneTypeEnum sceneType)
{
    return FindAllBy(table, &MstDramaSceneRecord::SceneType, sceneType);
}

List<Ref<const MstDramaSceneRecord>> GetSceneTypeList(
    const MasterTable<MstDramaSceneRecord>& table, int64_t chapterId, MstDramaSceneTypeEnum sceneType)
{
    return table.FindAll(
        [&](const auto& scene) { return scene.ChapterId == chapterId && scene.SceneType == sceneType; });
}

List<Ref<const MstDramaSceneRecord>> GetCharaBondDramaList(
    const MasterdataAccessor& master, MstQuestDifficultyEnum difficulty, int64_t chapterId, int64_t charaId)
{
    return master.Get<MstDramaSceneRecord>().FindAll(
        [&](const auto& scene)
        {
            // Comes first so that scenes of other chapters are dropped before their conditions are
            // gathered. A chapterId of 0 switches the check off.
            if (chapterId != 0 && scene.ChapterId != chapterId)
                return false;
            const auto bonds = GetConditionRecords(&scene, ConditionType::TotalBond, master);
            // One bond condition on the character is enough, even if the scene has bond conditions
            // on others too. The difficulty is checked last, as it gathers conditions again.
            return std::any_of(bonds.begin(), bonds.end(), [&](const auto& bond) { return bond->CharaId == charaId; })
                && CheckDifficultyCondition(&scene, master, difficulty);
        });
}

List<Ref<const MstDramaSceneConditionRecord>> GetConditionRecords(
    const MstDramaSceneRecord* scene, ConditionType type, const MasterdataAccessor& master)
{
    // The shared function takes no type, so the filtering happens here. remove_if keeps the order
    // of the rest, which matters to callers that take the first match.
    auto conditions = Shared::GetConditionRecords(scene, master);
    conditions.erase(std::remove_if(conditions.begin(), conditions.end(),
                         [&](const auto& condition) { return condition->ConditionType != type; }),
        conditions.end());
    return conditions;
}

bool CheckDifficultyCondition(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master, MstQuestDifficultyEnum difficulty)
{
    const auto places = GetConditionRecords(scene, ConditionType::OpenMapPlace, master);
    // Only the first map place decides, and a scene without one passes at any difficulty. The
    // comparison relies on the enum rising with difficulty: a place at Another fails for anything
    // lower.
    return places.empty() || places[0]->Difficulty <= difficulty;
}

bool CheckNeedKeyCharaDrama(const MstDramaSceneRecord* scene, int64_t charaId)
{
    // A scene without a key character needs nobody. With key character 7, charaId 5 gives true and
    // 7 gives false.
    return scene && scene->KeyCharaId > 0 && scene->KeyCharaId != charaId;
}

int64_t GetBondCharaId(const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    for (const auto& bond : GetConditionRecords(scene, ConditionType::TotalBond, master))
        if (bond->Id > 0 && bond->CharaId > 0)
            return bond->CharaId;
    return 0;
}

Ref<const MstDramaSceneConditionRecord> GetDramaSceneConditionAnother(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master, ConditionType type)
{
    for (auto& condition : GetConditionRecords(scene, type, master))
        if (condition->Difficulty == MstQuestDifficultyEnum::Another)
            return condition;
    return nullptr;
}

bool IsDramaReleaseOnlyAnother(const MstDramaSceneRecord* scene, const MasterdataAccessor& master, ConditionType type)
{
    // One condition at Another is enough, whatever the difficulty of the others of this type.
    return GetDramaSceneConditionAnother(scene, master, type) != nullptr;
}

int64_t SortDisplayCondition(
    const MstDramaSceneConditionRecord& l, const MstDramaSceneConditionRecord& r, const MasterdataAccessor& master)
{
    const auto types = master.Get<MstDramaSceneConditionTypeParamRecord>();
    const auto left = GetRecord(types, l.ConditionType), right = GetRecord(types, r.ConditionType);
    // Types are ordered first; ids decide when the orders are equal or a type has no row. Orders 2
    // and 5 give -3, so l comes first. Widening before the subtraction keeps it from overflowing
    // in a narrower type.
    if (left && right && left->DisplayOrder != right->DisplayOrder)
        return int64_t(left->DisplayOrder) - right->DisplayOrder;
    // With ids 14 and 9 this gives 5, so r comes first. A sort must test for a result below 0,
    // since any difference would count as true.
    return l.Id - r.Id;
}

Ref<const MstDramaSceneConditionTypeParamRecord> GetRecord(
    const MasterTable<MstDramaSceneConditionTypeParamRecord>& table, ConditionType type)
{
    return FindBy(table, &MstDramaSceneConditionTypeParamRecord::ConditionType, type);
}

std::string GetDramaTitleLabel(const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    return FieldOf(TitleOf(scene, master), &MstDramaSceneTitleRecord::DramaTitle);
}

std::string GetCampDramaTitleLabel(const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    return FieldOf(TitleOf(scene, master), &MstDramaSceneTitleRecord::CampTitle);
}

List<Ref<const MstDramaScenePartyParamRecord>> GetPartyParamRecords(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    // An id below 1 means that the scene sets no party, so the table is not asked at all.
    if (!scene || scene->PartyParamId < 1)
        return List<Ref<const MstDramaScenePartyParamRecord>>::Empty();
    return master.Get<MstDramaScenePartyParamRecord>().GetSet(scene->PartyParamId);
}

List<Ref<const MstPlayerStyleRecord>> GetJoinDramaStyleRecords(
    const MstDramaSceneRecord* scene, const MasterdataAccessor& master)
{
    // The link is stored on the style, not on the scene, so the whole style table is searched for
    // the scene's id.
    return scene ? FindAllBy(master.Get<MstPlayerStyleRecord>(), &MstPlayerStyleRecord::JoinDramaSceneId, scene->Id)
                 : List<Ref<const MstPlayerStyleRecord>>::Empty();
}

bool IsCampDrama(const MstDramaSceneRecord* scene)
{
    using enum MstDramaSceneTypeEnum;
    // The short names come from the using declaration above. A new scene type stays out of camp
    // until it is listed here.
    return scene && (scene->SceneType == Varnel || scene->SceneType == KeyChara || scene->SceneType == Sub);
}

} // namespace App
