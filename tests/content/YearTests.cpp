/*
 * Checks that the dated rows of the design data fit together over a run of years. The suite loads
 * the data once into a shared accessor, and the tests read their tables from it through Rows, so
 * nothing may be read before the suite's set-up. One test steps a clock through the calendar and
 * counts what is open at that moment; the other two look at login sheets and named periods row by
 * row, without a clock.
 */
#include "data/rules/event/EventPeriods.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/home.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/story_tour.hpp"
#include "records/master/wall_defense.hpp"
#include "tests/DesignData.hpp"
#include "tests/Main.hpp"

#include <map>
#include <set>

using namespace Shared;

namespace
{

// The calendar of the harbour, day by day.
class YearTest : public testing::Test
{
protected:
    static void SetUpTestSuite() { LoadDesignData(*(_master = std::make_unique<MasterdataAccessor>())); }
    static void TearDownTestSuite() { _master.reset(); }

    template <class Row>
    static MasterTable<Row> Rows()
    {
        return _master->Get<Row>();
    }
    template <class Event>
    static size_t CountPlayable(Time now)
    {
        return CountBetween<Event>(&Event::Start, now);
    }
    // The start field is passed as a member pointer, so one count serves both the playable span
    // and the longer one from InfoStart. The end is exclusive: an event that ends at the moment
    // another starts is not counted with it.
    template <class Event>
    static size_t CountBetween(Time Event::* start, Time now)
    {
        return Rows<Event>().FindAll([&](const Event& event) { return event.*start <= now && now < event.End; }).size();
    }
    // Screens that know one event of a kind take the first one that is told of.
    template <class Event>
    static void ExpectNoOtherInFront(Time now)
    {
        // With nothing playable there is nothing to compare, and the check passes.
        if (const auto playable = GetPeriodPlayable(Rows<Event>(), now))
            EXPECT_EQ(GetPeriodDisplayable(Rows<Event>(), now)->Id, playable->Id) << playable->Title;
    }

    static inline std::unique_ptr<MasterdataAccessor> _master;
};

std::string Describe(Time now)
{
    const Calendar day = Calendar::Of(now);
    return std::to_string(day.Year) + "-" + std::to_string(day.Month) + "-" + std::to_string(day.Day) + ", "
        + std::to_string(day.Hour) + " o'clock";
}

} // namespace

TEST_F(YearTest, EveryDaySomethingIsOpenAndNothingStandsInItsWay)
{
    constexpr int HoursBetween = 12, Days = 3 * 365; // one of these years has a day more
    constexpr int MostHoursBetweenEvents = 48;
    // Carried from step to step and set back to 0 by an open event. Four empty steps in a row make
    // 48 and pass; a fifth makes 60 and fails.
    int hoursWithoutEvent = 0;
    for (int hour = 0; hour < Days * 24; hour += HoursBetween)
    {
        const Time now = MakeTime(2026, 12, 24, 0, 0, 0, 540) + Span{hour * TicksPerHour};
        SCOPED_TRACE(Describe(now));

        const size_t events =
            CountPlayable<MstRescueRecord>(now) + CountPlayable<MstEscapeRecord>(now) + CountPlayable<MstWdRecord>(now);
        EXPECT_LE(events, 1u);
        hoursWithoutEvent = events ? 0 : hoursWithoutEvent + HoursBetween;
        EXPECT_LE(hoursWithoutEvent, MostHoursBetweenEvents);
        EXPECT_GE(CountBetween(&MstRescueRecord::InfoStart, now) + CountBetween(&MstEscapeRecord::InfoStart, now)
                + CountBetween(&MstWdRecord::InfoStart, now),
            1u)
            << "the home's card tells of an event, or of the next one";
        // Exactly one, so these rows must follow each other with neither gap nor overlap at the
        // sampled moments.
        EXPECT_EQ(CountPlayable<MstSeasonChallengeRecord>(now), 1u);
        EXPECT_EQ(CountPlayable<MstContributionEventRecord>(now), 1u);
        ExpectNoOtherInFront<MstRescueRecord>(now);
        ExpectNoOtherInFront<MstEscapeRecord>(now);
        ExpectNoOtherInFront<MstWdRecord>(now);
        EXPECT_EQ(GetPeriodRewardReceivable(Rows<MstStoryTourRecord>(), now).size(), 1u)
            << "a ferry, or what it brought";

        std::map<MstHomeButtonTypeEnum, int> balloons;
        // A new key starts at 0, so the first balloon of a button gives 1 and a second gives 2 and
        // fails. The size of the map is then the number of buttons that have a balloon.
        for (const auto& balloon : Rows<MstHomeBalloonRecord>())
            if (balloon.Id > 0 && balloon.Start <= now && now < balloon.End)
                EXPECT_EQ(++balloons[balloon.ButtonType], 1) << balloon.Text;
        const bool isForNews = Calendar::Of(now).Day <= 10; // of swells, which a balloon would hide
        EXPECT_EQ(balloons.size(), isForNews ? 2u : 3u) << "each button has something to say";
        std::set<int64_t> places;
        // Banners shown together need different priorities; insert reports false for one already
        // taken.
        for (const auto& banner : Rows<MstHomeBannerRecord>())
            if (banner.Start <= now && now < banner.End)
                EXPECT_TRUE(places.insert(banner.Priority).second) << banner.Name;
        int sheets = 0;
        for (const auto& sheet : Rows<MstLoginBonusRecord>())
            if (sheet.LoginBonusType == MstLoginBonusTypeEnum::Event && sheet.StartTime <= now && now < sheet.EndTime)
                EXPECT_EQ(++sheets, 1) << sheet.Title;

        const auto month = GetPeriodPlayable(Rows<MstContributionEventRecord>(), now);
        // Rungs without a sheet are passed over; a sheet that is named must be running now.
        for (const auto& rung : Rows<MstContributionRankSettingRecord>().Each(month->ContributionRankSetting))
            if (const auto sheet = Rows<MstLoginBonusRecord>().Get(rung.CurrentPeriodLoginBonusId); sheet && sheet->Id)
                EXPECT_TRUE(sheet->StartTime <= now && now < sheet->EndTime) << rung.Name;
        // EXPECT does not stop the test, so all findings of this moment are reported before the
        // loop ends.
        if (HasFailure())
            return; // the days after it would tell the same
    }
}

TEST_F(YearTest, EverySheetOfADateCanBeFilled)
{
    // A sheet may hold no more rewards than it has whole days: seven and a half days have room for
    // 7, not 8.
    for (const auto& sheet : Rows<MstLoginBonusRecord>())
        if (sheet.LoginBonusType == MstLoginBonusTypeEnum::Event)
            EXPECT_LE(int64_t(Rows<MstLoginBonusRewardSetRecord>().GetSet(sheet.LoginBonusRewardSetId).size()),
                (sheet.EndTime - sheet.StartTime).Ticks / TicksPerDay)
                << sheet.Title;
}

// What belongs to the frost or to the heat stays there, whatever leap years do.
TEST_F(YearTest, TimesOfTheYearKeepTheirDates)
{
    std::map<std::string, std::pair<int, int>> dates;
    for (const auto& period : Rows<MstPeriodRecord>())
    {
        const Calendar start = Calendar::Of(period.Start);
        const std::pair date(start.Month, start.Day);
        // emplace leaves an existing entry alone, so the first row of a name sets the date and
        // later ones are compared with it. A name that starts on 12/1 in one row and 11/30 in the
        // next fails. Ends are not compared.
        EXPECT_EQ(dates.emplace(period.Name, date).first->second, date) << period.Name << " " << start.Year;
    }
}
