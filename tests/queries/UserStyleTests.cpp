/*
 * Checks what can be said of a style that a player has or could get: what its next star costs, the
 * level of its character, and the parties it fights in. The style itself is passed in, while the
 * context supplies the master tables, the player's data and the time. Missing rows, empty slots
 * and absent parties are part of the tests, and each has a plain answer such as 0 or false.
 */
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/player_style.hpp"
#include "records/master/rescue.hpp"
#include "records/master/shop.hpp"
#include "records/user/chara.hpp"
#include "records/user/party.hpp"
#include "records/user/rescue.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

TEST(UserStyle, StarsOfFateBringItAndRaiseIt)
{
    constexpr auto Permanent = PlayerStyleData::JoinStatus::Permanent, Away = PlayerStyleData::JoinStatus::Invalid;
    const Time start = MakeTime(2026, 1, 1), end = MakeTime(2026, 2, 1), now = MakeTime(2026, 1, 15);
    MasterdataAccessor master;
    Put<MstPlayerStyleRecord>(master,
        {{.Id = 10,
            .CharaId = 1,
            .JoinOrderStart = start,
            .JoinOrderEnd = end,
            .InitRarityId = 3,
            .StarOfFateSetId = 5}});
    // These are the prices of the stars after the first rarity of 3, one row for each payment: 30
    // for the fourth and 60 for the fifth.
    Put<MstStarOfFateSetRecord>(
        master, {{.Id = 5, .RarityId = 4, .NeedCount = 30}, {.Id = 5, .RarityId = 5, .NeedCount = 60}});
    Put<MstShopExchangeRecord>(master, {{.Id = 1, .ShopExchangeType = MstShopExchangeTypeEnum::StyleExchange}});
    Put<MstShopExchangeItemRecord>(master, {{.Id = 1, .ItemId = 10, .RateId = 7}});
    // The price for joining is found through the shop: the item with the style's id names rate 7,
    // which asks for 20 stars of fate.
    Put<MstShopExchangeRateRecord>(master, {{.Id = 7, .SubId = 1, .BeginCount = 1, .NeedCount = 20}});
    struct Case
    {
        PlayerStyleData::JoinStatus Join;
        int32_t Paid, Broken;
        int64_t Stars, Need, Target;
        bool CanJoin, CanBreak;
    };
    // A style that is away needs the shop's 20 and aims at its first rarity, 3. Once it has
    // joined, the number of payments picks the row: none gives 30 for rarity 4, one gives 60 for
    // rarity 5, two leave nothing to pay. Having exactly enough counts, as 20 of 20 and 60 of 60
    // show. A joined style passes CanJoinOrder however few stars there are, as with 59 of 60, but
    // a break needs both the style and the stars.
    for (const auto& [join, paid, broken, stars, need, target, canJoin, canBreak] : {
             Case{Away, 0, 0, 19, 20, 3, false, false}, Case{Away, 0, 0, 20, 20, 3, true, false},
             Case{Permanent, 0, 0, 30, 30, 4, true, true}, Case{Permanent, 1, 1, 59, 60, 5, true, false},
             Case{Permanent, 1, 1, 60, 60, 5, true, true},
             Case{Permanent, 2, 1, 99, 0, 0, true, false}, // all is paid, and one break still to be played
         })
    {
        FakePlayer player;
        const PlayerStyleData style{.StyleId = 10,
            .CurJoinStatus = join,
            .RarityBreakCnt = broken,
            .UseStarOfFateCnt = paid,
            .InitRarityWhenAcquisition = 3};
        player.Data.PlayerStyles = Records<PlayerStyleData>({style});
        player.Data.StarOfFates = Records<StarOfFateData>({{.StyleId = 10, .StarOfFateCount = stars}});
        const auto context = player.Context(master, now);
        const auto step = GetCurrentNeedStarOfFate(&style, context);
        EXPECT_EQ(step.NeedCount, need) << stars;
        EXPECT_EQ(step.TargetRarityId, target) << stars;
        EXPECT_EQ(CanJoinOrder(&style, context), canJoin) << stars;
        EXPECT_EQ(CanUnlockRarityBreakQuest(&style, context), canBreak) << stars;
        // Past the end of the join period nobody can join, not even a style that already has.
        EXPECT_FALSE(CanJoinOrder(&style, player.Context(master, end + Span{1})));
    }
}

