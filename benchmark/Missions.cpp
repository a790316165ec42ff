#include "benchmark/Benchmark.hpp"
#include "missions/MissionTable.hpp"
#include "records/master/common.hpp"
#include "records/master/mission.hpp"
#include "tests/rules/Rows.hpp"

#include <numeric>
#include <stdexcept>

using namespace App;

void Benchmark::MeasureMissions()
{
    constexpr size_t Count = 1000;
    std::vector<MstMissionRecord> missions;
    std::vector<MstMissionSetRecord> steps;
    UserData player;
    for (int64_t id = 1; id <= int64_t(Count); ++id)
    {
        missions.push_back({.Id = id, .MissionCategory = MstMissionCategoryEnum(1 + id % 6)});
        steps.push_back(
            {.Id = id, .SubId = 1, .Priority = id * 7 % 100, .ClearCount = 1500, .Text = "Do it {0} times"});
        player.Missions.push_back(MakeRef<MissionData>(MissionData{.EventTypeEnum = MstEventTypeEnum::Normal,
            .MissionId = id,
            .NowMissionSubId = 1,
            .State = MissionState(id % 3)}));
    }
    Put(MasterdataAccessor::Instance(), std::move(missions));
    Put(MasterdataAccessor::Instance(), std::move(steps));

    const double time = Seconds(
        [&]
        {
            const MissionTable table = CreateMissionTable(player, Time());
            if (std::accumulate(table.begin(), table.end(), size_t(0),
                    [](size_t sum, const MissionRows& rows) { return sum + rows.size(); })
                != Count)
                throw std::runtime_error("missions are missing");
        });
    Report("1,000 missions are sorted into their tabs, as with every tap on one, against a third of a frame's time",
        time / (FrameSeconds / 3), 0.2);
}
