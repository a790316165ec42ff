/*
 * Checks how events of a fight are told on the screen: abilities, time, turns left, losses, voices
 * and rescues. A test sends news or changes the rules, runs a counted number of frames and reads
 * the widgets back. Several kinds of news hold their place while they are shown, so the tests wait
 * for that hold to end before they go on. Frame counts are exact where the order of appearance
 * matters.
 */
#include "battle/hud/BattleAttributionInfo.hpp"
#include "battle/hud/event/BattleTimeInfo.hpp"
#include "battle/hud/info/AbilityTrigger.hpp"
#include "battle/hud/info/BattleInfoNewRecord.hpp"
#include "battle/productions/cutins/BattleInfoRescueAbility.hpp"
#include "battle/productions/cutins/NextTurnCutIn.hpp"
#include "tests/battle/ControlTest.hpp"
#include "tests/Texts.hpp"

using namespace App;
using BattleNews::Show::NextTurn;

namespace
{

class EventTest : public ControlTest
{
protected:
    template <class T>
    size_t Count() const
    {
        return _canvas->GetAllInChildren<T>().size();
    }
    static AbilityTriggerInfoData Ability(const char* text, bool isCutIn = false, bool isFirstAttack = false)
    {
        return {.Text = text, .CutIn = isCutIn, .IsFirstAttack = isFirstAttack};
    }
};

} // namespace

TEST_F(EventTest, AbilitiesAreToldInTheOrderInWhichTheyWorked)
{
    for (const auto& ability :
        {Ability("1"), Ability("2"), Ability("In front", true), Ability("First", true, true), Ability("3")})
        BattleNews::OnAbility(ability);
    std::string told;
    for (int frame = 0; frame < 5; ++frame)
    {
        RunFrames(1);
        told += std::to_string(Count<BattleInfoAbilityItem>()) + std::to_string(Count<AbilityTriggerInfoItem>()) + " ";
    }
    // The first digit counts small lines and the second large ones. "1" and "2" take a frame each,
    // "In front" comes in the third, and then "First" and "3" have to wait for it.
    EXPECT_EQ(told, "10 20 21 21 21 ") << "one a frame, and the large ones alone";
    EXPECT_TRUE(Find("Abilities")->GetInChildren<AbilityTriggerInfoItem>());
    const auto isTold = [&](const char* text)
    {
        return std::ranges::any_of(_canvas->GetAllInChildren<BattleInfoAbilityItem>(),
            [text](const auto& item)
            {
                return FindObjectInChildren(item->GetSceneObject(), "TextMessage")->template Get<Label>()->Text == text;
            });
    };
    // "First" goes to a place of its own. While it has only just appeared "3" is still missing,
    // and one frame later it is there.
    EXPECT_TRUE(RunUntil([&] { return bool(Find("FirstAttack")->GetInChildren<AbilityTriggerInfoItem>()); }));
    EXPECT_FALSE(isTold("3"));
    RunFrames(1);
    EXPECT_TRUE(isTold("3"));
    EXPECT_TRUE(Find("Told")->IsActive());
    EXPECT_TRUE(RunUntil([&] { return !Find("Told")->IsActive(); })) << "the names of foes have their place again";
}

TEST_F(EventTest, TimeIsShownInMinutes)
{
    const struct
    {
        float Seconds;
        const char* Text;
    } cases[] = {
        {0, "0'00\"000"}, {90, "1'30\"000"}, {65.4321f, "1'05\"432"}, {59.9996f, "1'00\"000"}, {4500, "75'00\"000"}};
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(BattleTimeInfo::GetText(seconds), text);
}

TEST_F(EventTest, TurnsCountDownWhileTheNextOneWaits)
{
    Clock::SetTimeScale(0); // whatever the fight does
    // The strip may light up only with the last turn. It is still dark when the loop comes round
    // after "2".
    const auto alert = [&] { return FindObjectInChildren(Find("InfoAlert"), "Strip")->IsActive(); };
    BattleNews::OnTurnsLeft(3);
    RunFrames(2);
    EXPECT_EQ(TextOf(_canvas, "TextTurn"), "3");
    EXPECT_FALSE(BattleNews::IsHeld(BattleNews::Show::Turns));
    for (const char* turn : {"2", "1"})
    {
        EXPECT_FALSE(alert());
        BattleNews::OnTurnsLeft(std::stoi(turn));
        RunFrames(1);
        EXPECT_TRUE(BattleNews::IsHeld(BattleNews::Show::Turns));
        // A change is held first and written later: one frame after the news the old number still
        // stands, and within 30 frames the new one has replaced it and the hold is over.
        EXPECT_NE(TextOf(_canvas, "TextTurn"), turn);
        RunFrames(30);
        EXPECT_FALSE(BattleNews::IsHeld(BattleNews::Show::Turns));
        EXPECT_EQ(TextOf(_canvas, "TextTurn"), turn);
    }
    EXPECT_TRUE(alert());
    Clock::SetTimeScale(1);
}

