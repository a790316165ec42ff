#pragma once
#include "engine/Maths.hpp"

#include <cstdint>
#include <memory>
#include <vector>

namespace Engine
{

// Pixels that are drawn from, with their colours already multiplied by alpha. The program holds them until the first
// drawing that needs them, so that textures can be made without a window; from then on only the graphics device does.
class Texture
{
public:
    Texture(int width, int height, std::vector<uint8_t> pixels);
    Texture(const Texture&) = delete;
    ~Texture();

    static std::shared_ptr<Texture> White(); // a few white pixels, for plain colour

    int Width() const { return _width; }
    int Height() const { return _height; }
    // A part of the pixels, premultiplied, rows without a gap.
    void Write(int x, int y, int width, int height, const uint8_t* pixels);
    void Bind(); // for drawing
    unsigned Id(); // for drawing into it

private:
    int _width, _height;
    std::vector<uint8_t> _pixels;
    unsigned _id = 0;
};

void Premultiply(std::vector<uint8_t>& pixels);

} // namespace Engine
