#include "engine/post/PostPasses.hpp"

#include "engine/Clock.hpp"
#include "engine/draw/Shader.hpp"
#include "engine/post/Grading.hpp"
#include "engine/post/LensDistortion.hpp"
#include "engine/post/PostPass.hpp"
#include "engine/post/RadialBlur.hpp"
#include "engine/post/TiltShift.hpp"
#include "engine/post/WaveNoise.hpp"

#include <GLES3/gl3.h>

namespace Engine
{

namespace
{

// One triangle that reaches beyond the screen covers it.
constexpr const char* ScreenVertices = R"(#version 300 es
out vec2 at;
void main()
{
    at = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
})";

RadialBlurPass Radial;
WaveNoisePass Wave;
TiltShiftPass Tilt;
LensDistortionPass Lens;
GradingPass Grade;

} // namespace

void PostShader::Begin(Vector2 pixels)
{
    if (!_program)
        _program = MakeProgram(ScreenVertices, _source);
    CopyPicture(pixels);
    glUseProgram(_program);
    Set("aspect", pixels.X / pixels.Y);
    Set("seconds", float(std::fmod(Clock::GameTime(), 1000.0)));
}

void PostShader::CopyPicture(Vector2 pixels)
{
    constexpr size_t Most = 4;
    const auto found =
        std::find_if(_copies.begin(), _copies.end(), [pixels](const auto& copy) { return copy->Size() == pixels; });
    if (found != _copies.end())
        std::rotate(found, found + 1, _copies.end());
    else
        _copies.push_back(std::make_unique<DrawTarget>(int(pixels.X), int(pixels.Y), 1, false));
    if (_copies.size() > Most)
        _copies.erase(_copies.begin());
    _copies.back()->CopyFromHere();
}

int PostShader::Find(const char* name) const { return glGetUniformLocation(_program, name); }
void PostShader::Set(const char* name, int value) const { glUniform1i(Find(name), value); }
void PostShader::Set(const char* name, float value) const { glUniform1f(Find(name), value); }
void PostShader::Set(const char* name, Vector2 value) const { glUniform4f(Find(name), value.X, value.Y, 0, 0); }
void PostShader::Set(const char* name, const Rect& value) const
{
    glUniform4f(Find(name), value.X, value.Y, value.Width, value.Height);
}
void PostShader::Set(const char* name, Colour value) const
{
    glUniform4f(Find(name), value.R, value.G, value.B, value.A);
}

void PostShader::Draw() const
{
    _copies.back()->Bind();
    glDisable(GL_BLEND);
    glBindVertexArray(0);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

void PostShader::Forget()
{
    if (_program)
        glDeleteProgram(_program);
    _program = 0;
    _copies.clear();
}

void PostPasses::Draw(Vector2 pixels, uint32_t layers)
{
    const std::vector<Volume*> volumes = Volume::Active(layers);
    if (volumes.empty())
        return;
    Radial.Draw(volumes, pixels);
    Wave.Draw(volumes, pixels);
    Tilt.Draw(volumes, pixels);
    Lens.Draw(volumes, pixels);
    Grade.Draw(volumes, pixels);
}

void PostPasses::Forget()
{
    Radial.Forget();
    Wave.Forget();
    Tilt.Forget();
    Lens.Forget();
    Grade.Forget();
}

} // namespace Engine
