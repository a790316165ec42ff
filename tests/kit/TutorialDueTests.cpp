/*
 * Checks which tutorial is due on a screen, given the quests cleared, the player's belongings and
 * what was already seen. Most tests write their own tutorial rows into the master data, hand the
 * hub a full set of user data and then ask TutorialConditions. FindNeeded picks the one that is
 * due on a screen, or Invalid, while IsEnable judges a single type. Neither marks anything as
 * seen: that is done by SetPlayedTutorial, whose record is kept in the preferences and would carry
 * over if SetUp didn't delete it.
 */
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "kit/tutorial/TutorialConditions.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/gear.hpp"
#include "records/user/progress.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/DesignData.hpp"
#include "tests/hub/HubTest.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using Type = MstTutorialTypeEnum;
using Screen = MstTutorialSceneTypeEnum;

namespace
{

constexpr int64_t WetFeet = 1000011, WhoRang = 1000021, LeftLuggage = 1000031; // each is opened by the one before

// The game's own quests, and tutorials of the test's own.
class TutorialDueTest : public HubTest
{
protected:
    void SetUp() override
    {
        HubTest::SetUp();
        LoadDesignData(MasterdataAccessor::Instance());
        // Tutorials marked as seen by an earlier test would otherwise never be due here.
        AppPrefs::AppLog().DeleteAll();
    }
    // Makes the whole of the user data anew, so nothing from an earlier call remains. The map goes
    // from a quest to how often it was cleared, and a quest that isn't in it has no record at all.
    void Play(std::map<int64_t, int64_t> clearCounts, MstPrologueStepEnum step = MstPrologueStepEnum::Finish)
    {
        UserData user;
        user.Profile = MakeRef<ProfileData>();
        user.Profile->PrologueStep = step;
        for (const auto& [quest, count] : clearCounts)
            user.Quests.push_back(Records<QuestData>({{.QuestId = quest, .ClearCnt = count}}).front());
        const auto origin = MstQuestDifficultyEnum::Origin;
        user.Maps = Records<MapData>({{.MapId = 1000, .Difficulty = origin}});
        user.MapPlaces = Records<MapPlaceData>({{.MapId = 1000, .Difficulty = origin, .PlaceId = 100001},
            {.MapId = 1000, .Difficulty = origin, .PlaceId = 100002},
            {.MapId = 1000, .Difficulty = origin, .PlaceId = 100003}});
        // Two weapons of one kind, which is one short of what the lesson on breaking several
        // limits needs further down.
        user.Weapons = Records<WeaponData>(
            {{.StockIdx = 1, .UniqueIdx = 1, .WeaponId = 3001}, {.StockIdx = 2, .UniqueIdx = 2, .WeaponId = 3001}});
        _hub->SetDirectUserData(MakeRef<UserData>(user), {});
    }
};

} // namespace

TEST_F(TutorialDueTest, WhatIsDueGoesByQuests)
{
    auto& master = MasterdataAccessor::Instance();
    // The condition and the tutorial are tied together by the number 1, as Id and CondSetId. The
    // type is the same throughout, so only the screen and the condition decide.
    const auto put = [&master](Screen screen, MstTutorialConditionRecord condition)
    {
        condition.Id = condition.SubId = 1;
        Put<MstTutorialConditionRecord>(master, {condition});
        Put<MstTutorialParamRecord>(
            master, {{.Id = 1, .TutorialType = Type::HomeGoStory, .SceneType = screen, .Priority = 1, .CondSetId = 1}});
    };
    const struct
    {
        Screen On;
        // PlayingQuestId depends on the screen. On QuestClear that quest must be the one played
        // and its count exactly 1, so a count of 2 is too late. In Dungeon it must have no clear
        // yet. PlayableQuestId asks that the quest before is cleared and the quest itself isn't:
        // WhoRang is due after WetFeet, until WhoRang is cleared too.
        MstTutorialConditionRecord Condition;
        int64_t Played;
        // In the Dungeon case that names two quests nothing is cleared, so LeftLuggage can't be
        // played yet. It is due all the same, as the quest being played decides there.
        std::map<int64_t, int64_t> Cleared;
        // A condition left empty is met on Home, but on Code and InfoDisplay nothing is found even
        // then.
        bool IsDue;
    } cases[] = {
        {Screen::Home, {}, 0, {}, true},
        {Screen::Code, {}, 0, {}, false},
        {Screen::InfoDisplay, {}, 0, {}, false},
        // what has just been cleared for the first time
        {Screen::QuestClear, {.PlayingQuestId = WetFeet}, WetFeet, {}, false},
        {Screen::QuestClear, {.PlayingQuestId = WetFeet}, WetFeet, {{WetFeet, 1}}, true},
        {Screen::QuestClear, {.PlayingQuestId = WetFeet}, WetFeet, {{WetFeet, 2}}, false},
        {Screen::QuestClear, {.PlayingQuestId = WetFeet}, WhoRang, {{WetFeet, 1}, {WhoRang, 1}}, false},
        // what is played for the first time
        {Screen::Dungeon, {.PlayingQuestId = WhoRang}, WhoRang, {}, true},
        {Screen::Dungeon, {.PlayingQuestId = WhoRang}, WhoRang, {{WhoRang, 1}}, false},
        // what can be played and never was
        {Screen::Home, {.PlayableQuestId = WhoRang}, 0, {}, false},
        {Screen::Home, {.PlayableQuestId = WhoRang}, 0, {{WetFeet, 1}}, true},
        {Screen::Home, {.PlayableQuestId = WhoRang}, 0, {{WetFeet, 1}, {WhoRang, 1}}, false},
        {Screen::Dungeon, {.PlayableQuestId = LeftLuggage, .PlayingQuestId = WhoRang}, WhoRang, {}, true},
        // one is over with its quest, though nobody has seen it
        {Screen::Home, {.EndQuestId = WetFeet}, 0, {}, true},
        {Screen::Home, {.EndQuestId = WetFeet}, 0, {{WetFeet, 1}}, false},
    };
    for (const auto& [screen, condition, played, cleared, isDue] : cases)
    {
        // The tutorial is never marked as seen, so each case can expect it anew.
        put(screen, condition);
        Play(cleared);
        EXPECT_EQ(TutorialConditions::FindNeeded(screen, played), isDue ? Type::HomeGoStory : Type::Invalid) << NameOf(
            screen) << " " << condition.PlayableQuestId << " " << condition.PlayingQuestId << " " << cleared.size();
    }
}

