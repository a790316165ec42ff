#pragma once
#include "pictures/Colour.hpp"
#include "pictures/Value.hpp"

#include <map>
#include <string>

namespace Pictures
{

// What the sheets of one picture have in common.
struct Dress
{
    std::map<std::string, Colour, std::less<>> Colours; // by role: "skin", "coat", "trim"
    std::string Element = "none"; // gives the holes their shape
    size_t Variant = 0; // which of several outlines
    float Shadow = 4, Edge = 2; // where a sheet names none

    void Add(const Value& colours); // those that are not there yet
    Colour Find(std::string_view colour) const; // a role or "#RRGGBB"
    Colour Of(const Value& sheet) const
    {
        return WithAlpha(Shade(Find(sheet["colour"].Text()), sheet["shade"].Number()), sheet["alpha"].Number(1));
    }
};

} // namespace Pictures
