#pragma once
#include "tools/content/TableFile.hpp"

#include <cstddef>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <utility>

namespace Content
{

// What stands ready and nothing takes: optional fields ("AppToggle.reverseLinkObj") that no scene or template fills,
// texts that neither content nor code names. Those in content/unused.json are kept so; the others are told.
class Unused
{
public:
    // A class shares its fields with those that derive from it: they have the same name at the same place.
    using Field = std::pair<std::string_view, std::ptrdiff_t>;
    void AddField(const Field& field, const std::string& className, bool isFilled);
    void AddTexts(const std::string& folder, const TableFile& messages);
    std::set<std::string> Tell(const std::string& folder) const;

private:
    struct Use
    {
        std::string FirstClass;
        bool IsFilled = false;
    };
    std::map<Field, Use> _fields;
    std::set<std::string> _texts;
};

} // namespace Content
