/*
 * Fills the accessor with the tables that come with the app, reading each from the folder of the
 * current TextLanguage. The language therefore has to be set before Load().
 */
#include "storage/StreamingAssetsMaster.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "engine/TextLanguage.hpp"
#include "storage/Serializer.hpp"

namespace App
{

namespace
{

bool LoadTable(const StreamingAssetsMaster::MasterJsonNamePair& table, const std::string& builtIn, bool isReplacing)
{
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    // Dereferenced at once, so every name in MasterTableFileNames has to be one that the accessor
    // knows.
    const RecordInfo& record = *MasterdataAccessor::FindRecord(table.RecordTypeName);
    // Rows already there count as success and are kept, so a later table isn't replaced by the
    // built-in one.
    if (!isReplacing && master.Rows(record) && master.Rows(record)->Count() > 0)
        return true;
    const std::optional<std::string> packed =
        Serializer::ReadFile(StreamingAssetsMaster::GetPath(table, builtIn), SerializeType::MessagePack);
    const std::shared_ptr<const MasterRows> rows = packed ? MasterRows::Unpack(record, *packed, "") : nullptr;
    if (rows)
        master.Set(rows);
    return rows != nullptr;
}

} // namespace

std::string StreamingAssetsMaster::GetPath(const MasterJsonNamePair& table, const std::string& builtIn)
{
    // The extension gives way: "mst_0000.json" in Japanese is read from "Mst/ja/mst_0000.save".
    return Serializer::FilePath(
        builtIn + "/Mst/" + TextLanguage + "/" + std::string(table.SaveName), SerializeType::MessagePack);
}

bool StreamingAssetsMaster::Load(const std::string& builtIn, bool isReplacing)
{
    bool isComplete = true;
    // &= doesn't stop at a failure, so the remaining tables are still tried.
    for (const MasterJsonNamePair& table : MasterTableFileNames)
        isComplete &= LoadTable(table, builtIn, isReplacing);
    return isComplete;
}

} // namespace App
