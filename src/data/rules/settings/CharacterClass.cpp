/*
 * Turns a list of characters into ranges of UTF-16 units once, then tests words against those
 * ranges unit by unit.
 */
#include "data/rules/settings/CharacterClass.hpp"

#include "base/Format.hpp"

#include <algorithm>

namespace Shared
{

CharacterClass::CharacterClass(std::string_view characters)
{
    const std::u16string units = ToUtf16(characters);
    const auto add = [this](char16_t first, char16_t last) { _ranges.emplace_back(first, last); };
    for (size_t i = 0; i < units.size(); ++i)
    {
        // The last two units can't begin a range. In "a-c-e" the second hyphen follows a finished
        // range, so it and the e stand for themselves.
        if (i + 2 >= units.size() || units[i + 1] != u'-')
        {
            add(units[i], units[i]);
            continue;
        }
        const char16_t first = units[i], last = units[i + 2];
        if (first <= last)
            add(first, last);
        else
            for (const char16_t unit : {first, u'-', last})
                add(unit, unit);
        // Together with the loop's own step this passes the hyphen and the range's end.
        i += 2;
    }
}

bool CharacterClass::Has(char16_t unit) const
{
    return std::any_of(_ranges.begin(), _ranges.end(),
        [unit](const auto& range) { return range.first <= unit && unit <= range.second; });
}

bool CharacterClass::Matches(std::string_view word) const
{
    const std::u16string units = ToUtf16(word);
    const auto wrong = std::find_if(units.begin(), units.end(), [this](char16_t unit) { return !Has(unit); });
    return wrong == units.end() || (*wrong == u'\n' && wrong + 1 == units.end());
}

} // namespace Shared
