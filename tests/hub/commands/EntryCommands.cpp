/*
 * Sends players into quests, skips quests with tickets and opens maps, and checks what that costs
 * and brings. The rows compare whole lines of changes, some of them put together from pieces that
 * rows share. The tests behind them deal with what a line can't tell: the reason for a refusal,
 * stamina that is given back, the lessons in an answer against the hub's own sums, and the code
 * for things that are over. Several wrap Begin and the command in a lambda, so that two calls
 * differ in one thing.
 */
#include "data/rules/common/ResCodes.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/destiny.hpp"
#include "records/master/shop.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/chara.hpp"
#include "records/user/mission.hpp"
#include "records/user/progress.hpp"
#include "tests/hub/commands/CommandTest.hpp"

#include <algorithm>

using namespace App;

namespace
{

// Kiln Row, won with all stars.
const std::string Skippable = R"({"Seed": 5, "Player": {"BasicItems": [{"ItemId": 60, "ItemCount": 3}],
    "Maps": [{"MapId": 1001, "Difficulty": 1}], "MapPlaces": [{"MapId": 1001, "Difficulty": 1, "PlaceId": 100102}],
    "Quests": [{"QuestId": 1001011, "ClearCnt": 1}, {"QuestId": 1001021, "ClearCnt": 1}],
    "Dungeons": [{"DungeonId": 1001021, "StarMissionResult": 3}])";
// Skippable ends inside the Player object, with two braces still open, so that Dismantled can add
// to the player. Kept just closes them.
const std::string Kept = Skippable + "}}";
const std::string Dismantled =
    Skippable + R"(, "WorldLayers": [{"WorldLayerId": 1001, "AutoDismantleWeaponRarityId": 1}]}})";

// The story before the fight was read.
const char* const HalfPlayed = R"({"Player": {"MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100004}],
    "Quests": [{"QuestId": 1000031, "ClearCnt": 1}, {"QuestId": 1000041, "ElementSubId": 1}]}})";

// Starts with a comma, as it goes behind other changes. The version comes from AppFacts, so a new
// one doesn't break the rows. The inner quotes belong to the text, because values are shown as
// JSON.
std::string BegunBy(const std::string& party)
{
    return ", PlayingQuestData Enable false > true, PlayingQuestData PartyNo 0 > " + party
        + ", PlayingQuestData MasterVersion null > \"2\", PlayingQuestData AppVersion null > \""
        + std::string(AppFacts::Version())
        + "\", PlayingQuestData AssetBundleVersion null > \"\", PlayingQuestData ExploringFileName null > \"run1\"";
}
// The number for BegunBy is the party that the row sends, here 2. The player hasn't met this quest
// before, so a record of it appears.
const std::string Entered = "Quests 1000011 new, PlayingQuestData QuestId 0 > 1000011" + BegunBy("2");
// HalfPlayed has the quest already, with ElementSubId 1, so no record is new, and the 1 is taken
// over into PlayingQuestData.
const std::string GoneOn = "PlayingQuestData QuestId 0 > 1000041, PlayingQuestData ElementSubId 0 > 1" + BegunBy("1");

