/*
 * Checks what stories, bonds and destiny choices change for a player, and what becomes of results
 * that claim too much. Table cases send a command against a given state and compare the changes as
 * text. The fixture tests cover what such a list does not show: refusals, corrections made while a
 * player's data is loaded, and dialogs opened through a hook. Several of them turn on destiny
 * answers, which decide who is present and who is away.
 */
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/HubHooks.hpp"
#include "records/user/progress.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

// Builds what is reported after a scene, with 11012 as the one bond target. A keywordId of 0 means
// no word and leaves KeywordResults empty; otherwise the word counts as collected at level 1.
// Callers may alter the result before they send it.
Ref<DramaResult> Story(int64_t sceneId, int64_t keywordId = 0)
{
    const auto result = MakeRef<DramaResult>();
    result->DramaSceneId = sceneId;
    result->BondTargets = {11012};
    if (keywordId)
        result->KeywordResults = {
            {.Type = DramaResult::KeywordResultData::ResultType::Collect, .KeywordId = keywordId, .CurrentLevel = 1}};
    return result;
}

// Words count by number and not by level: four known ones and the new one make five, and
// CharaMaxLv goes from 10 to 11. Bond points add up over the towns: 100 + 100 + 20 = 220, of which
// 100 were rewarded before. Destiny routes are flags, so AchievedRouteType 3 means that 1 and 2
// are both known, and B, which is 2, may be chosen. CurCharaStatus 1 means away, and the styles
// change together with their people.
const std::vector<CommandCase> Cases = {
    {"api/drama/ReadDrama", "a story ties a knot and brings a word, once",
        R"({"Player": {"DramaScenes": [{"DramaSceneId": 1001401, "CurStatus": 1}]}})",
        [](DataManager& hub) { return hub.SendReadDrama(Story(1001401, 97000002), false); },
        "CharaBonds 11012 SubPoint 0 > 5, Keywords 97000002 Lv 0 > 1, DramaScenes 1001401 CurStatus 1 > 2, Missions "
        "GetKeyword 1 Count 0 > 1, Missions Bond 1 Count 0 > 5, Missions Bond 1 State 0 > 1, Missions WatchDrama 1 "
        "Count 0 > 1",
        [](DataManager& hub) { return hub.SendReadDrama(Story(1001001), false); }},
    {"api/drama/ReadDrama", "the fifth word lets everybody grow further",
        R"({"Player": {"DramaScenes": [{"DramaSceneId": 1001401, "CurStatus": 1}], "Keywords": [
            {"KeywordId": 100001, "Lv": 3}, {"KeywordId": 100101, "Lv": 1}, {"KeywordId": 100102, "Lv": 1},
            {"KeywordId": 100110, "Lv": 1}]}})",
        [](DataManager& hub) { return hub.SendReadDrama(Story(1001401, 97000002), false); },
        "Profile CharaMaxLv 10 > 11, CharaBonds 11012 SubPoint 0 > 5, Keywords 97000002 Lv 0 > 1, DramaScenes 1001401 "
        "CurStatus 1 > 2, Missions GetKeyword 1 Count 0 > 1, Missions Bond 1 Count 0 > 5, Missions Bond 1 State 0 > 1, "
        "Missions WatchDrama 1 Count 0 > 1",
        [](DataManager& hub) { return hub.SendReadDrama(Story(301001), false); }}, // of a cave that opens next week
    {"api/bond/GetBondReward", "everything that the bond has reached",
        R"({"Player": {"CharaBonds": [{"CharaId": 11011, "SubPoint": 35}]}})",
        [](DataManager& hub) { return hub.SendCharaBondReward(11011); },
        "BasicItems 20 ItemCount 300 > 305, PanelPointItems 11011 PanelPointItemCount 0 > 2, "
        "CharaBondRewards 11011 GetRewardBondPoint 0 > 35",
        [](DataManager& hub) { return hub.SendCharaBondReward(11011); }},
    {"api/bond/GetBondReward", "whoever goes on after the first town is called something",
        R"({"Player": {"CharaBondRewards": [{"CharaId": 11011, "GetRewardBondPoint": 100}], "WorldLayerBonds": [
            {"CharaId": 11011, "WorldLayerId": 1000, "MainPoint": 100},
            {"CharaId": 11011, "WorldLayerId": 1001, "MainPoint": 100},
            {"CharaId": 11011, "WorldLayerId": 1002, "MainPoint": 20}]}})",
        [](DataManager& hub) { return hub.SendCharaBondReward(11011); },
        "Titles 90031 CurrentCnt 0 > 1, BasicItems 20 ItemCount 300 > 335, PanelPointItems 11011 PanelPointItemCount 0 "
        "> 10, CharaBondRewards 11011 GetRewardBondPoint 100 > 220, Missions GetTitle 1 Count 0 > 1"},
    {"api/quest/UseBookmark", "the town by the other answer opens",
        R"({"Player": {"WorldLayers": [{"WorldLayerId": 1001}], "Bookmarks": [{"WorldLayerId": 1001, "CurrentCnt": 1}],
            "Maps": [{"MapId": 1001, "Difficulty": 1, "Clear": true}]}})",
        [](DataManager& hub) { return hub.SendUseBookmark(1001); },
        "WorldLayers 1001 UseBookmarkCnt 0 > 1, WorldLayers 1002 new, Bookmarks 1001 CurrentCnt 1 > 0, Maps 1001 2 "
        "new, Maps 1001 3 new, Maps 1002 1 new, MapPlaces 1001 2 100101 new, MapPlaces 1001 2 100107 new, MapPlaces "
        "1001 2 100108 new, MapPlaces 1001 3 100101 new, MapPlaces 1001 3 100107 new, MapPlaces 1001 3 100108 new, "
        "MapPlaces 1002 1 100201 new, MapPlaces 1002 1 100208 new, MapPlaces 1002 1 100209 new, MapPlaces 1002 1 "
        "100210 new, Missions UseShiori 1 Count 0 > 1",
        [](DataManager& hub) { return hub.SendUseBookmark(1001); }},
    {"api/quest/ChangeDestiny",
        "who has seen both answers may choose again: whoever stands behind the other door is away",
        R"({"Player": {"WorldLayers": [{"WorldLayerId": 1001}], "Maps": [{"MapId": 1001, "Difficulty": 1, "Clear": true}],
            "Charas": [{"CharaId": 11015, "Lv": 8}, {"CharaId": 11016, "Lv": 8, "CurCharaStatus": 1}],
            "PlayerStyles": [{"StyleId": 1101500, "CurJoinStatus": 2}, {"StyleId": 1101600, "CurJoinStatus": 2}],
            "Destinys": [{"DestinyId": 1001, "AchievedRouteType": 3, "SelectRouteType": 1}]}})",
        [](DataManager& hub) { return hub.SendChangeDestiny(1001, MstDestinyRouteTypeFlags::B); },
        "Charas 11015 CurCharaStatus 0 > 1, Charas 11016 CurCharaStatus 1 > 0, PlayerStyles 1101500 CurCharaStatus 0 > "
        "1, PlayerStyles 1101600 CurCharaStatus 1 > 0, Destinys 1001 SelectRouteType 1 > 2",
        [](DataManager& hub) { return hub.SendChangeDestiny(1001, MstDestinyRouteTypeFlags(3)); }},
};

} // namespace

