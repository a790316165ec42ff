#include "engine/post/RadialBlur.hpp"

namespace Engine
{

HOVRA_COMPONENT(RadialBlur)

constinit const char* const RadialBlur::Shader = R"(#version 300 es
precision highp float;
in vec2 at;
uniform sampler2D _MainTex;
uniform float _BlurPower;
uniform int _SampleCount;
uniform vec4 _BlurCenter;
out vec4 result;
void main()
{
    vec2 way = (_BlurCenter.xy - at) * (_BlurPower / float(_SampleCount));
    vec4 sum = vec4(0.0);
    for (int i = 0; i < _SampleCount; ++i)
        sum += texture(_MainTex, at + way * float(i));
    result = sum / float(_SampleCount);
})";

} // namespace Engine
