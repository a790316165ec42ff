/*
 * Replaces words in texts to be shared by the rows of a master table, and finds the rows for a
 * message or a source of points by their enum. Replace depends on the order that GetRecords gives.
 */
#include "data/queries/sns/MstSnsRecordExtensions.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "records/master/web.hpp"

namespace App
{

List<Ref<const MstSnsHashTagReplaceRecord>> GetRecords(const MasterTable<MstSnsHashTagReplaceRecord>& table)
{
    // Rows with an Id below 1 take no part. The later sort makes Priority the main key, and Id
    // decides among equals only as long as Sorted keeps equal rows in their order.
    const auto rows = table.FindAll([](const auto& row) { return row.Id >= 1; });
    return Sorted(Sorted(rows, &MstSnsHashTagReplaceRecord::Id), &MstSnsHashTagReplaceRecord::Priority);
}

Text Replace(const MasterdataAccessor& master, Text text)
{
    if (text.empty())
        return text;
    // Results chain: if one row turns "a" into "b" and a later one "b" into "c", an "a" ends up as
    // "c".
    for (const auto& row : GetRecords(master.Get<MstSnsHashTagReplaceRecord>()))
        text = StringExtensions::ReplaceAll(std::move(text), row->Name, row->Replace);
    return text;
}

Ref<const MstSnsMessageParamRecord> GetRecord(
    const MasterTable<MstSnsMessageParamRecord>& table, MstSnsMessageEnum message)
{
    return FindBy(table, &MstSnsMessageParamRecord::EnumId, message);
}

Ref<const MstSnsPointFromParamRecord> GetRecord(
    const MasterTable<MstSnsPointFromParamRecord>& table, MstSnsPointFromEnum source)
{
    return FindBy(table, &MstSnsPointFromParamRecord::EnumId, source);
}

} // namespace App
