#include "pictures/Dress.hpp"

namespace Pictures
{

void Dress::Add(const Value& colours)
{
    for (const Value& colour : colours.Items())
        if (colour.IsText())
            Colours.emplace(colour.Name(), ParseColour(colour.Text()));
}

Colour Dress::Find(std::string_view colour) const
{
    const auto role = Colours.find(colour);
    return role == Colours.end() ? ParseColour(colour) : role->second;
}

} // namespace Pictures
