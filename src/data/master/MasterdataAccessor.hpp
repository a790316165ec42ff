#pragma once
#include "data/master/MasterTable.hpp"

#include <string>
#include <vector>

namespace Shared
{

// Every design table. The client has one for all, the server another; rules and queries take the one to read from.
// Tables are replaced on the main thread; whoever holds a MasterTable or a row goes on with the old version.
class MasterdataAccessor
{
public:
    MasterdataAccessor(); // with a place for every table, none loaded
    MasterdataAccessor(const MasterdataAccessor&) = delete;

    static MasterdataAccessor& Instance(); // the client's: core/ has it, which the server doesn't link

    template <class T>
    MasterTable<T> Get() const
    {
        return {Rows(RecordOf<T>::Info), &OnNotFound};
    }

    NotFoundCallback OnNotFound; // told of every lookup that misses

    std::shared_ptr<const MasterRows> Rows(const RecordInfo& record) const;
    std::shared_ptr<const MasterRows> Rows(std::string_view recordTypeName) const; // null for an unknown name too
    void Set(std::shared_ptr<const MasterRows> rows);
    void Remove(const RecordInfo& record); // the table no longer exists for this client

    std::vector<std::string> GetRecordTypeNames() const; // in alphabetical order, whatever their case
    static const RecordInfo* FindRecord(std::string_view recordTypeName); // "MstQuestRecord"

private:
    struct Place
    {
        std::shared_ptr<const MasterRows> Rows;
        bool IsRemoved = false;
    };
    std::vector<Place> _tables; // in the order of registration
};

} // namespace Shared

namespace App
{

inline const Shared::MasterdataAccessor& Master() { return Shared::MasterdataAccessor::Instance(); } // the client's

} // namespace App
