/*
 * Finds what belongs to a cooking by following ids from its record through other master tables:
 * title, food, cook, and the characters who take part. GetCookingCharaInfos gives the characters'
 * shares, and each of these leads on to its lines through GetCookingCharaEpisodes and to its taste
 * through GetTasteType. Nothing is kept between calls.
 */
#include "data/queries/camp/MstCampCookingRecordExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/camp.hpp"
#include "records/master/drama.hpp"
#include "records/master/drama_stage.hpp"

namespace App
{

List<Ref<const MstCampCookingRecord>> GetSortedRecordList(const MasterTable<MstCampCookingRecord>& table)
{
    // The record with id 0 is no real cooking and is left out.
    return Sorted(table.FindAll([](const auto& cooking) { return cooking.Id != 0; }), &MstCampCookingRecord::Id);
}

std::string GetTitleLabel(const MstCampCookingRecord* cooking, const MasterdataAccessor& master)
{
    const int64_t titleId = FieldOf(cooking, &MstCampCookingRecord::TitleId);
    return FieldOf(master.Get<MstDramaSceneTitleRecord>().Get(titleId), &MstDramaSceneTitleRecord::CampTitle);
}

std::string GetFoodName(const MstCampCookingRecord* cooking, const MasterdataAccessor& master)
{
    const auto food = master.Get<MstFoodRecord>().Get(FieldOf(cooking, &MstCampCookingRecord::FoodId));
    // A food with an id of 0 or below counts as none, so its name isn't shown even if it has one.
    return food && food->Id > 0 ? food->DisplayName : "";
}

int64_t GetNavigatorCharaId(const MstCampCookingRecord* cooking, const MasterdataAccessor& master)
{
    // The cooking names only a face; the character is found through the default body of that face.
    const auto face = master.Get<MstDramaCharaFaceRecord>().Get(FieldOf(cooking, &MstCampCookingRecord::CharaFaceId));
    const auto body = face ? master.Get<MstDramaCharaBodyRecord>().Get(face->DefaultBodyId) : nullptr;
    return FieldOf(body, &MstDramaCharaBodyRecord::CharaId);
}

List<Ref<const MstCampCookingCharaInfoRecord>> GetCookingCharaInfos(int64_t cookingId, const MasterdataAccessor& master)
{
    // Shares are filed under the episode type, not the cooking's own id, so cookings of the same
    // type have the same ones.
    const auto cooking = master.Get<MstCampCookingRecord>().Get(cookingId);
    return cooking ? FindAllBy(master.Get<MstCampCookingCharaInfoRecord>(), &MstCampCookingCharaInfoRecord::Id,
                         cooking->EpisodeTypeId)
                   : List<Ref<const MstCampCookingCharaInfoRecord>>::Empty();
}

List<Ref<const MstCampCookingEpisodeRecord>> GetCookingCharaEpisodes(
    const MstCampCookingCharaInfoRecord* charaInfo, const MasterdataAccessor& master)
{
    const int64_t episodeId = FieldOf(charaInfo, &MstCampCookingCharaInfoRecord::CookingEpisodeId);
    // The lines of an episode share its Id, and SubId puts them in order.
    return Sorted(FindAllBy(master.Get<MstCampCookingEpisodeRecord>(), &MstCampCookingEpisodeRecord::Id, episodeId),
        &MstCampCookingEpisodeRecord::SubId);
}

MstCampCookingTasteTypeEnum GetTasteType(
    const MstCampCookingCharaInfoRecord* charaInfo, const MasterdataAccessor& master)
{
    const int64_t tasteId = FieldOf(charaInfo, &MstCampCookingCharaInfoRecord::TasteId);
    return FieldOf(master.Get<MstCampCookingTasteRecord>().Get(tasteId), &MstCampCookingTasteRecord::TasteType);
}

List<Ref<const MstFoodRecord>> GetFoodRecords(const MasterTable<MstFoodRecord>& table, int64_t worldLayerId)
{
    return FindAllBy(table, &MstFoodRecord::WorldLayerId, worldLayerId);
}

} // namespace App
