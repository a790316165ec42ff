#pragma once
#include "core/debug/DebugMenuButtonListTree.hpp"
#include "data/master/MasterTable.hpp"

#include <string_view>

// One design table, straight from its file of readable rows, for developers' tools.
namespace App::EditorSingleMasterAccessor
{

// Empty when the file can't be read.
std::shared_ptr<const MasterRows> LoadMaster(const RecordInfo& record, const std::string& jsonName);
template <class T>
MasterTable<T> LoadMaster(const std::string& jsonName)
{
    return {LoadMaster(RecordOf<T>::Info, jsonName), nullptr};
}

std::string GetMenuName(const MasterRows& rows, size_t index); // "310100 : Fog Belfry"

// A menu of the rows whose text has the filter in it; a tap tells the row's id.
DebugMenuButtonListTree FilterList(
    std::string title, const MasterRows& rows, std::string_view filter, const Callback<void(int64_t)>& onPick);

} // namespace App::EditorSingleMasterAccessor
