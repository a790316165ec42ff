// hovra-benchmark: measures what should be fast, and fails when something isn't.
#include "benchmark/Benchmark.hpp"
#include "engine/Program.hpp"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <limits>
#include <string_view>
#include <sys/wait.h>
#include <unistd.h>
#include <utility>

namespace
{

bool AllFast = true;

double BestOf(
    int runs, const std::function<void()>& work, double (*now)(), const std::function<void()>& prepare = [] {})
{
    double best = std::numeric_limits<double>::max();
    for (int run = 0; run < runs; ++run)
    {
        prepare();
        const double start = now();
        work();
        best = std::min(best, now() - start);
    }
    return best;
}

} // namespace

double Benchmark::Seconds(const std::function<void()>& work, const std::function<void()>& prepare)
{
    return BestOf(
        5, work,
        [] { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); },
        prepare);
}

double Benchmark::SecondsToDraw()
{
    return BestOf(10, &Draw, [] { return double(std::clock()) / CLOCKS_PER_SEC; });
}

void Benchmark::Report(const std::string& what, double ratio, double limit)
{
    const bool isFast = ratio <= limit;
    AllFast = AllFast && isFast;
    std::printf("%-4s %9.3g of %-6.3g %s\n", isFast ? "ok" : "SLOW", ratio, limit, what.c_str());
}

namespace
{

using Part = std::pair<std::string_view, void (*)()>;
constexpr Part Parts[] = {
    {"Data", Benchmark::MeasureData},
    {"Engine", Benchmark::MeasureEngine},
    {"Ground", Benchmark::MeasureGround},
    {"Space", Benchmark::MeasureSpace},
    {"Widgets", Benchmark::MeasureWidgets},
    {"Hub", Benchmark::MeasureHub},
    {"Growth", Benchmark::MeasureGrowth},
    {"Lists", Benchmark::MeasureLists},
    {"Map", Benchmark::MeasureMap},
    {"Missions", Benchmark::MeasureMissions},
    {"Network", Benchmark::MeasureNetwork},
    {"Assets", Benchmark::MeasureAssets},
    {"Fights", Benchmark::MeasureFights},
    {"Screens", Benchmark::MeasureScreens},
    {"Stories", Benchmark::MeasureStories},
    {"Dungeons", Benchmark::MeasureDungeons},
    {"Camp", Benchmark::MeasureCamp},
    {"Hour", Benchmark::MeasureHour},
};

// Each part has a process to itself: whatever ran before changes nothing.
bool IsFast(const char* program, std::string_view part)
{
    const pid_t child = fork();
    if (!child)
    {
        execl("/proc/self/exe", program, part.data(), nullptr);
        _exit(1);
    }
    int status = 1;
    return waitpid(child, &status, 0) == child && status == 0;
}

} // namespace

// hovra-benchmark [Fights]: all of it, or one part.
int main(int count, char** words)
{
    if (count < 2)
    {
        for (const auto& part : Parts)
            AllFast = IsFast(words[0], part.first) && AllFast;
        return AllFast ? 0 : 1;
    }
    const auto part = std::ranges::find(Parts, words[1], &Part::first);
    if (part == std::end(Parts))
    {
        std::fprintf(stderr, "no part is called %s\n", words[1]);
        return 2;
    }
    setenv("LP_NUM_THREADS", "1", 1); // else what fills the screen is the faster the more cores there are, and no more
    const std::filesystem::path data = std::filesystem::temp_directory_path() / "hovra-benchmark";
    std::filesystem::remove_all(data); // a new player each time
    Engine::Program::Start({.IsHeadless = true, .DataFolder = data});
    part->second();
    return AllFast ? 0 : 1;
}
