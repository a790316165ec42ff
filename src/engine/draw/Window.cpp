#include "engine/draw/Window.hpp"

#include "base/Log.hpp"

#include <GLES3/gl3.h>
#include <SDL.h>

namespace Engine::Window
{

namespace
{

SDL_Window* Open_ = nullptr;
SDL_GLContext Context = nullptr;
bool IsHidden_ = false;
Vector2 Wanted{1440, 720};
std::optional<Rect> Safe;

bool Fail(const char* what)
{
    Shared::Log::Error("engine", what, ": ", SDL_GetError());
    Close();
    return false;
}

} // namespace

bool Open(const Setting& setting)
{
    Wanted = {float(setting.Width), float(setting.Height)};
    IsHidden_ = setting.IsHidden;
    SDL_SetMainReady();
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    if (setting.IsHidden)
        SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
    const bool isNamed =
        SDL_getenv("SDL_VIDEODRIVER"); // else a way that shows nothing is taken when nothing else is left
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return Fail("there is no display");
    if (const std::string_view driver = SDL_GetCurrentVideoDriver();
        !isNamed && (driver == "offscreen" || driver == "dummy"))
    {
        SDL_SetError("start the game on a desktop, or with --headless");
        return Fail("there is no display");
    }

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 8); // what a camera has drawn with several samples can be copied here
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    SDL_GL_LoadLibrary(nullptr); // keeps the driver when the window closes: it would go without giving its memory back
    Open_ = SDL_CreateWindow(setting.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, setting.Width,
        setting.Height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (!Open_)
        return Fail("no window");
    Context = SDL_GL_CreateContext(Open_);
    if (!Context)
        return Fail("no OpenGL ES 3");
    SDL_GL_SetSwapInterval(0); // the clock keeps the pace
    return true;
}

void Close()
{
    if (Context)
        SDL_GL_DeleteContext(Context);
    if (Open_)
        SDL_DestroyWindow(Open_);
    Context = nullptr;
    Open_ = nullptr;
}

bool IsOpen() { return Context != nullptr; }

Vector2 Size()
{
    if (!Open_)
        return Wanted;
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(Open_, &width, &height);
    return {float(width), float(height)};
}

void SetSize(Vector2 size)
{
    Wanted = size;
    if (Open_)
        SDL_SetWindowSize(Open_, int(size.X), int(size.Y));
}

Rect SafeArea() { return Safe.value_or(Rect{0, 0, Size().X, Size().Y}); }
void SetSafeArea(std::optional<Rect> area) { Safe = area; }

bool IsHidden() { return !Open_ || IsHidden_; }
bool IsFullScreen() { return Open_ && SDL_GetWindowFlags(Open_) & SDL_WINDOW_FULLSCREEN; }

void SetFullScreen(bool isFull)
{
    if (Open_)
        SDL_SetWindowFullscreen(Open_, isFull ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

bool IsMinimised() { return Open_ && SDL_GetWindowFlags(Open_) & SDL_WINDOW_MINIMIZED; }

void SetTextPlace(Rect area)
{
    const SDL_Rect place{int(area.X), int(Size().Y - area.Y - area.Height), int(area.Width), int(area.Height)};
    if (Open_)
        SDL_SetTextInputRect(&place);
}

void Present()
{
    if (Open_)
        SDL_GL_SwapWindow(Open_);
}

Bitmap Capture()
{
    Bitmap bitmap;
    if (!IsOpen())
        return bitmap;
    bitmap.Width = int(Size().X);
    bitmap.Height = int(Size().Y);
    const size_t row = size_t(bitmap.Width) * 4, size = row * size_t(bitmap.Height);
    std::vector<uint8_t> pixels(size); // the lowest row comes first
    glReadPixels(0, 0, bitmap.Width, bitmap.Height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    for (uint8_t *alpha = pixels.data() + 3, *end = pixels.data() + size; alpha < end; alpha += 4)
        *alpha = 255;
    bitmap.Pixels.reserve(size);
    for (const uint8_t* from = pixels.data() + size; from != pixels.data(); from -= row)
        bitmap.Pixels.insert(bitmap.Pixels.end(), from - row, from);
    return bitmap;
}

} // namespace Engine::Window
