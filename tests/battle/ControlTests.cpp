/*
 * Plays fights through their controls and checks what the player sees against what the rules hold.
 * A test usually waits for a turn, taps or clicks by name, runs frames, and compares texts, cards
 * or buttons with the status of the figures. Some send BattleNews by hand instead, which drives
 * the display without waiting for the fight to cause it. Preferences and the clock's scale are
 * shared between fight and controls, so several tests read them back after the scene is cleared or
 * the menu is closed.
 */
#include "battle/hud/controls/BpFlyText.hpp"
#include "battle/hud/controls/SkillListItem.hpp"
#include "battle/hud/info/BattleInfoNewRecord.hpp"
#include "battle/hud/info/BattleInfoWindow.hpp"
#include "battle/hud/info/EnemyNameList.hpp"
#include "battle/hud/order/ActiveOrderList.hpp"
#include "battle/productions/HitStopManager.hpp"
#include "records/user/party.hpp"
#include "tests/battle/ControlTest.hpp"
#include "tests/Texts.hpp"

using namespace App;

TEST_F(ControlTest, TheFirstTapAimsAndTheSecondOneUsesIt)
{
    auto* system = WaitForTurn();
    const Handle<CharacterActor> active = system->ActiveCharacter();
    const auto skills = active->Status->GetSkillRecords();
    const int32_t beats = active->Status->CurrentBp();
    EXPECT_EQ(active->CurrentSkillRecord()->Id, skills[0]->Id);
    // The sign is whichever object comes first under "Skill", so this depends on the order of
    // children in the template.
    const auto hasSign = [this](const char* button)
    { return FindObjectInChildren(Find(button), "Skill")->Children().front()->IsActive(); };
    EXPECT_TRUE(hasSign("Skill2"));
    EXPECT_FALSE(hasSign("Skill4")) << "it can't be used yet";

    // One tap only moves the aim from the first skill to the second: nothing is reserved and
    // nothing is paid.
    Tap("Skill2");
    EXPECT_EQ(active->CurrentSkillRecord()->Id, skills[1]->Id);
    EXPECT_FALSE(active->GetReservedSkill());
    // The aim is already on this skill, so only the 15 frames of holding keep this tap from using
    // it. The 30 frames after it would be enough for a cost to show.
    Tap("Skill2", 15); // reads
    RunFrames(30);
    EXPECT_EQ(active->Status->CurrentBp(), beats);
    Tap("Skill4"); // has no wind yet
    Tap("Skill4");
    RunFrames(30);
    EXPECT_EQ(active->Status->CurrentBp(), beats);

    Tap("Skill2");
    Tap("Skill2");
    // The cost must be gone exactly once. Waiting for the character to be ready again comes before
    // the click, because the turn goes on after the skill.
    EXPECT_TRUE(RunUntil([&] { return active->Status->CurrentBp() == beats - skills[1]->Cost; }));
    EXPECT_TRUE(RunUntil([&] { return system->IsCharacterTurnWait(); }));
    Click("TurnEndButton");
    EXPECT_TRUE(RunUntil([&] { return system->ActiveCharacter() != active; }));
}

TEST_F(ControlTest, AFlaskHealsWhoeverActsAndIsHurt)
{
    const auto setting = Setting(5, TicketHall, 3);
    // The flask has 2 of 3 uses left, so one click must leave "×1" on the button.
    setting->PartyData->SupportItem.Items.push_back(
        MakeRef<PartySupportItemData>(PartySupportItemData{.Id = 1, .Current = 2, .Max = 3}));
    auto* system = WaitForTurn(setting);
    EntityStatus& active = *system->ActiveCharacter()->Status;
    active.ResetCurrentHp();
    RunFrames(1);
    EXPECT_FALSE(Find("HealButton")->GetInChildren<AppButton>()->Interactable);
    const int64_t most = active.Hp();
    // Leaves one point. The flask gives back half of the most, cut to a whole number: with 1,001
    // at most that is 1 + 500 = 501.
    active.AddDamage(most - 1);
    RunFrames(1);
    EXPECT_TRUE(Find("HealButton")->GetInChildren<AppButton>()->Interactable);
    Click("HealButton");
    RunFrames(1);
    EXPECT_EQ(active.Hp(), 1 + most / 2);
    EXPECT_EQ(TextOf(Find("HealButton"), "Text"), "×1");
}

