/*
 * Checks what the home screen shows at a given moment: background, wall, greetings, balloons and
 * events. The fixture holds the master rows and a player, and a test picks the time through the
 * player's Context. Greetings also depend on the last login time in AppPrefs, which the query
 * itself moves on, so the calls in that test build on one another and must keep their order.
 */
#include "data/queries/home/MstHomeTalkRecordExtensions.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "records/master/home.hpp"
#include "records/master/player_style.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/chara.hpp"
#include "records/user/progress.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/storage/TestFolder.hpp"

using namespace App;

class HomeTest : public TestFolder
{
protected:
    void SetUp() override
    {
        TestFolder::SetUp();
        // The preferences go into the test's own folder, so no login time is carried from one test
        // to the next. The base has to set the folder up first.
        AppPrefs::AppLog().Reload(Folder() + "/Ap000");
    }

    MasterdataAccessor master;
    FakePlayer player;
};

TEST_F(HomeTest, BackgroundsFollowTheHour)
{
    Put<MstHomeBackgroundRecord>(master, {{.Id = 1}, {.Id = 2}, {.Id = 3}});
    // Of the rows that fit the hour, the one with the highest Priority wins. Row 1 fits all day
    // and fills the gaps. Row 2 runs over midnight, from 22 up to but not including 5.
    Put<MstHomeBackgroundSetRecord>(master,
        {{.Id = 9, .Priority = 1, .HomeBackgroundId = 1, .HourFrom = 0, .HourTo = 24},
            {.Id = 9, .Priority = 2, .HomeBackgroundId = 2, .HourFrom = 22, .HourTo = 5},
            {.Id = 9, .Priority = 3, .HomeBackgroundId = 3, .HourFrom = 9, .HourTo = 9}});
    const auto at = [&](int hour, int minute)
    {
        const auto background = GetMatchHomeBackgroundRecord(master.Get<MstHomeBackgroundSetRecord>().GetSet(9),
            player.Context(master, MakeTime(2030, 5, 1, hour, minute, 0, 9 * 60)));
        return background ? background->Id : 0;
    };
    EXPECT_EQ(at(23, 0), 2);
    EXPECT_EQ(at(4, 59), 2);
    EXPECT_EQ(at(5, 0), 1);
    EXPECT_EQ(at(9, 30), 1) << "from nine to nine is never";
}

TEST_F(HomeTest, TheWallShowsWhileItsWavesCome)
{
    // Stands in for the two answers that the wall asks of the player besides his data.
    struct Defender : FakePlayer
    {
        bool IsLocked = false, IsWave = true;
        bool IsFunctionLocked(MstEventTypeEnum) const override { return IsLocked; }
        bool IsDuringWallDefenseWave() const override { return IsWave; }
    } defender;
    const Time start = MakeTime(2030, 5, 1), end = MakeTime(2030, 5, 2), last = MakeTime(2030, 5, 9);
    Put<MstWdRecord>(master, {{.Id = 401, .InfoStart = start, .Start = start, .End = last, .RewardEnd = last}});
    // The first wave is the one with SubId 1, not the first one put in. START_ONLY shows the wall
    // from its Start until just before its End.
    Put<MstWdWaveScheduleRecord>(
        master, {{.Id = 401, .SubId = 2}, {.Id = 401, .SubId = 1, .Start = start, .End = end}});
    using enum OptionData::WDHomeBgType;
    const auto shows = [&](OptionData::WDHomeBgType setting, Time now)
    { return IsMatchEvent({.EventType = MstEventTypeEnum::WallDefense}, setting, defender.Context(master, now)); };
    EXPECT_TRUE(shows(START_ONLY, start));
    EXPECT_FALSE(shows(START_ONLY, end)) << "the first wave is over";
    // ON goes by the player's IsDuringWallDefenseWave and not by the first wave's times.
    EXPECT_TRUE(shows(ON, end));
    EXPECT_FALSE(shows(OFF, start));
    defender.IsWave = false;
    EXPECT_FALSE(shows(ON, start));
    // The wave is back on, so only the lock can hide the wall now.
    defender.IsWave = defender.IsLocked = true;
    EXPECT_FALSE(shows(ON, start));
}

