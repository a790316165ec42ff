/*
 * Tests the requests that change a player's own record: prologue steps, the profile, bought
 * stamina and mission rewards. Most are rows of one table, which sets a starting state in JSON and
 * a call against the changes the user data must show. The tests after the table drive the
 * fixture's _hub themselves: Begin sets up a state, Finish takes the Routine of a request, and
 * then LastResCode or the user data is checked. Where a test needs master data of its own,
 * PutTables has to come before Begin, because missions are already counted when Begin is done.
 */
#include "data/rules/common/Find.hpp"
#include "data/user/Clone.hpp"
#include "data/user/OptionDataExtensions.hpp"
#include "records/master/mission.hpp"
#include "records/master/player.hpp"
#include "records/master/tutorial.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

// Both prologue cases send the same name, whatever the step. In the second one the player is
// already at step 2000, so only the two names may change, "Flo" > "Ebb".
Routine EnterStep(DataManager& hub, MstPrologueStepEnum step)
{
    ProtocolUpdatePrologueStepRequest request;
    request.Step = step;
    request.HeroName = "Ebb";
    return hub.SendPrologueStep(request);
}

// The request takes a whole profile, not single fields. The flag set beside the name accounts for
// two of the expected changes: OptionFlag 0 > 1 within OptionData, and TwitterIsPublic false >
// true.
Routine ChangeProfile(DataManager& hub, const char* heroName)
{
    // The new name goes into a clone, since the user data must keep the old one until the request
    // is answered; otherwise "Ebb" > "Wren" couldn't be seen as a change.
    const auto profile = Clone(hub.User().Profile);
    profile->HeroName = heroName;
    SetFlag(profile->OptionData.get(), MstOptionFlags::PublicTwitterAccount, true);
    return hub.SendSetProfileData(profile);
}

// Names the step whose reward is asked for, and leaves Count and State unset. The cases vary those
// in the player's own data, where the same mission is written as "MissionId": 4 with a Count of 2
// or 4.
Ref<MissionData> Chore()
{
    return MakeRef<MissionData>(MissionData{.EventTypeEnum = MstEventTypeEnum::Normal,
        .MissionId = int64_t(MstMissionActionTypeEnum::FirstAttack),
        .NowMissionSubId = 1});
}

// Looks a mission up by its id alone, so a test's missions need ids that differ. The result is a
// copy that doesn't follow later changes: call this again after each request. A mission the player
// doesn't hold comes back as a default MissionData, so a check fails on its value instead of on a
// null.
MissionData Held(const UserData& user, int64_t choreId)
{
    const auto held = FindFirst(user.Missions, [choreId](const auto& one) { return one.MissionId == choreId; });
    return held ? *held : MissionData();
}

