// hovra-benchmark: measures what should be fast, and fails when something isn't.
#include "benchmark/Benchmark.hpp"
#include "engine/Program.hpp"
#include "engine/Scene.hpp"
#include "tests/Frames.hpp"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <limits>

namespace
{

bool AllFast = true;

} // namespace

double Benchmark::Seconds(const std::function<void()>& work)
{
    double best = std::numeric_limits<double>::max();
    for (int run = 0; run < 5; ++run)
    {
        const auto start = std::chrono::steady_clock::now();
        work();
        best = std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    return best;
}

void Benchmark::Settle()
{
    do
        RunFrames();
    while (IsSomethingUnderWay());
}

void Benchmark::Report(const std::string& what, double ratio, double limit)
{
    const bool isFast = ratio <= limit;
    AllFast = AllFast && isFast;
    std::printf("%-4s %9.3g of %-6.3g %s\n", isFast ? "ok" : "SLOW", ratio, limit, what.c_str());
}

// hovra-benchmark [Fights …]: all of it, or what is named.
int main(int count, char** names)
{
    const std::filesystem::path data = std::filesystem::temp_directory_path() / "hovra-benchmark";
    std::filesystem::remove_all(data); // a new player each time
    Engine::Program::Start({.IsHeadless = true, .DataFolder = data});
    const auto measure = [&](const std::string& name, void (*part)())
    {
        if (count < 2 || std::find(names + 1, names + count, name) != names + count)
        {
            part();
            Engine::Scene::Clear(); // the next one finds an empty world, in which nothing is under way
            Benchmark::Settle();
        }
    };
    measure("Data", Benchmark::MeasureData);
    measure("Engine", Benchmark::MeasureEngine);
    measure("Ground", Benchmark::MeasureGround);
    measure("Space", Benchmark::MeasureSpace);
    measure("Widgets", Benchmark::MeasureWidgets);
    measure("Hub", Benchmark::MeasureHub);
    measure("Growth", Benchmark::MeasureGrowth);
    measure("Lists", Benchmark::MeasureLists);
    measure("Map", Benchmark::MeasureMap);
    measure("Missions", Benchmark::MeasureMissions);
    measure("Network", Benchmark::MeasureNetwork);
    measure("Assets", Benchmark::MeasureAssets);
    measure("Fights", Benchmark::MeasureFights);
    measure("Screens", Benchmark::MeasureScreens); // brings the game's own design data, and so do the next ones
    measure("Stories", Benchmark::MeasureStories);
    measure("Dungeons", Benchmark::MeasureDungeons);
    measure("Camp", Benchmark::MeasureCamp);
    measure("Hour", Benchmark::MeasureHour);
    return AllFast ? 0 : 1;
}