// The rows keep pointers from c_str(), so the strings above have to be made first and stay
// unchanged. Two runs use two of three tickets, and the same wish again finds one left. Three
// charas rise from level 1 to 9, which takes SumLevel from 3 to 3 + 3 * 8 = 27. With Dismantled,
// weapon 3000 doesn't appear, and WeaponMaterials reach 21 instead of 19.
const std::vector<CommandCase> Cases = {
    {"api/Quest/QuestEntry", "a story costs nothing and needs nobody", "{}",
        [](DataManager& hub) { return hub.SendQuestEntryBase(1000011, 2, {}); }, Entered.c_str(),
        [](DataManager& hub) { return hub.SendQuestEntryBase(1000011, 0, {}); }},
    {"api/Quest/QuestEntry", "who has left in the middle goes on there", HalfPlayed,
        [](DataManager& hub) { return hub.SendQuestEntryBase(1000041, 1, {}); }, GoneOn.c_str(),
        [](DataManager& hub) { return hub.SendQuestEntryBase(1000041, 2, {}); }},
    {"api/Quest/UseSkipTicket", "two runs at once, and what stays at its place once", Kept.c_str(),
        [](DataManager& hub) { return hub.SendUseSkipTicket(1001021, 1, 2, {}); },
        "Profile DispUserExp 0 > 20, Charas 11010 Lv 1 > 9, Charas 11010 DispExp 0 > 430, Charas 11010 NextExp 100 > "
        "480, Charas 11011 Lv 1 > 9, Charas 11011 DispExp 0 > 430, Charas 11011 NextExp 100 > 480, Charas 11012 Lv 1 > "
        "9, Charas 11012 DispExp 0 > 430, Charas 11012 NextExp 100 > 480, Weapons 4 UniqueIdx 0 > 4, Weapons 4 "
        "WeaponId 0 > 6001, Weapons 4 ElementIds null > [950000051], Weapons 4 MagicStoneIds null > [0,0], Weapons 4 "
        "Grade 0 > 1, Weapons 5 UniqueIdx 0 > 5, Weapons 5 WeaponId 0 > 3000, Weapons 5 ElementIds null > [], Weapons "
        "5 MagicStoneIds null > [], Weapons 5 Grade 0 > 2, WeaponCollections 3000 MaxGrade 1 > 2, WeaponCollections "
        "6001 MaxGrade 0 > 1, WeaponMaterials 1 CurrentCnt 0 > 19, SpiritMaterials 1 CurrentCnt 0 > 6, BasicItems 40 "
        "ItemCount 500 > 1510, BasicItems 60 ItemCount 3 > 1, Dungeons 1001021 DisableTreasureBits null > [2,0], "
        "Quests 1001021 ClearCnt 1 > 3, Quests 1001021 ClearCntPerDay 0 > 2, Missions UseSkipTicket 1 Count 0 > 2, "
        "Missions UseSkipTicket 1 State 0 > 1, Missions SumLevel 1 Count 3 > 27, Missions WeaponCollection 1 Count 3 > "
        "4, Missions ClearQuest 1 Count 2 > 4, EventItems 20 2001 ItemCount 0 > 20, StoryTourInfos 2001 "
        "TotalEventPoint 0 > 20",
        [](DataManager& hub) { return hub.SendUseSkipTicket(1001021, 1, 2, {}); }},
    {"api/Quest/UseSkipTicket", "plain weapons of this town are scrap at once", Dismantled.c_str(),
        [](DataManager& hub) { return hub.SendUseSkipTicket(1001021, 1, 2, {}); },
        "Profile DispUserExp 0 > 20, Charas 11010 Lv 1 > 9, Charas 11010 DispExp 0 > 430, Charas 11010 NextExp 100 > "
        "480, Charas 11011 Lv 1 > 9, Charas 11011 DispExp 0 > 430, Charas 11011 NextExp 100 > 480, Charas 11012 Lv 1 > "
        "9, Charas 11012 DispExp 0 > 430, Charas 11012 NextExp 100 > 480, Weapons 4 UniqueIdx 0 > 4, Weapons 4 "
        "WeaponId 0 > 6001, Weapons 4 ElementIds null > [950000051], Weapons 4 MagicStoneIds null > [0,0], Weapons 4 "
        "Grade 0 > 1, WeaponCollections 6001 MaxGrade 0 > 1, WeaponMaterials 1 CurrentCnt 0 > 21, SpiritMaterials 1 "
        "CurrentCnt 0 > 6, BasicItems 40 ItemCount 500 > 1510, BasicItems 60 ItemCount 3 > 1, Dungeons 1001021 "
        "DisableTreasureBits null > [2,0], Quests 1001021 ClearCnt 1 > 3, Quests 1001021 ClearCntPerDay 0 > 2, "
        "Missions UseSkipTicket 1 Count 0 > 2, Missions UseSkipTicket 1 State 0 > 1, Missions SumLevel 1 Count 3 > 27, "
        "Missions WeaponCollection 1 Count 3 > 4, Missions ClearQuest 1 Count 2 > 4, EventItems 20 2001 ItemCount 0 > "
        "20, StoryTourInfos 2001 TotalEventPoint 0 > 20"},
    {"api/Quest/MapOpen", "the next town", R"({"Player": {"Maps": [{"MapId": 1000, "Difficulty": 1, "Clear": true}]}})",
        [](DataManager& hub) { return hub.SendMapOpen(1001, MstQuestDifficultyEnum::Origin); },
        "WorldLayers 1001 new, Maps 1001 1 new, MapPlaces 1001 1 100101 new, MapPlaces 1001 1 100107 new, "
        "MapPlaces 1001 1 100108 new",
        [](DataManager& hub) { return hub.SendMapOpen(1001, MstQuestDifficultyEnum::Another); }},
};

} // namespace

COMMAND_CASES(Entry, Cases)

