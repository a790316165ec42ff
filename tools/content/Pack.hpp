#pragma once
#include "tools/content/TableFile.hpp"

#include <iosfwd>
#include <string>
#include <vector>

namespace Content
{

struct PackSetting
{
    std::string Schema = "schema", Content = "content", Output, Language = "en";
};

// All of them, with their keys, marks and references looked over.
Tables ReadSoundTables(
    const Schema& schema, const std::string& folder, const std::string& language, std::vector<std::string>& faults);

// Makes the design tables out of the readable rows: for the server each as OUTPUT/tables/en/MstQuest.pack, and the six
// that the app brings along as OUTPUT/Mst/en/mst_000N.save. The stories lie in OUTPUT/stories/en, and
// OUTPUT/tables/stories.pack tells the server what each can give, finds.pack what lies about in dungeons, told.pack
// which stories are told there. Keys, marks and references are checked; every fault is told with its file and line.
// False, and nothing is written, when there is one.
bool Pack(const PackSetting& setting, std::ostream& out);

} // namespace Content