// A row holds the route, a name, the starting state, the call, the expected changes as old > new
// and, in some rows, one more call. The third argument of SendStaminaRecover is the whole price,
// not the price of one refill: two refills for 20 take BasicItems 20 from 300 to 280. The refill
// count belongs to a day. With StaminaLastRecoverTime on the day of Today, 30 goes on to 31; with
// it on the day before, the same 30 counts as 0 and becomes 1.
const std::vector<CommandCase> Cases = {
    {"api/Tutorial/UpdatePrologueStep", "the hero gets a name", "{}",
        [](DataManager& hub) { return EnterStep(hub, MstPrologueStepEnum::Quest01); },
        "Profile HeroName \"\" > \"Ebb\", Profile PrologueStep 1000 > 2000, Profile UserName \"\" > \"Ebb\"",
        [](DataManager& hub) { return EnterStep(hub, MstPrologueStepEnum::Opening); }},
    {"api/Tutorial/UpdatePrologueStep", "a prologue that broke off asks again, and all hear of the last name",
        R"({"Player": {"Profile": {"UserLv": 1, "PrologueStep": 2000, "HeroName": "Flo", "UserName": "Flo"}}})",
        [](DataManager& hub) { return EnterStep(hub, MstPrologueStepEnum::Quest01); },
        R"(Profile HeroName "Flo" > "Ebb", Profile UserName "Flo" > "Ebb")"},
    {"Twitter/CancelCooperation", "the name there is forgotten",
        R"({"Player": {"Profile": {"UserLv": 1, "TwitterAccount": "tarry", "TwitterIsPublic": true}}})",
        [](DataManager& hub) { return hub.SendTwitterCancelCooperation(); },
        "Profile TwitterAccount \"tarry\" > \"\", Profile TwitterIsPublic true > false"},
    {"api/user/SetProfile", "another name in the book, and others may see the page",
        R"({"Player": {"Profile": {"UserLv": 1, "HeroName": "Ebb", "OptionData": {"OptionFlag": 0}}}})",
        [](DataManager& hub) { return ChangeProfile(hub, "Wren"); },
        R"(Profile OptionData {"GraphicSpec":0,"BgmVolume":0,"AmbVolume":0,"SeVolume":0,"VoiceVolume":0,"OptionFlag":0,"WDHomeBg":0} > )"
        R"({"GraphicSpec":0,"BgmVolume":0,"AmbVolume":0,"SeVolume":0,"VoiceVolume":0,"OptionFlag":1,"WDHomeBg":0}, )"
        R"(Profile HeroName "Ebb" > "Wren", Profile TwitterIsPublic false > true)",
        [](DataManager& hub) { return ChangeProfile(hub, "Wren of the Wall"); }},
    {"api/stamina/StaminaRecover", "Breath for Pearls", "{}",
        [](DataManager& hub) { return hub.SendStaminaRecover(MstStaminaTypeEnum::Main, 100, 20, 2, {}); },
        "Staminas 1 OverflowStamina 0 > 100, Staminas 1 StaminaRecoverCount 0 > 2, BasicItems 20 ItemCount 300 > 280",
        // the day's fourth is dearer
        [](DataManager& hub) { return hub.SendStaminaRecover(MstStaminaTypeEnum::Main, 100, 20, 2, {}); }},
    {"api/stamina/StaminaRecover", "Breath may be bought as often as the player likes",
        R"({"Today": "2026-12-21 12:00:00 +09:00", "Player": {"Staminas": [{"MstStaminaId": 1, "StaminaRecoverCount": 30,
            "StaminaRefillTime": "2026-12-21 11:00:00 +09:00", "StaminaLastRecoverTime": "2026-12-21 11:00:00 +09:00"}]}})",
        [](DataManager& hub) { return hub.SendStaminaRecover(MstStaminaTypeEnum::Main, 50, 20, 1, {}); },
        "Staminas 1 OverflowStamina 0 > 50, Staminas 1 StaminaRecoverCount 30 > 31, BasicItems 20 ItemCount 300 > 280"},
    {"api/stamina/StaminaRecover", "the last refill of a day may be a large one",
        R"({"Today": "2026-12-21 12:00:00 +09:00", "Player": {"Staminas": [{"MstStaminaId": 2, "StaminaRecoverCount": 9,
            "StaminaRefillTime": "2026-12-21 11:00:00 +09:00", "StaminaLastRecoverTime": "2026-12-21 11:00:00 +09:00"}]}})",
        [](DataManager& hub) { return hub.SendStaminaRecover(MstStaminaTypeEnum::Rescue, 5, 100, 5, {}); },
        "Staminas 2 OverflowStamina 0 > 5, Staminas 2 StaminaRecoverCount 9 > 14, BasicItems 20 ItemCount 300 > 200",
        [](DataManager& hub) { return hub.SendStaminaRecover(MstStaminaTypeEnum::Rescue, 1, 20, 1, {}); }},
    {"api/stamina/StaminaRecover", "a voice is bought back while one is missing",
        R"({"Today": "2026-12-21 12:00:00 +09:00", "Player": {"Staminas": [{"MstStaminaId": 30,
            "StaminaRefillTime": "2026-12-21 13:00:00 +09:00"}]}})",
        [](DataManager& hub) { return hub.SendStaminaRecover(MstStaminaTypeEnum::SeasonChallenge, 1, 10, 1, {}); },
        "Staminas 30 StaminaRecoverCount 0 > 1, BasicItems 20 ItemCount 300 > 290",
        [](DataManager& hub) { return hub.SendStaminaRecover(MstStaminaTypeEnum::SeasonChallenge, 1, 10, 1, {}); }},
    {"api/mission/GetRewardByList", "a chore is done, and there is the next step",
        R"({"Player": {"Missions": [{"EventTypeEnum": 1, "MissionId": 4, "NowMissionSubId": 1, "Count": 2, "State": 1}]}})",
        [](DataManager& hub) { return hub.SendGetMissionReward({Chore()}); },
        "BasicItems 40 ItemCount 500 > 600, Missions FirstAttack 2 State 1 > 0, Missions MissionCategoryClear 1 Count "
        "0 > 1",
        [](DataManager& hub) { return hub.SendGetMissionReward({Chore()}); }},
    {"api/mission/GetRewardByList", "the next step is done, too",
        R"({"Player": {"Missions": [{"EventTypeEnum": 1, "MissionId": 4, "NowMissionSubId": 1, "Count": 4, "State": 1}]}})",
        [](DataManager& hub) { return hub.SendGetMissionReward({Chore()}); },
        "BasicItems 40 ItemCount 500 > 600, Missions MissionCategoryClear 1 Count 0 > 1"},
    {"api/stamina/StaminaRecover", "the harbour's thanks are one Breath a day",
        R"({"Player": {"ContributionDatas": [{"ContributionEventId": 92000001, "Rank": 60}]}})",
        [](DataManager& hub) { return hub.SendStaminaRecover(MstStaminaTypeEnum::Main, 50, 0, 1, {}); },
        "Staminas 1 OverflowStamina 0 > 50, Staminas 1 FreeRecoverCount 0 > 1",
        [](DataManager& hub) { return hub.SendStaminaRecover(MstStaminaTypeEnum::Main, 50, 0, 1, {}); }},
    {"api/stamina/StaminaRecover", "each day begins with the lowest price",
        R"({"Today": "2026-12-21 12:00:00 +09:00", "Player": {"Staminas": [{"MstStaminaId": 1, "StaminaRecoverCount": 30,
            "StaminaRefillTime": "2026-12-20 11:00:00 +09:00", "StaminaLastRecoverTime": "2026-12-20 11:00:00 +09:00"}]}})",
        [](DataManager& hub) { return hub.SendStaminaRecover(MstStaminaTypeEnum::Main, 50, 10, 1, {}); },
        "Staminas 1 OverflowStamina 0 > 50, Staminas 1 StaminaRecoverCount 0 > 1, BasicItems 20 ItemCount 300 > 290"},
};

} // namespace

