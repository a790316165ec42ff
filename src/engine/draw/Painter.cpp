#include "engine/draw/Painter.hpp"

#include "engine/draw/LookShader.hpp"
#include "engine/draw/Shader.hpp"
#include "engine/draw/Texture.hpp"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <GLES3/gl3.h>

namespace Engine
{

namespace
{

constexpr size_t MostQuads = 16384; // whose corners a 16-bit index can name

constexpr const char* QuadVertices = R"(#version 300 es
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 tint;
uniform mat4 toScreen;
out vec2 at;
out vec4 colour;
void main()
{
    at = texel;
    colour = tint;
    gl_Position = toScreen * vec4(place, 0.0, 1.0);
})";

constexpr const char* QuadPixels = R"(#version 300 es
precision mediump float;
in vec2 at;
in vec4 colour;
uniform sampler2D picture;
out vec4 result;
void main()
{
    result = texture(picture, at) * colour;
})";

Rect Scaled(const Rect& area, Vector2 by)
{
    return {area.X * by.X, area.Y * by.Y, area.Width * by.X, area.Height * by.Y};
}
Vector2 Unit(const Texture& page) { return {1 / float(page.Width()), 1 / float(page.Height())}; }

} // namespace

Painter::Packed::Packed(Colour tint)
{
    const auto byte = [](float share) { return uint8_t(std::lround(std::clamp(share, 0.0f, 1.0f) * 255)); };
    R = byte(tint.R * tint.A);
    G = byte(tint.G * tint.A);
    B = byte(tint.B * tint.A);
    A = byte(tint.A);
}

Painter::Painter() : _program(MakeProgram(QuadVertices, QuadPixels))
{
    glGenVertexArrays(1, &_array);
    glBindVertexArray(_array);
    glGenBuffers(1, &_buffer);
    glGenBuffers(1, &_detailBuffer);
    glGenBuffers(1, &_indexes);
    std::vector<uint16_t> indexes;
    for (size_t quad = 0; quad < MostQuads; ++quad)
        for (const size_t corner : {0, 1, 2, 0, 2, 3})
            indexes.push_back(uint16_t(quad * 4 + corner));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexes);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indexes.size() * 2), indexes.data(), GL_STATIC_DRAW);
    const auto attribute = [](GLuint index, GLint count, GLenum type, size_t size, size_t offset)
    {
        glVertexAttribPointer(
            index, count, type, type == GL_UNSIGNED_BYTE, GLsizei(size), reinterpret_cast<const void*>(offset));
    };
    glBindBuffer(GL_ARRAY_BUFFER, _buffer);
    attribute(0, 2, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, Place));
    attribute(1, 2, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, Texel));
    attribute(2, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, Tint));
    for (const GLuint index : {0, 1, 2})
        glEnableVertexAttribArray(index);
    glBindBuffer(GL_ARRAY_BUFFER, _detailBuffer);
    attribute(3, 2, GL_FLOAT, sizeof(Detail), offsetof(Detail, Share));
    attribute(4, 4, GL_FLOAT, sizeof(Detail), offsetof(Detail, Part));
}

Painter::~Painter()
{
    LookShader::Forget();
    glDeleteProgram(_program);
    glDeleteVertexArrays(1, &_array);
    glDeleteBuffers(1, &_buffer);
    glDeleteBuffers(1, &_detailBuffer);
    glDeleteBuffers(1, &_indexes);
}

