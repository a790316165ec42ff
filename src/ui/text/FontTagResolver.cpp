#include "ui/text/FontTagResolver.hpp"

#include "base/Format.hpp"
#include "core/util/StringDefine.hpp"

namespace App
{

namespace
{

constexpr std::string_view Bar = "―";

size_t LetterSize(std::string_view text, size_t at)
{
    size_t size = 1;
    while (at + size < text.size() && (uint8_t(text[at + size]) & 0xc0) == 0x80)
        ++size;
    return size;
}

// Where a tag that begins here ends; 0 when none does. A "<" that no tag follows is a letter.
size_t TagEnd(std::string_view text, size_t at)
{
    if (at >= text.size() || text[at] != '<')
        return 0;
    const size_t end = text.find_first_of("<>", at + 1);
    return end != text.npos && text[end] == '>' && end > at + 1 ? end + 1 : 0;
}

} // namespace

void FontTagResolver::SetHeroName(const std::string& name)
{
    if (!name.empty())
        _heroName = name;
}

std::string FontTagResolver::ReplaceHeroName(std::string_view message) const
{
    return StringDefine::ReplaceHeroName(std::string(message), _heroName);
}

std::string FontTagResolver::ReplaceDashSpace(std::string message, float dashSpace)
{
    const std::string pair = std::string(Bar) + std::string(Bar);
    const std::string space = Format("<space={0}em>", {dashSpace});
    for (size_t at = 0; (at = message.find(pair, at)) != message.npos; at += Bar.size() + space.size())
        message.insert(at + Bar.size(), space);
    return message;
}

void FontTagResolver::SetMessage(std::string_view message, bool isMonologue, float dashSpace)
{
    _message = ReplaceDashSpace(ReplaceMaterialTag(ReplaceHeroName(message)), dashSpace);
    if (isMonologue && !_monologueColorString.empty())
        _message = "<color=" + std::string(_monologueColorString.starts_with('#') ? "" : "#") + _monologueColorString
            + ">" + _message + "</color>";
}

std::vector<std::string> FontTagResolver::ReadMessage() const
{
    std::vector<std::string> steps;
    for (size_t shown = 0; shown < _message.size();)
    {
        if (!TagEnd(_message, shown))
            shown += LetterSize(_message, shown);
        // A letter comes with the tag behind it; a tag behind another one takes a step of its own.
        if (const size_t end = TagEnd(_message, shown))
            shown = end;
        steps.push_back(_message.substr(0, shown));
    }
    return steps;
}

} // namespace App