COMMAND_CASES(Player, Cases)

TEST_F(CommandTest, WhatPlayersWriteIsMadeOfLettersThatOthersCanWrite)
{
    using Server::ResCodeBadWord;
    // Letters of other scripts and ordinary punctuation pass with code 1, while a line break, a
    // tab, a tag's bracket and a picture sign are bad words. The rows spread over four fields, so
    // that the check can't be tied to one of them.
    const struct
    {
        // A pointer to member lets one loop write into whichever field the row names.
        Text ProfileData::* Field;
        const char* Written;
        int32_t ResCode;
    } cases[] = {
        {&ProfileData::Message, "Soup's on! 汁です。", 1},
        {&ProfileData::Message, "Soup\nis on", ResCodeBadWord},
        {&ProfileData::UserName, "<b>Ebb", ResCodeBadWord},
        {&ProfileData::HeroName, "Ebb\t", ResCodeBadWord},
        {&ProfileData::PrivateComment, "☂", ResCodeBadWord},
    };
    Begin();
    const auto send = [this](const Ref<ProfileData>& profile)
    {
        Finish(_hub->SendSetProfileData(profile));
        return LastResCode();
    };
    for (const auto& [field, written, resCode] : cases)
    {
        // Each row starts from a new clone. With one profile for all, the refused text of an
        // earlier row would still be in its field and could bring ResCodeBadWord on a later one.
        const auto profile = Clone(_hub->User().Profile);
        (*profile).*field = written;
        EXPECT_EQ(send(profile), resCode) << written;
    }
    // From here on a single profile goes through four requests, so each bad value has to be
    // replaced by a good one before the next check: "soup!" by "soup", then image 11010005 by
    // 11010003.
    const auto profile = Clone(_hub->User().Profile);
    profile->HashTags = {"soup!"};
    EXPECT_EQ(send(profile), ResCodeBadWord) << "a sign would end the tag";
    profile->HashTags = {"soup", "", ""};
    EXPECT_EQ(send(profile), 1);
    // The tags are good by now, so the refusal can only come from the image. It has a code of its
    // own, ResCodeRefused, as the text itself has nothing wrong.
    profile->PublicFavoriteStyleImage = 11010005;
    EXPECT_EQ(send(profile), Server::ResCodeRefused) << "a coat with more stars than there are";
    profile->PublicFavoriteStyleImage = 11010003;
    EXPECT_EQ(send(profile), 1);
}

