#include "engine/post/WaveNoise.hpp"

namespace Engine
{

HOVRA_COMPONENT(WaveNoise)

constinit const char* const WaveNoise::Shader = R"(#version 300 es
precision highp float;
in vec2 at;
uniform sampler2D _MainTex;
uniform vec4 _WaveA1;
uniform vec4 _WaveA2;
uniform vec4 _WaveB1;
uniform vec4 _WaveB2;
uniform vec4 _AddColor;
uniform float seconds;
out vec4 result;
vec2 push(vec4 wave, vec4 crest)
{
    if (crest.xy == vec2(0.0))
        return vec2(0.0);
    float turn = fract(dot(at, wave.xy) + fract(seconds * wave.z) + wave.w) - 0.5;
    float height = 8.0 * turn * (2.0 * abs(turn) - 1.0); // two parabolas: as good as a sine, and much quicker
    float row = floor(at.y * crest.w);
    float piece = fract(row * row * 0.7549 + floor(seconds * 15.0) * 0.618);
    return crest.xy * height * mix(1.0, piece * 2.0, crest.z);
}
void main()
{
    result = texture(_MainTex, at + push(_WaveA1, _WaveA2) + push(_WaveB1, _WaveB2));
    result.rgb += _AddColor.rgb * _AddColor.a;
})";

bool WaveNoiseValues::IsActive() const
{
    const auto isSome = [](const Rect& r)
    { return std::hypot(std::hypot(r.X, r.Y), std::hypot(r.Width, r.Height)) > 1e-5f; };
    const Colour& c = AddColor;
    return isSome(WaveA1) || isSome(WaveA2) || isSome(WaveB1) || isSome(WaveB2) || isSome({c.R, c.G, c.B, c.A});
}

} // namespace Engine
