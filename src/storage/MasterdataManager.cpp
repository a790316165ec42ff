/*
 * Moves the design tables between the server's packed form, the cache files and the rows that
 * MasterdataAccessor hands out. LoadCache() reads the files on workers and installs what unpacks;
 * CheckUpdate() then names the tables whose version differs from the server's, Set() installs the
 * replies, and SaveCache() writes them out. Each loader's Version ties these steps together, and
 * LocalHash holds the version expected of each file. The loaders' IsBusy flags keep a load and a
 * save from overlapping.
 */
#include "storage/MasterdataManager.hpp"

#include "base/Log.hpp"
#include "core/util/CommonUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/WorkerTask.hpp"
#include "records/Tables.hpp"
#include "storage/FileUtil.hpp"
#include "storage/Serializer.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(MasterdataManager)

namespace
{

struct CachedTable
{
    std::shared_ptr<const MasterRows> Rows; // none without a readable file
    bool IsValid = false;
};

// Runs on a worker, so it gets all it needs as arguments and leaves the loader alone. With an
// empty version any contents count as valid; otherwise the digest of the deciphered bytes has to
// equal it. IsValid can be true without rows, so callers test Rows first.
CachedTable ReadTable(const RecordInfo& record, const std::string& path, const std::string& version)
{
    const std::optional<std::string> packed = Serializer::ReadFile(path, SerializeType::MessagePack);
    if (!packed)
        return {};
    return {MasterRows::Unpack(record, *packed, version), version.empty() || version == CalcTableVersion(*packed)};
}

} // namespace

void MasterdataManager::OnSingletonAwake()
{
    for (const TableInfo& table : Tables)
        _loaders.push_back(std::make_shared<MasterdataLoader>(*table.Record, std::string(table.Json)));
    CachePath = FileUtil::GetDocumentsPath() + "/Master";
    // Lies beside the Master folder and not in it, so deleting the folder leaves it, and
    // ClearCache() empties it separately.
    LocalHash.Reload(FileUtil::GetDocumentsPath() + "/MasterdataHash");
    Scene::KeepForever(GetSceneObject());
}

void MasterdataManager::RemoveLoader(std::string_view recordTypeName)
{
    if (const MasterdataLoader* loader = Find(recordTypeName))
    {
        // Before the erase, which may free the loader.
        MasterdataAccessor::Instance().Remove(loader->Record);
        std::erase_if(_loaders, [loader](const Ref<MasterdataLoader>& other) { return other.get() == loader; });
    }
}

bool MasterdataManager::LoadCache()
{
    if (IsBusy())
        return false;
    Run(LoadTables());
    return true;
}

Routine MasterdataManager::LoadTables()
{
    // All workers are started before the first wait, so the files are read side by side and not
    // one after the other.
    std::vector<std::pair<Ref<MasterdataLoader>, WorkerTask<CachedTable>>> loads;
    for (const Ref<MasterdataLoader>& loader : _loaders)
    {
        loader->IsBusy = true;
        loader->LoadError = false;
        // Path and version are copied here, on the caller's side, so the worker touches neither
        // the loader nor LocalHash. The record is only referred to, as it lives outside the
        // loader.
        loads.emplace_back(loader,
            WorkerTask<CachedTable>::Start([&record = loader->Record, path = CacheFile(*loader),
                                               version = LocalHash.GetString(loader->CacheFileName)]
                { return ReadTable(record, path, version); }));
    }
    for (const auto& [loader, load] : loads)
    {
        co_yield CommonUtil::WaitForCompleted(load);
        const CachedTable& table = load.Result();
        // No rows sets LoadError; rows with the wrong digest set ValidationError; good rows clear
        // both.
        loader->LoadError = !table.Rows;
        loader->ValidationError = table.Rows && !table.IsValid;
        // Rows that fail the check are installed all the same, but Version isn't taken from them,
        // so after a fresh start it stays empty and CheckUpdate() asks for the table again.
        if (table.Rows)
            MasterdataAccessor::Instance().Set(table.Rows);
        if (table.Rows && table.IsValid)
            loader->Version = table.Rows->Version();
        loader->IsBusy = false;
    }
}

bool MasterdataManager::SaveCache()
{
    if (IsBusy())
        return false;
    Run(SaveTables());
    return true;
}

