#include "benchmark/Benchmark.hpp"
#include "stage/FightOrder.hpp"
#include "tests/DesignData.hpp"
#include "tools/fights/UnseenFights.hpp"

using namespace App;

// So many fights tell what a change does to the balance that each has to be over at once.
void Benchmark::MeasureFights()
{
    LoadDesignData(MasterdataAccessor::Instance());
    UnseenFights fights;
    const auto play = [&fights]
    { fights.Play(FightOrder::Read("1000041 crew=3 level=3").Setting, UnseenFights::Care::Careful, 1); };
    Report("a fight that nobody sees, against a frame's time", Seconds(play) / FrameSeconds, 1);
}
