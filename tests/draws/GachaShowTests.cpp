/*
 * Tests what a player sees after a draw: who is new or featured, which movie runs, how an item is
 * wrapped, and how a tap skips a part. The fixture fills the master tables, and Setting makes the
 * result of a draw with them. GachaOpenData::Create turns that into units, from which GachaMovie
 * and GachaResumeListItem choose with scripted dice. The last test needs none of this.
 */
#include "data/rules/common/IRand.hpp"
#include "data/user/ItemSubParams.hpp"
#include "draws/show/GachaResumeListItem.hpp"
#include "draws/show/TapToSkip.hpp"
#include "records/master/common.hpp"
#include "records/master/destiny.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/rules/ScriptedRand.hpp"

using namespace App;

namespace
{

// Styles and spirits share one row of numbers without repeats, so that a text from Describe such
// as 5N can mean just one of them.
constexpr int64_t Plain = 1, Good = 2, Featured = 3, KeyCoat = 4, Glim = 5, FeaturedGlim = 6;
constexpr auto Coat = MstItemTypeEnum::Style, Spirit = MstItemTypeEnum::Spirit, Buttons = MstItemTypeEnum::StarOfFate;

// The link ties a drawn item to what came of it: the added item with the same number.
Ref<ItemModel> Item(MstItemTypeEnum type, int64_t id, int64_t link, bool isNew = false)
{
    const auto item = MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id, .ItemCount = 1});
    SetCommon(*item, EnumSubParamType::GachaLinkNumber, link);
    SetCommon(*item, EnumSubParamType::IsNew, isNew);
    return item;
}

class GachaShow : public testing::Test
{
protected:
    GachaShow()
    {
        Put<MstPlayerStyleRecord>(Master,
            {{.Id = Plain, .InitRarityId = 2}, {.Id = Good, .InitRarityId = 4}, {.Id = Featured, .InitRarityId = 5},
                {.Id = KeyCoat, .CharaId = 40, .InitRarityId = 3}});
        Put<MstSpiritRecord>(Master, {{.Id = Glim, .RarityId = 2}, {.Id = FeaturedGlim, .RarityId = 3}});
        // Layer, destiny, route and character lead from one to the next and end at character 40,
        // whose coat is KeyCoat.
        Put<MstWorldLayerRecord>(Master, {{.Id = 1, .DestinyId = 1}});
        Put<MstDestinyRecord>(Master, {{.Id = 1, .RouteId = 1}});
        Put<MstDestinyRouteRecord>(Master, {{.Id = 1, .DestinyCharaId = 1}});
        Put<MstDestinyCharaRecord>(Master, {{.Id = 1, .CharaId = 40}});
        // One set of three rarities: Plain has no mark, Good is marked rare and Featured as a
        // pickup.
        Put<MstGachaStyleRarityLotSetRecord>(Master,
            {{.Id = 1, .SubId = 1, .StyleLotSetId = 1}, {.Id = 1, .SubId = 2, .StyleLotSetId = 2, .RareFlag = 1},
                {.Id = 1, .SubId = 3, .StyleLotSetId = 3, .PickupFlag = 1}});
        Put<MstGachaStyleLotSetRecord>(
            Master, {{.Id = 1, .StyleLotId = Plain}, {.Id = 2, .StyleLotId = Good}, {.Id = 3, .StyleLotId = Featured}});
        Put<MstGachaSpiritRarityLotSetRecord>(Master, {{.Id = 1, .SubId = 1, .SpiritLotSetId = 1, .PickupFlag = 1}});
        Put<MstGachaSpiritLotSetRecord>(Master, {{.Id = 1, .SpiritLotId = FeaturedGlim}});
        Put<MstGachaSetRecord>(Master,
            {{.Id = 1, .GachaId = 1, .StyleRarityLotSetId = 1, .SpiritRarityLotSetId = 1},
                {.Id = 2, .GachaId = 1, .StyleRarityLotSetId = 1}});
        // Makes set 2 one that can be redrawn; set 1 has no option.
        Put<MstGachaOptionRecord>(Master, {{.Id = 2, .RedrawFlag = 1}});
    }