TEST_F(ControlTest, EveryTurnBringsAllButtonsBack)
{
    WaitForTurn();
    // The news is sent by hand, so the fight's own state stays where it is and only the widgets
    // react. The 30 frames leave time for fading, and an opacity of exactly 1 shows that it ran to
    // its end.
    BattleNews::OnTurn(false);
    RunFrames(30);
    EXPECT_FALSE(Find("Widgets")->IsActive());
    BattleNews::OnTurn(true);
    RunFrames(30);
    EXPECT_TRUE(Find("Widgets")->IsActive());
    for (const char* button : {"TurnEndButton", "HealButton"})
        EXPECT_EQ(Find(button)->GetInChildren<CanvasGroup>()->Opacity, 1) << button;
}

TEST_F(ControlTest, CardsStandInTheOrderOfTurns)
{
    auto* system = WaitForTurn();
    const auto list = Find("ActiveOrderList")->Get<ActiveOrderList>();
    const auto check = [&](size_t count)
    {
        std::vector<CharacterActor*> order = system->ActiveOrder();
        // The fight's list may still hold figures that are gone or dead, while the cards must show
        // only the living.
        std::erase_if(order, [](const CharacterActor* figure) { return IsNullOrDead(figure); });
        ASSERT_EQ(order.size(), count);
        RunFrames(30); // until they have slid to their places
        // The map sorts cards by their place from left to right. Two cards at the same place would
        // fall together into one entry, which the count below would notice.
        std::map<float, CharacterActor*> cards;
        for (const auto& card : list->GetSceneObject()->GetAllInChildren<ActiveOrderListItem>())
            cards[card->GetSceneObject()->GetRect()->AnchoredPosition.X] = card->GetCharacterActor();
        ASSERT_EQ(cards.size(), count);
        size_t place = 0;
        for (const auto& [x, figure] : cards)
            EXPECT_EQ(figure, order[place++]);
        EXPECT_FALSE(BattleNews::IsHeld(BattleNews::Show::Order));
    };
    check(6);
    const auto fallen = BattleCore::Instance()->GetAllEntityByGroup(ActorGroup::Enemy).front();
    fallen->AddDamage(fallen->Hp());
    // Damage alone isn't relied on to renew the order, so it is asked for before five cards are
    // expected.
    system->UpdateActiveOrder();
    check(5);
}

TEST_F(ControlTest, WhomASkillReachesIsMarkedOnTheirCard)
{
    constexpr int64_t Nettie = 1101300;
    const auto setting = Setting(5, TicketHall, 3);
    setting->PartyData->Units[MstPartyUnitPositionEnum::Main1] = Member(Nettie, 5);
    auto* system = WaitForTurn(setting);
    const auto isNettie = [&] { return system->ActiveCharacter()->Status->GetId() == Nettie; };
    // Nettie's turn may not be the first, so everybody else's turn is finished until she is the
    // one who waits.
    ASSERT_TRUE(Play(
        system,
        [&](CharacterActor*)
        {
            if (!isNettie())
                system->FinishTurn();
        },
        [&] { return system->IsUserInput() && system->IsCharacterTurnWait() && isNettie(); }));
    const auto expect = [&](const char* skill, ActorGroup reached, ActorGroup others)
    {
        Tap(skill);
        const auto isMarked = [&](ActorGroup group)
        {
            return std::ranges::any_of(Find("ActiveOrderList")->GetAllInChildren<ActiveOrderListItem>(),
                [&](const auto& card)
                {
                    return card->GetCharacterActor()->Group == group
                        && FindObjectInChildren(card->GetSceneObject(), "Cross")->IsActiveInTree();
                });
        };
        // Marks may take some frames to come and go, so both sides are waited for: first the
        // reached group has at least one mark, then the other has none.
        EXPECT_TRUE(RunUntil([&] { return isMarked(reached); })) << skill;
        EXPECT_TRUE(RunUntil([&] { return !isMarked(others); })) << skill;
    };
    // A turn begins with the first skill aimed at, as the first test checks. Skill2 has to come
    // first so that both taps change the aim.
    expect("Skill2", ActorGroup::Player, ActorGroup::Enemy); // Warm Hands
    expect("Skill1", ActorGroup::Enemy, ActorGroup::Player);
}

TEST_F(ControlTest, GainedBeatsAreToldOneAfterTheOther)
{
    const auto told = [&] { return Find("BpFlyTexts")->GetAllInChildren<BpFlyText>().size(); };
    // All three gains arrive before a frame has run. None is shown at first, one after 17 frames
    // and two after 34, so the first is still there when the second comes. After 51 + 90 = 141
    // frames all have left.
    for (const int32_t gain : {1, 2, 3})
        BattleNews::OnBattlePoints(nullptr, gain, EntityStatus::BpState::Normal);
    for (const size_t count : {0, 1, 2})
    {
        EXPECT_EQ(told(), count);
        RunFrames(17);
    }
    RunFrames(90);
    EXPECT_EQ(told(), 0u);
}

