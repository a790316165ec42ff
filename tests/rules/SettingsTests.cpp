/*
 * Checks rules that depend on settings: allowed characters, the phases after the end of service,
 * monthly purchase periods and the age of a player. The character tests go from a single class of
 * characters to the checker that builds on the master table. The other tests are about dates, with
 * cases placed right at the borders, where one second or one day changes the result.
 */
#include "data/rules/settings/MstCommonSettingParamRecordExtensions.hpp"
#include "data/rules/settings/MstPurchaseExtensions.hpp"
#include "data/rules/settings/WordCheckUtil.hpp"
#include "records/master/settings.hpp"
#include "records/master/shop.hpp"
#include "records/master/text.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(CharacterClass, ReadsRanges)
{
    struct Case
    {
        const char *Characters, *Word;
        bool Matches;
    };
    // A hyphen makes a range only between two ordered ends. In "a-c-e" the second one stands for
    // itself, so "-" matches and "d" does not; in "z-a" all three characters are literal. Signs
    // like "." and "*" have no special meaning, and kana and emoji count as whole characters. A
    // single line break at the end is tolerated, two are not.
    for (const auto& [characters, word, matches] :
        {Case{"a-c!?", "b", true}, {"a-c!?", "b\n", true}, {"a-c!?", "b\n\n", false}, {"a-c!?", "d", false},
            {"a-c!?", "-", false}, {"a-c-e", "-", true}, {"a-c-e", "d", false}, {"-a", "-a", true},
            {"z-a", "az-", true}, {"z-a", "m", false}, {"a.*]\\", "\\]*.", true}, {"あ-ん一", "いろは一", true},
            {"あ-ん", "ア", false}, {"😀", "😀", true}, {"a", "", true}})
        EXPECT_EQ(CharacterClass(characters).Matches(word), matches) << characters << " " << word;
}

TEST(WordCheckUtil, KnowsWhatHashTagsMayHold)
{
    MasterdataAccessor master;
    // An empty word would match any class, yet it fails here because there is no class to match
    // with.
    EXPECT_FALSE(WordCheckUtil(master).IsValidWhiteListCheck("")) << "no characters are known yet";
    // The row with Id 0 is passed over even though it allows hash tags, so "x" stays forbidden.
    // The marks come from the third row, and only the check without marks leaves them out.
    Put<MstWordUsableListRecord>(master,
        {{.Id = 0, .AllowHashTag = 1, .CheckCharacter = {"x"}}, {.Id = 1, .AllowHashTag = 1, .CheckCharacter = {"abc"}},
            {.Id = 2, .CheckCharacter = {"!?"}}});
    const WordCheckUtil checker(master);
    EXPECT_TRUE(checker.IsValidWhiteListCheck("cab") && checker.IsValidWhiteListWithoutMarkCheck("cab"));
    EXPECT_TRUE(checker.IsValidWhiteListCheck("a?") && !checker.IsValidWhiteListWithoutMarkCheck("a?"));
    EXPECT_FALSE(checker.IsValidWhiteListCheck("x"));
}

