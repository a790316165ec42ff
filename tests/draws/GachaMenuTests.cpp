/*
 * Tests what a price leaves in the purse and which draws the shelf shows first. The purse is plain
 * arithmetic on two numbers. The shelf is built from ids and a context, so its tests fill master
 * tables and player data before they make one; it then answers for the order, the first choice and
 * the draw that fits the player's route.
 */
#include "draws/menu/GachaShelf.hpp"
#include "hub/item/GemPurse.hpp"
#include "records/master/common.hpp"
#include "records/master/gacha.hpp"
#include "records/master/map.hpp"
#include "records/user/progress.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

TEST(GemPurse, TakesFoundPearlsFirst)
{
    struct Case
    {
        const char* Name;
        int64_t Price;
        bool CanFree;
        int64_t Free, Paid;
    };
    // From 100 found and 50 bought, a price of 120 takes the 100 and 20 of the others, which
    // leaves 0 and 30. Too high a price isn't refused: 151 leaves -1 in Paid, and that shows the
    // shortage. Where found ones may not be used, Free stays at 100.
    for (const Case& each : {Case{"both", 120, true, 0, 30}, {"found ones to the last", 100, true, 0, 50},
             {"one bought one", 101, true, 0, 49}, {"nothing", 0, true, 100, 50}, {"too few", 151, true, 0, -1},
             {"bought ones alone", 50, false, 100, 0}, {"too few of those", 60, false, 100, -10}})
    {
        const GemPurse left = GemPurse{100, 50}.After(each.Price, each.CanFree);
        EXPECT_EQ(left.Free, each.Free) << each.Name;
        EXPECT_EQ(left.Paid, each.Paid) << each.Name;
    }
}

TEST(GachaShelf, OrdersAndChoosesWhatIsSeenFirst)
{
    using enum MstGachaDisplayTypeEnum;
    MasterdataAccessor master;
    FakePlayer player;
    const auto context = player.Context(master, MakeTime(2026, 5, 10));
    Put<MstGachaDisplayRecord>(master,
        {{.Id = 1, .DisplayType = Story, .Priority = 5}, {.Id = 2, .DisplayType = Event, .Priority = 5},
            {.Id = 3, .DisplayType = Spirit, .Priority = 7}});
    Put<MstGachaRecord>(master, {{.Id = 3, .DisplayId = 3}, {.Id = 12, .DisplayId = 2}, {.Id = 20, .DisplayId = 1}});
    // Nothing is left to draw of the third one, and of no other is there a limit.
    Put<MstGachaEntryRecord>(master, {{.Id = 1, .LotType = MstGachaLotTypeEnum::One}});
    Put<MstGachaSetRecord>(master,
        {{.Id = 1, .GachaId = 3, .EntryId = 1}, {.Id = 2, .GachaId = 12, .EntryId = 1},
            {.Id = 3, .GachaId = 20, .EntryId = 1}});
    Put<MstGachaOptionRecord>(master, {{.Id = 1, .UseLimitId = 1}});
    Put<MstGachaOptionUseLimitRecord>(
        master, {{.Id = 1, .LimitType = MstGachaLotLimitTypeEnum::Total, .LimitCount = 0}});

    const GachaShelf shelf({3, 12, 20}, context);
    std::vector<int64_t> order;
    for (const auto& item : shelf.Items())
        order.push_back(item.GachaRecord->Id);
    // Priority 7 puts 3 in front. The other two tie at 5, and 20 comes before 12 although it was
    // handed in later.
    EXPECT_EQ(order, (std::vector<int64_t>{3, 20, 12}));
    EXPECT_EQ(shelf.IdsOf(Event), List<int64_t>{12});
    // 3 stands first, but option 1 gives its set a limit of 0, so it is passed over. 20 is before
    // 12 on the shelf and still isn't taken: the choice doesn't just follow the order.
    EXPECT_EQ(shelf.ChoiceDisplayGachaId(context), 12);
    EXPECT_EQ(shelf.GetOldestGachaId(), 3);
    EXPECT_EQ(GachaShelf().ChoiceDisplayGachaId(context), 0);
}

TEST(GachaShelf, ShowsTheDrawOfTheChosenRoute)
{
    using Route = MstDestinyRouteTypeFlags;
    MasterdataAccessor master;
    FakePlayer player;
    constexpr int64_t Layer = 7, Destiny = 70;
    Put<MstGachaDisplayRecord>(master, {{.Id = 1, .DisplayType = MstGachaDisplayTypeEnum::Story}});
    Put<MstGachaRecord>(master,
        {{.Id = 1, .DisplayId = 1, .ConditionId = 1}, {.Id = 2, .DisplayId = 1, .ConditionId = 2},
            {.Id = 3, .DisplayId = 1}});
    // A condition names a layer and a route. The layer leads to destiny 70, where the player has
    // taken route 2, so the condition of gacha 2 holds and that of gacha 1 doesn't.
    Put<MstGachaConditionRecord>(master,
        {{.Id = 1,
             .ConditionType = MstGachaConditionTypeEnum::DestinyChoiceRoute,
             .WorldLayerId = Layer,
             .DestinyRouteType = Route(1)},
            {.Id = 2,
                .ConditionType = MstGachaConditionTypeEnum::DestinyChoiceRoute,
                .WorldLayerId = Layer,
                .DestinyRouteType = Route(2)}});
    Put<MstWorldLayerRecord>(master, {{.Id = Layer, .DestinyId = Destiny}});
    Put<MstMapRecord>(
        master, {{.Id = 5, .WorldLayerId = Layer, .QuestDifficultyType = MstQuestDifficultyEnum::Origin}});
    player.Data.Maps = Records<MapData>({{.MapId = 5, .Difficulty = MstQuestDifficultyEnum::Origin, .Clear = true}});
    player.Data.Destinys = Records<DestinyData>({{.DestinyId = Destiny, .SelectRouteType = Route(2)}});
    const auto context = player.Context(master, MakeTime(2026, 5, 10));

    const List<int64_t> both{1, 2, 3}, alone{1, 3};
    // Asked for 1, the shelf turns to 2, which shares its display and whose condition holds.
    EXPECT_EQ(GachaShelf(both, context).ChoiceValidConditionGachaId(1, context), 2);
    EXPECT_EQ(GachaShelf(both, context).ChoiceValidConditionGachaId(2, context), 2);
    EXPECT_EQ(GachaShelf(both, context).ChoiceValidConditionGachaId(3, context), 3);
    // With 2 off the shelf, 1 stays; 3 doesn't take its place, though it has no condition.
    EXPECT_EQ(GachaShelf(alone, context).ChoiceValidConditionGachaId(1, context), 1);
}