TEST_F(ControlTest, EnemiesOfOneKindShareALine)
{
    Begin(Setting(5, TicketHall, 3), false);
    std::multiset<std::string> counts;
    EXPECT_TRUE(RunUntil(
        [&]
        {
            // Names appear over several frames, so each look starts counting afresh. A multiset
            // leaves the order of lines open: one foe of one kind and two of another make "×1" and
            // "×2".
            counts.clear();
            for (const auto& line : _canvas->GetAllInChildren<EnemyNameListItem>())
                counts.insert(TextOf(line, "TextNum"));
            return counts == std::multiset<std::string>{"×1", "×2"};
        }));
    EXPECT_TRUE(BattleNews::IsHeld(BattleNews::Show::EnemyNames));
    // After these 100 frames the lines are gone, and so is the hold that kept other news waiting.
    RunFrames(30 * 3 + 10);
    EXPECT_FALSE(BattleNews::IsHeld(BattleNews::Show::EnemyNames));
    EXPECT_TRUE(_canvas->GetAllInChildren<EnemyNameListItem>().empty());
}

TEST_F(ControlTest, AWordAcrossTheScreenGoesByItself)
{
    const struct
    {
        const char *Small, *Large;
        bool HasLine;
    } cases[] = {{"", "It stirs", false}, {"Overdue", "", false}, {"Overdue", "Departure Whistle", true}};
    for (const auto& [small, large, hasLine] : cases)
    {
        BattleNews::OnInfo(small, large, BattleNews::InfoColor::Danger);
        // An empty text begins with its closing 0, so the first character tells whether there is
        // anything to show. The line needs both texts, as it stands between them only in the last
        // case.
        EXPECT_EQ(Find("TextSmall")->IsActiveInTree(), *small != 0);
        EXPECT_EQ(Find("TextLarge")->IsActiveInTree(), *large != 0);
        EXPECT_EQ(Find("InfoWindow")->GetInChildren<BattleInfoWindow>()->IsActiveAndEnabled(), true);
        EXPECT_EQ(FindObjectInChildren(Find("InfoWindow"), "Line")->Get<Image>()->IsEnabled(), hasLine);
    }
    Clock::SetTimeScale(0); // whatever the fight does
    // No frame ran during the cases, so the last word's time starts here: it is still there after
    // 59 frames and gone after 62. With a scale of 0 this also shows that the word doesn't live on
    // the fight's time.
    RunFrames(59);
    EXPECT_TRUE(Find("TextLarge")->IsActiveInTree());
    RunFrames(3);
    EXPECT_FALSE(Find("TextLarge")->IsActiveInTree());
    Clock::SetTimeScale(1);
}

TEST_F(ControlTest, TheNameOfASkillStaysUntilTheNextOneTakesItsPlace)
{
    auto* system = WaitForTurn();
    const Handle<CharacterActor> active = system->ActiveCharacter();
    const auto skill = active->Status->GetSkillRecords().front();
    int named = 0;
    BattleNews::OnInfo.Add(
        {Always, [&named](const std::string&, const std::string&, BattleNews::InfoColor) { ++named; }});
    const auto use = [&](int times)
    {
        // Called once per look of RunUntil. A new use is reserved as soon as the last reservation
        // is taken, so the uses follow each other closely. From the first naming on, a single look
        // without the name fails the test.
        if (!active->GetReservedSkill())
            system->ReserveSkill(skill, active); // also while the last one goes on
        EXPECT_TRUE(named == 0 || Find("TextLarge")->IsActiveInTree());
        return named == times;
    };
    EXPECT_TRUE(RunUntil([&] { return use(3); }));
}

