#include "engine/draw/Atlas.hpp"

#include "engine/draw/Texture.hpp"

#include <algorithm>

namespace Engine
{

Atlas& Atlas::Instance()
{
    static Atlas atlas;
    return atlas;
}

Spot Atlas::Add(int width, int height, const uint8_t* pixels)
{
    constexpr int Gap = 2; // neighbours must not shine through
    if (_x + width + Gap > PageSize)
    {
        _x = 0;
        _y += _rowHeight;
        _rowHeight = 0;
    }
    if (!_page || _y + height + Gap > PageSize)
    {
        _page = std::make_shared<Texture>(PageSize, PageSize, std::vector<uint8_t>());
        _x = _y = _rowHeight = 0;
    }
    const Spot spot{_page, {float(_x + 1), float(_y + 1), float(width), float(height)}};
    if (width > 0 && height > 0)
        _page->Write(_x + 1, _y + 1, width, height, pixels);
    _x += width + Gap;
    _rowHeight = std::max(_rowHeight, height + Gap);
    return spot;
}

} // namespace Engine
