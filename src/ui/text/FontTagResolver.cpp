#include "ui/text/FontTagResolver.hpp"

#include "base/Format.hpp"

namespace App
{

namespace
{

constexpr std::string_view Mark = "※", Bar = "―";

size_t LetterSize(std::string_view text, size_t at)
{
    size_t size = 1;
    while (at + size < text.size() && (uint8_t(text[at + size]) & 0xc0) == 0x80)
        ++size;
    return size;
}

} // namespace

void FontTagResolver::SetHeroName(const std::string& name)
{
    if (!name.empty())
        _heroName = name;
}

std::string FontTagResolver::ReplaceHeroName(std::string_view message) const
{
    std::string result;
    while (!message.empty())
    {
        size_t marks = 0;
        while (message.substr(marks).starts_with(Mark))
            marks += Mark.size();
        const size_t taken = marks ? marks : LetterSize(message, 0);
        result += marks > Mark.size() && !_heroName.empty() ? std::string_view(_heroName) : message.substr(0, taken);
        message.remove_prefix(taken);
    }
    return result;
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
    _message = ReplaceDashSpace(ReplaceHeroName(message), dashSpace);
    if (isMonologue && !_monologueColorString.empty())
        _message = "<color=" + std::string(_monologueColorString.starts_with('#') ? "" : "#") + _monologueColorString
            + ">" + _message + "</color>";
}

std::vector<std::string> FontTagResolver::ReadMessage() const
{
    std::vector<std::string> steps;
    for (size_t shown = 0; shown < _message.size();)
    {
        if (_message[shown] != '<' || _message.find('>', shown) == _message.npos)
            shown += LetterSize(_message, shown);
        // A letter comes with the tag behind it; a tag behind another one takes a step of its own.
        if (shown < _message.size() && _message[shown] == '<' && _message.find('>', shown) != _message.npos)
            shown = _message.find('>', shown) + 1;
        steps.push_back(_message.substr(0, shown));
    }
    return steps;
}

} // namespace App
