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

    const auto begin = steady_clock::now();
    Scene::Load("Init");
    while (!journey.IsOver())
    {
        FrameLoop::RunFrame();
        journey.Update();
    }
    const double seconds = std::chrono::duration<double>(steady_clock::now() - begin).count();
    if (!journey.Fault().empty())
        throw std::runtime_error(journey.Fault());
    Report("an hour of play, against an hour", seconds / (Clock::RealTime() - start), 0.01);
    if (memory.size() < 2 * Some)
        throw std::runtime_error("there were only " + std::to_string(memory.size()) + " rounds");
    Report("memory in use in its last rounds, against those before",
        *std::min_element(memory.end() - Some, memory.end())
            / *std::min_element(memory.end() - 2 * Some, memory.end() - Some),
        1.01);
}
