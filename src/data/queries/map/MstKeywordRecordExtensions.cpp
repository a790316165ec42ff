/*
 * Looks up keywords with their elements, one level to each element row, and stills with their
 * movies and sharing periods. A keyword's elements are found by the keyword's own Id, and the
 * level queries scan them afresh on each call. GetWord then turns a chosen element into text.
 */
#include "data/queries/map/MstKeywordRecordExtensions.hpp"

#include "core/util/StringDefine.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/item.hpp"
#include "records/master/keyword.hpp"
#include "records/master/web.hpp"

#include <algorithm>

namespace App
{

// The search starts from 0, so a null keyword or one without elements gives 0 instead of failing.
int32_t GetLvMax(const MstKeywordRecord* keyword, const MasterdataAccessor& master)
{
    int32_t level = 0;
    if (keyword)
        for (const auto& element : master.Get<MstKeywordElementRecord>().Each(keyword->Id))
            level = std::max(level, element.Lv);
    return level;
}

// Where GetLvMax finds no elements the maximum is 0, so level 0 already counts as reached.
bool IsLvMax(const MstKeywordRecord* keyword, int32_t level, const MasterdataAccessor& master)
{
    return level >= GetLvMax(keyword, master);
}

Ref<const MstKeywordElementRecord> GetElementRecord(
    const MstKeywordRecord* keyword, int32_t level, const MasterdataAccessor& master)
{
    if (!keyword)
        return nullptr;
    return master.Get<MstKeywordElementRecord>().Find(
        [&](const auto& element) { return element.Id == keyword->Id && element.Lv == level; });
}

// Doesn't rely on the order of the rows: levels 3, 1, 2 give the element of level 1. Of two
// elements with the same lowest level, the one met first stays.
Ref<const MstKeywordElementRecord> GetFirstElementRecord(
    const MstKeywordRecord* keyword, const MasterdataAccessor& master)
{
    Ref<const MstKeywordElementRecord> first;
    if (keyword)
        for (const auto& element : master.Get<MstKeywordElementRecord>().GetSet(keyword->Id))
            if (!first || element->Lv < first->Lv)
                first = element;
    return first;
}

std::string GetWord(const MstKeywordElementRecord* element, bool isRuby, bool isSize, bool isVoffset)
{
    std::string word = FieldOf(element, &MstKeywordElementRecord::Word);
    if (!isRuby)
        word = StringDefine::DeleteRuby(std::move(word));
    if (!isSize)
        word = StringDefine::DeleteSize(std::move(word));
    if (!isVoffset)
        word = StringDefine::DeleteVoffset(std::move(word));
    return word;
}

Ref<const MstKeywordSetRecord> GetRecord(const MasterTable<MstKeywordSetRecord>& table, int64_t keywordId)
{
    return FindBy(table, &MstKeywordSetRecord::KeywordId, keywordId);
}

List<Ref<const MstStillRecord>> GetStillTypeRecords(
    const MasterTable<MstStillRecord>& table, MstStillTypeEnum stillType)
{
    return FindAllBy(table, &MstStillRecord::StillType, stillType);
}

// StillTypeValue is compared with a layer only for main story stills, so the type has to be tested
// along with it.
List<Ref<const MstStillRecord>> GetMainStoryStillRecords(const MasterTable<MstStillRecord>& table, int64_t worldLayerId)
{
    return Sorted(
        table.FindAll([&](const auto& still)
            { return still.StillType == MstStillTypeEnum::MainStory && still.StillTypeValue == worldLayerId; }),
        &MstStillRecord::OrderNo);
}

Ref<const MstMovieFileRecord> GetMovieFileRecord(const MstStillRecord* still, const MasterdataAccessor& master)
{
    // StillMediaTypeValue is taken as a movie's key only when the medium is a movie; for other
    // media the lookup must not be made.
    if (!still || still->StillMediaType != MstStillMediaTypeEnum::Movie)
        return nullptr;
    return master.Get<MstMovieFileRecord>().Get(still->StillMediaTypeValue);
}

bool IsSnsBroadcastAllow(const MstStillRecord* still, const MasterdataAccessor& master, Time now)
{
    // A period of 0 or less means that no period is set, so sharing is free.
    if (!still || still->SnsPeriod <= 0)
        return true;
    const auto period = master.Get<MstSnsPeriodRecord>().Get(still->SnsPeriod);
    // With a period, sharing opens at its end, that moment included: for an end at 12:00, 11:59 is
    // refused and 12:00 is allowed. A period that has no row holds nothing back.
    return !period || now >= period->EndTime;
}

} // namespace App