TEST(Service, EndsInPhases)
{
    using enum MstCommonSettingTypeEnum;
    MasterdataAccessor master;
    // Fetching the table inside the lambda lets the last check see the rows that were put again.
    const auto statusOn = [&master](int month, int day)
    { return GetRefundPeriodStatus(master.Get<MstCommonSettingParamRecord>(), MakeTime(2025, month, day)); };
    // Each date already belongs to the phase it opens: January 31 is after the service, February 2
    // is refundable. The end date itself still counts, so April 30 is Available and May 1 is
    // Finish.
    std::vector<MstCommonSettingParamRecord> rows = {{.SettingType = ServiceEnd, .DateParam1 = MakeTime(2025, 1, 31)},
        {.SettingType = RefundableStart, .DateParam1 = MakeTime(2025, 2, 2)},
        {.SettingType = RefundDisplayPeriodSt, .DateParam1 = MakeTime(2025, 1, 1)},
        {.SettingType = RefundableEnd, .DateParam1 = MakeTime(2025, 4, 30)}};
    Put(master, rows);
    EXPECT_EQ(statusOn(1, 30), RefundPeriodStatus::NotStartedServiceIn);
    EXPECT_EQ(statusOn(1, 31), RefundPeriodStatus::NotStartedServiceEnd);
    EXPECT_EQ(statusOn(2, 2), RefundPeriodStatus::Available);
    EXPECT_EQ(statusOn(4, 30), RefundPeriodStatus::Available);
    EXPECT_EQ(statusOn(5, 1), RefundPeriodStatus::Finish);
    // Without an end date the refund counts as over, even on January 1, before everything else.
    // Put took a copy of the rows, so the vector can be shortened and used again.
    rows.pop_back();
    Put(master, rows);
    EXPECT_EQ(statusOn(1, 1), RefundPeriodStatus::Finish);
}

TEST(Purchase, HasItsOwnMonths)
{
    struct Case
    {
        Time Separation, Now, Start, End;
    };
    // A month runs from the day and time of the separation to one second before the next such
    // moment. At 2:59 on May 15 the period of April 15 is still open, at 3:00 a new one begins.
    // Day 31 shrinks to the last day of a shorter month, February 29, but the next start is March
    // 31 again, so that period ends on March 30.
    for (const auto& [separation, now, start, end] : {
             Case{MakeTime(2020, 1, 15, 3), MakeTime(2024, 5, 15, 2, 59), MakeTime(2024, 4, 15, 3),
                 MakeTime(2024, 5, 15, 2, 59, 59)},
             Case{MakeTime(2020, 1, 15, 3), MakeTime(2024, 5, 15, 3), MakeTime(2024, 5, 15, 3),
                 MakeTime(2024, 6, 15, 2, 59, 59)},
             Case{MakeTime(2020, 1, 15, 3, 30), MakeTime(2024, 5, 15, 3, 10), MakeTime(2024, 4, 15, 3, 30),
                 MakeTime(2024, 5, 15, 3, 29, 59)},
             Case{MakeTime(2020, 1, 31), MakeTime(2024, 2, 29), MakeTime(2024, 2, 29),
                 MakeTime(2024, 3, 30, 23, 59, 59)},
             Case{MakeTime(2020, 1, 31), MakeTime(2025, 1, 1), MakeTime(2024, 12, 31),
                 MakeTime(2025, 1, 30, 23, 59, 59)},
         })
    {
        const MstPurchaseRecord purchase{.PurchaseConditionType = MstPurchaseConditionTypeEnum::MONTHLY,
            .StartTime = {0, 540},
            .TermSeparateTime = separation.At(540)};
        const auto period = GetMonthlyPeriod(&purchase, now);
        EXPECT_EQ(period.first, start) << now.Ticks;
        EXPECT_EQ(period.second, end) << now.Ticks;
        // The period comes back in the record's offset of 540 minutes.
        EXPECT_EQ(period.first.OffsetMinutes, 540);
    }
}

TEST(Settings, AnAgeGrowsWhenTheMonthOfBirthIsOver)
{
    const Time birthday = MakeTime(2000, 5, 1, 0, 0, 0, 540);
    // The age rises when the month of birth has passed, not on the day. The month is counted at
    // the birthday's offset of 540 minutes: 14:59:59 is one second before June there, and 15:00 is
    // June 1, so 19 becomes 20.
    const std::tuple<Time, int> cases[] = {{MakeTime(2020, 5, 1, 0, 0, 0, 540), 19},
        {MakeTime(2020, 5, 31, 14, 59, 59), 19}, {MakeTime(2020, 5, 31, 15), 20}, {MakeTime(2021, 1, 1), 20}};
    for (const auto& [now, age] : cases)
        EXPECT_EQ(GetAge(birthday, now), age);
}