TEST_F(HomeTest, GreetsOnceADay)
{
    using enum MstHomeTalkConditionTypeEnum;
    Put<MstPlayerStyleRecord>(master, {{.Id = 100, .InitRarityId = 3}});
    // All conditions of a set must hold. Set 3 wants both the rarity and the day's first login.
    Put<MstHomeTalkConditionSetRecord>(master,
        {{.Id = 1, .CondType = Login}, {.Id = 2, .CondType = Rarity, .RarityId = 4},
            {.Id = 3, .CondType = Rarity, .RarityId = 4}, {.Id = 3, .CondType = Login}});
    // Lines are said from the lowest Priority up, but the greeting is given away in the order of
    // these rows. That is why "rare morning", which stands before "good morning", can take it
    // later.
    Put<MstHomeTalkRecord>(master,
        {{.Id = 7, .Priority = 9, .Message = {"hello"}}, {.Id = 7, .Priority = 8, .Message = {"rare"}, .CondSetId = 2},
            {.Id = 7, .Priority = 7, .Message = {"rare morning"}, .CondSetId = 3},
            {.Id = 7, .Priority = 1, .Message = {"good morning"}, .CondSetId = 1},
            {.Id = 7, .Priority = 2, .Message = {"good morning again"}, .CondSetId = 1},
            {.Id = 7, .Priority = 3, .Message = {"nice loft"}, .CondBackgroundId = 5},
            {.Id = 8, .Priority = 1, .Message = {"good evening"}, .CondSetId = 1, .CondBackgroundId = 6},
            {.Id = 8, .Priority = 2, .Message = {"good day"}, .CondSetId = 1}});
    const auto said = [&](int day, int hour, int64_t backgroundId, int64_t talkSetId = 7)
    {
        std::string lines;
        for (const auto& line :
            GetCondMatchRecords(talkSetId, 100, backgroundId, player.Context(master, MakeTime(2030, 5, day, hour))))
            lines += line->Message + ", ";
        return lines;
    };
    AppPrefs::SetHomeTalkLastLoginTime(MakeTime(2030, 4, 30, 12));
    EXPECT_EQ(said(1, 1, 0), "hello, ") << "the new day hasn't begun";
    // "rare morning" fails on its rarity and must not use up the greeting. "good morning" takes
    // it, which leaves none for "good morning again".
    EXPECT_EQ(said(1, 3, 5), "good morning, nice loft, hello, ");
    EXPECT_EQ(said(1, 23, 5), "nice loft, hello, ");
    EXPECT_EQ(said(2, 3, 0), "good morning, hello, ");

    // The rarity at which the player got the style now counts instead of the 3 in the master row.
    player.Data.PlayerStyles = Records<PlayerStyleData>({{.StyleId = 100, .InitRarityWhenAcquisition = 4}});
    EXPECT_EQ(said(3, 3, 0), "rare morning, rare, hello, ") << "the greeting goes to the first line that may say it";
    // "good evening" takes the greeting and is then dropped for its background, so "good day" goes
    // without.
    EXPECT_EQ(said(4, 3, 0, 8), "") << "also when that belongs to another view";
}

TEST_F(HomeTest, BalloonsAndEventsEndInTime)
{
    const Time start = MakeTime(2030, 5, 1), end = MakeTime(2030, 5, 2);
    // The balloon with Id 0 is never shown, even in its time.
    Put<MstHomeBalloonRecord>(master, {{.Id = 0, .Start = start, .End = end}, {.Id = 1, .Start = start, .End = end}});
    // Event 2 has been read and quest 51 isn't cleared, so 2 and 4 drop out. The rest come with
    // the highest PriorityDesc first: 3, 5, 1.
    Put<MstHomeEventRecord>(master,
        {{.Id = 1, .Start = start, .End = end, .PriorityDesc = 1}, {.Id = 2, .Start = start, .End = end},
            {.Id = 3, .Start = start, .End = end, .ConditionQuestId = 50, .PriorityDesc = 5},
            {.Id = 4, .Start = start, .End = end, .ConditionQuestId = 51},
            {.Id = 5, .Start = DateTimeDef::PelDateTimeMin, .End = DateTimeDef::PelDateTimeMax, .PriorityDesc = 2}});
    player.Data.HomeEvents = Records<HomeEventData>({{.ReadHomeEventId = 2}});
    player.Data.Quests = Records<QuestData>({{.QuestId = 50, .ClearCnt = 1}, {.QuestId = 51}});
    const auto open = [&](Time now)
    {
        const QueryContext context = player.Context(master, now);
        return std::pair(Ids(GetCurrentBalloon(context)), Ids(GetCurrentHomeEvent(context)));
    };
    EXPECT_EQ(open(start), std::pair(List<int64_t>{1}, List<int64_t>{3, 5, 1}));
    // End itself is already too late, for balloons and events alike.
    EXPECT_EQ(open(end), std::pair(List<int64_t>::Empty(), List<int64_t>{5}));
}
