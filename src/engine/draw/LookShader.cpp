#include "engine/draw/LookShader.hpp"

#include "engine/draw/Shader.hpp"
#include "engine/draw/Texture.hpp"
#include "engine/draw/Window.hpp"

#include <cmath>
#include <GLES3/gl3.h>
#include <map>
#include <string>

namespace Engine
{

namespace
{

using Feature = LookShader::Feature;
using Features = LookShader::Features;

constexpr const char* LookVertices = R"(#version 300 es
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 tint;
layout(location = 3) in vec2 ofSecond;
layout(location = 4) in vec4 part;
uniform mat4 toScreen;
out vec2 at;
out vec2 spot;
out vec2 share;
out vec4 colour;
flat out vec4 whole;
void main()
{
    at = texel;
    spot = place;
    share = ofSecond;
    colour = tint;
    whole = part;
    gl_Position = toScreen * vec4(place, 0.0, 1.0);
})";

// Each feature that a look uses is defined as HasGlow and so on.
constexpr const char* LookPixels = R"(
precision highp float;
in vec2 at; // on the page
in vec2 spot; // in the plane that the quads lie in
in vec2 share; // of a second picture
in vec4 colour;
flat in vec4 whole; // corner and size of the picture on its page
uniform sampler2D picture;
uniform vec4 tint;
uniform vec3 added;
uniform float saturation;
out vec4 result;

vec4 Picture(vec2 place)
{
#ifdef HasRepeats
    vec2 edge = 0.5 / vec2(textureSize(picture, 0));
    place = whole.xy + clamp(fract((place - whole.xy) / whole.zw) * whole.zw, edge, whole.zw - edge);
    vec4 texel = texture(picture, place);
#elif defined(HasGlow) || defined(HasDissolve) || defined(HasGlitch)
    vec2 inside = step(whole.xy, place) * step(place, whole.xy + whole.zw);
    vec4 texel = texture(picture, place) * inside.x * inside.y;
#else
    vec4 texel = texture(picture, place);
#endif
#ifdef HasAlphaOnly
    return vec4(texel.a);
#else
    return texel;
#endif
}

#if defined(HasGlow) || defined(HasDissolve)
uniform float reach; // in pixels of the page
uniform int rings;
vec4 Around()
{
    const vec2 Ways[16] = vec2[16](vec2(1.0, 0.0), vec2(0.924, 0.383), vec2(0.707, 0.707), vec2(0.383, 0.924),
        vec2(0.0, 1.0), vec2(-0.383, 0.924), vec2(-0.707, 0.707), vec2(-0.924, 0.383), vec2(-1.0, 0.0),
        vec2(-0.924, -0.383), vec2(-0.707, -0.707), vec2(-0.383, -0.924), vec2(0.0, -1.0), vec2(0.383, -0.924),
        vec2(0.707, -0.707), vec2(0.924, -0.383));
    vec2 most = reach / vec2(textureSize(picture, 0));
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    for (int ring = 1; ring <= rings; ++ring)
    {
        float weight = 1.0 - float(ring) / float(rings + 1);
        for (int i = ring & 1; i < 16; i += 2)
            sum += weight * Picture(at + Ways[i] * most * (float(ring) / float(rings)));
        weights += weight * 8.0;
    }
    return sum / weights;
}
#endif

#if defined(HasDissolve) || defined(HasSecondPicture)
vec4 Pattern(sampler2D page, vec4 part, vec4 tiling)
{
    vec2 place = fract(share * tiling.xy + tiling.zw);
    return texture(page, part.xy + vec2(place.x, 1.0 - place.y) * part.zw);
}
#endif

#if defined(HasGlow)
uniform vec4 glow;
uniform float strength;
vec4 Shown()
{
    vec4 here = Picture(at);
    float light = min(Around().a * 2.0 * strength, 1.0);
    return here * colour + glow * light * (1.0 - here.a) * colour.a;
}
#elif defined(HasDissolve)
uniform sampler2D first, second; // mask, noise
uniform vec4 firstPart, firstTiling, secondPart, secondTiling;
uniform vec3 weights; // of mask, noise and way; together 1
uniform vec2 way;
uniform float amount, width, softness, bend, strength;
uniform vec4 embers;
float Brightness(vec4 texel) { return dot(texel.rgb, vec3(0.299, 0.587, 0.114)); }
vec4 Shown()
{
    vec3 when = vec3(Brightness(Pattern(first, firstPart, firstTiling)),
        Brightness(Pattern(second, secondPart, secondTiling)), dot(share - 0.5, way) + 0.5);
    float left = pow(clamp(dot(when, weights), 0.0, 1.0), bend) - mix(-softness - width, 1.0 + softness, amount);
    vec4 texel = Picture(at);
    float heat = (1.0 - smoothstep(softness, softness + 0.15, left)) * strength;
    if (heat > 0.0 && rings > 0)
        texel = mix(texel, Around(), min(heat, 1.0));
    vec4 shown = texel * colour * smoothstep(-softness, softness, left);
    float ember = 1.0 - smoothstep(softness, softness + max(width, 0.0001), left);
    shown.rgb = mix(shown.rgb, min(embers.rgb, vec3(1.0)) * shown.a, ember * embers.a);
    return shown;
}
#elif defined(HasGlitch)
uniform vec2 offset, tear, phase, cells;
uniform float tick;
uniform vec3 lines; // how many, how dark, how far they have moved
float Chance(vec2 seed) { return fract(sin(dot(seed, vec2(12.9898, 78.233))) * 43758.5453); }
vec4 Seen(vec2 place) { return Picture(whole.xy + vec2(place.x, 1.0 - place.y) * whole.zw); }
vec4 Shown()
{
    vec2 place = vec2((at.x - whole.x) / whole.z, 1.0 - (at.y - whole.y) / whole.w) + offset;
    place = (floor(place * cells) + 0.5) / cells;
    float most = length(tear);
    if (most > 0.0)
    {
        float row = floor(dot(place, vec2(-tear.y, tear.x)) / most * 20.0);
        place += tear * (Chance(vec2(row, tick)) * 2.0 - 1.0) * step(0.6, Chance(vec2(tick, row + 7.0)));
    }
    vec4 red = Seen(place + phase), middle = Seen(place), blue = Seen(place - phase);
    vec4 shown = vec4(red.r, middle.g, blue.b, max(middle.a, max(red.a, blue.a)));
    shown.rgb *= 1.0 - lines.y * (0.5 + 0.5 * sin((place.y * lines.x + lines.z) * 6.2832));
    return shown * colour;
}
#elif defined(HasGradationMap)
uniform sampler2D first;
vec4 Shown()
{
    vec4 texel = Picture(at);
    float brightness = dot(texel.rgb, vec3(0.299, 0.587, 0.114)) / max(texel.a, 0.001);
    return texture(first, vec2((min(brightness, 1.0) * 255.0 + 0.5) / 256.0, 0.5)) * texel.a * colour;
}
#elif defined(HasSecondPicture)
uniform sampler2D first;
uniform vec4 firstPart, firstTiling, secondTint;
uniform int way; // mask, decal, alone
vec4 Shown()
{
    vec4 below = Picture(at) * colour, above = Pattern(first, firstPart, firstTiling) * secondTint;
    return way == 0 ? below * above.a : way == 1 ? below * (1.0 - above.a) + above * below.a : above * colour.a;
}
#else
vec4 Shown() { return Picture(at) * colour; }
#endif

#ifdef HasSoftMask
uniform vec4 softRange; // shift, scale
uniform vec2 softEdge;
#endif
#ifdef HasPictureMask
uniform sampler2D mask;
uniform vec4 maskArea, maskTiling;
uniform vec4 toPicture; // where the axes go
uniform vec2 toPictureOrigin;
#endif

void main()
{
    result = Shown() * tint;
    result.rgb = mix(vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114))), result.rgb, saturation) + added * result.a;
