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
    // `folder` holds the packed tables, "en/MstQuest.pack"; the number of the version is kept at `versionFile` and
    // grows whenever the tables have changed.
    MasterStore(const std::string& folder, const std::string& versionFile);

    const MasterdataAccessor& Master() const { return _master; }
    int64_t Version() const { return _version; }
    // As a client gets them whose player reads "en" or "ja".
    const List<Ref<MasterHash>>& Hashes(std::string_view language) const
    {
        return _editions.find(language)->second.Hashes;
    }
    Ref<PackedMasterTable> Table(std::string_view language, std::string_view recordTypeName) const; // null if unknown

    // For texts that the server writes itself: these tables as players of that language read them.
    template <class... Rows>
    void ReadTexts(std::string_view language, MasterdataAccessor& texts) const
    {
        const auto read = [&](const RecordInfo& record)
        { texts.Set(MasterRows::Unpack(record, Table(language, record.Name)->PackedArray, "")); };
        (read(RecordOf<Rows>::Info), ...);
    }

    // Puts the dates of the service's end around the given time, as ServerFault names them; 0 takes them away.
    void SetServiceEnd(int32_t status, Time now);

    bool AddRows(std::string_view recordTypeName, std::string_view json); // false for what can't be read

private:
    struct Edition
    {
        std::map<std::string, Ref<PackedMasterTable>, std::less<>> Tables;
        List<Ref<MasterHash>> Hashes = List<Ref<MasterHash>>::Empty();
        void Put(const RecordInfo& record, std::string packed); // in place of the one of its kind
    };
    void Read(const RecordInfo& record); // into the rows that the rules see

    MasterdataAccessor _master;
    std::map<std::string, Edition, std::less<>> _editions{{"en", {}}, {"ja", {}}}; // by language
    int64_t _version = 1;
};

} // namespace Server