TEST_F(CommandTest, NobodySetsOutWithSomebodyWhoIsAway)
{
    constexpr int64_t Gorm = 11011, WhoRang = 1000021;
    // Each call begins a player who differs from the other in the status alone, so a refusal can't
    // have another reason.
    const auto enter = [this](CharaData::CharaStatus status)
    {
        const auto player = MakeRef<UserData>();
        player->Quests = Records<QuestData>({{.QuestId = 1000011, .ClearCnt = 1}});
        player->MapPlaces =
            Records<MapPlaceData>({{.MapId = 1000, .Difficulty = MstQuestDifficultyEnum::Origin, .PlaceId = 100002}});
        player->Charas = Records<CharaData>({{.CharaId = Gorm, .Lv = 1, .CurCharaStatus = status}});
        Begin("{\"Player\": " + ToJson(player) + "}");
        Finish(_hub->SendQuestEntryBase(WhoRang, 1, {}));
        return LastResCode();
    };
    EXPECT_EQ(enter(CharaData::CharaStatus::Normal), 1);
    EXPECT_EQ(enter(CharaData::CharaStatus::Suspend), Server::ResCodeRefused);
}

// The last result may have been refused.
TEST_F(CommandTest, WhoeverSetsOutAgainHasPaidOnce)
{
    constexpr int64_t WhoRang = 1000021, Season = 3001, Spare = 100, Price = 10;
    Begin(R"({"Player": {"Quests": [{"QuestId": 1000011, "ClearCnt": 1}],
        "MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100002}],
        "PartyCharas": [{"PartyNo": 2004, "PositionIdx": 0, "CharaId": 11010, "StyleId": 1101000, "WeaponUniqueIdx": 1}],
        "Staminas": [{"MstStaminaId": 1, "OverflowStamina": 100}]}})");
    // Sends the entry, which has to succeed, and returns the spare stamina left after it. Begin
    // stands outside, so the same player goes on from call to call.
    const auto spare = [this](const CommandCase::Call& setOut)
    {
        Finish(setOut(*_hub));
        EXPECT_EQ(LastResCode(), 1);
        return GetStaminaData(&_hub->User(), 1)->OverflowStamina;
    };
    const CommandCase::Call quest = [](DataManager& hub) { return hub.SendQuestEntryBase(WhoRang, 1, {}); };
    // 100 - 10 = 90. The quest isn't finished, so setting out again gives the 10 back before it
    // takes them: 90 + 10 - 10 = 90.
    EXPECT_EQ(spare(quest), Spare - Price);
    EXPECT_EQ(spare(quest), Spare - Price);
    // The season takes none of this stamina, and the 10 of the quest left behind return: 90 + 10 =
    // 100.
    EXPECT_EQ(
        spare([](DataManager& hub)
            { return hub.SendSeasonChallengeEntry(TimeUtil::ServerTime(), Season, MstDayOfWeekTypeEnum::THURSDAY); }),
        Spare);
}