#ifdef HasSoftMask
    vec2 soft = clamp((1.0 - abs(spot * softRange.zw + softRange.xy)) * softEdge, 0.0, 1.0);
    result *= soft.x * soft.y;
#endif
#ifdef HasPictureMask
    vec2 place = toPicture.xy * spot.x + toPicture.zw * spot.y + toPictureOrigin;
    bool isInside = all(greaterThanEqual(place, vec2(0.0))) && all(lessThanEqual(place, vec2(1.0)));
    place = clamp(place * maskTiling.xy + maskTiling.zw, 0.0, 1.0);
    result *= isInside ? texture(mask, maskArea.xy + vec2(place.x, 1.0 - place.y) * maskArea.zw).a : 0.0;
#endif
#ifdef HasMultiply
    result.rgb += 1.0 - result.a;
#endif
#ifdef HasBurn
    result.rgb = result.a - result.rgb;
#endif
})";

std::map<Features, GLuint>& Programs()
{
    static std::map<Features, GLuint> programs;
    return programs;
}

GLuint Compile(Features features)
{
    std::string source = "#version 300 es\n";
    for (const Shared::EnumMember& feature : Shared::MembersOf<Feature>::All)
        if (features >> feature.Value & 1)
            source += "#define Has" + std::string(feature.Name) + "\n";
    return MakeProgram(LookVertices, (source + LookPixels).c_str());
}

