#include "engine/post/TiltShift.hpp"

namespace Engine
{

HOVRA_COMPONENT(TiltShift)

// The samples lie on a spiral, each a golden angle further: any number of them covers the disc evenly. They stand in a
// list, since a root for each would cost as much as the sample.
constinit const char* const TiltShift::Shader = R"(#version 300 es
precision highp float;
in vec2 at;
uniform sampler2D _MainTex;
uniform float _BlurPower;
uniform int _SampleCount;
uniform vec4 _BlurCenter;
uniform float _RadiusX;
uniform float _RadiusY;
uniform float _BlurSmoothness;
uniform float aspect;
out vec4 result;
const float Widest = 0.02; // of the picture's height
const vec2 Disc[10] = vec2[10](
    vec2(0.707, 0.000), vec2(-0.903, 0.827), vec2(0.138, -1.575), vec2(1.138, 1.485), vec2(-2.089, -0.369),
    vec2(1.979, -1.259), vec2(-0.662, 2.462), vec2(-1.262, -2.430), vec2(2.739, 1.000), vec2(-2.849, 1.176));
void main()
{
    float away = length((at - _BlurCenter.xy) / max(vec2(_RadiusX, _RadiusY), vec2(0.001)));
    float blur = _BlurPower * Widest * smoothstep(1.0, 1.0 + _BlurSmoothness * 0.2, away);
    vec2 reach = vec2(blur / aspect, blur) * inversesqrt(float(_SampleCount));
    vec4 sum = vec4(0.0);
    for (int i = 0; i < _SampleCount; ++i)
        sum += texture(_MainTex, at + reach * Disc[i]);
    result = sum / float(_SampleCount);
})";

} // namespace Engine
