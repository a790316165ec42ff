/*
 * Looks up texts in the design data and joins short ones by a form that the settings may replace,
 * with an empty text for a missing message or version and the usual form for a missing setting.
 */
#include "data/rules/settings/TextRecords.hpp"

#include "base/Format.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "records/master/settings.hpp"
#include "records/master/text.hpp"

namespace Shared
{

namespace
{

std::string FormOf(MstCommonSettingTypeEnum type, std::string_view usual, const MasterdataAccessor& master)
{
    const auto setting = GetRecord(master.Get<MstCommonSettingParamRecord>(), type);
    // An empty form would wipe out the names, so it counts as missing.
    return setting && !setting->StrParam1.empty() ? std::string(setting->StrParam1) : std::string(usual);
}

} // namespace

Text GetMessage(const MasterTable<MstMessageRecord>& table, MstMessageTypeEnum type)
{
    return GetMessage(GetRecord(table, type));
}

Text GetMessage(const MstMessageRecord* message) { return message ? message->Ja : Text::Empty(); }

std::string JoinNames(std::initializer_list<std::string_view> names, const MasterdataAccessor& master)
{
    const std::string form = FormOf(MstCommonSettingTypeEnum::JoinedNames, "{0} {1}", master);
    std::string joined;
    // What is joined so far goes in as {0}: A, an empty name, B and C become "A B", then "A B C"
    // in the usual form. The first name is taken as it is, so that no separator stands in front.
    for (const std::string_view name : names)
        if (!name.empty())
            joined = joined.empty() ? std::string(name) : Format(form, {joined, name});
    return joined;
}

std::string GetChangeText(std::string_view points, std::string_view change, const MasterdataAccessor& master)
{
    return Format(FormOf(MstCommonSettingTypeEnum::ChangedPoints, "{0}{1}", master), {points, change});
}

Ref<const MstVersionRecord> GetRecord(const MasterTable<MstVersionRecord>& table)
{
    // A row with an Id of 0 or less doesn't count as a version.
    return table.Find([](const MstVersionRecord& row) { return row.Id > 0; });
}

Text GetSns(const MasterTable<MstVersionRecord>& table)
{
    const auto version = GetRecord(table);
    return version ? version->Sns : Text::Empty();
}

} // namespace Shared
