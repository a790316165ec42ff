#include "benchmark/Benchmark.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Program.hpp"
#include "engine/Scene.hpp"
#include "engine/Template.hpp"
#include "tests/Frames.hpp"

using namespace Engine;
using Shared::Json;

namespace
{

SceneObject* Make(const std::string& tree)
{
    return Instantiate(Shared::MakeRef<const Template>(std::make_shared<const Json>(Json::Parse(tree, "benchmark"))));
}

} // namespace

void Benchmark::Draw()
{
    Program::DrawFrame();
    Window::Capture(); // waits until all is drawn
}

double Benchmark::SecondsForAPicture()
{
    constexpr int pictures = 20;
    const double empty = SecondsToDraw();
    SceneObject* canvas = Make(R"({"name": "Canvas", "Canvas": {}})");
    for (int i = 0; i < pictures; ++i)
        Make(R"({"name": "Place", "anchor": "stretch", "Image": {"Picture": "place/slip_dusk"}})")
            ->SetParent(canvas, false);
    FrameLoop::RunFrame();
    const double picture = (SecondsToDraw() - empty) / pictures;
    Scene::Clear();
    return picture;
}

void Benchmark::MeasureSpace()
{
    constexpr int figures = 30, frames = 100;
    const auto play = [] { RunFrames(frames); };
    const double idle = Seconds(play);
    for (int i = 0; i < figures; ++i)
        Make(R"({"name": "Someone", "Model": {"Shape": "person/Gorm"}, "ClipPlayer": {"clips": "person"},
            "StartsWith": {"clip": "Walk"}, "children": [{"name": "RightHand", "children": [
                {"name": "Weapon", "Model": {"Shape": "weapon/axe"}}]}]})");
    play();
    Report("30 walking figures, against the frame's time", (Seconds(play) - idle) / frames / FrameSeconds, 0.003);
    Scene::Clear();

    if (!Window::Open({"Hovra", 1440, 720, true}))
        return;
    const double empty = SecondsToDraw();
    Scene::Load("stage/Battle");
    RunFrames(10);
    const double fight = SecondsToDraw() - empty;
    Scene::Clear();
    const double picture = SecondsForAPicture();
    Report("a fight, against a picture that fills the screen", fight / picture, 4);

    Make(R"({"name": "Camera", "Camera": {"HasPostProcessing": true}})");
    const double plain = SecondsToDraw();
    // One sample is so quick that a machine's memory counts: the wave noise took 0.6 on one and 1 on another.
    for (const auto& [name, effect, samples, limit] : {
             std::tuple("a radial blur", R"("RadialBlur": {"BlurPower": 0.2, "SampleCount": 10})", 10, 1.0),
             {"a wave noise", R"("WaveNoise": {"WaveA1": [0, 3, 1, 0], "WaveA2": [0.01, 0, 1, 24]})", 1, 1.25},
             {"a tilt shift", R"("TiltShift": {"BlurPower": 1, "SampleCount": 10})", 10, 1.0},
         })
    {
        SceneObject* volume = Make(std::string(R"({"name": "Volume", "Volume": {}, )") + effect + "}");
        Report(name + std::string(", against as many pictures as it takes samples, and two"),
            (SecondsToDraw() - plain) / picture / (samples + 2), limit);
        volume->Destroy();
        Object::EndFrame();
    }
    Scene::Clear();
    Program::StopDrawing();
}