TEST_F(TutorialDueTest, TheFirstOneIsShownAndOnlyOnce)
{
    // The lower Priority goes first, and neither the order of the rows nor the Id stands in for
    // it: 10 is due before 20. The row for InfoDisplay has the lowest number of all, but belongs
    // to another screen and doesn't get in the way on Home.
    Put<MstTutorialParamRecord>(MasterdataAccessor::Instance(),
        {{.Id = 3, .TutorialType = Type::WorldQuestIntroduction, .SceneType = Screen::Home, .Priority = 20},
            {.Id = 2, .TutorialType = Type::HomeGoStory, .SceneType = Screen::Home, .Priority = 10},
            {.Id = 1,
                .PrologueFlag = 1,
                .TutorialType = Type::PrologueBattle01,
                .SceneType = Screen::Home,
                .Priority = 10},
            {.Id = 4, .TutorialType = Type::InfoDisplayFriendList, .SceneType = Screen::InfoDisplay, .Priority = 1}});
    // During the prologue the row with PrologueFlag is due. Once the prologue is finished it is
    // passed over, though nobody has marked it as seen, and the other row with Priority 10 takes
    // its place.
    Play({}, MstPrologueStepEnum::Quest01);
    EXPECT_EQ(TutorialConditions::FindNeeded(Screen::Home, 0), Type::PrologueBattle01);
    Play({});
    // Marking one as seen brings up the next, so the order of this list is what is tested. Invalid
    // at the end means that nothing is left.
    for (const Type due : {Type::HomeGoStory, Type::WorldQuestIntroduction, Type::Invalid})
    {
        EXPECT_EQ(TutorialConditions::FindNeeded(Screen::Home, 0), due);
        AppPrefs::SetPlayedTutorial(due);
    }
    AppPrefs::SetPlayedTutorial(Type::InfoDisplayFriendList);
    EXPECT_TRUE(TutorialConditions::IsEnable(Type::InfoDisplayFriendList)); // as often as it is asked for
    EXPECT_FALSE(TutorialConditions::IsEnable(Type::BattleBreakIntroduction)); // the design data don't have it
    EXPECT_FALSE(TutorialConditions::IsEnable(Type(1)));
}

// The second town was called back by night before anybody has looked at the third.
TEST_F(TutorialDueTest, TheNightIsExplainedBeforeATownThatNobodyHasSeen)
{
    using enum MstQuestDifficultyEnum;
    // Play knows only one map in one difficulty, so this player is built by hand. No tutorial rows
    // are written either: the ones expected here come from the design data.
    UserData user;
    user.Profile = MakeRef<ProfileData>(ProfileData{.PrologueStep = MstPrologueStepEnum::Finish});
    user.Quests = Records<QuestData>({{.QuestId = 1001011, .ClearCnt = 1}, {.QuestId = 1001031, .ClearCnt = 1}});
    // Map 1001 is cleared in Origin and open in Another, and map 1002 is open and not cleared.
    // Both have something to explain on the same screen.
    user.Maps = Records<MapData>({{.MapId = 1001, .Difficulty = Origin, .Clear = true},
        {.MapId = 1001, .Difficulty = Another}, {.MapId = 1002, .Difficulty = Origin}});
    user.MapPlaces = Records<MapPlaceData>({{.MapId = 1001, .Difficulty = Another, .PlaceId = 100101},
        {.MapId = 1002, .Difficulty = Origin, .PlaceId = 100201}});
    _hub->SetDirectUserData(MakeRef<UserData>(user), {});
    // The lesson about Another has to come first. Each one is marked as seen to let the next
    // through.
    for (const Type due : {Type::DungeonSelectMapAnotherIntroduction, Type::DungeonClearGetBeginnerGachaTicket,
             Type::DungeonSelectMapHardcorePlace})
    {
        EXPECT_EQ(TutorialConditions::FindNeeded(Screen::DungeonSelectMap, 0), due);
        AppPrefs::SetPlayedTutorial(due);
    }
}