// Fills in what the program asks for; what its features do without isn't there and is left alone.
class Uniforms
{
public:
    explicit Uniforms(GLuint program) : _program(program) {}

    void Set(const char* name, int value) const { glUniform1i(At(name), value); }
    void Set(const char* name, float value) const { glUniform1f(At(name), value); }
    void Set(const char* name, Vector2 value) const { glUniform2f(At(name), value.X, value.Y); }
    void Set(const char* name, Vector3 value) const { glUniform3f(At(name), value.X, value.Y, value.Z); }
    void Set(const char* name, float x, float y, float z, float w) const { glUniform4f(At(name), x, y, z, w); }
    void Set(const char* name, Colour c) const { Set(name, c.R * c.A, c.G * c.A, c.B * c.A, c.A); }

    void SetTexture(const char* name, int unit, Texture& texture) const
    {
        Set(name, unit);
        glActiveTexture(GLenum(GL_TEXTURE0 + unit));
        texture.Bind();
        glActiveTexture(GL_TEXTURE0);
    }
    void SetPattern(const char* name, int unit, const PaintLook::Pattern& pattern) const
    {
        const Spot& spot = pattern.Picture.Page ? pattern.Picture : Spot{Texture::White(), {0, 0, 4, 4}};
        SetTexture(name, unit, *spot.Page);
        const std::string base = name;
        // Half a pixel less, so that no neighbour shines through where it begins again.
        SetArea((base + "Part").c_str(), *spot.Page,
            {spot.Pixels.X + 0.5f, spot.Pixels.Y + 0.5f, spot.Pixels.Width - 1, spot.Pixels.Height - 1});
        Set((base + "Tiling").c_str(), pattern.Scale.X, pattern.Scale.Y, pattern.Offset.X, pattern.Offset.Y);
    }
    void SetArea(const char* name, const Texture& page, const Rect& pixels) const
    {
        const Vector2 unit{1 / float(page.Width()), 1 / float(page.Height())};
        Set(name, pixels.X * unit.X, pixels.Y * unit.Y, pixels.Width * unit.X, pixels.Height * unit.Y);
    }

    void SetEffect(std::monostate) const {}
    void SetEffect(const PaintLook::Glow& look) const
    {
        Set("reach", look.Reach);
        Set("rings", look.Rings);
        Set("glow", look.Tint);
        Set("strength", look.Strength);
    }
    void SetEffect(const PaintLook::Dissolve& look) const
    {
        SetPattern("first", 2, look.Mask);
        SetPattern("second", 3, look.Noise);
        const Vector3 present{
            look.Mask.Picture.Page ? 1.0f : 0, look.Noise.Picture.Page ? 1.0f : 0, look.Way == Vector2() ? 0.0f : 1.0f};
        Set("weights", present / std::max(1.0f, present.X + present.Y + present.Z));
        Set("way", look.Way / std::max(0.001f, std::abs(look.Way.X) + std::abs(look.Way.Y)));
        Set("amount", look.Amount);
        Set("width", look.Width);
        Set("softness", std::max(look.Softness, 0.001f));
        Set("bend", std::log(0.5f) / std::log(std::clamp(look.Half, 0.01f, 0.99f)));
        Set("embers", look.Tint * Colour{look.Brightness, look.Brightness, look.Brightness, 1});
        Set("reach", look.Blur);
        Set("strength", look.BlurStrength);
        Set("rings", look.Blur > 0 ? look.Rings : 0);
    }
    void SetEffect(const PaintLook::Glitch& look) const
    {
        Set("offset", look.Offset);
        Set("tear", look.Tear);
        Set("phase", look.Phase);
        Set("cells", look.Cells);
        Set("tick", std::fmod(std::floor(look.Seconds * look.TearsASecond), 100.0f));
        Set("lines", Vector3(look.Lines, look.LineDarkness, std::fmod(look.Seconds * look.LinesASecond, 1.0f)));
    }
    void SetEffect(const PaintLook::GradationMap& look) const { SetTexture("first", 2, *look.Colours); }
    void SetEffect(const PaintLook::SecondPicture& look) const
    {
        SetPattern("first", 2, look.Picture);
        Set("secondTint", look.Tint);
        Set("way", int(look.Meets));
    }

private:
    GLint At(const char* name) const { return glGetUniformLocation(_program, name); }

