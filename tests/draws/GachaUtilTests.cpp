/*
 * Tests the rules for offering draws: how many presses are left, which step is next, which set a
 * button offers, which gachas can be reached, who is featured and when a full card is told.
 * Entries, limits and steps come from the constructor and are shared; sets, options and player
 * data are put in by the tests. Questions about the player take a fresh Context, so the data must
 * be in place before they are asked.
 */
#include "draws/GachaUtil.hpp"
#include "records/master/gacha.hpp"
#include "records/user/item.hpp"
#include "records/user/progress.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/storage/TestFolder.hpp"

using namespace App;

namespace
{

const Time Now = MakeTime(2026, 5, 10, 12, 0, 0);

constexpr int64_t One = 1, Ten = 2, TenBought = 3, Free = 4, TenByTicket = 5;

// Each set is a gacha of its own, unless it says so.
class Draws : public TestFolder
{
protected:
    Draws()
    {
        using enum MstGachaPayTypeEnum;
        // Free has the same pay type as Ten but no UseCount, and that is what makes it cost
        // nothing.
        Put<MstGachaEntryRecord>(Master,
            {{.Id = One, .PayType = PayOrFreeGem, .UseCount = 12, .LotType = MstGachaLotTypeEnum::One},
                {.Id = Ten, .PayType = PayOrFreeGem, .UseCount = 120, .LotType = MstGachaLotTypeEnum::Ten},
                {.Id = TenBought, .PayType = PayGem, .UseCount = 60, .LotType = MstGachaLotTypeEnum::Ten},
                {.Id = Free, .PayType = PayOrFreeGem, .LotType = MstGachaLotTypeEnum::Ten},
                {.Id = TenByTicket, .PayType = GachaTicket, .UseCount = 1, .LotType = MstGachaLotTypeEnum::Ten}});
        Put<MstGachaOptionUseLimitRecord>(Master,
            {{.Id = 1, .LimitType = MstGachaLotLimitTypeEnum::Total, .LimitCount = 3},
                {.Id = 2, .LimitType = MstGachaLotLimitTypeEnum::OneDay, .LimitCount = 1}});
        Put<MstGachaOptionStepUpSetRecord>(Master, {{.Id = 1, .MaxLoop = 2}, {.Id = 2, .MaxLoop = 2}});
        // Step-up set 1 has steps 1 to 3, which needn't be put in by their order. Set 2 lacks step
        // 1 and can't be used.
        Put<MstGachaOptionStepUpRecord>(Master,
            {{.Id = 1, .SubId = 3}, {.Id = 1, .SubId = 1}, {.Id = 1, .SubId = 2}, {.Id = 2, .SubId = 2},
                {.Id = 2, .SubId = 3}});
    }

    void PutSets(std::vector<MstGachaSetRecord> sets) { Put(Master, std::move(sets)); }
    Ref<const MstGachaSetRecord> Set(int64_t id) const { return Master.Get<MstGachaSetRecord>().Get(id); }
    // Made anew at each call, so it shows what Player.Data holds by then.
    QueryContext Context() const { return Player.Context(Master, Now); }

    MasterdataAccessor Master;
    FakePlayer Player;
};

} // namespace

TEST_F(Draws, LimitsCountPresses)
{
    struct Case
    {
        const char* Name;
        int64_t UseLimitId;
        GachaData Data;
        int64_t Left;
    };
    const Time yesterday = Now - Span{TicksPerDay};
    PutSets({{.Id = 1, .GachaId = 1, .EntryId = Ten}});
    // Use counts are in draws and limits in presses, ten draws to a press: 20 draws are 2 of 3
    // presses, and 25 are still 2. 50 draws would leave -2 and give 0. For the daily limit
    // UseCount matters and not the total, and it lapses when the last use was on another day.
    for (const Case& each : {Case{"never drawn", 1, {}, 3}, {"two of three", 1, {.TotalUseCount = 20}, 1},
             {"the rest of a press doesn't count", 1, {.TotalUseCount = 25}, 1},
             {"more than the limit", 1, {.TotalUseCount = 50}, 0},
             {"today", 2, {.UseCount = 10, .TotalUseCount = 90, .LastUseDateTime = Now}, 0},
             {"yesterday", 2, {.UseCount = 10, .TotalUseCount = 90, .LastUseDateTime = yesterday}, 1},
             {"without a limit", 0, {.TotalUseCount = 90}, App::GachaUtil::Unlimited}})
    {
        Put<MstGachaOptionRecord>(Master, {{.Id = 1, .UseLimitId = each.UseLimitId}});
        GachaData data = each.Data;
        // The cases leave the set id out; without it the data would not belong to set 1.
        data.GachaSetId = 1;
        Player.Data.Gachas = Records<GachaData>({data});
        EXPECT_EQ(App::GachaUtil::GetRemainGachaCount(Set(1), Context()), each.Left) << each.Name;
    }
}

