/*
 * Turns the numbers of given answers between three forms: a list, a text joined by colons, and
 * 64-bit words with one bit per number. The functions keep no state. Numbers below 1 are dropped
 * on the way, and what is read back from text or bits comes out in ascending order.
 */
#include "drama/file/DramaDataConversionUtil.hpp"

#include "data/user/DramaSceneDataExtensions.hpp"

#include <algorithm>
#include <charconv>
#include <set>

namespace App::DramaDataConversionUtil
{

std::string ConcatReadId(const List<int32_t>& readIds, const List<int32_t>& useIds)
{
    std::string text;
    // The set drops duplicates and puts the smallest first.
    for (const int32_t id : std::set(readIds.begin(), readIds.end()))
    {
        // An absent list lets every id through, while one that is present but empty lets none
        // through.
        const bool isUsed = useIds.IsAbsent() || std::ranges::find(useIds, id) != useIds.end();
        if (id < 1 || id > ReadIdMaxValue || !isUsed)
            continue;
        const std::string next = (text.empty() ? "" : ":") + std::to_string(id);
        // Later ids are never shorter than this one, so none of them would fit either.
        if (text.size() + next.size() > ReadFlagsMaxLen)
            break;
        text += next;
    }
    return text;
}

List<int32_t> SplitReadId(std::string_view data)
{
    auto ids = List<int32_t>::Empty();
    // An empty piece, as after the last colon of "3:", fails to parse and is skipped.
    for (size_t begin = 0; begin <= data.size();)
    {
        const size_t end = std::min(data.find(':', begin), data.size());
        int32_t id = 0;
        const auto [rest, error] = std::from_chars(data.data() + begin, data.data() + end, id);
        // The whole piece must be a number: "12a" is dropped, and so is one too large for the
        // type.
        if (error == std::errc() && rest == data.data() + end && id > 0)
            ids.push_back(id);
        begin = end + 1;
    }
    std::ranges::sort(ids);
    return ids;
}

List<uint64_t> ToBinary(const List<int32_t>& ids, int32_t minLength)
{
    auto words = List<uint64_t>::Empty();
    words.resize(size_t(std::max(minLength, 0)));
    for (const int32_t id : ids)
        if (id > 0)
        {
            // Id 65 gives bit 64, which is the lowest bit of the second word. The words grow as
            // needed, so minLength is only a lower bound.
            const auto bit = size_t(id) - 1;
            words.resize(std::max(words.size(), bit / 64 + 1));
            words[bit / 64] |= uint64_t(1) << bit % 64;
        }
    return words;
}

List<int32_t> ToDecimal(const List<uint64_t>& words)
{
    auto ids = List<int32_t>::Empty();
    for (size_t bit = 0; bit < words.size() * 64; ++bit)
        if (words[bit / 64] >> bit % 64 & 1)
            ids.push_back(int32_t(bit) + 1);
    return ids;
}

} // namespace App::DramaDataConversionUtil
