#include "server/game/MasterStore.hpp"

#include "base/Codec.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "data/master/MasterHashAlgorithm.hpp"
#include "records/master/settings.hpp"
#include "records/Tables.hpp"

#include <algorithm>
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
        Put(*info.Record, ReadWholeFile(folder + "/" + std::string(info.Name) + ".pack").value_or(empty));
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

void MasterStore::Put(const RecordInfo& record, std::string packed)
{
    auto table = MakeRef<PackedMasterTable>();
    table->PackedArray = std::move(packed);
    table->Version = MasterHashAlgorithmSHA512Managed::CalcTableVersion(table->PackedArray);
    table->RecordTypeName = std::string(record.Name);
    auto rows = MasterRows::Unpack(record, table->PackedArray, table->Version);
    if (!rows)
        throw std::runtime_error("a damaged table: " + table->RecordTypeName);
    _master.Set(std::move(rows));

    const auto known = std::ranges::find_if(
        _hashes, [&table](const auto& hash) { return hash->RecordTypeName == table->RecordTypeName; });
    const auto hash = known != _hashes.end() ? *known : _hashes.emplace_back(MakeRef<MasterHash>());
    hash->RecordTypeName = table->RecordTypeName;
    hash->Version = table->Version;
    _tables.insert_or_assign(table->RecordTypeName, std::move(table));
}

void MasterStore::SetServiceEnd(int32_t status, Time now)
{
    using Type = MstCommonSettingTypeEnum;
    std::vector<MstCommonSettingParamRecord> rows;
    for (const MstCommonSettingParamRecord& row : _master.Get<MstCommonSettingParamRecord>())
        if (row.SettingType < Type::ServiceEnd)
            rows.push_back(row);
    const auto add = [&](Type type, int daysSinceEnd)
    {
        const Time date = now + Span{(2 * (daysSinceEnd - status) + 1) * TicksPerDay / 2};
        rows.push_back({.Id = int64_t(type), .SettingType = type, .DateParam1 = date});
    };
    if (status > 0)
    {
        add(Type::ServiceEnd, 0);
        add(Type::RefundableStart, 1);
        add(Type::RefundDisplayPeriodSt, 1);
        add(Type::RefundableEnd, 2);
    }
    const RecordInfo& record = RecordOf<MstCommonSettingParamRecord>::Info;
    Put(record, Compress(PackRows(record, rows.data(), rows.size())));
    ++_version;
}

Ref<PackedMasterTable> MasterStore::Table(std::string_view recordTypeName) const
{
    const auto found = _tables.find(recordTypeName);
    return found == _tables.end() ? nullptr : found->second;
}

} // namespace Server
