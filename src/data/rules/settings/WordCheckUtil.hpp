#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/settings/CharacterClass.hpp"

namespace Shared
{

// Which characters players may write in names, messages and hash tags. Made from the design data of the moment; made
// anew it follows them.
class WordCheckUtil
{
public:
    explicit WordCheckUtil(const MasterdataAccessor& master);

    // The empty word is fine. Nothing is while the design data list no character.
    bool IsValidWhiteListCheck(std::string_view word) const;
    bool IsValidWhiteListWithoutMarkCheck(std::string_view word) const; // for hash tags

private:
    CharacterClass _whiteList, _whiteListWithoutMark;
};

} // namespace Shared
