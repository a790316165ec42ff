// Texts that stand in the design data by themselves.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/message_ids_names.hpp"
#include "records/master/settings_names.hpp"
#include "records/master/text_names.hpp"

namespace Shared
{

// Empty for a message without a text.
Text GetMessage(const MasterTable<MstMessageRecord>& table, MstMessageTypeEnum type);
Text GetMessage(const MstMessageRecord* message);

// "First Ebb · Wet Feet" in English: names that belong together, without those that are empty.
std::string JoinNames(std::initializer_list<std::string_view> names, const MasterdataAccessor& master);
std::string GetChangeText(
    std::string_view points, std::string_view change, const MasterdataAccessor& master); // "Beats +1"

Ref<const MstVersionRecord> GetRecord(const MasterTable<MstVersionRecord>& table);
Text GetSns(const MasterTable<MstVersionRecord>& table);

} // namespace Shared
