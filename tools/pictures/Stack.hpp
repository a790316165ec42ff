#pragma once
#include "pictures/Canvas.hpp"
#include "pictures/Dress.hpp"

#include <vector>

namespace Pictures
{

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

} // namespace Pictures