TEST_F(EventTest, TheLeadersLossesAreCounted)
{
    const auto setting = Setting(5, TicketHall, 3);
    setting->BossHpInfo = BattleBasicData::BossHpInfoType::DiffHpValue;
    WaitForTurn(setting);
    EntityStatus* const leader = BattleWorld::Current()->LeaderEnemy();
    const auto expect = [&](const char* total)
    {
        RunFrames(1);
        EXPECT_EQ(TextOf(_canvas, "TextTotalDamage"), total);
    };
    expect("0");
    leader->AddDamage(7);
    expect("7");
    leader->AddDamage(-3);
    expect("4");
    // The fight reads the same setting object, so the kind of display can change while it runs.
    // The new total starts at 0, without the 7 - 3 = 4 from before, and 5 points from each of the
    // three foes make 15.
    setting->BossHpInfo = BattleBasicData::BossHpInfoType::TotalDamage;
    expect("0");
    BattleWorld::Current()->AddDamageAll(5, 0, ActorGroup::Enemy);
    expect("15");
    BattleNews::OnNewRecord();
    // A second record must not put another sign beside the first.
    BattleNews::OnNewRecord();
    EXPECT_EQ(Count<BattleInfoNewRecord>(), 1u);
}

TEST_F(EventTest, WhoeverActsSpeaksAsTheyFeel)
{
    using enum VoiceMap::BundleStyleCue;
    // The cases go from the strongest reason to the weakest: the first flag wins over all else,
    // the second over the plain start, and only then does a rarity of 5 choose its own line.
    EXPECT_EQ(NextTurnCutIn::GetVoice(true, true, 5), TurnStart_Dying);
    EXPECT_EQ(NextTurnCutIn::GetVoice(false, true, 4), TurnStart_Chain);
    EXPECT_EQ(NextTurnCutIn::GetVoice(false, true, 5), TurnStart_Chain_Rarity5);
    EXPECT_EQ(NextTurnCutIn::GetVoice(false, false, 4), TurnStart);
    EXPECT_EQ(NextTurnCutIn::GetVoice(false, false, 5), TurnStart_Rarity5);
}

TEST_F(EventTest, OnlyTheCrewsTurnsAreAnnounced)
{
    auto* system = WaitForTurn();
    // The turn that WaitForTurn reached has an announcement too, which has to be over before the
    // first figure is set. The wait inside the loop does the same between figures.
    EXPECT_TRUE(RunUntil([] { return !BattleNews::IsHeld(NextTurn); }));
    for (CharacterActor* figure : BattleCore::Instance()->Characters())
    {
        system->SetActiveCharacter(figure);
        EXPECT_EQ(BattleNews::IsHeld(NextTurn), figure->Group == ActorGroup::Player);
        EXPECT_TRUE(RunUntil([] { return !BattleNews::IsHeld(NextTurn); }));
    }
}

TEST_F(EventTest, WhatARescueBringsMakesRoomForMore)
{
    const auto list =
        Instantiate(Template::Find("battle/cutins/Rescue"), _canvas)->GetInChildren<BattleInfoRescueAbility>();
    for (const int64_t count : {1, 2, 3})
    {
        list->CreateItem({BattleRescueData::RescueEffectType::Treasure, "Dry Towel", count});
        RunFrames(3);
    }
    // Ten frames have passed since the last item, enough for the lines to reach their places. A
    // line still on its way would give another number below.
    RunFrames(7);
    std::string places;
    for (const auto& item : _canvas->GetAllInChildren<BattleInfoRescueAbilityItem>())
        places += TextOf(item, "Count") + " "
            + std::to_string(int(FindObjectInChildren(item->GetSceneObject(), "Strip")->GetRect()->AnchoredPosition.Y))
            + ", ";
    // The newest stands at 0 and each one before it has moved on by 28, so the oldest of three is
    // at -56.
    EXPECT_EQ(places, "×1 -56, ×2 -28, ×3 0, ");
}
