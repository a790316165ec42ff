#pragma once
#include "Schema.hpp"

#include <filesystem>

// Writes the record types below `folder`: for schema/user/chara.schema the files records/user/chara.hpp and .cpp, and
// for all of them records/Forward.hpp, Tables.hpp and Messages.hpp. A file that would not change is left alone.
void WriteRecords(const Schema& schema, const std::filesystem::path& folder);
