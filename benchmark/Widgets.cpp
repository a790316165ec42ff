#include "tests/Widgets.hpp"
#include "benchmark/Benchmark.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "engine/SceneBuilder.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

#include <atomic>
#include <cstdlib>
#include <new>
#include <stdexcept>

namespace
{

std::atomic<long> Allocations;

} // namespace

// Counts what is taken from the heap.
void* operator new(size_t size)
{
    ++Allocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

void Benchmark::MeasureWidgets()
{
    using namespace Engine;
    constexpr int Items = 10000, Frames = 300;
    auto* canvas = MakeCanvas();
    const auto tree = std::make_shared<const Shared::Json>(Shared::Json::Parse(R"({
        "name": "List", "size": [1060, 600], "children": [{"name": "Content", "children": [
            {"name": "Item", "template": true, "size": [100, 100], "Image": {}, "children": [{"name": "Name", "Label": {"Text": "12"}}]}]}],
        "QelUIEndlessGrid": {"Content": "Content", "itemPrototype": "Item", "maxElementX": 10, "spacing": [6, 6], "maxItemCount": 10000}})",
        "grid"));
    const auto grid =
        SceneObject::Assemble([&] { return SceneBuilder::Build(tree, canvas); })->Get<App::QelUIEndlessGrid>();
    FrameLoop::RunFrame();
    if (grid->MaxItemCount() != Items || grid->GetItemList().size() > 100)
        throw std::runtime_error("the grid keeps more than is seen");

    float position = 0;
    const auto scroll = [&]
    {
        for (int frame = 0; frame < Frames; ++frame)
        {
            grid->SetAnchoredPosition(position -= 40);
            FrameLoop::RunFrame();
        }
    };
    Report("a frame of a list of 10,000 that scrolls, against the frame's time",
        Seconds(scroll) / Frames / FrameSeconds, 0.001);
    const long before = Allocations;
    scroll();
    Report("allocations in a frame of it", double(Allocations - before) / Frames, 0.01);
    Scene::Clear();
}
