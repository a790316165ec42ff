#include "pictures/Colour.hpp"

#include <charconv>
#include <stdexcept>
#include <string>

namespace Pictures
{

Colour ParseColour(std::string_view text)
{
    unsigned value = 0;
    const char* end = text.data() + text.size();
    if (text.size() != 7 || text[0] != '#' || std::from_chars(text.data() + 1, end, value, 16).ptr != end)
        throw std::runtime_error("not a colour: " + std::string(text));
    return Colour{float(value >> 16), float(value >> 8 & 255), float(value & 255), 255} / 255;
}

Colour Shade(Colour colour, float by)
{
    static const Colour night = ParseColour("#0A1830"), lamplight = ParseColour("#FFF0D0");
    return by < 0 ? Mix(colour, night, -by) : Mix(colour, lamplight, by);
}

} // namespace Pictures