TEST_F(Draws, StepsFollowEachOtherForSomeRounds)
{
    PutSets({{.Id = 1, .GachaId = 1, .EntryId = Ten}, {.Id = 2, .GachaId = 1, .EntryId = Ten}});
    Put<MstGachaOptionRecord>(Master, {{.Id = 1, .StepUpSetId = 1}, {.Id = 2, .StepUpSetId = 2}});
    const auto after = [&](int64_t presses)
    {
        Player.Data.Gachas = Records<GachaData>({{.GachaSetId = 1, .TotalUseCount = presses * 10}});
        return App::GachaUtil::GetStepUpInfo(Set(1), Context());
    };
    // Four presses at three steps to a round: 4 / 3 = 1 round is complete, so this is round 2, and
    // 4 % 3 = 1 step of it is done, so step 2 is next.
    const auto fifth = after(4);
    EXPECT_EQ(fifth.CurLoopNum, 2);
    EXPECT_EQ(fifth.NextStepNum, 2);
    EXPECT_EQ(fifth.NextStepUpSubId, 2);
    EXPECT_FALSE(fifth.IsDrawAll());
    // Two rounds of three steps are used up. The round number stays at 2 instead of going on to 3,
    // and 0 says that no step follows.
    const auto end = after(6);
    EXPECT_TRUE(end.IsDrawAll());
    EXPECT_EQ(end.CurLoopNum, 2);
    EXPECT_EQ(end.NextStepUpSubId, 0);
    EXPECT_FALSE(App::GachaUtil::GetStepUpInfo(Set(2), Context()).IsValid) << "its first step is missing";
}

TEST_F(Draws, AButtonOffersOneSet)
{
    PutSets({{.Id = 1, .EntryId = Ten}, {.Id = 2, .EntryId = TenByTicket}, {.Id = 3, .EntryId = Free},
        {.Id = 4, .EntryId = TenBought}, {.Id = 5, .EntryId = TenBought}, {.Id = 6, .EntryId = TenBought}});
    Put<MstGachaOptionRecord>(Master, {{.Id = 6, .UseLimitId = 1}});
    struct Case
    {
        std::vector<int64_t> Sets;
        bool PayOnly;
        int64_t Drawn, Offered;
    };
    // A free set goes before a ticket, and a ticket before gems. Sets for PayGem come up when
    // PayOnly asks for them, and then no others do, so {4} and {1} end with nothing. Among them
    // the limited set 6 goes first, until 30 draws use up its 3 presses; then 5 is offered rather
    // than 4.
    for (const Case& each : {Case{{1, 2, 3}, false, 0, 3}, {{1, 2}, false, 0, 2}, {{4, 1}, false, 0, 1},
             {{4}, false, 0, 0}, {{4, 5, 6}, true, 0, 6}, {{4, 5, 6}, true, 30, 5}, {{1}, true, 0, 0}})
    {
        Player.Data.Gachas = Records<GachaData>({{.GachaSetId = 6, .TotalUseCount = each.Drawn}});
        App::GachaUtil::GachaSets sets;
        for (const int64_t id : each.Sets)
            sets.push_back(Set(id));
        const auto offered = App::GachaUtil::GetCurrentGacha(sets, MstGachaLotTypeEnum::Ten, each.PayOnly, Context());
        EXPECT_EQ(offered ? offered->Id : 0, each.Offered) << each.Sets.size() << " sets, drawn " << each.Drawn;
    }
}