COMMAND_CASES(Story, Cases)

// A command for trying things out, which has no path of its own.
static const CommandCases TriedOut{""};
// Has no SetUp that begins a game, unlike the fixtures for the shop and the season, so each test
// calls Begin itself.
class StoryTest : public CommandTest
{
};

TEST_F(StoryTest, GivesWhatItTellsOfAndNothingElse)
{
    constexpr int64_t Ash = 100110, HeardLambert = 100112, LampLeftOn = 1501000002; // all of other stories
    Begin(R"({"Player": {"DramaScenes": [{"DramaSceneId": 1001201, "CurStatus": 1}]}})");
    const auto story = Story(1001201, Ash);
    // Three names, one of them twice, must still give a single bond.
    story->BondTargets = {11012, 11012, 11013};
    story->DramaFlags = {HeardLambert};
    story->StillIds = {LampLeftOn};
    // The surplus does not make the command fail: the scene becomes Read, and the foreign word,
    // flag and still leave no entry.
    Finish(_hub->SendReadDrama(story, false));
    EXPECT_TRUE(Fetch());
    const UserData& user = _hub->User();
    EXPECT_EQ(GetDramaSceneData(&user, 1001201)->CurStatus, Shared::DramaSceneData::Status::Read);
    EXPECT_EQ(user.WorldLayerBonds.size(), 1u);
    EXPECT_FALSE(GetKeywordData(&user, Ash));
    EXPECT_FALSE(IsAchievedDramaFlag(&user, HeardLambert));
    EXPECT_FALSE(GetStillData(&user, LampLeftOn));
}

TEST_F(StoryTest, AnyStoryCanBeOpenedBeforeItsTime)
{
    Begin();
    // Cloned before the command, because the hub's own data changes with it and ChangesBetween
    // needs the former state.
    const auto before = Clone(MakeRef<UserData>(_hub->User()));
    Finish(_hub->SendOpenDrama(1001201));
    EXPECT_EQ(ChangesBetween(*before, _hub->User(), false), "DramaScenes 1001201 CurStatus 0 > 1");
    // Throws away the requests of the first call, so that the empty text below speaks for the
    // second call alone.
    TakeRequests();
    Finish(_hub->SendOpenDrama(1001201));
    EXPECT_EQ(TakeRequests(), "") << "it is open";
}