    GachaManager::OpenSetting Setting(int64_t setId, List<Ref<ItemModel>> items, List<Ref<ItemModel>> added = {}) const
    {
        // No set has the id 0, so Setting(0, ...) is for items that came without a draw.
        return {.ItemModels = std::move(items),
            .AddItemModels = std::move(added),
            .GachaSetRecord = Master.Get<MstGachaSetRecord>().Get(setId)};
    }

    // Such as "1 new, 5 again": N new, P featured, R rare.
    std::string Describe(const List<Ref<GachaOpenData>>& units) const
    {
        std::string text;
        for (const auto& unit : units)
            text += (text.empty() ? "" : " ") + std::to_string(unit->StyleId + unit->SpiritId)
                + (unit->IsNew ? "N" : "") + (unit->IsPickup ? "P" : "") + (unit->IsRare ? "R" : "");
        return text;
    }

    MasterdataAccessor Master;
};

} // namespace

TEST_F(GachaShow, TellsWhoIsNewAndWhoIsFeatured)
{
    struct Case
    {
        const char* Name;
        GachaManager::OpenSetting Setting;
        const char* Units;
    };
    const auto nothing = Ref<ItemModel>();
    // In the third case link 1 brings Good as new, link 2 brings buttons in its place and so
    // nobody new, and link 3 a spirit that isn't marked new. Without added items, Plain and Glim
    // both count as new. A null item and the unknown id 99 give no unit. KeyCoat is featured
    // without a draw, as the destiny records lead to its character.
    for (Case each : {Case{"nothing", Setting(1, {}), ""},
             {"without anything that came of them", Setting(1, {Item(Coat, Plain, 1), Item(Spirit, Glim, 2)}), "1N 5N"},
             {"by what came of each",
                 Setting(1, {Item(Coat, Good, 1), Item(Coat, Good, 2), Item(Spirit, FeaturedGlim, 3)},
                     {Item(Coat, Good, 1, true), nothing, Item(Buttons, Good, 2), Item(Spirit, FeaturedGlim, 3)}),
                 "2NR 2R 6P"},
             {"gaps, and what nobody knows", Setting(1, {nothing, Item(Coat, 99, 1), Item(Coat, Featured, 2)}), "3NP"},
             {"who joins without a draw", Setting(0, {Item(Coat, KeyCoat, 0), Item(Coat, Plain, 0)}), "4NP 1N"}})
        EXPECT_EQ(Describe(GachaOpenData::Create(each.Setting, Master)), each.Units) << each.Name;
}

TEST_F(GachaShow, IsNewOnceUntilThePlayerHasTakenIt)
{
    auto setting = Setting(2, {Item(Coat, Plain, 1), Item(Coat, Plain, 2)});
    const auto first = GachaOpenData::Create(setting, Master);
    EXPECT_EQ(Describe(first), "1N 1");
    // The same setting goes on with other items. Plain was shown as new in the first round, so it
    // isn't in the second.
    setting.ItemModels = {Item(Coat, Good, 1), Item(Coat, Plain, 2), Item(Coat, Plain, 3)};
    const auto second = GachaOpenData::Create(setting, Master);
    EXPECT_EQ(Describe(second), "2NR 1 1");
    // Once this round is the one taken, its first Plain gets the mark back; the second remains a
    // repeat.
    GachaOpenData::RestoreNew(second, setting, Master);
    EXPECT_EQ(Describe(second), "2NR 1N 1");
}

