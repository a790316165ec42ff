#include "data/rules/settings/TextRecords.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "records/master/settings.hpp"
#include "records/master/text.hpp"

namespace Shared
{

Text GetMessage(const MasterTable<MstMessageRecord>& table, MstMessageTypeEnum type)
{
    return GetMessage(GetRecord(table, type));
}

Text GetMessage(const MstMessageRecord* message) { return message ? message->Ja : Text::Empty(); }

Ref<const MstVersionRecord> GetRecord(const MasterTable<MstVersionRecord>& table)
{
    return table.Find([](const MstVersionRecord& row) { return row.Id > 0; });
}

Text GetSns(const MasterTable<MstVersionRecord>& table)
{
    const auto version = GetRecord(table);
    return version ? version->Sns : Text::Empty();
}

} // namespace Shared