TEST_F(StoryTest, WhoeverAnsweredForNettieCanStillTakeJossAlong)
{
    // The given state has 11014 away, and no command follows: Begin alone has to bring the status
    // back to Normal.
    Begin(R"({"Player": {"Charas": [{"CharaId": 11014, "Lv": 1, "CurCharaStatus": 1}],
        "PlayerStyles": [{"StyleId": 1101400, "CurJoinStatus": 2}],
        "Destinys": [{"DestinyId": 1000, "AchievedRouteType": 1, "SelectRouteType": 1}]}})");
    EXPECT_EQ(GetCharaData(&_hub->User(), 11014)->CurCharaStatus, CharaData::CharaStatus::Normal);
}

TEST_F(StoryTest, NobodyChoosesAgainBeforeBothAnswersAreKnown)
{
    // The table makes the same choice with AchievedRouteType 3. Here it is 1, so route B has not
    // been reached and the change is refused.
    Begin(R"({"Player": {"WorldLayers": [{"WorldLayerId": 1001}],
        "Maps": [{"MapId": 1001, "Difficulty": 1, "Clear": true}],
        "Destinys": [{"DestinyId": 1001, "AchievedRouteType": 1, "SelectRouteType": 1}]}})");
    Finish(_hub->SendChangeDestiny(1001, MstDestinyRouteTypeFlags::B));
    EXPECT_EQ(LastResCode(), Server::ResCodeRefused);
}

TEST_F(StoryTest, AGuestComesWhateverTheAnswer)
{
    // In the table's ChangeDestiny case 11016 is away as long as route 1 is chosen. This state has
    // the same choice but lists no world layer 1001, and 11016 stays Normal.
    Begin(R"({"Player": {"Charas": [{"CharaId": 11016, "Lv": 25}],
        "Destinys": [{"DestinyId": 1001, "AchievedRouteType": 1, "SelectRouteType": 1}]}})");
    EXPECT_EQ(GetCharaData(&_hub->User(), 11016)->CurCharaStatus, CharaData::CharaStatus::Normal);
}

TEST_F(StoryTest, NobodyPromisesATalkAndLeavesByTheOtherDoor)
{
    constexpr int64_t Lambert = 11016, WhoseUmbrella = 1001401;
    int promised = 0;
    // Stands in for the dialog and returns an empty Routine. Calls for anybody but 11016 add 0, so
    // they do not disturb the count.
    HubHooks::OpenUnlockDramaDialog = {this, [&promised](int64_t charaId, int64_t)
        {
            promised += charaId == Lambert;
            return Routine();
        }};
    // Both the route and the list that holds it vary: route 2 in TemporaryDestinys brings one
    // promise, route 1 brings none there or in Destinys.
    const struct
    {
        const char *Answers, *Name;
        int Promises;
    } cases[] = {
        {R"("TemporaryDestinys": [{"DestinyId": 1001, "SelectRouteType": 1}])", "he is about to leave", 0},
        {R"("TemporaryDestinys": [{"DestinyId": 1001, "SelectRouteType": 2}])", "his door", 1},
        {R"("Destinys": [{"DestinyId": 1001, "AchievedRouteType": 1, "SelectRouteType": 1}])",
            "he was only another town's guest", 0},
    };
    for (const auto& [answers, name, promises] : cases)
    {
        // The lambda keeps adding to the same variable, so without this the promise of the second
        // case would show up in the third.
        promised = 0;
        Begin(R"({"Player": {"Charas": [{"CharaId": 11016, "Lv": 8}], )" + std::string(answers) + "}}");
        const auto news = MakeRef<StoryProgress::UnlockDramaResult>();
        news->UnlockDramaSceneIds.push_back(WhoseUmbrella);
        Finish(_hub->NoticeDramaResultInfo(news));
        EXPECT_EQ(promised, promises) << name;
    }
    // The hook refers to the local variable promised and would outlive it, so it is cleared before
    // the test ends. The check in the loop is an EXPECT, which lets a failing case still get here.
    HubHooks::OpenUnlockDramaDialog = {};
}

TEST_F(StoryTest, WordsCountThatWereKnownBeforePeopleGrewWithThem)
{
    // Six words are known, more than the five that raise the level, and no story is read. Begin
    // itself has to make up for the raise from 10 to 11.
    Begin(R"({"Player": {"Keywords": [{"KeywordId": 100001, "Lv": 3}, {"KeywordId": 100002, "Lv": 1},
        {"KeywordId": 100101, "Lv": 1}, {"KeywordId": 100102, "Lv": 1}, {"KeywordId": 100103, "Lv": 1},
        {"KeywordId": 100104, "Lv": 1}]}})");
    EXPECT_EQ(GetCharaMaxLv(&_hub->User()), 11);
    // Loading the same words again must not add a second step and end at 12.
    ComeBack();
    EXPECT_EQ(GetCharaMaxLv(&_hub->User()), 11) << "once";
}
