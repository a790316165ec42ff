#include "engine/draw/Painter.hpp"

#include "base/Log.hpp"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <GLES3/gl3.h>

namespace Engine
{

namespace
{

constexpr size_t MostQuads = 16384; // whose corners a 16-bit index can name

constexpr const char* VertexSource = R"(#version 300 es
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 tint;
uniform vec2 scale;
out vec2 at;
out vec4 colour;
void main()
{
    at = texel;
    colour = tint;
    gl_Position = vec4(place * scale - 1.0, 0.0, 1.0);
})";

constexpr const char* FragmentSource = R"(#version 300 es
precision mediump float;
in vec2 at;
in vec4 colour;
uniform sampler2D picture;
out vec4 result;
void main()
{
    result = texture(picture, at) * colour;
})";

GLuint Compile(GLenum kind, const char* source)
{
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint isGood = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (!isGood)
    {
        char text[1024] = "";
        glGetShaderInfoLog(shader, sizeof text, nullptr, text);
        Shared::Log::Error("engine", "shader: ", text);
    }
    return shader;
}

} // namespace

Painter::Painter()
{
    _program = glCreateProgram();
    const GLuint parts[] = {Compile(GL_VERTEX_SHADER, VertexSource), Compile(GL_FRAGMENT_SHADER, FragmentSource)};
    for (const GLuint part : parts)
        glAttachShader(_program, part);
    glLinkProgram(_program);
    for (const GLuint part : parts)
        glDeleteShader(part);
    _scaleAt = glGetUniformLocation(_program, "scale");

    glGenVertexArrays(1, &_array);
    glBindVertexArray(_array);
    glGenBuffers(1, &_buffer);
    glGenBuffers(1, &_indexes);
    std::vector<uint16_t> indexes;
    for (size_t quad = 0; quad < MostQuads; ++quad)
        for (const size_t corner : {0, 1, 2, 0, 2, 3})
            indexes.push_back(uint16_t(quad * 4 + corner));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexes);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indexes.size() * 2), indexes.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ARRAY_BUFFER, _buffer);
    const auto attribute = [](GLuint index, GLint count, GLenum type, GLboolean isShare, size_t offset)
    {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, count, type, isShare, sizeof(Vertex), reinterpret_cast<const void*>(offset));
    };
    attribute(0, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, X));
    attribute(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, U));
    attribute(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, Tint));
}

Painter::~Painter()
{
    glDeleteProgram(_program);
    glDeleteVertexArrays(1, &_array);
    glDeleteBuffers(1, &_buffer);
    glDeleteBuffers(1, &_indexes);
}

void Painter::Begin(Vector2 size, Colour background)
{
    _size = size;
    _calls = 0;
    _clip.reset();
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glViewport(0, 0, GLsizei(size.X), GLsizei(size.Y));
    glClearColor(background.R, background.G, background.B, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Painter::Quad(
    const std::shared_ptr<Texture>& texture, const Rect& pixels, const Affine& place, const Rect& area, Colour tint)
{
    const float right = area.X + area.Width, top = area.Y + area.Height;
    Corners(texture,
        {place * Vector2{area.X, area.Y}, place * Vector2{right, area.Y}, place * Vector2{right, top},
            place * Vector2{area.X, top}},
        {{pixels.X, pixels.Y + pixels.Height}, {pixels.X + pixels.Width, pixels.Y + pixels.Height},
            {pixels.X + pixels.Width, pixels.Y}, {pixels.X, pixels.Y}},
        tint);
}

void Painter::Corners(
    const std::shared_ptr<Texture>& texture, const Vector2 (&places)[4], const Vector2 (&pixels)[4], Colour tint)
{
    if (tint.A <= 0)
        return;
    if (texture != _texture || _vertices.size() >= MostQuads * 4)
        Flush();
    _texture = texture;
    const auto byte = [](float share) { return uint8_t(std::lround(std::clamp(share, 0.0f, 1.0f) * 255)); };
    const Vector2 unit{1 / float(texture->Width()), 1 / float(texture->Height())};
    for (int i = 0; i < 4; ++i)
        _vertices.push_back({places[i].X, places[i].Y, pixels[i].X * unit.X, pixels[i].Y * unit.Y,
            {byte(tint.R * tint.A), byte(tint.G * tint.A), byte(tint.B * tint.A), byte(tint.A)}});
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

void Painter::Flush()
{
    if (_vertices.empty())
        return;
    glUseProgram(_program);
    glUniform2f(_scaleAt, 2 / _size.X, 2 / _size.Y);
    glBindVertexArray(_array);
    _texture->Bind();
    glBindBuffer(GL_ARRAY_BUFFER, _buffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(_vertices.size() * sizeof(Vertex)), _vertices.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, GLsizei(_vertices.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    _vertices.clear();
    ++_calls;
}

void Painter::End()
{
    Flush();
    SetClip(std::nullopt);
    _texture = nullptr;
}

} // namespace Engine