TEST_F(Draws, OffersWhatThePlayerCanReachNow)
{
    const Time start = MakeTime(2026, 1, 1), end = MakeTime(2027, 1, 1);
    Put<MstGachaDisplayRecord>(Master, {{.Id = 1}, {.Id = 2, .ForceDisplayFlag = 1}});
    const auto put = [&](int64_t redrawSet)
    { Put<MstGachaOptionRecord>(Master, {{.Id = redrawSet, .RedrawFlag = 1}}); };
    Put<MstGachaRecord>(Master,
        {{.Id = 1, .DisplayId = 1, .TutorialFlag = 1, .Start = start, .End = end},
            {.Id = 2, .DisplayId = 1, .Start = start, .End = end},
            {.Id = 3, .DisplayId = 1, .QuestId = 7, .Start = start, .End = end},
            {.Id = 4, .DisplayId = 1, .Start = start, .End = Now},
            {.Id = 5, .DisplayId = 1, .Start = start, .End = end},
            {.Id = 6, .DisplayId = 2, .Start = start, .End = end},
            {.Id = 7, .DisplayId = 1, .WorldLayerId = 9, .Start = start, .End = end}});
    PutSets({{.Id = 1, .GachaId = 1, .EntryId = Ten}, {.Id = 2, .GachaId = 2, .EntryId = Ten},
        {.Id = 3, .GachaId = 3, .EntryId = Ten}, {.Id = 4, .GachaId = 4, .EntryId = Ten},
        {.Id = 5, .GachaId = 5, .EntryId = TenByTicket}, {.Id = 6, .GachaId = 6, .EntryId = TenByTicket},
        {.Id = 7, .GachaId = 7, .EntryId = Ten}});
    // No set has the id 99, so nothing is a redraw yet. 1 is for the tutorial, 3 wants its quest,
    // 5 a ticket and 7 its layer; 4 ends at Now, and that moment is already too late. 6 takes a
    // ticket as well, but its display is forced.
    put(99);
    EXPECT_EQ(App::GachaUtil::GetCurrentGachaIds(Context()).Ids, (List<int64_t>{2, 6}));

    Player.Data.Quests = Records<QuestData>({{.QuestId = 7, .ClearCnt = 1}});
    Player.Data.GachaTickets = Records<GachaTicketData>({{.TicketId = 5, .ItemCount = 1}});
    Player.Data.WorldLayers = Records<WorldLayerData>({{.WorldLayerId = 9}});
    // 1 and 4 are still out, as nothing the player has gained bears on the tutorial or on the
    // time.
    EXPECT_EQ(App::GachaUtil::GetCurrentGachaIds(Context()).Ids, (List<int64_t>{2, 3, 5, 6, 7}));

    // With the redraw on set 3 its gacha is offered alone, whatever else could be reached.
    put(3);
    const auto redraws = App::GachaUtil::GetCurrentGachaIds(Context());
    EXPECT_TRUE(redraws.IsRedraw);
    EXPECT_EQ(redraws.Ids, List<int64_t>{3});
}

TEST_F(Draws, FeaturedAreThoseOfMarkedRarities)
{
    PutSets({{.Id = 1, .GachaId = 1, .EntryId = Ten, .StyleRarityLotSetId = 1, .SpiritRarityLotSetId = 1}});
    // The confirm record brings in a second rarity set, whose marked styles are added to those of
    // the gacha set itself.
    Put<MstGachaOptionRecord>(Master, {{.Id = 1, .ConfirmId = 1}});
    Put<MstGachaOptionConfirmRecord>(Master, {{.Id = 1, .LotSetStyleRarityKeyId = 2}});
    Put<MstGachaStyleRarityLotSetRecord>(Master,
        {{.Id = 1, .SubId = 1, .StyleLotSetId = 1}, {.Id = 1, .SubId = 2, .StyleLotSetId = 2, .PickupFlag = 1},
            {.Id = 2, .SubId = 1, .StyleLotSetId = 3, .PickupFlag = 1}});
    Put<MstGachaStyleLotSetRecord>(Master,
        {{.Id = 1, .SubId = 1, .StyleLotId = 100}, {.Id = 2, .SubId = 1, .StyleLotId = 200},
            {.Id = 2, .SubId = 2, .StyleLotId = 201}, {.Id = 3, .SubId = 1, .StyleLotId = 200}});
    Put<MstGachaSpiritRarityLotSetRecord>(Master, {{.Id = 1, .SubId = 1, .SpiritLotSetId = 1, .PickupFlag = 1}});
    Put<MstGachaSpiritLotSetRecord>(Master, {{.Id = 1, .SubId = 1, .SpiritLotId = 7}});
    // 100 belongs to an unmarked rarity. 200 is found twice, once through each rarity set, and
    // stays in the list twice.
    EXPECT_EQ(App::GachaUtil::GetPickupStyles(Set(1), Master), (List<int64_t>{200, 201, 200}));
    EXPECT_EQ(App::GachaUtil::GetPickupSpirits(Set(1), Master), List<int64_t>{7});
}

TEST_F(Draws, AFullCardIsToldOnce)
{
    PutSets({{.Id = 1, .GachaId = 424242, .EntryId = Ten}});
    Put<MstGachaRecord>(Master, {{.Id = 424242, .NeedStamp = 100}});
    // The setting is new at each question, so that a card was told before can't be remembered in
    // it.
    const auto isTold = [&](int64_t stamps)
    {
        GachaManager::OpenSetting setting{.AfterBarStamp = stamps, .GachaSetRecord = Set(1)};
        App::GachaUtil::CheckCollectedBarStamp(setting, Master);
        return setting.BarStampCollected;
    };
    // Starts from a log in the test's own folder, as the answers hang on what has been told
    // before.
    AppPrefs::AppLog().Reload(Folder() + "/Ap000");
    EXPECT_FALSE(isTold(99));
    EXPECT_TRUE(isTold(100));
    // 110 is past the 100 that are needed, too, but this card has been told.
    EXPECT_FALSE(isTold(110));
}
