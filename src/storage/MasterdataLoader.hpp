#pragma once
#include "core/App.hpp"
#include "records/protocol/master_data.hpp"

#include <string>

namespace App
{

// What the client knows of one design table besides its rows.
struct MasterdataLoader
{
    const RecordInfo& Record;
    std::string CacheFileName; // without folder and extension
    std::string Version; // of the rows in memory; empty unless they are known to be what the server sent
    Ref<PackedMasterTable> Unsaved; // received, and not in the cache yet

    bool IsBusy = false; // its file is being read or written
    bool LoadError = false; // there was no table in the file
    bool ValidationError = false; // there was one, but not the one that had been written
};

} // namespace App
