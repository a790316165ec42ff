/*
 * Gathers the permitted characters from the design data into two classes, one for ordinary text
 * and one for hash tags, and tests words against them.
 */
#include "data/rules/settings/WordCheckUtil.hpp"

#include "records/master/text.hpp"

namespace Shared
{

namespace
{

std::string AllowedCharacters(const MasterdataAccessor& master, bool isHashTag)
{
    std::string characters;
    // Hash tags get a part of what ordinary text may use: just the rows that also have
    // AllowHashTag set.
    for (const auto& row : master.Get<MstWordUsableListRecord>())
        if (row.Id > 0 && (!isHashTag || row.AllowHashTag > 0))
            characters += row.CheckCharacter;
    return characters;
}

} // namespace

WordCheckUtil::WordCheckUtil(const MasterdataAccessor& master)
    : _whiteList(AllowedCharacters(master, false)),
      _whiteListWithoutMark(AllowedCharacters(master, true))
{
}

bool WordCheckUtil::IsValidWhiteListCheck(std::string_view word) const
{
    // Without the first test an empty class would still match the empty word.
    return !_whiteList.IsEmpty() && _whiteList.Matches(word);
}

bool WordCheckUtil::IsValidWhiteListWithoutMarkCheck(std::string_view word) const
{
    return !_whiteListWithoutMark.IsEmpty() && _whiteListWithoutMark.Matches(word);
}

} // namespace Shared
