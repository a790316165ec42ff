#include "missions/MissionTable.hpp"
#include "records/master/common.hpp"
#include "records/master/mission.hpp"
#include "records/master/wall_defense.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

using enum MissionState;
using enum MstMissionCategoryEnum;
using TabType = MissionEntry::TabType;
constexpr auto Storm = MstEventTypeEnum::WallDefense;

Time Day(int day) { return Time{} + Span{day * TicksPerDay}; }

class MissionTest : public testing::Test
{
protected:
    MasterdataAccessor& _master = MasterdataAccessor::Instance();

    void SetUp() override
    {
        Put<MstMissionRecord>(_master,
            {{.Id = 1, .MissionCategory = FOREVER_COUNT}, {.Id = 2, .MissionCategory = DAILY},
                {.Id = 3, .MissionCategory = FOREVER_COUNT, .SetDisplay = 1}, {.Id = 4, .MissionCategory = TUTORIAL}});
        Put<MstMissionSetRecord>(_master,
            {{.Id = 1, .SubId = 1, .ClearCount = 5}, {.Id = 1, .SubId = 2, .ClearCount = 10},
                {.Id = 1, .SubId = 3, .ClearCount = 1500, .Text = "Do it {0} times"},
                {.Id = 2, .SubId = 1, .ClearCount = 1}, {.Id = 3, .SubId = 1, .ClearCount = 1},
                {.Id = 3, .SubId = 2, .ClearCount = 2}, {.Id = 4, .SubId = 1, .HideFlag = 1, .ClearCount = 5}});
        Put<MstWdRecord>(_master, {{.Id = 7, .End = Day(10), .MissionDisplayEnd = Day(12), .RewardEnd = Day(14)}});
        Put<MstWdMissionRecord>(_master, {{.Id = 71, .MissionCategory = FOREVER_COUNT}});
        Put<MstWdMissionSetRecord>(_master, {{.Id = 7, .MissionId = 71, .SubId = 1, .ClearCount = 3}});
    }
    static MissionData Normal(int64_t id, int64_t step, int64_t count, MissionState state)
    {
        return {.EventTypeEnum = MstEventTypeEnum::Normal,
            .MissionId = id,
            .NowMissionSubId = step,
            .Count = count,
            .State = state};
    }
    static std::string Show(const MissionRows& rows) // "3:1500 1:5" by steps and counts
    {
        std::string text;
        for (const auto& row : rows)
            text += (text.empty() ? "" : " ") + std::to_string(row->Data->NowMissionSubId) + ":"
                + std::to_string(row->Data->Count);
        return text;
    }
};

TEST_F(MissionTest, WhatLiesBehindThePlayerIsListedAsDone)
{
    const struct
    {
        const char* Name;
        std::vector<MissionData> Missions;
        TabType Tab;
        const char* Rows;
    } cases[] = {
        {"the earlier steps of one record", {Normal(1, 3, 12, AWAKING)}, TabType::Normal, "3:12 1:5 2:10"},
        {"a record for each step", {Normal(3, 1, 2, COMPLETE), Normal(3, 2, 2, BEFORE_REWARD)}, TabType::Normal,
            "2:2 1:2"},
        {"hidden until it is done", {Normal(4, 1, 4, AWAKING)}, TabType::Beginner, ""},
        {"and then not", {Normal(4, 1, 5, BEFORE_REWARD)}, TabType::Beginner, "1:5"},
        {"of another tab", {Normal(2, 1, 0, AWAKING)}, TabType::Normal, ""},
        {"that the design data don't know", {Normal(9, 1, 0, AWAKING)}, TabType::Normal, ""},
    };
    for (const auto& [name, missions, tab, rows] : cases)
    {
        UserData user;
        user.Missions = Records(missions);
        EXPECT_EQ(Show(CreateMissionTable(user, Day(1))[size_t(tab)]), rows) << name;
    }
}

