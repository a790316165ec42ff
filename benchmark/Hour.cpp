#include "benchmark/Benchmark.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "engine/Scene.hpp"
#include "tests/journeys/JourneyServer.hpp"

#include <algorithm>
#include <chrono>
#include <malloc.h>
#include <stdexcept>

using namespace Engine;

namespace
{

constexpr double Hour = 3600;
constexpr int FramesOfAMinute = 1800;
constexpr int Some = 4; // rounds; what is kept for a while differs from one to the next

// A crew that is strong enough for the stair, and Breath for the whole hour.
constexpr const char* FirstSteps = R"(
server {"Player": {"Staminas": [{"MstStaminaId": 1, "OverflowStamina": 900}], "Charas": [{"CharaId": 11010, "Lv": 9, "DispExp": 10, "NextExp": 100}, {"CharaId": 11011, "Lv": 9, "DispExp": 10, "NextExp": 100}, {"CharaId": 11012, "Lv": 9, "DispExp": 10, "NextExp": 100}]}}
tap-towards TapToStart
tap-towards Home StartButton Yes
tap-towards OperatorInfo SkipButton
tap OperatorInfo/CloseButton
fight 1000041 level=1 auto
tap-towards TapScreen/Prompt
)";

// A minute at home, a story that is read to its end, and the Alder Stair with whoever is met there.
constexpr const char* Round = R"(
load-scene Home
expect-hidden NowLoading/Black/Near
frame 1800

load-scene stage/WetFeet
wait-scene DramaSystem
tap-towards Home NormalButton

load-scene stage/AlderStair
wait-scene AlderStair
frame 60
walk-to DungeonEnemyActor_1 60
expect-shown TextOrderNumber 60
tap-towards Crew Block
frame 60
walk-to crank_K1 300 Block
frame 60
walk-to stairs_X1 300 Block
wait-scene QuestResult 60
frame 300
)";

// What the machine can do at that moment; others may keep it busy.
double SecondsToSort()
{
    std::vector<uint32_t> numbers(1 << 20);
    uint32_t seed = 1;
    for (uint32_t& number : numbers)
        number = seed = seed * 1664525 + 1013904223;
    const auto begin = std::chrono::steady_clock::now();
    std::sort(numbers.begin(), numbers.end());
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

double BytesInUse() { return double(mallinfo2().uordblks); }

} // namespace

// Played by taps, against a server of its own, with all that a frame does but the drawing.
void Benchmark::MeasureHour()
{
    using std::chrono::steady_clock;

    Journey journey("an hour of play", FirstSteps);
    const JourneyServer server(journey, Folders::BuiltIn(), Folders::Private() + "/server");
    JoinApp(journey, server.Uri());
    const double start = Clock::RealTime();
    std::vector<double> memory; // before each round
    journey.NextLine = [&memory, start]() -> std::optional<std::string>
    {
        memory.push_back(BytesInUse());
        return Clock::RealTime() < start + Hour ? std::optional(Round) : std::nullopt;
    };

    auto begin = steady_clock::now();
    double seconds = 0, sorting = 0;
    Scene::Load("Init");
    for (int frame = 1; !journey.IsOver(); ++frame)
    {
        FrameLoop::RunFrame();
        journey.Update();
        if (frame % FramesOfAMinute != 0)
            continue;
        seconds += std::chrono::duration<double>(steady_clock::now() - begin).count();
        sorting += SecondsToSort();
        begin = steady_clock::now();
    }
    if (!journey.Fault().empty())
        throw std::runtime_error(journey.Fault());
    Report("a minute of play, against sorting a million numbers", seconds / sorting, 8);
    if (memory.size() < 2 * Some)
        throw std::runtime_error("there were only " + std::to_string(memory.size()) + " rounds");
    Report("memory in use in its last rounds, against those before",
        *std::min_element(memory.end() - Some, memory.end())
            / *std::min_element(memory.end() - 2 * Some, memory.end() - Some),
        1.01);
}
