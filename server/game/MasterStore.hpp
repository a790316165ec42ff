#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/protocol/master_data.hpp"

namespace Server
{

using namespace Shared;

// The design data as the clients fetch it, and for the server's own rules. A table without a file is delivered empty.
class MasterStore
{
public:
    // `folder` holds the packed tables, "MstQuest.pack"; the number of the version is kept at `versionFile` and grows
    // whenever the tables have changed.
    MasterStore(const std::string& folder, const std::string& versionFile);

    const MasterdataAccessor& Master() const { return _master; }
    int64_t Version() const { return _version; }
    const List<Ref<MasterHash>>& Hashes() const { return _hashes; }
    Ref<PackedMasterTable> Table(std::string_view recordTypeName) const; // null for an unknown name

    // Puts the dates of the service's end around the given time, as ServerFault names them; 0 takes them away.
    void SetServiceEnd(int32_t status, Time now);

private:
    void Put(const RecordInfo& record, std::string packed); // in place of the one of its kind

    MasterdataAccessor _master;
    std::map<std::string, Ref<PackedMasterTable>, std::less<>> _tables;
    List<Ref<MasterHash>> _hashes = List<Ref<MasterHash>>::Empty();
    int64_t _version = 1;
};

} // namespace Server