TEST_F(CommandTest, TheHeroHasAShortNameInTheEnd)
{
    Begin();
    // Only the first row spells out std::tuple; the braced rows can't be deduced by themselves and
    // take their type from it. A name of seven letters is refused with another code than a name
    // with a sign in it.
    for (const auto& [step, name, resCode] :
        {std::tuple(MstPrologueStepEnum::Quest01, "Seventh", Server::ResCodeRefused),
            {MstPrologueStepEnum::Quest01, "☂", Server::ResCodeBadWord}, {MstPrologueStepEnum::Finish, "", 1}})
    {
        ProtocolUpdatePrologueStepRequest request;
        request.Step = step;
        request.HeroName = name;
        Finish(_hub->SendPrologueStep(request));
        EXPECT_EQ(LastResCode(), resCode) << name;
    }
    // None of the rows sends "Tarry". It takes the place of the empty name that came with Finish,
    // and neither of the two refused names has stuck.
    EXPECT_EQ(_hub->User().Profile->HeroName, "Tarry") << "whoever skips the prologue is never asked";
}

// It was seen to when chores asked for more, and before there was a list.
TEST_F(CommandTest, WhatWasDoneLongAgoCountsForTheChoresOfToday)
{
    // The chore belongs to the group pot, and the list has the same pot as its ActionTarget, which
    // is how clearing steps of the one counts for the other. pot is a group and not a mission, so
    // it has no row.
    constexpr int64_t chore = 1, list = 2, pot = 3, quests = 4, coppers = 92000101;
    PutTables(
        std::vector<MstMissionRecord>{
            {.Id = chore, .MissionGroup = pot, .ActionType = MstMissionActionTypeEnum::FirstAttack},
            {.Id = list, .ActionType = MstMissionActionTypeEnum::GroupedMissionClearCount, .ActionTarget = pot},
            {.Id = quests, .ActionType = MstMissionActionTypeEnum::ClearQuest}},
        std::vector<MstMissionSetRecord>{{.Id = chore, .SubId = 1, .ClearCount = 2, .RewardSet = coppers},
            {.Id = chore, .SubId = 2, .ClearCount = 4, .RewardSet = coppers},
            {.Id = list, .SubId = 1, .ClearCount = 2, .RewardSet = coppers},
            {.Id = quests, .SubId = 1, .ClearCount = 3, .RewardSet = coppers}});
    // The state lags behind the tables on purpose. Count 5 already reaches the 4 that step 2 asks
    // for, yet State is 0; the quests were cleared 1 + 2 = 3 times, but there is no mission for
    // them. The checks follow without a request in between, so Begin alone has to catch up.
    Begin(
        R"({"Player": {"Quests": [{"QuestId": 1000011, "ClearCnt": 1}, {"QuestId": 1000021, "ClearCnt": 2}], "Missions": [{"EventTypeEnum": 1, "MissionId": 1, "NowMissionSubId": 2, "Count": 5, "State": 0}]}})");
    const auto held = [this](int64_t id) { return Held(_hub->User(), id); };
    EXPECT_EQ(held(chore).State, MissionState::BEFORE_REWARD);
    // The player stands at step 2, so step 1 must have been cleared: that is the one.
    EXPECT_EQ(held(list).Count, 1);
    EXPECT_EQ(held(quests).State, MissionState::BEFORE_REWARD) << "nothing of what the player has is asked for again";
    Finish(_hub->SendGetMissionReward({MakeRef<MissionData>(held(chore))}));
    ComeBack();
    EXPECT_EQ(held(chore).State, MissionState::COMPLETE);
    // The reward for step 2 adds the second cleared step, 1 + 1 = 2. This is the list's
    // ClearCount, so the list now waits for its own reward.
    EXPECT_EQ(held(list).Count, 2);
    EXPECT_EQ(held(list).State, MissionState::BEFORE_REWARD);
}

