#pragma once
#include "core/SingletonComponent.hpp"
#include "storage/MasterdataLoader.hpp"
#include "storage/QelPrefs.hpp"

namespace App
{

// Keeps the design tables on the device between two runs, each in a file as the server packed it, so that only what has
// changed is fetched again. The rows themselves are found through MasterdataAccessor::Instance().
class MasterdataManager final : public SingletonComponent<MasterdataManager>
{
public:
    std::string CachePath;
    QelPrefs LocalHash; // the version of each file in the cache, by the file's name

    const std::vector<Ref<MasterdataLoader>>& GetLoaders() const { return _loaders; } // in the order of registration
    void RemoveLoader(std::string_view recordTypeName); // the table no longer exists for this client

    // Both go on beside the frames, and do nothing but return false while one of them is under way.
    bool LoadCache();
    bool SaveCache();
    bool IsBusy() const;
    bool IsLoadError() const;
    bool ClearCache(); // the tables in memory stay; false when files are left, as while the cache is busy

    // The names of the tables that differ from the server's.
    List<Text> CheckUpdate(const List<Ref<MasterHash>>& serverHashes) const;
    // Installs what the server sent: every table or, when one of them is damaged, none.
    bool Set(const List<Ref<PackedMasterTable>>& tables);

private:
    void OnSingletonAwake() override;
    Routine LoadTables();
    Routine SaveTables();
    std::string CacheFile(const MasterdataLoader& loader) const;
    MasterdataLoader* Find(std::string_view recordTypeName) const;

    std::vector<Ref<MasterdataLoader>> _loaders;
};

} // namespace App