TEST_F(GachaShow, HintsAtWhatHasCome)
{
    using enum GachaMovie::MovieType;
    struct Case
    {
        const char* Name;
        int64_t StyleId;
        bool IsFixed;
        std::vector<double> Draws;
        GachaMovie::MovieType Movie;
        bool IsSpecial;
    };
    // A first roll below 80 shows the true rank and one of 80 a lower one: Good falls to Low,
    // Featured to Middle. For Featured a second roll decides on the special movie, below 40 when
    // the rank is shown and below 10 when it is hidden. Plain and fixed draws are given no rolls.
    for (const Case& each :
        {Case{"nothing much", Plain, false, {}, Low, false}, {"something good", Good, false, {79}, Middle, false},
            {"that hides", Good, false, {80}, Low, false}, {"the best", Featured, false, {79, 40}, High, false},
            {"and everybody sees it", Featured, false, {79, 39}, High, true},
            {"that hides", Featured, false, {80, 10}, Middle, false},
            {"not quite", Featured, false, {80, 9}, Middle, true},
            {"settled in advance", Featured, true, {}, Low, false}})
    {
        auto setting = Setting(1, {Item(Coat, each.StyleId, 1)});
        ScriptedRand dice(each.Draws); // of a hundred
        const auto choice = GachaMovie::Choose(GachaOpenData::Create(setting, Master), each.IsFixed, dice);
        EXPECT_EQ(choice.Movie, each.Movie) << each.Name;
        EXPECT_EQ(choice.IsSpecialMovie, each.IsSpecial) << each.Name;
    }
}

TEST_F(GachaShow, WrapsWhatHasCome)
{
    using enum GachaMovie::MovieType;
    using enum GachaResumeListItem::Rarity;
    struct Case
    {
        const char* Name;
        int64_t StyleId;
        bool IsDoor;
        GachaMovie::Choice Movie;
        std::vector<double> Draws;
        // The looks an item goes through, in order; with two of them it changes on the way.
        GachaResumeListItem::Staging Staging;
    };
    // Without a door, a roll of 79 shows the item's own look at once, and 80 puts a lower one
    // before it. At the door there is no roll if the movie has promised enough: Middle will do for
    // Good, while Featured needs High or a special Middle. After less than that the dice decide
    // here too.
    for (const Case& each :
        {Case{"nothing much", Plain, true, {Low}, {}, {Normal}}, {"good", Good, false, {Middle}, {79}, {Silver}},
            {"good, later", Good, false, {Middle}, {80}, {Normal, Silver}},
            {"as promised", Good, true, {Middle}, {}, {Silver}},
            {"not promised", Good, true, {Low}, {80}, {Normal, Silver}},
            {"the best", Featured, false, {High}, {79}, {Gold}},
            {"the best, later", Featured, false, {High}, {80}, {Silver, Gold}},
            {"promised", Featured, true, {High}, {}, {Gold}},
            {"promised twice", Featured, true, {Middle, true}, {}, {Gold}},
            {"only hinted at", Featured, true, {Middle}, {80}, {Silver, Gold}}})
    {
        auto setting = Setting(1, {Item(Coat, each.StyleId, 1)});
        ScriptedRand dice(each.Draws); // of a hundred
        const auto unit = GachaOpenData::Create(setting, Master)[0];
        EXPECT_EQ(GachaResumeListItem::Choose(*unit, each.IsDoor, each.Movie, dice), each.Staging) << each.Name;
    }
}

TEST(TapToSkip, IsUsedUpByTheFirstPartThatSaysSo)
{
    TapToSkip tap;
    const auto isSkipped = [&](int number)
    {
        SequenceSkip skip{.Number = number};
        return tap.Answer(skip);
    };
    EXPECT_FALSE(isSkipped(1));
    tap.Tap();
    EXPECT_TRUE(isSkipped(2));
    // 2 was skipped and left the tap standing, so 1 is skipped as well. That uses the tap up, and
    // the same question then fails.
    EXPECT_TRUE(isSkipped(1));
    EXPECT_FALSE(isSkipped(1));
    tap.Tap();
    EXPECT_FALSE(isSkipped(3));
    EXPECT_FALSE(isSkipped(0));
    // The tap is gone by now, though neither 3 nor 0 was skipped.
    EXPECT_FALSE(isSkipped(1));
}
