#pragma once
#include "base/Text.hpp"
#include "core/App.hpp"

#include <string>
#include <string_view>

// Which answers of a story the player has given before, as the player's data hold them: "3:12:40".
namespace App::DramaDataConversionUtil
{

constexpr int32_t ReadIdMaxValue = 99999;

// Without the ids that the story no longer uses, if it is known which those are, and without the largest ones when the
// text would be longer than it may be.
std::string ConcatReadId(const List<int32_t>& readIds, const List<int32_t>& useIds = {});
List<int32_t> SplitReadId(std::string_view data);

// The same as bits: id 1 is the lowest one of the first word.
List<uint64_t> ToBinary(const List<int32_t>& ids, int32_t minLength);
List<int32_t> ToDecimal(const List<uint64_t>& words);

} // namespace App::DramaDataConversionUtil
