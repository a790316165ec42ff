#pragma once
#include "data/master/MasterRows.hpp"

#include <map>
#include <string>

namespace Shared
{

// Every design table in one object, by its name without "Record": "MstQuest".
class MasterPack
{
public:
    std::shared_ptr<const MasterRows> Get(std::string_view name) const; // null when absent or unknown
    // An unknown name has no effect; throws for the rows of another table.
    void Set(std::string_view name, std::shared_ptr<const MasterRows> rows);

    std::string Pack() const; // a map of all tables in the order of registration
    static MasterPack Unpack(std::string_view bytes); // throws PackError
    std::string ToJson() const; // by "mst_quest"

private:
    std::map<std::string, std::shared_ptr<const MasterRows>, std::less<>> _tables;
};

} // namespace Shared
