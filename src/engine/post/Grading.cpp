#include "engine/post/Grading.hpp"

namespace Engine
{

HOVRA_COMPONENT(Grading)

constinit const char* const Grading::Shader = R"(#version 300 es
precision highp float;
in vec2 at;
uniform sampler2D _MainTex;
uniform float _Saturation;
uniform vec4 _Tint;
uniform vec4 _Veil;
uniform vec4 _Edge;
uniform float _EdgeWidth;
out vec4 result;
void main()
{
    result = texture(_MainTex, at);
    float grey = dot(result.rgb, vec3(0.299, 0.587, 0.114));
    vec3 seen = mix(vec3(grey), result.rgb, _Saturation) * _Tint.rgb;
    seen = mix(seen, _Veil.rgb, _Veil.a);
    float way = length(at - 0.5) * 1.4142; // 1 in the corners
    result.rgb = mix(seen, _Edge.rgb, _Edge.a * smoothstep(1.0 - _EdgeWidth, 1.0, way));
})";

} // namespace Engine