TEST_F(MissionTest, AfterAnEventWhatIsDoneStaysAndThenItsRewards)
{
    const struct
    {
        int Day;
        const char* States; // those that are listed
    } cases[] = {{9, "012"}, {11, "12"}, {13, "1"}, {15, ""}};
    for (const auto& [day, states] : cases)
    {
        std::string listed;
        for (const MissionState state : {AWAKING, BEFORE_REWARD, COMPLETE})
        {
            UserData user;
            user.WalldefenseMissions = Records<MissionData>({{.EventTypeEnum = Storm,
                .EventId = 7,
                .MissionId = 71,
                .NowMissionSubId = 1,
                .Count = 3,
                .State = state}});
            if (!CreateMissionTable(user, Day(day))[size_t(TabType::Event)].empty())
                listed += std::to_string(int(state));
        }
        EXPECT_EQ(listed, states) << "day " << day;
    }
}

Ref<ExtendMissionData> Row(
    int64_t id, MissionState state, MstMissionCategoryEnum category, int64_t priority, int end = 0)
{
    const auto row = MakeRef<ExtendMissionData>();
    row->Data = MakeRef<MissionData>(MissionData{.MissionId = id, .State = state});
    row->Category = category;
    row->Priority = priority;
    row->RewardEndTime = Day(end);
    return row;
}

TEST_F(MissionTest, WhatCanBeReceivedStandsFirst)
{
    MissionRows rows{Row(8, COMPLETE, DAILY, 9, 1), Row(7, COMPLETE, DAILY, 9), Row(6, AWAKING, FOREVER_COUNT, 3),
        Row(5, AWAKING, FOREVER_COUNT, 3), Row(4, AWAKING, FOREVER_COUNT, 9, 4), Row(3, AWAKING, DAILY, 5, 9),
        Row(2, BEFORE_REWARD, DAILY, 1, 2), Row(1, BEFORE_REWARD, FOREVER_COUNT, 0, 1)};
    SortMissions(rows);
    for (size_t i = 0; i < rows.size(); ++i)
        EXPECT_EQ(rows[i]->Data->MissionId, int64_t(i) + 1);
}

// A daily mission stands above an endless one, that one above a grouped one, and this one above the first.
TEST_F(MissionTest, AnOrderThatRunsInACircleLosesNobody)
{
    const auto daily = Row(1, AWAKING, DAILY, 1), endless = Row(2, AWAKING, FOREVER_COUNT, 3),
               grouped = Row(3, AWAKING, GROUPED, 2);
    ASSERT_TRUE(MissionDataCompare(*daily, *endless) && MissionDataCompare(*endless, *grouped)
        && MissionDataCompare(*grouped, *daily));
    MissionRows rows;
    for (int i = 0; i < 101; ++i)
        rows.insert(rows.end(), {grouped, endless, daily});
    SortMissions(rows);
    for (const auto& row : {daily, endless, grouped})
        EXPECT_EQ(std::ranges::count(rows, row), 101);
}

TEST_F(MissionTest, LaterStepsFollowUntilNothingIsAchieved)
{
    const auto asked = Records<MissionData>({Normal(1, 1, 12, BEFORE_REWARD), Normal(2, 1, 1, BEFORE_REWARD)});
    UserData user;
    user.Missions = Records<MissionData>({Normal(1, 2, 12, BEFORE_REWARD), Normal(2, 1, 1, COMPLETE)});
    const auto next = GetContinuousGetReward(asked, user);
    ASSERT_EQ(next.size(), 1u);
    EXPECT_EQ(next[0]->NowMissionSubId, 2);
    user.Missions = Records<MissionData>({Normal(1, 3, 12, AWAKING)});
    EXPECT_TRUE(GetContinuousGetReward(asked, user).empty());
}

TEST_F(MissionTest, LongTitlesHaveHigherRows)
{
    for (const auto& [length, type] : {std::pair(0, 0), {32, 0}, {33, 1}, {64, 1}, {65, 2}})
    {
        ExtendMissionData row;
        for (int i = 0; i < length; ++i)
            row.Title += "蟹";
        EXPECT_EQ(int(row.GetListType()), type) << length;
    }
}

} // namespace
