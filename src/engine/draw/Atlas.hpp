#pragma once
#include "engine/Maths.hpp"

#include <cstdint>
#include <memory>

namespace Engine
{

class Texture;

// Where a small picture or a glyph lies: a texture shared with many others, so that one draw call does for all.
struct Spot
{
    std::shared_ptr<Texture> Page;
    Rect Pixels; // y from the top
    bool operator==(const Spot&) const = default;
};

// Packs rectangles in rows; opens another page when one is full.
class Atlas
{
public:
    static Atlas& Instance();

    static constexpr int PageSize = 2048, LargestSide = 1024; // larger pictures get a texture of their own
    Spot Add(int width, int height, const uint8_t* pixels); // premultiplied

private:
    std::shared_ptr<Texture> _page;
    int _x = 0, _y = 0, _rowHeight = 0;
};

} // namespace Engine
