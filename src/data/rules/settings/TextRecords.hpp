// Texts that stand in the design data by themselves.
#pragma once
#include "data/master/MasterTable.hpp"
#include "records/master/message_ids_names.hpp"
#include "records/master/settings_names.hpp"
#include "records/master/text_names.hpp"

namespace Shared
{

// Empty for a message without a text.
Text GetMessage(const MasterTable<MstMessageRecord>& table, MstMessageTypeEnum type);
Text GetMessage(const MstMessageRecord* message);

Ref<const MstVersionRecord> GetRecord(const MasterTable<MstVersionRecord>& table);
Text GetSns(const MasterTable<MstVersionRecord>& table);

} // namespace Shared