TEST_F(ControlTest, ARecordTellsWhatItIsWorth)
{
    const auto record = Instantiate<BattleInfoNewRecord>(Template::Find("battle/InfoNewRecord"), _canvas);
    // Nothing gained hides the text altogether, while 12,345 is written with a sign, brackets and
    // a comma.
    record->SetAddPoint(0);
    EXPECT_FALSE(Find("TextAddPoint")->IsActive());
    record->SetAddPoint(12'345);
    EXPECT_TRUE(Find("TextAddPoint")->IsActive());
    EXPECT_EQ(TextOf(_canvas, "TextAddPoint"), "(+12,345)");
}

TEST_F(ControlTest, TheDeviceKeepsHowSomebodyFights)
{
    // 77 is no valid place in the list of speeds, and the fight must still start.
    AppPrefs::SetBattleSpeedAuto(77); // of a version with more speeds
    AppPrefs::SetBattleSpeedManual(1);
    AppPrefs::SetSkipOverDrive("Normal", int32_t(BattleSettings::SkipOverDriveEnum::SkipAlways));
    auto* system = WaitForTurn();
    EXPECT_EQ(system->Settings.SkipOverDrive, BattleSettings::SkipOverDriveEnum::Invalid);
    std::string speeds;
    const auto tap = [&](const char* button)
    {
        Click(button);
        RunFrames(1);
        speeds += TextOf(_canvas, "TextSpeed") + " ";
        EXPECT_EQ(Clock::TimeScale(), system->Settings.TimeScale());
    };
    for (const char* button : {"ButtonSpeed", "ButtonSpeed", "ButtonAuto", "ButtonSpeed", "ButtonSpeed", "ButtonAuto"})
        tap(button);
    // Manual begins at place 1, which is 1.5, and the taps go round to 1 and back to 1.5. Auto
    // begins at 1 in spite of the 77 and goes on to 2 and 3. Back in manual the speed is 1.5
    // again, so both modes remember their own.
    EXPECT_EQ(speeds, "1 1.5 1 2 3 1.5 ");

    system->Settings.IsUseCorrectedMove = true;
    RunFrames(1);
    // The preferences are read after the fight is gone. Auto ended at 3, which is place 2, and
    // manual at 1.5, which is place 1. Corrected movement is kept by the name of the fight's kind,
    // so "Escape" is untouched.
    Scene::Clear();
    EXPECT_EQ(AppPrefs::GetBattleSpeedAuto(), 2);
    EXPECT_EQ(AppPrefs::GetBattleSpeedManual(), 1);
    EXPECT_FALSE(AppPrefs::GetBattleAuto());
    EXPECT_TRUE(AppPrefs::GetUseCorrectedMove("Normal", false));
    EXPECT_FALSE(AppPrefs::GetUseCorrectedMove("Escape", false));
}

TEST_F(ControlTest, AutoThatRestsForABossIsOnAgainAfterAnAppThatEnds)
{
    AppPrefs::SetBattleAuto(true);
    // Against this foe the fight itself starts without auto. That must not be written over the
    // player's wish, which is still true once the scene is cleared.
    EXPECT_FALSE(WaitForTurn(Setting(5, FerryThatLeftAnyway, 3))->IsAutoBattle());
    Scene::Clear();
    EXPECT_TRUE(AppPrefs::GetBattleAuto());
}

TEST_F(ControlTest, TheMenuHoldsTheFightWhateverElseWantsTime)
{
    auto* system = WaitForTurn();
    // Raises the speed to 1.5. The slow motion below multiplies it by 0.1, which gives the 0.15
    // expected after the menu has closed.
    Click("ButtonSpeed");
    Make<HitStopManager>()->Slow(1, 0.1f, 0);
    RunFrames(1);
    Click("ButtonConfig"); // a blow with weight swallows it
    EXPECT_FALSE(system->IsBattlePause());
    system->CreateBattlePause();
    // Asking twice must open one pause only, which the single entry in the log confirms at the
    // end.
    system->CreateBattlePause();
    RunFrames(2);
    EXPECT_TRUE(system->IsBattlePause());
    EXPECT_EQ(Clock::TimeScale(), 0);
    Click("ButtonClose");
    RunFrames(1);
    EXPECT_FALSE(system->IsBattlePause());
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.15f); // as before
    EXPECT_TRUE(RunUntil([] { return Clock::TimeScale() == 1.5f; }));
    EXPECT_EQ(BattleManager::Instance()->Result()->BattleCheckLog->PauseLogs.size(), 1u);
}

TEST_F(ControlTest, AFightThatIsWonUnderItsMenuEndsOnceThatIsClosed)
{
    auto* system = WaitForTurn();
    for (const auto& foe : BattleCore::Instance()->Enemys())
        foe->AddDamage(foe->Hp());
    Click("TurnEndButton");
    // Leaves the fight in the state where it would find that no foe is left. The pause has to hold
    // it right there for 90 frames, and the win may come only after the click on "ButtonClose".
    ASSERT_TRUE(RunUntil([system] { return system->GetState() == NormalBattleSystem::State::InitEnemy; }));
    system->CreateBattlePause();
    RunFrames(90);
    EXPECT_FALSE(system->IsBattleFinished()) << "that takes the menu away, and time with it";
    Click("ButtonClose");
    EXPECT_TRUE(RunUntil([]
        { return BattleManager::Instance()->GetResult().BattleResultEnum == BattleConstants::BattleResultEnum::Win; }));
}
