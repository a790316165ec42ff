#include "engine/Palette.hpp"

#include "base/Json.hpp"
#include "base/Log.hpp"
#include "engine/ContentFiles.hpp"

#include <charconv>
#include <map>

namespace Engine
{

namespace
{

std::optional<Colour> ParseHex(std::string_view digits)
{
    uint32_t value = 0;
    const char* end = digits.data() + digits.size();
    if ((digits.size() != 6 && digits.size() != 8) || std::from_chars(digits.data(), end, value, 16).ptr != end)
        return std::nullopt;
    if (digits.size() == 6)
        value = value << 8 | 0xFF;
    const auto part = [value](int shift) { return float(value >> shift & 0xFF) / 255; };
    return Colour{part(24), part(16), part(8), part(0)};
}

using Roles = std::map<std::string, Colour, std::less<>>;

Roles ReadRoles()
{
    constexpr const char* Path = "look/shapes.json";
    Roles roles;
    if (const auto text = ContentFiles::Read(Path))
    {
        const Shared::Json file = Shared::Json::Parse(*text, Path);
        if (const Shared::Json* colours = file.Find("colours"))
            for (const Shared::Json& role : colours->Items())
                if (const auto colour = ParseColour(role.Text()))
                    roles.emplace(role.Key(), *colour);
    }
    else
        Shared::Log::Warning("engine", "no colours: ", Path, " is missing");
    return roles;
}

} // namespace

std::optional<Colour> ParseColour(std::string_view text)
{
    if (text.starts_with('#'))
        return ParseHex(text.substr(1));

    static const Roles roles = ReadRoles();
    const size_t blank = text.find(' ');
    const auto role = roles.find(text.substr(0, blank));
    if (role == roles.end())
        return std::nullopt;
    if (blank == std::string_view::npos)
        return role->second;
    float percent = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data() + blank + 1, end, percent);
    if (error != std::errc() || stop + 1 != end || *stop != '%')
        return std::nullopt;
    return role->second.WithAlpha(percent / 100);
}

} // namespace Engine