TEST_F(CommandTest, ChoresSeeWhatThePlayerHas)
{
    using enum MstMissionActionTypeEnum;
    // Each row becomes a mission whose id is the number of its action, so an action may appear
    // only once. SumLevel shows how a Count comes about: 40 for one member and 1 each for the two
    // the state doesn't mention make 42, while the guest's 15 are left out.
    const struct
    {
        MstMissionActionTypeEnum Action;
        int64_t Target, Count;
        const char* Name;
    } cases[] = {
        {SumLevel, 0, 42, "a guest isn't of the crew"},
        {GetStyle, 0, 3, "who only lends a hand keeps their coat"},
        {GetFriend, 0, 1, ""},
        {RegisterHashTag, 0, 1, "two fields are empty"},
        {UseShiori, 0, 3, "of all towns"},
        {WeaponUpgradeLevelAchievedCount, 1000, 6, "another weapon is better"},
        {WeaponOverThreeStarsMaxLimitBreak, 0, 1, "one has too few stars, one could go further, one is gone"},
        {SpiritEvolutionForThreeStar, 0, 2, "one was born with as many"},
        {SpiritEvolutionForFiveStar, 40003, 1, "one is still growing"},
        {GetBondAbility, 0, 1, "one patch isn't sewn in, one is for a skill"},
        {GetWorldsDestinyWord, 1001, 2, "one word is of another town, one isn't of the Question"},
        {GetTargetKeyword, 97000009, 1, ""},
        {ClearQuest, 1000021, 2, "of that quest"},
        {StylesWorldQuestClearCount, 0, 1, "each coat once"},
    };
    std::vector<MstMissionRecord> chores;
    std::vector<MstMissionSetRecord> steps;
    for (const auto& [action, target, count, name] : cases)
    {
        chores.push_back({.Id = int64_t(action), .ActionType = action, .ActionTarget = target});
        // 99 is more than any Count in the table, the highest being 42, so no mission is completed
        // while it is being counted.
        steps.push_back({.Id = int64_t(action), .SubId = 1, .ClearCount = 99});
    }
    PutTables(std::move(chores), std::move(steps));
    // Nearly every list holds entries that must not count beside those that must. Weapon 1001 has
    // the higher UpgradeCnt of 9, but the target is 1000 with 6. Of the three weapons 2001, one
    // has LimitBreakCnt 4 and one is marked Delete, which leaves 1. Two Spirits began with 3 stars
    // and have evolved; only the one with 3 + 2 = 5 counts for five stars, as 3 + 1 is 4.
    // ClearQuest takes the 2 of its own quest, not the sum over all quests.
    Begin(
        R"({"Player": {"Charas": [{"CharaId": 11010, "Lv": 40}, {"CharaId": 11017, "Lv": 15}], "PlayerStyles": [{"StyleId": 1101700, "CurJoinStatus": 1}],
        "Friends": [{"FriendId": 10001}], "Profile": {"UserLv": 1, "HashTags": ["soup", "", ""]},
        "WorldLayers": [{"WorldLayerId": 1000, "UseBookmarkCnt": 2}, {"WorldLayerId": 1001, "UseBookmarkCnt": 1}],
        "Weapons": [{"StockIdx": 11, "UniqueIdx": 11, "WeaponId": 1000, "UpgradeCnt": 6},
            {"StockIdx": 12, "UniqueIdx": 12, "WeaponId": 1001, "UpgradeCnt": 9, "LimitBreakCnt": 5},
            {"StockIdx": 13, "UniqueIdx": 13, "WeaponId": 2001, "LimitBreakCnt": 5},
            {"StockIdx": 14, "UniqueIdx": 14, "WeaponId": 2001, "LimitBreakCnt": 4},
            {"StockIdx": 15, "UniqueIdx": 15, "WeaponId": 2001, "LimitBreakCnt": 5, "Delete": 1}],
        "Spirits": [{"StockIdx": 11, "UniqueIdx": 11, "SpiritId": 40003, "Lv": 1, "InitRarityWhenAcquisition": 3, "EvolutionCnt": 2},
            {"StockIdx": 12, "UniqueIdx": 12, "SpiritId": 40003, "Lv": 1, "InitRarityWhenAcquisition": 3, "EvolutionCnt": 1},
            {"StockIdx": 13, "UniqueIdx": 13, "SpiritId": 40004, "Lv": 1, "InitRarityWhenAcquisition": 3}],
        "AbilityPanels": [{"StyleId": 1101000, "RarityId": 3, "PanelId": 11010009, "UsedPoint": 5},
            {"StyleId": 1101000, "RarityId": 1, "PanelId": 11010001, "UsedPoint": 4}, {"StyleId": 1101100, "RarityId": 3, "PanelId": 11011009}],
        "Keywords": [{"KeywordId": 100101, "Lv": 1}, {"KeywordId": 100104, "Lv": 1}, {"KeywordId": 100201, "Lv": 1}, {"KeywordId": 97000009, "Lv": 1}],
        "Quests": [{"QuestId": 1000011, "ClearCnt": 1}, {"QuestId": 1000021, "ClearCnt": 2}, {"QuestId": 94000011, "ClearCnt": 3}]}})");
    for (const auto& [action, target, count, name] : cases)
        EXPECT_EQ(Held(_hub->User(), int64_t(action)).Count, count) << NameOf(action) << ": " << name;
}

