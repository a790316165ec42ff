#include "engine/draw/Painter.hpp"

#include "engine/draw/Shader.hpp"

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
uniform mat4 toScreen;
out vec2 at;
out vec2 spot;
out vec4 colour;
void main()
{
    at = texel;
    spot = place;
    colour = tint;
    gl_Position = toScreen * vec4(place, 0.0, 1.0);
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

// For what a PaintLook changes; most quads do without.
constexpr const char* LookSource = R"(#version 300 es
precision highp float;
in vec2 at;
in vec2 spot; // in the plane that the quads lie in
in vec4 colour;
uniform sampler2D picture, mask;
uniform float saturation;
uniform bool isAlphaOnly, isMultiply, isBurn, isSoft, isMasked;
uniform vec4 tint;
uniform vec3 added;
uniform vec4 softRange; // shift, scale
uniform vec2 softEdge;
uniform vec4 toPicture; // where the axes go
uniform vec2 toPictureOrigin;
uniform vec4 tiling; // and offset
uniform vec4 maskArea;
out vec4 result;
void main()
{
    vec4 texel = texture(picture, at);
    result = (isAlphaOnly ? vec4(texel.a) : texel) * colour * tint;
    result.rgb = mix(vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114))), result.rgb, saturation) + added * result.a;
    if (isSoft)
    {
        vec2 inside = clamp((1.0 - abs(spot * softRange.zw + softRange.xy)) * softEdge, 0.0, 1.0);
        result *= inside.x * inside.y;
    }
    if (isMasked)
    {
        vec2 share = toPicture.xy * spot.x + toPicture.zw * spot.y + toPictureOrigin;
        bool isInside = all(greaterThanEqual(share, vec2(0.0))) && all(lessThanEqual(share, vec2(1.0)));
        share = clamp(share * tiling.xy + tiling.zw, 0.0, 1.0);
        float opacity = texture(mask, maskArea.xy + vec2(share.x, 1.0 - share.y) * maskArea.zw).a;
        result *= isInside ? opacity : 0.0;
    }
    if (isMultiply)
        result.rgb += 1.0 - result.a;
    if (isBurn)
        result.rgb = result.a - result.rgb;
})";

} // namespace

Painter::Painter()
    : _program(MakeProgram(VertexSource, FragmentSource)),
      _lookProgram(MakeProgram(VertexSource, LookSource))
{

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
    glDeleteProgram(_lookProgram);
    glDeleteVertexArrays(1, &_array);
    glDeleteBuffers(1, &_buffer);
    glDeleteBuffers(1, &_indexes);
}

void Painter::Begin(Vector2 size, Colour background)
{
    _calls = 0;
    Continue(size);
    glClearColor(background.R, background.G, background.B, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void Painter::Continue(Vector2 size)
{
    _size = size;
    _plane = Matrix::Orthographic(0, size.X, 0, size.Y, -1, 1);
    _clip.reset();
    _look = {};
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glViewport(0, 0, GLsizei(size.X), GLsizei(size.Y));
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
}

void Painter::ApplyLook() const
{
    using Blend = PaintLook::Blend;
    const auto at = [this](const char* name) { return glGetUniformLocation(_lookProgram, name); };
    const Blend mode = _look.Mode;
    // Opacity always adds up; only colours meet in other ways.
    const bool takesAway = mode == Blend::Subtract || mode == Blend::Burn;
    glBlendEquationSeparate(takesAway ? GL_FUNC_REVERSE_SUBTRACT : GL_FUNC_ADD, GL_FUNC_ADD);
    glBlendFuncSeparate(mode == Blend::Multiply ? GL_ZERO : GL_ONE,
        mode == Blend::Normal         ? GL_ONE_MINUS_SRC_ALPHA
            : mode == Blend::Multiply ? GL_SRC_COLOR
                                      : GL_ONE,
        GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glUniform1f(at("saturation"), _look.Saturation);
    glUniform1i(at("isAlphaOnly"), _look.IsAlphaOnly);
    glUniform1i(at("isMultiply"), mode == Blend::Multiply);
    glUniform1i(at("isBurn"), mode == Blend::Burn);
    const Colour &tint = _look.Tint, &added = _look.Added;
    glUniform4f(at("tint"), tint.R * tint.A, tint.G * tint.A, tint.B * tint.A, tint.A);
    glUniform3f(at("added"), added.R, added.G, added.B);
    glUniform1i(at("isSoft"), _look.Soft.has_value());
    if (const auto& soft = _look.Soft)
    {
        glUniform4f(at("softRange"), soft->Shift.X, soft->Shift.Y, soft->Scale.X, soft->Scale.Y);
        glUniform2f(at("softEdge"), soft->Edge.X, soft->Edge.Y);
    }
    glUniform1i(at("isMasked"), _look.Masked.has_value());
    glUniform1i(at("mask"), 1);
    if (const auto& mask = _look.Masked)
    {
        const Affine& way = mask->ToPicture;
        glUniform4f(at("toPicture"), way.XX, way.XY, way.YX, way.YY);
        glUniform2f(at("toPictureOrigin"), way.X, way.Y);
        glUniform4f(at("tiling"), mask->Tiling.X, mask->Tiling.Y, mask->Offset.X, mask->Offset.Y);
        const Vector2 unit{1 / float(mask->Page->Width()), 1 / float(mask->Page->Height())};
        const Rect& pixels = mask->Pixels;
        glUniform4f(
            at("maskArea"), pixels.X * unit.X, pixels.Y * unit.Y, pixels.Width * unit.X, pixels.Height * unit.Y);
        glActiveTexture(GL_TEXTURE1);
        mask->Page->Bind();
        glActiveTexture(GL_TEXTURE0);
    }
}

void Painter::Flush()
{
    if (_vertices.empty())
        return;
    const bool isPlain = _look == PaintLook();
    const GLuint program = isPlain ? _program : _lookProgram;
    glUseProgram(program);
    glUniformMatrix4fv(glGetUniformLocation(program, "toScreen"), 1, GL_FALSE, _plane.M.data());
    if (!isPlain)
        ApplyLook();
    glBindVertexArray(_array);
    _texture->Bind();
    glBindBuffer(GL_ARRAY_BUFFER, _buffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(_vertices.size() * sizeof(Vertex)), _vertices.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, GLsizei(_vertices.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    if (!isPlain)
    {
        glBlendEquation(GL_FUNC_ADD);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
    _vertices.clear();
    ++_calls;
}

void Painter::End()
{
    Flush();
    SetClip(std::nullopt);
    _texture = nullptr;
    _look = {};
}

} // namespace Engine
