#include "engine/post/TiltShift.hpp"

namespace Engine
{

HOVRA_COMPONENT(TiltShift)

// The samples lie on a spiral, each a golden angle further: any number of them covers the disc evenly.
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
const mat2 Golden = mat2(-0.7374, 0.6755, -0.6755, -0.7374);
void main()
{
    float away = length((at - _BlurCenter.xy) / max(vec2(_RadiusX, _RadiusY), vec2(0.001)));
    float blur = _BlurPower * Widest * smoothstep(1.0, 1.0 + _BlurSmoothness * 0.2, away);
    vec4 sum = vec4(0.0);
    vec2 way = vec2(blur, 0.0);
    for (int i = 0; i < _SampleCount; ++i)
    {
        sum += texture(_MainTex, at + way * sqrt((float(i) + 0.5) / float(_SampleCount)) / vec2(aspect, 1.0));
        way = Golden * way;
    }
    result = sum / float(_SampleCount);
})";

} // namespace Engine