TEST_F(CommandTest, AChainCountsForEachChoreThatAsksForNoMore)
{
    constexpr auto chains = MstMissionActionTypeEnum::NChainCount;
    // Each number serves as the mission's id, as its ActionTarget, as the id of the chain setting
    // and as the ChainCount in it.
    constexpr int64_t few = 5, many = 15;
    PutTables(
        std::vector<MstMissionChainSettingRecord>{{.Id = few, .ChainCount = few}, {.Id = many, .ChainCount = many}},
        std::vector<MstMissionRecord>{{.Id = few, .ActionType = chains, .ActionTarget = few},
            {.Id = many, .ActionType = chains, .ActionTarget = many}},
        std::vector<MstMissionSetRecord>{
            {.Id = few, .SubId = 1, .ClearCount = 99}, {.Id = many, .SubId = 1, .ClearCount = 99}});
    Begin(R"({"Player": {"PlayingQuestData": {"QuestId": 1000041, "ElementSubId": 1, "Enable": true, "PartyNo": 1}}})");
    BattleTotalizingData fight;
    // Pairs of a chain's length and how often it happened. Length 4 reaches neither chore, so its
    // 9 must not turn up. Length 5 counts for few only, and 16 for both: few gets 3 + 2 = 5, many
    // gets 2.
    fight.ChainCount = {{4, 9}, {5, 3}, {16, 2}};
    // The totals have to be in the hub before the result is sent, as the call below doesn't pass
    // them.
    _hub->AddBattleTotalizingData(fight);
    Finish(_hub->SendQuestBattleResult(1000041, 2, {}, BattleConstants::BattleResultEnum::Win));
    EXPECT_EQ(Held(_hub->User(), few).Count, 5);
    EXPECT_EQ(Held(_hub->User(), many).Count, 2);
}

TEST_F(CommandTest, TheFirstOfTwoFightsCountsOnce)
{
    constexpr int64_t chore = 1, twoFights = 1002042;
    PutTables(std::vector<MstMissionRecord>{{.Id = chore, .ActionType = MstMissionActionTypeEnum::OverDriveCount}},
        std::vector<MstMissionSetRecord>{{.Id = chore, .SubId = 1, .ClearCount = 99}});
    // Runs the quest once in one go and once with a break after each fight and its story. Begin
    // stands inside the loop, so that the second run counts from nothing again.
    for (const bool isClosedBetween : {false, true})
    {
        Begin(
            R"({"Player": {"Maps": [{"MapId": 1000, "Difficulty": 1, "Clear": true}, {"MapId": 1001, "Difficulty": 1, "Clear": true},
                {"MapId": 1002, "Difficulty": 1, "Clear": true}, {"MapId": 1002, "Difficulty": 2}],
            "MapPlaces": [{"MapId": 1002, "Difficulty": 2, "PlaceId": 100204}], "Quests": [{"QuestId": 1002032, "ClearCnt": 1}]}})");
        Finish(_hub->SendQuestEntry(twoFights, {}));
        // Called once for the whole quest and not between the fights. If the second result brought
        // the first fight along again, the mission would stand at 1 + 2 = 3 instead of 2.
        _hub->InitQuestMissionCounter();
        // Parts 1 and 3 are the fights; part + 1 gives the stories that follow them, 2 and 4.
        for (const int64_t part : {1, 3})
        {
            BattleTotalizingData fight;
            fight.AddOverDriveCount({1101000, 1});
            _hub->AddBattleTotalizingData(fight);
            Finish(_hub->SendQuestBattleResult(twoFights, part, {}, BattleConstants::BattleResultEnum::Win));
            EXPECT_EQ(Held(_hub->User(), chore).Count, part == 1 ? 1 : 2) << isClosedBetween;
            Finish(_hub->SendQuestDramaResult(MakeRef<DramaResult>(), twoFights, part + 1));
            if (!isClosedBetween)
                continue;
            // The break: the work data is dropped and the player comes back, so the second fight
            // is counted without the hub's memory of the first. The Count must still be 2.
            _hub->ClearWorkData();
            ComeBack();
        }
    }
}
