#include "server/game/MasterStore.hpp"

#include "base/Codec.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "data/master/MasterHashAlgorithm.hpp"
#include "records/Tables.hpp"

#include <charconv>

namespace Server
{

MasterStore::MasterStore(const std::string& folder, const std::string& versionFile)
{
    static const std::string empty = Compress(std::string(1, '\x90'));
    for (const TableInfo& info : Tables)
    {
        if (info.Name.starts_with("MstDebug"))
            continue;
        auto table = MakeRef<PackedMasterTable>();
        table->PackedArray = ReadWholeFile(folder + "/" + std::string(info.Name) + ".pack").value_or(empty);
        table->Version = MasterHashAlgorithmSHA512Managed::CalcTableVersion(table->PackedArray);
        table->RecordTypeName = std::string(info.Record->Name);
        auto rows = MasterRows::Unpack(*info.Record, table->PackedArray, table->Version);
        if (!rows)
            throw std::runtime_error("damaged: " + std::string(info.Name) + ".pack");
        _master.Set(std::move(rows));

        auto hash = MakeRef<MasterHash>();
        hash->RecordTypeName = table->RecordTypeName;
        hash->Version = table->Version;
        _hashes.push_back(hash);
        _tables.emplace(table->RecordTypeName, std::move(table));
    }

    const std::string version = MasterHashAlgorithmSHA512Managed::CalcHashListVersion(_hashes);
    const std::string kept = ReadWholeFile(versionFile).value_or("");
    std::from_chars(kept.data(), kept.data() + kept.size(), _version);
    if (!kept.ends_with(version))
    {
        _version += !kept.empty();
        if (!WriteFileSafely(versionFile, std::to_string(_version) + " " + version))
            throw std::runtime_error("can't write " + versionFile);
    }
}

Ref<PackedMasterTable> MasterStore::Table(std::string_view recordTypeName) const
{
    const auto found = _tables.find(recordTypeName);
    return found == _tables.end() ? nullptr : found->second;
}

} // namespace Server
