#pragma once
#include "pictures/Canvas.hpp"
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

// Sheets of paper, drawn in the order of their layers. content/look/generators.md says what a sheet may have.
class Stack
{
public:
    explicit Stack(Dress dress) : _dress(std::move(dress)) {}

    void Add(const Value& sheet, const Matrix& place = {}, int layersUp = 0);
    void AddAll(const Value& sheets, const Matrix& place = {}, int layersUp = 0);
    void Draw(Canvas& canvas, const Matrix& matrix) const;

private:
    struct Placed
    {
        Value Sheet;
        Matrix Place;
        int Layer;
    };

    Dress _dress;
    std::vector<Placed> _sheets;
};

// One sheet: its shadow, the light on its cut edge, its face. Returns what it covers, to clip whatever lies on it.
Mask DrawPaper(Canvas& canvas, const Path& outline, const Paint& face, Colour colour, float shadow, float edge,
    const Matrix& matrix);

Path HoleShape(std::string_view element, float size); // around (0, 0)

} // namespace Pictures
