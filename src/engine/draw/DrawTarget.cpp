#include "engine/draw/DrawTarget.hpp"

#include "engine/draw/Window.hpp"

#include <algorithm>
#include <GLES3/gl3.h>

namespace Engine
{

DrawTarget::DrawTarget(int width, int height, int samples, bool isSmooth)
    : _width(width),
      _height(height),
      _samples(samples),
      _isSmooth(isSmooth),
      _pixels(std::make_shared<Texture>(width, height, std::vector<uint8_t>()))
{
    const float w = float(width), h = float(height);
    // What is drawn stands upside down in a texture: the picture turns it back.
    _picture = std::make_shared<const Picture>(Picture{.Pixels = {_pixels, {0, h, w, -h}}, .Size = {w, h}});
}

DrawTarget::~DrawTarget()
{
    if (!_frame || !Window::IsOpen())
        return;
    const GLuint frames[] = {_frame, _manyFrame}, buffers[] = {_depth, _manyColours};
    glDeleteFramebuffers(2, frames);
    glDeleteRenderbuffers(2, buffers);
}

void DrawTarget::MakeBuffers()
{
    GLint most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    const auto makeBuffer = [this, most](GLenum format)
    {
        GLuint buffer = 0;
        glGenRenderbuffers(1, &buffer);
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        if (_samples > 1)
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(_samples, most), format, _width, _height);
        else
            glRenderbufferStorage(GL_RENDERBUFFER, format, _width, _height);
        return buffer;
    };
    glGenFramebuffers(1, &_frame);
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _pixels->Id(), 0);
    if (!_isSmooth)
        for (const GLenum seen : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, seen, GL_NEAREST);
    _depth = makeBuffer(GL_DEPTH24_STENCIL8);
    if (_samples > 1)
    {
        glGenFramebuffers(1, &_manyFrame);
        glBindFramebuffer(GL_FRAMEBUFFER, _manyFrame);
        _manyColours = makeBuffer(GL_RGBA8);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _manyColours);
    }
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, _depth);
}

void DrawTarget::Begin()
{
    if (!_frame)
        MakeBuffers();
    glBindFramebuffer(GL_FRAMEBUFFER, _samples > 1 ? _manyFrame : _frame);
}

void DrawTarget::End()
{
    if (_samples > 1)
    {
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _frame);
        glBlitFramebuffer(0, 0, _width, _height, 0, 0, _width, _height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

void DrawTarget::CopyFromHere()
{
    GLint here = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &here);
    if (!_frame)
        MakeBuffers();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, GLuint(here));
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _frame);
    glBlitFramebuffer(0, 0, _width, _height, 0, 0, _width, _height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(here));
}

void DrawTarget::CopyToScreen(Vector2 size)
{
    const bool isSame = int(size.X) == _width && int(size.Y) == _height;
    if (_samples > 1 && !isSame)
    {
        End(); // several samples can't be stretched
        glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame);
    }
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, _width, _height, 0, 0, GLint(size.X), GLint(size.Y), GL_COLOR_BUFFER_BIT,
        isSame ? GL_NEAREST : GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

} // namespace Engine
