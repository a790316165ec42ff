// The words that the record book collects, and the pictures of the album.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/drama_stage_names.hpp"
#include "records/master/item_names.hpp"
#include "records/master/keyword_names.hpp"

namespace App
{

int32_t GetLvMax(const MstKeywordRecord* keyword, const MasterdataAccessor& master);
// True for levels above the maximum too, not just for the maximum itself.
bool IsLvMax(const MstKeywordRecord* keyword, int32_t level, const MasterdataAccessor& master);
// Only an exact match counts: null when the keyword is null or has no element of this level, with
// no nearby level in its place.
Ref<const MstKeywordElementRecord> GetElementRecord(
    const MstKeywordRecord* keyword, int32_t level, const MasterdataAccessor& master);
Ref<const MstKeywordElementRecord> GetFirstElementRecord(
    const MstKeywordRecord* keyword, const MasterdataAccessor& master); // of the lowest level

// The word without those tags that aren't kept.
std::string GetWord(const MstKeywordElementRecord* element, bool isRuby, bool isSize, bool isVoffset);
// Drops the ruby tags but keeps those for size and vertical offset.
inline std::string CreateVarnelWord(const MstKeywordElementRecord* element)
{
    return GetWord(element, false, true, true);
}

// Searches by the set's KeywordId, not by its own key.
Ref<const MstKeywordSetRecord> GetRecord(const MasterTable<MstKeywordSetRecord>& table, int64_t keywordId);

List<Ref<const MstStillRecord>> GetStillTypeRecords(
    const MasterTable<MstStillRecord>& table, MstStillTypeEnum stillType);
// Comes in the order of OrderNo, whereas GetStillTypeRecords does no sorting of its own.
List<Ref<const MstStillRecord>> GetMainStoryStillRecords(
    const MasterTable<MstStillRecord>& table, int64_t worldLayerId);
// Null as well for a still that isn't a movie.
Ref<const MstMovieFileRecord> GetMovieFileRecord(const MstStillRecord* still, const MasterdataAccessor& master);
bool IsSnsBroadcastAllow(const MstStillRecord* still, const MasterdataAccessor& master, Time now);

} // namespace App
