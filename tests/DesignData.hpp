#pragma once
#include "base/SafeFile.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/Platform.hpp"
#include "records/Tables.hpp"

// The game's own design data, in English; for targets that depend on pack_tables.
inline void LoadDesignData(Shared::MasterdataAccessor& master)
{
    using namespace Shared;
    for (const TableInfo& info : Tables)
        master.Set(MasterRows::Unpack(*info.Record,
            ReadWholeFile(Engine::Folders::BuiltIn() + "/tables/en/" + std::string(info.Name) + ".pack").value_or(""),
            ""));
}
