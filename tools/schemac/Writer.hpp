#pragma once
#include "Schema.hpp"

#include <filesystem>

// Writes the record types below `folder`: for schema/user/chara.schema the files records/user/chara.hpp, .cpp and
// chara_names.hpp, and for all of them records/Lookups.hpp, Tables.hpp and Messages.hpp. A file that would not change
// is left alone.
void WriteRecords(const Schema& schema, const std::filesystem::path& folder);
