#include "engine/Program.hpp"

#include "base/FolderLock.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/Clock.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/draw/Font.hpp"
#include "engine/draw/Painter.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "engine/Scene.hpp"
#include "engine/SceneBuilder.hpp"
#include "engine/sound/SoundOutput.hpp"
#include "engine/TextLanguage.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Layout.hpp"

#include <charconv>
#include <iostream>

namespace Engine::Program
{

namespace
{

std::unique_ptr<Painter> ThePainter;

constexpr const char* Help = R"(hovra [OPTION]...
  --data FOLDER       keep this player's game there, in place of ~/.local/share/hovra
  --size WxH          size of the picture, or of a window that doesn't fill the screen: 1440x720 unless given
  --scene NAME        show one scene by itself: Gallery, stage/Dungeon, kit/Kit
  --language en|ja    of such a scene, and of a player who hasn't chosen one
  --headless          run without a window, as fast as it goes
  --frames N          end after so many, 30 a second
  --capture FILE.png  keep the last one
)";

bool ParseNumber(std::string_view text, int64_t& number)
{
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

} // namespace

std::optional<int> Parse(int count, const char* const* arguments, Options& options)
{
    for (int i = 1; i < count; ++i)
    {
        const std::string_view name = arguments[i];
        const std::string value = i + 1 < count ? arguments[i + 1] : "";
        int64_t width = 0, height = 0;
        if (name == "--headless")
        {
            options.IsHeadless = true;
            continue;
        }
        if (name == "--help" || name == "-h")
        {
            std::cout << Help;
            return 0;
        }
        ++i;
        if (name.starts_with("/"))
            continue; // the game's own options
        if (name == "--capture")
            options.Capture = value;
        else if (name == "--scene")
            options.FirstScene = value;
        else if (name == "--data")
            options.DataFolder = value;
        else if (name == "--language" && (value == "en" || value == "ja"))
            TextLanguage = value;
        else if (name == "--size" && value.find('x') != value.npos
            && ParseNumber(std::string_view(value).substr(0, value.find('x')), width)
            && ParseNumber(std::string_view(value).substr(value.find('x') + 1), height) && width > 0 && height > 0)
        {
            options.Width = int(width);
            options.Height = int(height);
        }
        else if (name != "--frames" || !ParseNumber(value, options.Frames))
        {
            std::cerr << "There is no " << name << " " << value << ". What there is:\n" << Help;
            return 2;
        }
    }
    return std::nullopt;
}

bool Start(const Options& options)
{
    Clock::Start(options.IsHeadless);
    Folders::Start(options.DataFolder);
    const std::string data = Folders::BuiltIn();
    Font::Instance().Load(data + "/font/ipaexg.ttf");
    Pictures::SetFolder(data + "/pictures");
    ContentFiles::SetReader(ContentFiles::FromFolder(data + "/content"));
    Scene::SetBuilder(&SceneBuilder::BuildScene);
    Window::SetSize({float(options.Width), float(options.Height)});
    if ((!options.IsHeadless || !options.Capture.empty())
        && !Window::Open({"Hovra", options.Width, options.Height, options.IsHeadless}))
        return false;
    EventSystem::Start();
    LayoutGroup::Start();
    SoundOutput::Start(!options.IsHeadless);
    if (!options.IsHeadless)
        FrameLoop::AddStep(FrameLoop::Phase::Draw, &DrawFrame);
    return true;
}

namespace
{

void PaintFrame()
{
    if (!ThePainter)
        ThePainter = std::make_unique<Painter>();
    Camera::DrawTargets(*ThePainter);
    ThePainter->Begin(Window::Size(), Colour::Of(0x0A1623));
    Camera::DrawScreen(*ThePainter);
    Canvas::PaintAll(*ThePainter);
    ThePainter->End();
}

} // namespace

void DrawFrame()
{
    if (!Window::IsOpen() || Window::IsMinimised())
        return;
    PaintFrame();
    Window::Present();
}

Bitmap CaptureFrame()
{
    if (!Window::IsOpen())
        return {};
    PaintFrame(); // what has been presented can't be read any more
    return Window::Capture();
}

bool SaveFrame(const std::string& path)
{
    if (!Window::IsOpen() && !Window::Open({"Hovra", int(Window::Size().X), int(Window::Size().Y), true}))
        return false;
    return Shared::WriteFileSafely(path, EncodePng(CaptureFrame()));
}

void StopDrawing()
{
    ThePainter.reset();
    Camera::Forget();
    Window::Close();
}

int Run(const Options& options)
{
    if (!Start(options))
        return 1;
    Shared::FolderLock lock(Folders::Private());
    if (options.FirstScene == Options().FirstScene && !lock.Take()) // a scene by itself keeps nothing
    {
        Shared::Log::Error("engine", "this player is playing already; another one gets a folder of their own: --data");
        StopDrawing();
        return 1;
    }
    Scene::Load(options.FirstScene);
    for (int64_t frame = 0; (options.Frames < 0 || frame < options.Frames) && !FrameLoop::IsQuitting(); ++frame)
        FrameLoop::RunFrame();
    const bool isSaved = options.Capture.empty() || SaveFrame(options.Capture);
    Scene::Clear();
    StopDrawing();
    return isSaved ? 0 : 1;
}

} // namespace Engine::Program
