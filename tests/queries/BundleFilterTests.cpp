/*
 * Checks which asset bundle names are asked for at a given step of the game. Each test puts filter
 * rows into a MasterdataAccessor and queries them through the context of a fake player, which
 * supplies the time, the login and the maps the player has. A row has to pass on its type, dates,
 * event and world layer before its name is listed.
 */
#include "data/queries/assets/MstBundleDownloadFilterRecordExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/map.hpp"
#include "records/master/rescue.hpp"
#include "records/master/settings.hpp"
#include "records/user/progress.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using enum MstBundleDownloadTypeEnum;
using Names = std::vector<std::string>;

namespace
{

// Now lies inside the window of the filters. End is the first moment outside it, as the query made
// at End finds nothing.
const Time Start = MakeTime(2026, 1, 1), End = MakeTime(2026, 2, 1), Now = MakeTime(2026, 1, 15);

// A layerId of 0 ties the filter to no world layer, so the checks on maps and login in the last
// test don't concern it.
MstBundleDownloadFilterRecord Filter(MstBundleDownloadTypeEnum type, const char* name, int64_t layerId = 0)
{
    return {.Id = 1,
        .DownloadType = type,
        .FilterName = {name},
        .TargetWorldLayerId = layerId,
        .StartDate = Start,
        .EndDate = End};
}

} // namespace

TEST(BundleFilter, LaterStepsOfThePrologueTakeTheEarlierOnes)
{
    MasterdataAccessor master;
    auto nameless = Filter(Title, "");
    nameless.FilterName = {};
    // The name b stands under two steps to show that it is listed once. The step asked for comes
    // first and the earlier ones follow: Prologue03 gives c, then a and b.
    Put<MstBundleDownloadFilterRecord>(master,
        {Filter(Prologue01, "a"), Filter(Prologue02, "b"), Filter(Prologue03, "c"), Filter(Prologue01, "b"),
            Filter(Title, "t"), nameless});
    const FakePlayer player;
    const auto context = player.Context(master, Now);
    EXPECT_EQ(GetFilterNames(Prologue03, context), Names({"c", "a", "b"}));
    EXPECT_EQ(GetFilterNames(Prologue02, context), Names({"b", "a"}));
    EXPECT_EQ(GetFilterNames(Title, context), Names({"t"}));
    EXPECT_EQ(GetFilterNames(Title, player.Context(master, End)), Names());
}

TEST(BundleFilter, NamesRunningEvents)
{
    MasterdataAccessor master;
    auto filter = Filter(Title, "rescue/__eventId__/__eventId__");
    filter.OpenEventType = MstEventTypeEnum::Rescue;
    Put<MstBundleDownloadFilterRecord>(master, {filter});
    const FakePlayer player;
    const auto context = player.Context(master, Now);
    // With no rescue running the whole name is dropped, rather than listed with its placeholder
    // unfilled.
    EXPECT_EQ(GetFilterNames(Title, context), Names());
    // The context made above sees these rows, so it need not be built again. Both events are
    // running at Now, but just 7, the one that started later, is named, and it fills both
    // placeholders.
    Put<MstRescueRecord>(
        master, {{.Id = 3, .InfoStart = Start, .RewardEnd = End}, {.Id = 7, .InfoStart = Now, .RewardEnd = End}});
    EXPECT_EQ(GetFilterNames(Title, context), Names({"rescue/7/7"}));
}

TEST(BundleFilter, LeavesOutLayersThatThePlayerCannotReach)
{
    MasterdataAccessor master;
    constexpr int64_t Tutorial = 1, Owned = 2, Opening = 3, Closed = 4;
    Put<MstBundleDownloadFilterRecord>(master,
        {Filter(Title, "tutorial", Tutorial), Filter(Title, "owned", Owned), Filter(Title, "opening", Opening),
            Filter(Title, "closed", Closed)});
    Put<MstWorldLayerRecord>(
        master, {{.Id = Tutorial, .TutorialFlag = 1}, {.Id = Owned}, {.Id = Opening}, {.Id = Closed}});
    constexpr auto Origin = MstQuestDifficultyEnum::Origin;
    // Three of the four maps have an open condition. Layer 1 passes through its tutorial flag,
    // layer 2 because the player has map 20, and layer 3 because its map has no condition; layer 4
    // has none of these.
    Put<MstMapRecord>(master,
        {{.Id = 10, .WorldLayerId = Tutorial, .QuestDifficultyType = Origin, .MapOpenCondition = 1},
            {.Id = 20, .WorldLayerId = Owned, .QuestDifficultyType = Origin, .MapOpenCondition = 1},
            {.Id = 30, .WorldLayerId = Opening, .QuestDifficultyType = Origin},
            {.Id = 40, .WorldLayerId = Closed, .QuestDifficultyType = Origin, .MapOpenCondition = 1}});
    FakePlayer player;
    player.Data.Maps = Records<MapData>({{.MapId = 20, .Difficulty = Origin}});
    EXPECT_EQ(GetFilterNames(Title, player.Context(master, Now)), Names({"tutorial", "owned", "opening"}));
    // Without a login every filter tied to a layer drops out, the tutorial's included.
    player.HasLoggedIn = false;
    EXPECT_EQ(GetFilterNames(Title, player.Context(master, Now)), Names());
}