TEST(UserStyle, HasTheLevelOfItsCharacter)
{
    MasterdataAccessor master;
    Put<MstPlayerStyleRecord>(master, {{.Id = 10, .CharaId = 1}, {.Id = 20, .CharaId = 2}});
    FakePlayer player;
    player.Data.Charas = Records<CharaData>({{.CharaId = 1, .Lv = 15}});
    const PlayerStyleData known{.StyleId = 10}, unknown{.StyleId = 20};
    EXPECT_EQ(GetCharaLevelText(&known, player.Context(master)), "Lv.15");
    // The player does not have character 2, so level 1 stands in for the missing one.
    EXPECT_EQ(GetCharaLevelText(&unknown, player.Context(master)), "Lv.1");
    // The id is 0 although the master row of style 20 names character 2: it comes from the
    // characters the player has.
    EXPECT_EQ(GetCharaID(&unknown, player.Context(master)), 0);
}

TEST(UserStyle, FightsInParties)
{
    MasterdataAccessor master;
    Put<MstPlayerStyleRecord>(master, {{.Id = 10, .CharaId = 1}, {.Id = 11, .CharaId = 1}, {.Id = 20, .CharaId = 2}});
    // Party 101 has no units and party 102 has an empty slot beside style 10. Both occur in the
    // search and must match nobody.
    const auto partys = Records<PartyData>(
        {{.PartyNo = 101}, {.PartyNo = 102, .Units = Records<PartyUnitData>({{.CharaId = 1, .StyleId = 10}, {}})}});
    struct Case
    {
        int64_t StyleId;
        bool IsIn;
        int32_t SameCharaPartyNo;
    };
    // Style 11 is not in the party itself but shares character 1 with style 10, so it reports
    // party 102. Style 0 equals the id in the empty slot and must still not be found.
    for (const auto& [styleId, isIn, partyNo] : {Case{10, true, 102}, {11, false, 102}, {20, false, 0}, {0, false, 0}})
    {
        const PlayerStyleData style{.StyleId = styleId};
        EXPECT_EQ(IsInWallDefenseParty(&style, partys), isIn) << styleId;
        EXPECT_EQ(GetSameCharaInWallDefenseParty(&style, partys, master), partyNo) << styleId;
    }
}

TEST(UserStyle, IsAwayWhileARescueLasts)
{
    struct Rescuer : FakePlayer
    {
        // Null until a party is assigned, which is the case of a player without a rescue party.
        Ref<PartyData> Party;
        const PartyData* RescueParty() const override { return Party; }
    } player;
    const Time start = MakeTime(2026, 1, 1), end = MakeTime(2026, 2, 1);
    MasterdataAccessor master;
    Put<MstRescueRecord>(master, {{.Id = 5, .InfoStart = start, .Start = start, .End = end, .RewardEnd = end}});
    const PlayerStyleData style{.StyleId = 10}, other{.StyleId = 11};
    EXPECT_FALSE(IsInRescueParty(&style, player.Context(master, start)));
    player.Party = MakeRef<PartyData>(PartyData{.Units = Records<PartyUnitData>({{.StyleId = 10}})});
    // The start of the rescue is inclusive.
    EXPECT_TRUE(IsInRescueParty(&style, player.Context(master, start)));
    EXPECT_FALSE(IsInRescueParty(&other, player.Context(master, start)));
    // The end is exclusive: at that moment the style is back, though the party still lists it.
    EXPECT_FALSE(IsInRescueParty(&style, player.Context(master, end)));
}