TEST_F(CommandTest, OnlyADungeonWithAllItsStarsIsSkippedAndTenTimesAtMost)
{
    constexpr int64_t KilnRow = 1001021;
    // The player has more tickets than eleven runs take, so that a lack of them can't be the
    // reason for a refusal.
    const auto skip = [this](int stars, int32_t times)
    {
        Begin(
            R"({"Player": {"BasicItems": [{"ItemId": 60, "ItemCount": 99}], "Maps": [{"MapId": 1001, "Difficulty": 1}],
            "MapPlaces": [{"MapId": 1001, "Difficulty": 1, "PlaceId": 100102}], "Staminas": [{"MstStaminaId": 1, "OverflowStamina": 500}],
            "Quests": [{"QuestId": 1001011, "ClearCnt": 1}, {"QuestId": 1001021, "ClearCnt": 9, "ClearCntPerDay": 8}],
            "Dungeons": [{"DungeonId": 1001021, "StarMissionResult": )"
            + std::to_string(stars) + "}]}}");
        Finish(_hub->SendUseSkipTicket(KilnRow, 1, times, {}));
        return LastResCode();
    };
    EXPECT_EQ(skip(3, 10), 1);
    // The count was 8. On the same day ten more would have made 18; here it starts again from 0.
    EXPECT_EQ(GetQuestData(&_hub->User(), KilnRow)->ClearCntPerDay, 10) << "the other eight were on another day";
    EXPECT_EQ(skip(3, 11), Server::ResCodeRefused);
    EXPECT_EQ(skip(2, 1), Server::ResCodeRefused);
}

TEST_F(CommandTest, ASkipTellsWhatEverybodyHasLearned)
{
    Begin(Kept);
    // Copied before the skip, because its levels are where the sums start. Afterwards the hub
    // holds the new ones.
    QuestBattles::CalcBattleResultSetting setting{.PartyData = _hub->GetClientPartyData(1)->Clone()};
    const auto answer = Fetch(_hub->SendUseSkipTicket(1001021, 1, 2, {}));
    ASSERT_TRUE(IsSuccess(answer));
    setting.TakeLessons(answer->ItemModels);
    // The sum has to consist of whole twenties, and of more than one, as there were two runs.
    EXPECT_EQ(setting.FixedSpiritExp % 20, 0);
    EXPECT_GT(setting.FixedSpiritExp, 20) << "each fight teaches a Glim as much";
    const auto told = DataManager::CalcBattleResult(setting);
    ASSERT_EQ(told->UnitResults.size(), 3u);
    for (const auto& [position, unit] : told->UnitResults)
    {
        // The hub has already taken over the levels from the answer. What is worked out from the
        // old party and the lessons has to arrive at the same level and the same DispExp.
        const auto chara = GetCharaData(&_hub->User(), unit.CharaId);
        EXPECT_GT(chara->Lv, unit.CharaBeforeLvData.Lv);
        EXPECT_EQ(unit.CharaAfterLvData.Lv, chara->Lv);
        EXPECT_EQ(unit.CharaAfterLvData.DispExp, chara->DispExp);
    }
}

TEST_F(CommandTest, WhoeverKnowsATownFindsBetterWeaponsThere)
{
    constexpr int64_t Tarry = 11010, Sevenkilns = 10011, Ovation = 10021;
    // Plays the same skip with one town known to Tarry, and tells whether an item in the answer
    // bears Tarry's bonus. The seed in Kept gives both calls the same luck, so the town alone
    // makes the difference.
    const auto findsAny = [this](int64_t knownTown)
    {
        PutTables(std::vector<MstDestinyCharaRecord>{{.Id = knownTown, .CharaId = Tarry, .DropGradeAddRate = 200'000}});
        Begin(Kept);
        const auto answer = Fetch(_hub->SendUseSkipTicket(1001021, 1, 2, {}));
        return std::ranges::any_of(
            answer->ItemModels, [](const auto& item) { return GetKeyCharaBonusCharaId(item) == Tarry; });
    };
    EXPECT_TRUE(findsAny(Sevenkilns));
    EXPECT_FALSE(findsAny(Ovation));
}

TEST_F(CommandTest, WhoeverComesAfterTheEndHearsThat)
{
    Begin(R"({"Today": "2031-01-01 12:00:00 +09:00"})");
    constexpr int64_t Siphon = 301, Yawn = 30101, Shaft = 20101, Season = 3001, BellDraw = 2011, TourBox = 2001;
    // Static, so that the last lambda in the list can use it without a capture.
    static const MissionData LongEvenings{
        .EventTypeEnum = MstEventTypeEnum::CommonEvent, .EventId = 101, .MissionId = 101003, .NowMissionSubId = 1};
    const auto buy = [](int64_t shop, int64_t shelf) -> CommandCase::Call
    {
        // Captures both ids by value, since the call runs after buy has returned. The row of the
        // shelf is looked up then.
        return [shop, shelf](DataManager& hub)
        {
            const auto row = MasterdataAccessor::Instance().Get<MstShopExchangeItemRecord>().Find(
                [&](const auto& item) { return item.Id == shop && item.SubId == shelf; });
            return hub.SendShopExchange(ShopExchangeData(row, 1));
        };
    };
    constexpr int64_t ShaftShop = 201, Things = 92000001, HalfPrice = 101;
    // The type is spelled out, because each lambda has a type of its own, and the list needs one
    // for all.
    for (const CommandCase::Call& call : std::initializer_list<CommandCase::Call>{buy(ShaftShop, 1),
             buy(Things, HalfPrice), [](DataManager& hub) { return hub.SendEscapeEntry(Siphon, Yawn); },
             [](DataManager& hub) { return hub.SendRescueEntry(1, Shaft, 1, true); }, [](DataManager& hub)
             { return hub.SendSeasonChallengeEntry(TimeUtil::ServerTime(), Season, MstDayOfWeekTypeEnum::WEDNESDAY); },
             [](DataManager& hub) { return hub.SendGacha(BellDraw, false); },
             [](DataManager& hub) { return hub.SendEventGachaOpen(TourBox, 1); },
             [](DataManager& hub) { return hub.SendGetMissionReward({MakeRef<MissionData>(LongEvenings)}); }})
    {
        Finish(call(*_hub));
        // A general ResCodeRefused wouldn't do here: the answer has to say that the time is over.
        EXPECT_EQ(LastResCode(), ResCodeOver);
    }
}
