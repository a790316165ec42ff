#pragma once
#include "base/SafeFile.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/Platform.hpp"
#include "records/Tables.hpp"

// The game's own design data; for targets that depend on pack_tables.
inline void LoadDesignData(Shared::MasterdataAccessor& master, const std::string& language = "en")
{
    using namespace Shared;
    for (const TableInfo& info : Tables)
        master.Set(MasterRows::Unpack(*info.Record,
            ReadWholeFile(Engine::Folders::BuiltIn() + "/tables/" + language + "/" + std::string(info.Name) + ".pack")
                .value_or(""),
            ""));
}