void Painter::Begin(Vector2 size, Colour background)
{
    _calls = 0;
    Continue(size);
    glClearColor(background.R * background.A, background.G * background.A, background.B * background.A, background.A);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void Painter::Continue(Vector2 size)
{
    _size = size;
    _plane = Matrix::Orthographic(0, size.X, 0, size.Y, -1, 1);
    _clip.reset();
    _look = {};
    _isPlain = true;
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glViewport(0, 0, GLsizei(size.X), GLsizei(size.Y));
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Painter::Quad(const Spot& picture, const Rect& pixels, const Affine& place, const Rect& area, Colour tint)
{
    const float right = area.X + area.Width, top = area.Y + area.Height;
    Corners(picture,
        {place * Vector2{area.X, area.Y}, place * Vector2{right, area.Y}, place * Vector2{right, top},
            place * Vector2{area.X, top}},
        {{pixels.X, pixels.Y + pixels.Height}, {pixels.X + pixels.Width, pixels.Y + pixels.Height},
            {pixels.X + pixels.Width, pixels.Y}, {pixels.X, pixels.Y}},
        tint);
}

void Painter::Corners(const Spot& picture, const Vector2 (&places)[4], const Vector2 (&pixels)[4], Colour tint)
{
    if (_kept)
    {
        PaintQuad& quad = _kept->emplace_back(picture);
        for (size_t i = 0; i < 4; ++i)
            quad.Corners[i] = {places[i], pixels[i], {}, tint};
        quad.Letter = Letter;
        quad.IsRim = IsRim;
        return;
    }
    if (tint.A <= 0)
        return;
    MakeRoom(picture.Page);
    const Packed packed(tint);
    const Vector2 unit = Unit(*picture.Page);
    for (size_t i = 0; i < 4; ++i)
        _vertices.push_back({places[i], pixels[i] * unit, packed});
    if (!_isPlain)
        _details.insert(_details.end(), 4, {{}, Scaled(picture.Pixels, unit)});
}

void Painter::Add(const PaintQuad& quad)
{
    if (std::all_of(quad.Corners.begin(), quad.Corners.end(), [](const auto& corner) { return corner.Tint.A <= 0; }))
        return;
    MakeRoom(quad.Picture.Page);
    const Vector2 unit = Unit(*quad.Picture.Page);
    for (const PaintQuad::Corner& corner : quad.Corners)
    {
        _vertices.push_back({corner.Place, corner.Pixel * unit, Packed(corner.Tint)});
        if (!_isPlain)
            _details.push_back({corner.Share, Scaled(quad.Picture.Pixels, unit)});
    }
}

void Painter::MakeRoom(const std::shared_ptr<Texture>& page)
{
    if (page != _texture || _vertices.size() >= MostQuads * 4)
        Flush();
    _texture = page;
}

void Painter::SetClip(std::optional<Rect> clip)
{
    if (clip == _clip)
        return;
    Flush();
    _clip = clip;
    if (!clip)
        return glDisable(GL_SCISSOR_TEST);
    glEnable(GL_SCISSOR_TEST);
    const int left = int(std::lround(clip->X)), bottom = int(std::lround(clip->Y));
    glScissor(left, bottom, std::max(0, int(std::lround(clip->X + clip->Width)) - left),
        std::max(0, int(std::lround(clip->Y + clip->Height)) - bottom));
}

void Painter::SetPlane(const Matrix& toScreen)
{
    Flush();
    _plane = toScreen;
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_FALSE);
}

void Painter::SetLook(const PaintLook& look)
{
    if (look == _look)
        return;
    Flush();
    _look = look;
    _isPlain = look == PaintLook();
}

void Painter::Flush()
{
    if (_vertices.empty())
        return;
    glBindVertexArray(_array);
    const auto send = [](GLuint buffer, const auto& corners)
    {
        glBindBuffer(GL_ARRAY_BUFFER, buffer);
        glBufferData(
            GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof corners.front()), corners.data(), GL_STREAM_DRAW);
    };
    send(_buffer, _vertices);
    const auto set = _isPlain ? &glDisableVertexAttribArray : &glEnableVertexAttribArray;
    for (const GLuint detail : {3, 4})
        set(detail);
    if (_isPlain)
    {
        glUseProgram(_program);
        glUniformMatrix4fv(glGetUniformLocation(_program, "toScreen"), 1, GL_FALSE, _plane.M.data());
    }
    else
    {
        send(_detailBuffer, _details);
        LookShader::Use(_look, _plane);
    }
    _texture->Bind();
    glDrawElements(GL_TRIANGLES, GLsizei(_vertices.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    if (!_isPlain)
    {
        glBlendEquation(GL_FUNC_ADD);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
    _vertices.clear();
    _details.clear();
    ++_calls;
}

void Painter::End()
{
    Flush();
    SetClip(std::nullopt);
    _texture = nullptr;
    _look = {};
    _isPlain = true;
}

} // namespace Engine
