#include "engine/post/LensDistortion.hpp"

namespace Engine
{

HOVRA_COMPONENT(LensDistortion)

constinit const char* const LensDistortion::Shader = R"(#version 300 es
precision highp float;
in vec2 at;
uniform sampler2D _MainTex;
uniform float _Intensity;
uniform float _XMultiplier;
uniform float _YMultiplier;
uniform vec4 _Center;
uniform float _Scale;
out vec4 result;
void main()
{
    vec2 way = at - _Center.xy;
    vec2 bend = way * vec2(_XMultiplier, _YMultiplier);
    // The corners stay where they are: nothing from outside the picture is asked for.
    float share = 1.0 + _Intensity * (dot(bend, bend) - 0.5);
    result = texture(_MainTex, _Center.xy + way * share / _Scale);
})";

} // namespace Engine
