// Cooking at the camp: who cooks what, and who likes it.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/camp_names.hpp"

#include <string>

namespace App
{

List<Ref<const MstCampCookingRecord>> GetSortedRecordList(const MasterTable<MstCampCookingRecord>& table); // by id
std::string GetTitleLabel(const MstCampCookingRecord* cooking, const MasterdataAccessor& master);
std::string GetFoodName(const MstCampCookingRecord* cooking, const MasterdataAccessor& master);
int64_t GetNavigatorCharaId(const MstCampCookingRecord* cooking, const MasterdataAccessor& master); // who cooks

// Each character's share in a cooking, and the lines of its episode.
List<Ref<const MstCampCookingCharaInfoRecord>> GetCookingCharaInfos(
    int64_t cookingId, const MasterdataAccessor& master);
List<Ref<const MstCampCookingEpisodeRecord>> GetCookingCharaEpisodes(
    const MstCampCookingCharaInfoRecord* charaInfo, const MasterdataAccessor& master);
MstCampCookingTasteTypeEnum GetTasteType(
    const MstCampCookingCharaInfoRecord* charaInfo, const MasterdataAccessor& master);

List<Ref<const MstFoodRecord>> GetFoodRecords(const MasterTable<MstFoodRecord>& table, int64_t worldLayerId);

} // namespace App