    GLuint _program;
};

// Opacity always adds up; only colours meet in other ways.
void SetBlending(PaintLook::Blend mode)
{
    using Blend = PaintLook::Blend;
    const bool takesAway = mode == Blend::Subtract || mode == Blend::Burn;
    glBlendEquationSeparate(takesAway ? GL_FUNC_REVERSE_SUBTRACT : GL_FUNC_ADD, GL_FUNC_ADD);
    glBlendFuncSeparate(mode == Blend::Multiply ? GL_ZERO : GL_ONE,
        mode == Blend::Normal         ? GL_ONE_MINUS_SRC_ALPHA
            : mode == Blend::Multiply ? GL_SRC_COLOR
                                      : GL_ONE,
        GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

} // namespace

Features LookShader::Of(const PaintLook& look)
{
    Features features = 0;
    const auto add = [&features](Feature feature, bool isOn) { features |= Features(isOn) << int(feature); };
    add(Feature::AlphaOnly, look.IsAlphaOnly);
    add(Feature::Repeats, look.Repeats);
    add(Feature::SoftMask, look.Soft.has_value());
    add(Feature::PictureMask, look.Masked.has_value());
    add(Feature::Multiply, look.Mode == PaintLook::Blend::Multiply);
    add(Feature::Burn, look.Mode == PaintLook::Blend::Burn);
    if (look.Effect.index() > 0) // the effects stand in the order of their features
        add(Feature(size_t(Feature::Glow) + look.Effect.index() - 1), true);
    return features;
}

bool LookShader::IsReady(Features features) { return Programs().contains(features); }

void LookShader::Prepare(Features features)
{
    GLuint& program = Programs()[features];
    if (program || !Window::IsOpen())
        return;
    program = Compile(features);
}

void LookShader::Use(const PaintLook& look, const Matrix& toScreen)
{
    const Features features = Of(look);
    Prepare(features);
    const GLuint program = Programs()[features];
    glUseProgram(program);
    SetBlending(look.Mode);

    const Uniforms uniforms(program);
    glUniformMatrix4fv(glGetUniformLocation(program, "toScreen"), 1, GL_FALSE, toScreen.M.data());
    uniforms.Set("tint", look.Tint);
    uniforms.Set("added", Vector3(look.Added.R, look.Added.G, look.Added.B));
    uniforms.Set("saturation", look.Saturation);
    if (const auto& soft = look.Soft)
    {
        uniforms.Set("softRange", soft->Shift.X, soft->Shift.Y, soft->Scale.X, soft->Scale.Y);
        uniforms.Set("softEdge", soft->Edge);
    }
    if (const auto& mask = look.Masked)
    {
        const Affine& way = mask->ToPicture;
        uniforms.Set("toPicture", way.XX, way.XY, way.YX, way.YY);
        uniforms.Set("toPictureOrigin", Vector2{way.X, way.Y});
        uniforms.Set("maskTiling", mask->Tiling.X, mask->Tiling.Y, mask->Offset.X, mask->Offset.Y);
        uniforms.SetArea("maskArea", *mask->Page, mask->Pixels);
        uniforms.SetTexture("mask", 1, *mask->Page);
    }
    std::visit([&uniforms](const auto& effect) { uniforms.SetEffect(effect); }, look.Effect);
}

void LookShader::Forget()
{
    for (const auto& [features, program] : Programs())
        glDeleteProgram(program);
    Programs().clear();
}

} // namespace Engine
