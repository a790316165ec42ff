#include "drama/file/DramaStringCleaner.hpp"

#include <algorithm>

namespace App::DramaStringCleaner
{

namespace
{

// Whether one of the allowed tags, or one that begins like it, stands anywhere in the piece.
bool IsAllowed(std::string_view piece)
{
    for (size_t at = piece.find('<'); at != piece.npos; at = piece.find('<', at + 1))
    {
        std::string_view name = piece.substr(at + 1);
        if (name.starts_with('/'))
            name.remove_prefix(1);
        const size_t lineEnd = std::min(name.find('\n'), name.size());
        for (const std::string_view allowed : {"color", "b", "material", "size"})
            if (name.starts_with(allowed) && name.substr(0, lineEnd).find('>', allowed.size()) != name.npos)
                return true;
    }
    return piece.find('<') == piece.npos;
}

} // namespace

std::string CleanMessage(std::string_view message, std::vector<std::string>& illegals)
{
    std::string clean;
    const auto add = [&](std::string_view piece)
    {
        if (IsAllowed(piece))
            clean += piece;
        else
            illegals.emplace_back(piece);
    };
    size_t begin = 0; // of the text since the last tag
    for (size_t at = message.find('<'); at != message.npos; at = message.find('<', at))
    {
        // A tag holds something, and no other "<" before its end.
        const size_t end = message.find_first_of("<>", at + 1 + (message.substr(at + 1).starts_with('>')));
        if (end == message.npos || message[end] == '<')
        {
            at = end == message.npos ? message.size() : end;
            continue;
        }
        add(message.substr(begin, at - begin));
        add(message.substr(at, end + 1 - at));
        begin = at = end + 1;
    }
    add(message.substr(begin));
    std::erase(clean, '\r');
    clean.erase(clean.find_last_not_of(" \t\n\v\f") + 1);
    return clean;
}

std::string CleanMessage(std::string_view message)
{
    std::vector<std::string> illegals;
    return CleanMessage(message, illegals);
}

} // namespace App::DramaStringCleaner
