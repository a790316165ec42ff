#include "engine/draw/Texture.hpp"

#include "engine/draw/Window.hpp"

#include <cstring>
#include <GLES3/gl3.h>

namespace Engine
{

void Premultiply(std::vector<uint8_t>& pixels)
{
    for (size_t i = 0; i + 3 < pixels.size(); i += 4)
        for (size_t k = 0; k < 3; ++k)
            pixels[i + k] = uint8_t((pixels[i + k] * pixels[i + 3] + 127) / 255);
}

Texture::Texture(int width, int height, std::vector<uint8_t> pixels)
    : _width(width),
      _height(height),
      _pixels(std::move(pixels))
{
    _pixels.resize(size_t(width) * size_t(height) * 4);
}

Texture::~Texture()
{
    if (_id && Window::IsOpen())
        glDeleteTextures(1, &_id);
}

std::shared_ptr<Texture> Texture::White()
{
    static const auto white = std::make_shared<Texture>(4, 4, std::vector<uint8_t>(64, 255));
    return white;
}

void Texture::Write(int x, int y, int width, int height, const uint8_t* pixels)
{
    if (_id)
    {
        Bind();
        return glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    }
    for (int row = 0; row < height; ++row)
        std::memcpy(&_pixels[(size_t(y + row) * size_t(_width) + size_t(x)) * 4],
            pixels + size_t(row) * size_t(width) * 4, size_t(width) * 4);
}

void Texture::Bind()
{
    if (_id)
        return glBindTexture(GL_TEXTURE_2D, _id);
    glGenTextures(1, &_id);
    glBindTexture(GL_TEXTURE_2D, _id);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, _width, _height, 0, GL_RGBA, GL_UNSIGNED_BYTE, _pixels.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    _pixels = std::vector<uint8_t>(); // {} would keep the memory
}

unsigned Texture::Id()
{
    Bind();
    return _id;
}

} // namespace Engine