Routine MasterdataManager::SaveTables()
{
    struct Save
    {
        Ref<MasterdataLoader> Loader;
        // Kept with the write, since Set() may give the loader a newer version while the worker is
        // busy.
        Text Version;
        WorkerTask<bool> Task;
    };
    std::vector<Save> saves;
    // Emptying Unsaved here means that a table which arrives during the write waits there for the
    // next save.
    for (const Ref<MasterdataLoader>& loader : _loaders)
        if (const Ref<PackedMasterTable> table = std::exchange(loader->Unsaved, nullptr))
        {
            loader->IsBusy = true;
            saves.push_back({loader, table->Version,
                WorkerTask<bool>::Start([table, path = CacheFile(*loader)]
                    { return Serializer::WriteFile(path, SerializeType::MessagePack, table->PackedArray); })});
        }
    for (const Save& save : saves)
    {
        co_yield CommonUtil::WaitForCompleted(save.Task);
        // Recorded only after the file is written. If the app ends in between, the new file meets
        // the old version at the next load, fails the check and is fetched again.
        if (save.Task.Result())
            LocalHash.SetString(save.Loader->CacheFileName, save.Version);
        save.Loader->IsBusy = false;
    }
    LocalHash.Save();
}

bool MasterdataManager::IsBusy() const
{
    return std::any_of(_loaders.begin(), _loaders.end(), [](const auto& loader) { return loader->IsBusy; });
}

bool MasterdataManager::IsLoadError() const
{
    // Also true after Set() has refused a damaged table, not just after a failed read.
    return std::any_of(_loaders.begin(), _loaders.end(), [](const auto& loader) { return loader->LoadError; });
}

bool MasterdataManager::ClearCache()
{
    // The versions go even while the cache is busy; the folder is then left alone and the result
    // is false.
    LocalHash.DeleteAll();
    LocalHash.Save();
    return !IsBusy() && FileUtil::DeleteDirectory(CachePath);
}

List<Text> MasterdataManager::CheckUpdate(const List<Ref<MasterHash>>& serverHashes) const
{
    List<Text> names = List<Text>::Empty();
    // A table without a loader is passed over. One whose Version is still empty differs from any
    // real version, so it is named.
    for (const Ref<MasterHash>& hash : serverHashes)
        if (const MasterdataLoader* loader = Find(hash->RecordTypeName); loader && loader->Version != hash->Version)
            names.push_back(hash->RecordTypeName);
    return names;
}

bool MasterdataManager::Set(const List<Ref<PackedMasterTable>>& tables)
{
    struct Update
    {
        MasterdataLoader* Loader;
        std::shared_ptr<const MasterRows> Rows;
        Ref<PackedMasterTable> Table;
    };
    // First pass: everything is checked and unpacked, and nothing is installed yet. That is what
    // lets one damaged table turn down the whole delivery.
    std::vector<Update> updates;
    for (const Ref<PackedMasterTable>& table : tables)
    {
        MasterdataLoader* loader = Find(table->RecordTypeName);
        // A table this client doesn't know is skipped and doesn't count as damage.
        if (!loader)
            continue;
        std::shared_ptr<const MasterRows> rows;
        if (table->Version == CalcTableVersion(table->PackedArray))
            rows = MasterRows::Unpack(loader->Record, table->PackedArray, table->Version);
        loader->LoadError = !rows;
        if (!rows)
        {
            Log::Warning("storage", "the server's table is damaged: ", table->RecordTypeName);
            return false;
        }
        updates.push_back({loader, std::move(rows), table});
    }
    // Second pass, reached only when every known table is good. If one comes twice, the later one
    // stays.
    for (const auto& [loader, rows, table] : updates)
    {
        MasterdataAccessor::Instance().Set(rows);
        loader->Version = table->Version;
        loader->Unsaved = table;
    }
    return true;
}

std::string MasterdataManager::CacheFile(const MasterdataLoader& loader) const
{
    return CachePath + "/" + loader.CacheFileName + Serializer::MessagePackExt;
}

// The pointer is good only while the loader stays in the list, that is until RemoveLoader().
MasterdataLoader* MasterdataManager::Find(std::string_view recordTypeName) const
{
    for (const Ref<MasterdataLoader>& loader : _loaders)
        if (loader->Record.Name == recordTypeName)
            return loader;
    return nullptr;
}

} // namespace App