TEST_F(TutorialDueTest, SomeNeedWhatTheySpeakOf)
{
    // Writes a single tutorial and asks about its type alone. The screen and the numbers are
    // filled in here, so that a case names only what it is about.
    const auto set = [](MstTutorialParamRecord tutorial)
    {
        tutorial.Id = tutorial.Priority = 1;
        tutorial.SceneType = Screen::WeaponLimitBreak;
        Put<MstTutorialParamRecord>(MasterdataAccessor::Instance(), {tutorial});
        return TutorialConditions::IsEnable(tutorial.TutorialType);
    };
    Play({});
    // The player owns two weapons with the id 3001 and none with 3000, so only the first of these
    // is enabled.
    EXPECT_TRUE(set({.TutorialType = Type::QuestClearUpgradeWeapon, .WeaponId = 3001}));
    EXPECT_FALSE(set({.TutorialType = Type::QuestClearUpgradeWeapon, .WeaponId = 3000}));
    EXPECT_FALSE(set({.TutorialType = Type::BookmarkDestinyChange}));
    EXPECT_FALSE(set({.TutorialType = Type::PartyEditSpiritProtection})); // nobody has seen how to equip

    // Three of a kind, and the first lesson of that screen was seen.
    AppPrefs::SetPlayedTutorial(Type::WeaponLimitBreakIntroduction);
    EXPECT_FALSE(set({.TutorialType = Type::WeaponLimitBreakSelectMulti}));
    // An update carries only what is new and is added to the rest, which makes three weapons. Had
    // the user data been set directly, the first two would be gone.
    const auto update = MakeRef<UserData>();
    update->Weapons = Records<WeaponData>({{.StockIdx = 3, .UniqueIdx = 3, .WeaponId = 3001}});
    _hub->CheckUpdateUserData(update);
    EXPECT_TRUE(set({.TutorialType = Type::WeaponLimitBreakSelectMulti}));
}

TEST_F(TutorialDueTest, TheLiningIsTaughtToWhoeverHasNeverSewn)
{
    // The lesson is about the patch Taught. Other lies on the same coat, and points used there
    // count as having sewn too.
    constexpr int64_t Pilot = 11010, PilotsCoat = 1101000, Taught = 11010005, Other = 11010001; // patches
    const struct
    {
        const char* Name;
        // Four is just enough and three is one too few. The last two cases have 40, so that a lack
        // of Thread can't be the reason for their result.
        int64_t Thread;
        // The values are style, rarity, panel and points used. An entry with 0 points still tells
        // that the player has sewn before, which is why the last case isn't due although nothing
        // is left in the patch.
        List<Ref<AbilityPanelData>> Panels;
        bool IsDue;
    } cases[] = {
        {"has never sewn", 4, {}, true},
        {"lacks the Thread for it", 3, {}, false},
        {"has sewn in another patch", 40, Records<AbilityPanelData>({{PilotsCoat, 1, Other, 2}}), false},
        {"has taken all of it out again", 40, Records<AbilityPanelData>({{PilotsCoat, 1, Taught, 0}}), false},
    };
    for (const auto& [name, thread, panels, isDue] : cases)
    {
        // The Thread a player starts with is a parameter of the master data, so it is written
        // before the user data are set and the panels are worked out.
        Put<MstPlayerSystemTypeParamRecord>(MasterdataAccessor::Instance(),
            {{.Id = 1, .SystemType = MstPlayerSystemTypeEnum::InitPanelPoint, .ParamValue = thread}});
        UserData user;
        user.Profile = MakeRef<ProfileData>(ProfileData{.PrologueStep = MstPrologueStepEnum::Finish});
        user.Charas = Records<CharaData>({{.CharaId = Pilot, .Lv = 1}});
        // The coat has to be the player's own, with a Permanent status, and its wearer is added
        // beside it.
        user.PlayerStyles = Records<PlayerStyleData>({{.StyleId = PilotsCoat,
            .CurJoinStatus = PlayerStyleData::JoinStatus::Permanent,
            .InitRarityWhenAcquisition = 1}});
        user.AbilityPanels = panels;
        _hub->SetDirectUserData(MakeRef<UserData>(user), {});
        // The hub works out its own view of the panels from the user data, so this comes after
        // they are set and before the question is asked.
        _hub->UpdateClientAbilityPanelAll(false);
        EXPECT_EQ(TutorialConditions::FindNeeded(Screen::AabilityPanelEdit, 0),
            isDue ? Type::AbilityPanelEdit : Type::Invalid)
            << name;
    }
}
