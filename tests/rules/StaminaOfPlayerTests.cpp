/*
 * Checks stamina and the price of refilling it for a whole player, where the rules take the
 * tables, the records and the time from one context. The first test follows the refill second by
 * second, the second one the free and the paid recoveries. Both use the same tables and a fixed
 * Now, and build a new FakePlayer for each case so that no count carries over.
 */
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "records/master/event.hpp"
#include "records/master/player.hpp"
#include "records/user/item.hpp"
#include "records/user/profile.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;
using enum MstStaminaTypeEnum;

namespace
{

// The moment lies within the event put below, which is what makes its three free recoveries count.
const Time Now = MakeTime(2026, 1, 15, 12);

void PutTables(MasterdataAccessor& master)
{
    Put<MstStaminaRecord>(master,
        {{.Id = 1, .StaminaType = Main, .RecoverPattern = 1, .RecoverTime = 60, .StaminaRecoverCountPerDay = 5},
            {.Id = 2,
                .StaminaType = Rescue,
                .RecoverPattern = 1,
                .RecoverTime = 60,
                .StaminaMax = 100,
                .StaminaRecoverCountPerDay = 5}});
    // The first and second paid recovery cost 10 gems, from the third on it is 20.
    Put<MstStaminaRecoverPatternRecord>(
        master, {{.Id = 1, .Count = 1, .UseStone = 10}, {.Id = 1, .Count = 3, .UseStone = 20}});
    Put<MstContributionEventRecord>(
        master, {{.Id = 1, .Start = MakeTime(2026, 1, 1), .End = MakeTime(2026, 2, 1), .ContributionRankSetting = 1}});
    Put<MstContributionRankSettingRecord>(master, {{.Id = 1, .FreeStaminaRecoverCount = 3}});
}

} // namespace

TEST(StaminaOfPlayer, ComesBackPointByPoint)
{
    MasterdataAccessor master;
    PutTables(master);
    struct Case
    {
        int64_t SecondsToRefill, Overflow, Current, ToNextPoint;
    };
    // A point takes 60 seconds. With 61 to go two are missing, so 98, and the next one comes after
    // 1 second; with 120 it is also 98, but the wait is 0. The overflow is added only once the
    // refill time is reached or past: 100 + 15 = 115 at 0 and at -5, but 99 at 60.
    for (const auto& [seconds, overflow, current, next] :
        {Case{61, 0, 98, 1}, {120, 0, 98, 0}, {1, 0, 99, 1}, {0, 15, 115, 0}, {-5, 15, 115, 0}, {60, 15, 99, 0}})
    {
        FakePlayer player;
        player.Data.Staminas = Records<StaminaData>({{.MstStaminaId = 2,
            .StaminaRefillTime = Now + Span{seconds * TicksPerSecond},
            .OverflowStamina = overflow}});
        const auto context = player.Context(master, Now);
        EXPECT_EQ(GetCurrentStamina(Rescue, context), current) << seconds;
        EXPECT_EQ(GetOneRecoverTime(Rescue, context).Ticks, next * TicksPerSecond) << seconds;
        EXPECT_EQ(GetCurrentStamina(Escape, context), 0);
    }
}

TEST(StaminaOfPlayer, CostsGemsWhenNothingIsFree)
{
    MasterdataAccessor master;
    PutTables(master);
    const Time yesterday = Now - Span{TicksPerDay};
    struct Case
    {
        MstStaminaTypeEnum Type;
        int32_t FreeUsed, Done;
        Time LastTime;
        int32_t Count, Gems;
    };
    // Free and paid recoveries are never mixed: with one free left, asking for two gives -1. Once
    // the three are used up, gems are added per recovery, so after one paid the next two cost 10 +
    // 20 = 30. The paid count starts again on a new day, which brings the price back to 10, but
    // the free count does not. Rescue has no free ones.
    for (const auto& [type, freeUsed, done, last, count, gems] :
        {Case{Main, 2, 0, Now, 1, 0}, {Main, 2, 0, Now, 2, -1}, {Main, 3, 0, Now, 1, 10}, {Main, 3, 1, Now, 2, 30},
            {Main, 3, 4, yesterday, 1, 10}, {Main, 2, 4, yesterday, 2, -1}, {Main, 3, 0, Now, 0, 0},
            {Rescue, 0, 2, Now, 1, 20}, {Rescue, 0, 2, yesterday, 1, 10}})
    {
        FakePlayer player;
        StaminaData stamina{.MstStaminaId = type == Main ? 1 : 2};
        stamina.StaminaRecoverCount = done;
        stamina.StaminaLastRecoverTime = last;
        stamina.FreeRecoverCount = freeUsed;
        player.Data.Staminas = Records<StaminaData>({stamina});
        EXPECT_EQ(GetUseGemAmount(type, count, player.Context(master, Now)), gems) << freeUsed << " " << done;
    }
    // A player without a stamina record gets -1, not a price of 0.
    EXPECT_EQ(GetUseGemAmount(Main, 1, FakePlayer().Context(master, Now)), -1);
}
