/*
 * Prepares texts for display: puts the hero's name in place of its marks, strips markup tags,
 * shortens numbers and appends notes. Places and lengths count bytes, and one mark may take
 * several of them, so the search moves by the pattern's size. Both hero name functions rely on the
 * same search and therefore agree on what counts as a run.
 */
#include "core/util/StringDefine.hpp"

#include "base/Format.hpp"
#include "data/rules/settings/TextRecords.hpp"

namespace App::StringDefine
{

namespace
{

constexpr std::string_view HeroNamePattern = "※";

// Where the next run of the pattern begins, and how long it is; single ones don't count.
struct Run
{
    size_t Place = std::string_view::npos, Length = 0;
};

Run FindHeroName(std::string_view message, size_t from)
{
    while ((from = message.find(HeroNamePattern, from)) != message.npos)
    {
        size_t end = from;
        // Measures the whole run, so that three marks become one name and not a name with a mark
        // left over.
        while (message.substr(end).starts_with(HeroNamePattern))
            end += HeroNamePattern.size();
        if (end - from > HeroNamePattern.size())
            return {from, end - from};
        from = end;
    }
    return {};
}

// Takes every "<name …>" and "</name …>" away; a tag ends in the line in which it begins.
std::string DeleteTag(std::string message, std::string_view name)
{
    size_t place = 0;
    while ((place = message.find('<', place)) != message.npos)
    {
        // Taken anew in each round, because erasing changes the text that the view looks into.
        const std::string_view rest = std::string_view(message).substr(place + 1);
        // Only the beginning is compared, so a tag with a value such as "<size=20>" matches, and
        // so does a longer name that starts the same way.
        const bool isMeant = rest.substr(rest.starts_with('/') ? 1 : 0).starts_with(name);
        const size_t end = isMeant ? message.find_first_of(">\n", place) : message.npos;
        // After erasing, the place stays where it is, since another tag may have moved up to it. A
        // "<" that isn't meant or isn't closed in its line is kept and stepped over.
        if (end != message.npos && message[end] == '>')
            message.erase(place, end + 1 - place);
        else
            ++place;
    }
    return message;
}

} // namespace

std::string ReplaceHeroName(std::string message, std::string_view heroName)
{
    if (heroName.empty())
        return message;
    // Goes on behind the inserted name, so marks within the name itself aren't replaced again and
    // the loop comes to an end.
    for (Run run = FindHeroName(message, 0); run.Length > 0; run = FindHeroName(message, run.Place + heroName.size()))
        message.replace(run.Place, run.Length, heroName);
    return message;
}

bool IsExistHeroNamePattern(std::string_view message) { return FindHeroName(message, 0).Length > 0; }

std::string DeleteRuby(std::string message) { return DeleteTag(std::move(message), "ruby"); }
std::string DeleteSize(std::string message) { return DeleteTag(std::move(message), "size"); }
std::string DeleteVoffset(std::string message) { return DeleteTag(std::move(message), "voffset"); }

std::string FormatFloat(float value)
{
    std::string text = Format("{0:F2}", {value});
    // "1.50" becomes "1.5". "10.00" becomes "10.", as the point keeps the zeros before it from
    // being erased, and then loses the point.
    text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.'))
        text.pop_back();
    return text;
}

std::string WithNote(std::string text, std::string_view note)
{
    // Compared in UTF-16, because the last byte alone doesn't tell which letter it belongs to. An
    // empty text gets no space.
    if (!text.empty() && ToUtf16(text).back() < u'\u3000') // Japanese letters bring their own distance
        text += ' ';
    return text.append("(").append(note).append(")");
}

std::string JoinNames(std::initializer_list<std::string_view> names)
{
    return Shared::JoinNames(names, MasterdataAccessor::Instance());
}

uint32_t GetCheckSum(std::string_view text)
{
    uint32_t sum = 0;
    // The cast keeps bytes above 127 from counting as negative where char is signed. The order of
    // the bytes has no influence.
    for (const char byte : text)
        sum += uint8_t(byte);
    return sum;
}

} // namespace App::StringDefine
