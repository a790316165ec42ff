/*
 * Finds an enumeration's member by number or by name, going through its table from the front.
 * Where several members share a number, the first one gives the name; a miss gives an empty name
 * or no value.
 */
#include "base/Enum.hpp"

#include <algorithm>

namespace Shared
{

std::string_view NameOf(std::span<const EnumMember> members, int64_t value)
{
    const auto found = std::find_if(members.begin(), members.end(), [&](const auto& m) { return m.Value == value; });
    return found == members.end() ? std::string_view() : found->Name;
}

std::optional<int64_t> ValueOf(std::span<const EnumMember> members, std::string_view name)
{
    const auto found = std::find_if(members.begin(), members.end(), [&](const auto& m) { return m.Name == name; });
    return found == members.end() ? std::nullopt : std::optional(found->Value);
}

} // namespace Shared
