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
#include <vector>

namespace
{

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
    std::printf("%.17g %.17g %s\n", ratio, limit, what.c_str());
}

namespace
{

struct Part
{
    std::string_view Name;
    void (*Measure)();
    int Runs = 1;
};

constexpr int Several = 7; // where something is drawn
constexpr Part Parts[] = {
    {"Data", Benchmark::MeasureData},
    {"Engine", Benchmark::MeasureEngine},
    {"Ground", Benchmark::MeasureGround},
    {"Space", Benchmark::MeasureSpace, Several},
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
    {"Stories", Benchmark::MeasureStories, Several},
    {"Dungeons", Benchmark::MeasureDungeons},
    {"Camp", Benchmark::MeasureCamp, Several},
    {"Hour", Benchmark::MeasureHour},
};

constexpr const char* Once = "once"; // the word for a single run, whose rows another process reads

std::filesystem::path PlayerOf(pid_t process) // a new one each time
{
    return std::filesystem::temp_directory_path() / ("hovra-benchmark-" + std::to_string(process));
}

struct Row
{
    std::string What;
    double Limit = 0;
    std::vector<double> Ratios; // one a run
};

// Each run has a process to itself: whatever ran before changes nothing. False when it has failed.
bool Measure(const char* program, std::string_view part, std::vector<Row>& rows)
{
    int ends[2];
    if (pipe(ends) != 0)
        return false;
    const pid_t child = fork();
    if (!child)
    {
        dup2(ends[1], STDOUT_FILENO);
        close(ends[0]);
        close(ends[1]);
        execl("/proc/self/exe", program, part.data(), Once, nullptr);
        _exit(1);
    }
    close(ends[1]);
    std::FILE* said = fdopen(ends[0], "r");
    double ratio = 0, limit = 0;
    for (char what[256]; std::fscanf(said, "%lf %lf %255[^\n]", &ratio, &limit, what) == 3;)
    {
        auto row = std::ranges::find(rows, std::string_view(what), &Row::What);
        if (row == rows.end())
            row = rows.insert(row, {what, limit, {}});
        row->Ratios.push_back(ratio);
    }
    std::fclose(said);
    int status = 1;
    const bool isOver = waitpid(child, &status, 0) == child;
    std::filesystem::remove_all(PlayerOf(child));
    return isOver && status == 0;
}

// How fast the same things are drawn differs by a quarter from one process to the next: the middle of several counts.
bool IsFast(const char* program, const Part& part)
{
    std::vector<Row> rows;
    for (int run = 0; run < part.Runs; ++run)
        if (!Measure(program, part.Name, rows))
        {
            std::printf("FAILED %s\n", part.Name.data());
            return false;
        }
    bool isFast = true;
    for (Row& row : rows)
    {
        const auto middle = row.Ratios.begin() + ptrdiff_t(row.Ratios.size() / 2);
        std::ranges::nth_element(row.Ratios, middle);
        isFast = isFast && *middle <= row.Limit;
        std::printf(
            "%-4s %9.3g of %-6.3g %s\n", *middle <= row.Limit ? "ok" : "SLOW", *middle, row.Limit, row.What.c_str());
    }
    std::fflush(stdout);
    return isFast;
}

} // namespace

// hovra-benchmark [Fights]: all of it, or one part.
int main(int count, char** words)
{
    const auto part = count < 2 ? std::end(Parts) : std::ranges::find(Parts, words[1], &Part::Name);
    if (count > 1 && part == std::end(Parts))
    {
        std::fprintf(stderr, "no part is called %s\n", words[1]);
        return 2;
    }
    if (count < 3 || words[2] != std::string_view(Once))
    {
        bool isFast = true;
        for (const Part& one : Parts)
            if (count < 2 || &one == part)
                isFast = IsFast(words[0], one) && isFast;
        return isFast ? 0 : 1;
    }
    setenv("LP_NUM_THREADS", "1", 1); // else what fills the screen is the faster the more cores there are, and no more
    Engine::Program::Start({.IsHeadless = true, .DataFolder = PlayerOf(getpid())});
    part->Measure();
    return 0;
}
