// hovra-benchmark: measures what should be fast, and fails when something isn't.
#include "benchmark/Benchmark.hpp"
#include "engine/Program.hpp"
#include "engine/Scene.hpp"
#include "tests/Frames.hpp"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <limits>

namespace
{

bool AllFast = true;

double BestOf(int runs, const std::function<void()>& work, double (*now)())
{
    double best = std::numeric_limits<double>::max();
    for (int run = 0; run < runs; ++run)
    {
        const double start = now();
        work();
        best = std::min(best, now() - start);
    }
    return best;
}

} // namespace

double Benchmark::Seconds(const std::function<void()>& work)
{
    return BestOf(5, work,
        [] { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); });
}

double Benchmark::SecondsToDraw()
{
    return BestOf(10, &Draw, [] { return double(std::clock()) / CLOCKS_PER_SEC; });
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
    setenv("LP_NUM_THREADS", "1", 1); // else what fills the screen is the faster the more cores there are, and no more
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
