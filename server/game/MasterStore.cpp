/*
 * Loads the packed design tables of both languages, hashes them for the clients and unpacks the
 * English ones into the rows that the server's rules read. Put is the way into an edition and
 * keeps table and hash in step; Read then renews the rules' rows from it. Later changes, by
 * SetServiceEnd or AddRows, take the same path: Put for each language, then Read once, and the
 * version is raised last.
 */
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

namespace
{

// A marker byte, then the count in four bytes, the highest first: 300 rows give 0, 0, 1, 44.
std::string PackList(size_t count) // the head of a packed list
{
    std::string head = "\xdd";
    for (const int shift : {24, 16, 8, 0})
        head += char(count >> shift);
    return head;
}

} // namespace

MasterStore::MasterStore(const std::string& folder, const std::string& versionFile)
{
    static const std::string empty = Compress(std::string(1, '\x90'));
    std::string version;
    for (auto& [language, edition] : _editions)
    {
        for (const TableInfo& info : Tables)
        {
            const std::string path = folder + "/" + language + "/" + std::string(info.Name) + ".pack";
            // Tables with this prefix get no entry at all, not even an empty one, so Table returns
            // null for them.
            if (!info.Name.starts_with("MstDebug"))
                edition.Put(*info.Record, ReadWholeFile(path).value_or(empty));
        }
        version += MasterHashAlgorithmSHA512Managed::CalcHashListVersion(edition.Hashes);
    }
    for (const auto& [name, table] : _editions["en"].Tables)
        Read(*MasterdataAccessor::FindRecord(name));

    // The file holds the number, a space and the hashes of both languages. A missing file leaves
    // the number at 1; "7 abc" with other tables becomes "8 def", and with the same ones stays as
    // it is.
    const std::string kept = ReadWholeFile(versionFile).value_or("");
    std::from_chars(kept.data(), kept.data() + kept.size(), _version);
    if (!kept.ends_with(version))
    {
        _version += !kept.empty();
        if (!WriteFileSafely(versionFile, std::to_string(_version) + " " + version))
            throw std::runtime_error("can't write " + versionFile);
    }
}

void MasterStore::Edition::Put(const RecordInfo& record, std::string packed)
{
    auto table = MakeRef<PackedMasterTable>();
    table->PackedArray = std::move(packed);
    table->Version = MasterHashAlgorithmSHA512Managed::CalcTableVersion(table->PackedArray);
    table->RecordTypeName = std::string(record.Name);

    // The entry of a known table is changed in place, so the hash list keeps its order and one
    // entry for each table.
    const auto known = std::ranges::find_if(
        Hashes, [&table](const auto& hash) { return hash->RecordTypeName == table->RecordTypeName; });
    const auto hash = known != Hashes.end() ? *known : Hashes.emplace_back(MakeRef<MasterHash>());
    hash->RecordTypeName = table->RecordTypeName;
    hash->Version = table->Version;
    Tables.insert_or_assign(table->RecordTypeName, std::move(table));
}

void MasterStore::Read(const RecordInfo& record)
{
    const auto table = Table("en", record.Name);
    auto rows = MasterRows::Unpack(record, table->PackedArray, table->Version);
    if (!rows)
        throw std::runtime_error("a damaged table: " + std::string(record.Name));
    _master.Set(std::move(rows));
}

void MasterStore::SetServiceEnd(int32_t status, Time now)
{
    using Type = MstCommonSettingTypeEnum;
    const RecordInfo& record = RecordOf<MstCommonSettingParamRecord>::Info;
    for (auto& [language, edition] : _editions)
    {
        MasterdataAccessor texts;
        ReadTexts<MstCommonSettingParamRecord>(language, texts);
        // Keeps the settings below ServiceEnd, which drops the dates of an earlier call.
        std::vector<MstCommonSettingParamRecord> rows;
        for (const MstCommonSettingParamRecord& row : texts.Get<MstCommonSettingParamRecord>())
            if (row.SettingType < Type::ServiceEnd)
                rows.push_back(row);
        const auto add = [&](Type type, int daysSinceEnd)
        {
            // Puts now halfway between two dates, half a day from either. Status 1: the end was 12
            // hours ago, refunds start in 12 hours and stop in 36. Status 2: 36 and 12 hours ago,
            // and in 12.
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
        edition.Put(record, Compress(PackRows(record, rows.data(), rows.size())));
    }
    Read(record);
    ++_version;
}

bool MasterStore::AddRows(std::string_view recordTypeName, std::string_view json)
{
    const RecordInfo* record = MasterdataAccessor::FindRecord(recordTypeName);
    const auto added = record ? MasterRows::FromJson(*record, json) : nullptr;
    if (!added)
    {
        Log::Error("server", "no rows of ", recordTypeName, ": ", json);
        return false;
    }
    for (auto& [language, edition] : _editions)
    {
        const auto known = MasterRows::Unpack(*record, Table(language, recordTypeName)->PackedArray, "");
        std::string rows = PackList(known->Count() + added->Count());
        for (const auto& part : {known, added})
            for (size_t i = 0; i < part->Count(); ++i)
                rows += PackRows(*record, part->At(i), 1).substr(1); // without its own list's head
        edition.Put(*record, Compress(rows));
    }
    Read(*record);
    ++_version;
    return true;
}

Ref<PackedMasterTable> MasterStore::Table(std::string_view language, std::string_view recordTypeName) const
{
    // The language must be one of the keys of _editions, since the result of find is used at once.
    const auto& tables = _editions.find(language)->second.Tables;
    const auto found = tables.find(recordTypeName);
    return found == tables.end() ? nullptr : found->second;
}

} // namespace Server
