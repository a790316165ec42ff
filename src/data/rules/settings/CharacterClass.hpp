#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Shared
{

// The characters that a text may consist of, written like "a-z0-9!?". A hyphen between two characters stands for all
// from the one to the other; anywhere else, or between two in falling order, it stands for itself.
class CharacterClass
{
public:
    explicit CharacterClass(std::string_view characters);

    bool IsEmpty() const { return _ranges.empty(); }
    bool Matches(std::string_view word) const; // one line feed at the very end doesn't count

private:
    bool Has(char16_t unit) const;

    std::vector<std::pair<char16_t, char16_t>> _ranges;
};

} // namespace Shared
