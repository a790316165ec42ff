/*
 * Plays whole fights, or single blows within one, to check rules that show only when the parts
 * work together: turns, walking and reach, answers to a blow, a foe's balance, the time scale, and
 * the habits of special foes. A test played by hand starts with Begin and false, often catches the
 * first waiting crew member with Play, and then gives it orders through the system. What a widget
 * would show is caught by listeners on BattleNews. Blows struck with Land need neither a turn nor
 * a frame.
 */
#include "battle/productions/HitStopManager.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/attack/InvokeAbility.hpp"
#include "battle/world/BattleField.hpp"
#include "core/Message.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/camera/Camera.hpp"
#include "records/master/enemy.hpp"
#include "records/master/message_ids.hpp"
#include "tests/battle/FightTest.hpp"
#include "tests/Frames.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Widgets.hpp"

using namespace App;

TEST_F(FightTest, TheSameSeedGivesTheSameFight)
{
    const std::string first = Fight(7);
    // Two nearly empty texts would be equal for any seed, so there must be something to compare
    // before the next two checks mean anything.
    EXPECT_GT(first.size(), 20u) << first;
    EXPECT_EQ(Fight(7), first);
    EXPECT_NE(Fight(8), first);
}

TEST_F(FightTest, ATapBecomesANumber)
{
    RandUtil rand(3);
    LotteryUtil::SetRand(rand);
    int64_t number = 0;
    bool isInput = false;
    // The listener takes the place of a widget: it keeps the greatest number and calls finish at
    // once, since nothing else in this test would.
    BattleNews::OnFlyText.Add({Always, [&](EntityActor*, const FlyTextData& text, Callback<void()> finish)
        {
            number = std::max(number, text.Value);
            finish();
        }});
    BattleNews::OnUserInput.Add({Always, [&](bool isEnabled) { isInput = isEnabled; }});
    auto* system = Begin(Setting(5, TicketHall, 3), false);
    ASSERT_TRUE(RunUntil([&] { return isInput && system->IsCharacterTurnWait(); }));

    CharacterActor* active = system->ActiveCharacter();
    const int32_t beats = active->Status->CurrentBp();
    // Numbers may have been shown before this turn came. Without the reset, tap could report
    // success before a blow was struck.
    number = 0;
    const auto tap = [&] // the first one may only lead into reach
    {
        // This runs in each frame, so the skill is ordered anew only while the member waits and
        // has none reserved. That covers both the tap that walks and the one that strikes.
        if (system->IsCharacterTurnWait() && !active->GetReservedSkill())
            system->ReserveSkill(active->Status->GetSkillRecords().front(), active);
        return number > 0;
    };
    ASSERT_TRUE(RunUntil(tap));
    EXPECT_LT(active->Status->CurrentBp(), beats);
    EXPECT_EQ(BattleCore::Instance()->ChainCounter(), 1);
}

TEST_F(FightTest, WhoeverFightsHasMarks)
{
    StartWidgets();
    RandUtil rand(7);
    LotteryUtil::SetRand(rand);
    auto* canvas = MakeCanvas();
    Instantiate(Template::Find("battle/Marks"), canvas);
    Make<Camera>()->GetTransform()->SetLocalPosition({0, 2, -20});
    const auto* system = Begin(Setting(5, TicketHall, 3), true);

    std::set<std::string> seen;
    const auto look = [&](SceneObject* root, const char* name)
    {
        for (const SceneObject* found : FindTransUtil::FindAllByName(root, name))
            if (found->IsActiveInTree())
                seen.insert(name);
    };
    EXPECT_TRUE(RunUntil(
        [&]
        {
            for (const char* name : {"Switch", "Weak", "FlyText", "BreakGauge"})
                look(canvas, name);
            for (const auto& figure : BattleCore::Instance()->Entities())
                if (figure)
                {
                    // Both signs are switched on by hand, so that the marks on the figures can be
                    // found without a player who aims.
                    figure->SetTargetActive(true);
                    figure->SetHitSignActive(true);
                    for (const char* name : {"Line", "Rings", "Ring"})
                        look(figure->GetSceneObject(), name);
                }
            return system->IsFinish();
        }));
    // BreakGauge is looked for like the others but isn't expected, so the test also fails if one
    // ever shows in this fight.
    EXPECT_EQ(seen, (std::set<std::string>{"FlyText", "Line", "Ring", "Rings", "Switch", "Weak"}));
    EXPECT_FALSE(BattleNews::IsHeld(BattleNews::Show::FlyText));
}

TEST_F(FightTest, AFightWithoutAnybodyIsOverAtOnce)
{
    const auto setting = Setting(5, TicketHall, 3);
    // Begin still returns, because it accepts a fight that is finished instead of ready. An empty
    // crew counts as beaten.
    setting->PartyData->Units.clear();
    const auto* system = Begin(setting, true);
    EXPECT_TRUE(system->IsFinish());
    EXPECT_EQ(BattleManager::Instance()->GetResult().BattleResultEnum, BattleConstants::BattleResultEnum::Lose);
}

namespace
{

// Puts the figure 6 units from its target, against Forward, and makes that the start of its walk,
// so that the distance is counted from here and not from its old place. The figure must have a
// target by then.
void PutFarFromItsTarget(CharacterActor* figure)
{
    figure->GetTransform()->SetPosition(figure->LockOnTarget()->GetPosition() - Forward * 6);
    figure->SetInitialPosition();
}

} // namespace

TEST_F(FightTest, TheFirstTapWalksTheSecondOneStrikes)
{
    auto* system = Begin(Setting(5, TicketHall, 3), false);
    CharacterActor* active = nullptr;
    ASSERT_TRUE(Play(system, [&](CharacterActor* figure) { active = figure; }, [&] { return active != nullptr; }));
    PutFarFromItsTarget(active);
    const int32_t beats = active->Status->CurrentBp();
    const auto skill = active->Status->GetSkillRecords().front();
    // It isn't enough that the skill is gone: a figure on its way has none reserved either, so it
    // must also be back in the state that waits for orders.
    const auto tap = [&]
    {
        system->ReserveSkill(skill, active);
        return RunUntil([&] { return !active->GetReservedSkill() && active->IsTurnWaitState(); });
    };

    ASSERT_TRUE(tap());
    // From 6 units away more than 3 have to be walked. The skill itself isn't used yet, so the
    // Beats stay as they were and the turn goes on.
    EXPECT_GT(active->GetMoveDistance(), 3);
    EXPECT_TRUE(active->IsTargetInArea(skill));
    EXPECT_EQ(active->Status->CurrentBp(), beats);
    ASSERT_TRUE(tap());
    EXPECT_LT(active->Status->CurrentBp(), beats);
    EXPECT_TRUE(active->CanInvoke(skill, 1)) << "at once again it has another motion";

    // On the way none is heard.
    PutFarFromItsTarget(active);
    // With Beats in hand again, the refusal below can only be due to the walk and not to the cost.
    active->Status->AddBp(beats, EntityStatus::BpState::Ability);
    ASSERT_TRUE(active->AutoMove());
    ASSERT_TRUE(RunUntil([&] { return active->IsAutoMoveState(); }));
    system->ReserveSkill(skill, active);
    EXPECT_FALSE(active->GetReservedSkill());
}

TEST_F(FightTest, WhoTriangulatesFindsTheGapInTheGuard)
{
    auto* system = Begin(Setting(5, TicketHall, 3), false);
    // Called in each frame while somebody of the crew waits. The others pass at once; Isaura is
    // given Beats before she uses her third skill, so that its cost can't hold her back.
    const auto act = [&](CharacterActor* active)
    {
        if (active->Status->GetId() != Isaura)
            return system->FinishTurn();
        active->Status->AddBp(3, EntityStatus::BpState::Ability);
        system->ReserveSkill(active->Status->GetSkillRecords()[2], active);
    };
    const auto hasFoundIt = [](EntityStatus* fighter)
    {
        // There may be no data for the ailment, and its mere presence isn't enough: it has to add
        // something.
        const auto* keen = fighter->GetStatusAilmentData(MstStatusAilmentEnum::IgnoreDef);
        return keen && keen->AddValue > 0;
    };
    EXPECT_TRUE(Play(
        system, act, [&] { return std::ranges::any_of(BattleCore::Instance()->GetCharacterActors(), hasFoundIt); }));
}

TEST_F(FightTest, WhoeverDrivesAFoeBackReachesItAgain)
{
    auto* system = Begin(Setting(5, LampThatBurnedAlone, 5), false);
    CharacterActor* active = nullptr;
    ASSERT_TRUE(Play(system, [&](CharacterActor* figure) { active = figure; }, [&] { return active != nullptr; }));
    const auto skill = active->Status->GetSkillRecords().front();
    const EntityActor* foe = active->LockOnTarget();
    // The skill is set before the walk, because the walk has to end where this very skill reaches
    // its target.
    active->SetCurrentSkillRecord(skill);
    system->AutoMove();
    ASSERT_TRUE(RunUntil([&] { return active->IsTurnWaitState() && active->IsTargetInArea(skill); }));
    for (int blow = 1; blow <= 2; ++blow)
    {
        const Vector3 before = foe->GetPosition();
        const int32_t beats = active->Status->CurrentBp();
        system->ReserveSkill(skill, active);
        // Fewer Beats show that the skill was used, and the waiting state that the blow is over.
        // The state alone would already be true before the blow.
        ASSERT_TRUE(RunUntil([&] { return active->Status->CurrentBp() < beats && active->IsTurnWaitState(); }));
        RunFrames(1);
        // Each blow drives the foe back by 1 unit, and the striker must have it in reach again
        // afterwards, ready for the next round of the loop.
        EXPECT_NEAR((foe->GetPosition() - before).Length(), 1, 0.01);
        EXPECT_TRUE(active->IsTargetInArea(skill));
    }
}

TEST_F(FightTest, NobodyIsDrivenOffTheField)
{
    auto* system = Begin(Setting(5, LampThatBurnedAlone, 5), false);
    Make<BattleField>();
    CharacterActor* active = nullptr;
    ASSERT_TRUE(Play(system, [&](CharacterActor* figure) { active = figure; }, [&] { return active != nullptr; }));
    const EntityActor* foe = active->LockOnTarget();
    const float radius = foe->ColliderRadius(), driven = HitReaction::RadiiFromRim * radius;
    struct Blow
    {
        float Before, After; // from the rim
        Vector3 Way;
    };
    // The first foe has only 0.5 left before the limit, so it moves by half of the usual 1 unit
    // and stops there. The other two begin one radius from the rim and must keep that distance,
    // whether they are struck outwards or sideways.
    for (const Blow& blow : {Blow{driven + 0.5f, driven, Forward}, {radius, radius, Forward}, {radius, radius, Right}})
    {
        foe->GetTransform()->SetPosition(Forward * (BattleField::Radius - blow.Before));
        active->GetTransform()->SetPosition(foe->GetPosition() - blow.Way * 2);
        active->SetInitialPosition();
        // One more Beat for each round, so that the three blows don't run the member out of them.
        active->Status->AddBp(1, EntityStatus::BpState::Ability);
        const int32_t beats = active->Status->CurrentBp();
        system->ReserveSkill(active->Status->GetSkillRecords().front(), active);
        ASSERT_TRUE(RunUntil([&] { return active->Status->CurrentBp() < beats && active->IsTurnWaitState(); }));
        RunFrames(1);
        EXPECT_NEAR(BattleField::Radius - foe->GetPosition().Length(), blow.After, 0.01);
    }
}

TEST_F(FightTest, WhoeverStrikesGormGetsSomethingBack)
{
    constexpr int64_t LoadTest = 11011012, KilnMitten = 700102;
    Begin(Setting(10, TicketHall, 3), false);
    const auto world = BattleCore::Instance();
    EntityStatus *gorm = world->GetPlayerActor(Gorm), *foe = world->Enemys().front().get();
    const int64_t skill = foe->GetSkillRecords().front()->Id, before = foe->Hp();
    for (const int64_t id : {LoadTest, KilnMitten})
        gorm->AddAbilityElementData(MakeRef<AbilityElementData>(AbilityElementData{.AbilityElementId = id}));
    _dice.Share = 0.1;
    const int64_t damage = Land(*foe, *gorm, skill);
    // The division rounds down: 57 damage gives back 228 / 10 = 22. Both values are read with no
    // frame after Land, so the answer has to come within the blow itself.
    EXPECT_EQ(before - foe->Hp(), damage * 4 / 10);
    EXPECT_TRUE(foe->IsStatusAilment(MstStatusAilmentEnum::Burning));
}

TEST_F(FightTest, ATapThatCanDoNothingSaysWhy)
{
    std::string told = "nothing";
    BattleNews::OnFlyText.Add({Always, [&](EntityActor*, const FlyTextData& text, Callback<void()> finish)
        {
            told = text.Text;
            finish();
        }});
    auto* system = Begin(Setting(5, TicketHall, 3), false);
    CharacterActor* active = nullptr;
    ASSERT_TRUE(Play(system, [&](CharacterActor* figure) { active = figure; }, [&] { return active != nullptr; }));
    PutFarFromItsTarget(active);
    const auto skill = active->Status->GetSkillRecords().front();
    // Restricted and 6 units away, the member can neither walk to its target nor strike from where
    // it stands, so the tap has to be answered with words.
    active->Status->AddStatusAilmentData({.StatusAilment = MstStatusAilmentEnum::Restriction, .Turn = 2});
    system->ReserveSkill(skill, active);
    EXPECT_TRUE(RunUntil([&] { return told == Message::Get(MstMessageTypeEnum::BattleOutOfReach); }));
    EXPECT_FALSE(active->GetReservedSkill());
    EXPECT_EQ(system->ActiveCharacter(), active);

    // Without a Beat left nothing can follow it.
    active->Status->ClearBp();
    // A full OverDrive lets the last skill be reserved without any Beats. Nothing can be paid for
    // after it, so the turn must pass by itself, without a FinishTurn from the test.
    active->Status->SetOverDrivePoint(active->Status->GetOverDriveMax());
    system->ReserveSkill(active->Status->GetSkillRecords().back(), active);
    ASSERT_TRUE(active->GetReservedSkill());
    EXPECT_TRUE(RunUntil([&] { return system->ActiveCharacter() != active; }));
}

// Her element is the one that the lamp can't bear.
TEST_F(FightTest, OverdueCapsizesUnderIsaurasEighthHit)
{
    auto* system = Begin(Setting(20, LampThatBurnedAlone, 5), false);
    const auto world = BattleCore::Instance();
    EntityStatus* overdue = world->Enemys().front().get();
    // The whole test counts on 8 points. With any other number the eight hits below would prove
    // nothing, so it stops here.
    ASSERT_EQ(overdue->CurrentBreakPoint(), 8);
    int hits = 0;
    BattleNews::OnFlyText.Add({Always, [&](EntityActor* figure, const FlyTextData& text, Callback<void()> finish)
        {
            hits += figure->Status == overdue && text.Value > 0;
            finish();
        }});
    const auto act = [&](CharacterActor* active)
    {
        for (EntityStatus* fighter : world->GetCharacterActors())
            fighter->ResetCurrentHp(); // it is not about who falls first
        if (active->Status->GetId() == Isaura)
            system->ReserveSkill(active->Status->GetSkillRecords().front(), active);
        else
            system->FinishTurn();
    };
    EXPECT_TRUE(Play(system, act, [&] { return overdue->IsBreak(); }));
    // The break may be known before the last number is shown, so frames go on until the eighth.
    // The check after it fails if there were more.
    EXPECT_TRUE(RunUntil([&] { return hits >= 8; }));
    EXPECT_EQ(hits, 8);
    for (const auto& member : world->Players())
        EXPECT_TRUE(member->IsMaxTurnPoint()) << member->GetName();
}

TEST_F(FightTest, ABlowStopsTheTimeButNotInsideTheMenu)
{
    auto* system = Begin(Setting(5, TicketHall, 3), false);
    auto* hitStop = Make<HitStopManager>();
    system->TimeScale.SetSpeed(1.5f);

    hitStop->Stop(0.3f);
    RunFrames(2);
    EXPECT_EQ(Clock::TimeScale(), 0);
    // The 30 frames inside the menu are far more than the 8 that end the stop afterwards, so it
    // would have run out had it counted them.
    system->TimeScale.SetPaused(true);
    RunFrames(30);
    system->TimeScale.SetPaused(false);
    EXPECT_EQ(Clock::TimeScale(), 0) << "it waits as long as the menu is open";
    // The speed of the fight shortens a stop: 0.3 / 1.5 = 0.2 s. The scale then goes back to the
    // 1.5 that was set, not to 1.
    RunFrames(8); // 0.2 s at this speed
    EXPECT_EQ(Clock::TimeScale(), 1.5f);

    hitStop->Stop(1);
    RunFrames(2);
    // Slowing multiplies the speed of the fight: 1.5 * 0.1 = 0.15. Had it waited for the stop
    // before it to end, the scale would still be 0.
    hitStop->Slow(1, 0.1f, 0);
    RunFrames(2);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.15f) << "the next blow takes the place of the last one";
    hitStop->SetPause(true);
    hitStop->Stop(1);
    RunFrames(2);
    EXPECT_EQ(Clock::TimeScale(), 1.5f) << "a game of skill has the time to itself";
    // At speed 0 there is no time left to stop, so a stop asked for now must leave the manager
    // idle.
    system->TimeScale.SetSpeed(0);
    hitStop->SetPause(false);
    hitStop->Stop(1);
    RunFrames(2);
    EXPECT_TRUE(hitStop->IsIdle());
}

TEST_F(FightTest, NobodyStepsInAsleep)
{
    constexpr int64_t BroadBack = 11011002;
    _dice.Share = 0.1;
    Begin(Setting(10, TicketHall, 3), false);
    const auto world = BattleCore::Instance();
    EntityStatus *hurt = world->GetPlayerActor(Tarry), *gorm = world->GetPlayerActor(Gorm);
    const EntityStatus* foe = world->Enemys().front().get();
    hurt->SetCurrentHp(1);
    gorm->AddAbilityElementData(MakeRef<AbilityElementData>(AbilityElementData{.AbilityElementId = BroadBack}));
    // Checked while Gorm is still awake; otherwise the nullptr below might only mean that the
    // ability never worked.
    EXPECT_EQ(world->IsCover(foe, hurt), gorm);
    gorm->AddStatusAilmentData({.StatusAilment = MstStatusAilmentEnum::Sleep, .Turn = 2});
    EXPECT_EQ(world->IsCover(foe, hurt), nullptr);
}

TEST_F(FightTest, AFriendCloseByWakesWhoeverSleeps)
{
    auto* system = Begin(Setting(10, TicketHall, 3), false);
    CharacterActor* active = nullptr;
    ASSERT_TRUE(Play(system, [&](CharacterActor* figure) { active = figure; }, [&] { return active != nullptr; }));
    std::vector<CharacterActor*> friends;
    for (CharacterActor* figure : BattleCore::Instance()->Characters())
        if (figure->Group == active->Group && figure != active)
            friends.push_back(figure);
    // The places below go by index, the first friend at 1 unit and the second at 10, so there must
    // be exactly two.
    ASSERT_EQ(friends.size(), 2u);
    for (size_t i = 0; i < friends.size(); ++i)
    {
        friends[i]->GetTransform()->SetPosition(active->GetPosition() + Vector3(i == 0 ? 1 : 10, 0, 0));
        // Nine turns are more than the one that ends here, so a friend who is awake afterwards was
        // woken and didn't sleep it out.
        friends[i]->Status->AddStatusAilmentData({.StatusAilment = MstStatusAilmentEnum::Sleep, .Turn = 9});
    }
    Coroutine end;
    // The test runs this coroutine itself: the condition below updates it once before each frame,
    // while RunFrame moves everything else.
    end.Start(active->InvokeEndTurn());
    ASSERT_TRUE(RunUntil(
        [&]
        {
            end.Update();
            return !end.IsRunning();
        }));
    EXPECT_FALSE(friends[0]->Status->IsStatusAilment(MstStatusAilmentEnum::Sleep));
    EXPECT_TRUE(friends[1]->Status->IsStatusAilment(MstStatusAilmentEnum::Sleep));
}

TEST_F(FightTest, SomebodyStrikesBackOutOfTurn)
{
    constexpr int64_t Thimble = 700021;
    auto* system = Begin(Setting(5, TicketHall, 3), false);
    CharacterActor* active = nullptr;
    ASSERT_TRUE(Play(system, [&](CharacterActor* figure) { active = figure; }, [&] { return active != nullptr; }));
    const EntityStatus* target = active->LockOnTarget()->Status.get();
    const int64_t before = target->Hp();
    double barUntil = 0;
    // Keeps the game time until which the target's bar was last asked to stay.
    BattleNews::OnStatusBar.Add({Always, [&](const EntityStatus* status, float seconds)
        {
            if (status == target)
                barUntil = Clock::GameTime() + double(seconds);
        }});
    Coroutine counter;
    counter.Start(active->WaitForCounter(
        MakeRef<AbilityElementData>(AbilityElementData{.AbilityElementId = Thimble, // any element will do
            .AdditionalValue = {.RateValue = 10'000}})));
    // Stops as soon as the loss is seen, so that the bar is judged at that moment and not after
    // the whole counter.
    ASSERT_TRUE(RunUntil(
        [&]
        {
            counter.Update();
            return target->Hp() < before;
        }));
    EXPECT_GT(barUntil, Clock::GameTime() + 1); // what it has lost is seen
    EXPECT_TRUE(RunUntil(
        [&]
        {
            counter.Update();
            return !counter.IsRunning();
        }));
}

TEST_F(FightTest, AFoeWithoutAnySkillPassesItsTurns)
{
    RandUtil rand(7);
    LotteryUtil::SetRand(rand);
    auto& master = MasterdataAccessor::Instance();
    // These rows belong to the one instance that other tests read too, so they are kept and put
    // back at the end. Only EXPECT stands in between, because a failed ASSERT would leave the
    // function before that.
    const auto skills = master.Rows(RecordOf<MstEnemySkillSetRecord>::Info);
    Put<MstEnemySkillSetRecord>(master, {});
    const auto* system = Begin(Setting(5, TicketHall, 3), true);
    int turns = 0;
    // Foes must still come up for their turns. Without this count the test would also pass if they
    // were never called at all.
    BattleNews::OnTurn.Add(
        {Always, [&](bool isIn) { turns += isIn && system->ActiveCharacter()->Group == ActorGroup::Enemy; }});
    EXPECT_TRUE(RunUntil([&] { return system->IsFinish(); }));
    EXPECT_GT(turns, 0);
    master.Set(skills);
}

TEST_F(FightTest, WhoeverBecomesAnotherStandsThereUnhurt)
{
    constexpr int64_t Understudies = 10020241, Ferry = 1120100103000;
    const auto* system = Begin(Setting(20, Understudies, 15), true);
    const auto world = BattleCore::Instance();
    const EntityStatus* ferry = nullptr;
    // Looks in each frame, so that the health is compared as soon as the new foe is seen; later
    // blows would have lowered it.
    ASSERT_TRUE(RunUntil(
        [&]
        {
            for (const auto& foe : world->Enemys())
                if (foe->GetId() == Ferry)
                    ferry = foe.get();
            return ferry != nullptr;
        }));
    EXPECT_EQ(ferry->Hp(), ferry->GetMaxHitPointDamaged());
    ASSERT_TRUE(RunUntil([&] { return system->IsFinish(); }));
    EXPECT_EQ(ferry->Hp(), 0);
    EXPECT_EQ(BattleManager::Instance()->GetResult().BattleResultEnum, BattleConstants::BattleResultEnum::Win);
}

TEST_F(FightTest, WhatFallsOnManyIsShared)
{
    constexpr int64_t TheCurtain = 10020517, FinalCurtain = 11701001010003;
    // Fights until the blow has fallen and gives its damage to each one struck. The crew is healed
    // whenever one of them comes up, so that they last until then.
    const auto weigh = [](bool isAlone)
    {
        const auto setting = Setting(16, TheCurtain, 16);
        if (isAlone)
            std::erase_if(
                setting->PartyData->Units, [](const auto& unit) { return unit.second->Style->StyleId != Gorm; });
        auto* system = Begin(setting, false);
        const auto world = BattleCore::Instance();
        const auto pass = [&](CharacterActor*)
        {
            for (EntityStatus* fighter : world->GetCharacterActors())
                fighter->ResetCurrentHp();
            system->FinishTurn();
        };
        std::vector<int64_t> blows;
        EXPECT_TRUE(Play(system, pass,
            [&]
            {
                // The log is read from its start in each frame, yet nothing is taken twice,
                // because the fight stops at the first frame in which the blow appears.
                for (const auto& log : world->Result->BattleCheckLog->BattleActionLogs)
                    if (log->SkillId == FinalCurtain)
                        blows.push_back(log->Damage);
                return !blows.empty();
            }));
        // The second call makes its own system and core, so this pair has to go first.
        system->GetSceneObject()->Destroy();
        world->GetSceneObject()->Destroy();
        FrameLoop::RunFrame();
        return blows;
    };
    const auto alone = weigh(true), together = weigh(false);
    ASSERT_EQ(alone.size(), 1u);
    ASSERT_EQ(together.size(), 3u);
    // If 900 falls on Gorm alone, an even split gives 300 each, below the bound of 450. That
    // leaves room for members who withstand it differently.
    for (const int64_t blow : together)
        EXPECT_LT(blow, alone.front() / 2);
}

TEST_F(FightTest, TheSpareCrownKeepsASecondWindAllFightLong)
{
    constexpr int64_t SpareCrown = 700112;
    auto* system = Begin(Setting(10, TicketHall, 3), false);
    EntityStatus* gorm = BattleCore::Instance()->GetPlayerActor(Gorm);
    gorm->AddAbilityElementData(MakeRef<AbilityElementData>(AbilityElementData{.AbilityElementId = SpareCrown}));
    const int32_t one = gorm->GetOverDriveMax();
    // Gorm got the ability after the fight had begun, so its trigger is called by hand.
    InvokeAbility(*gorm, MstAbilityTriggerEnum::StartBattle);
    int turns = 0;
    EXPECT_TRUE(Play(
        system,
        [&](CharacterActor* active)
        {
            for (EntityStatus* fighter : BattleCore::Instance()->GetCharacterActors())
                fighter->ResetCurrentHp();
            turns += active->Status == gorm;
            system->FinishTurn();
        },
        [&] { return turns > 3; }));
    // Offers more than fits: if one filling is 100, he is given 300 and must keep 200. Had the
    // effect ended after a few turns, less would stay.
    gorm->AddOverDrivePoint(3 * one);
    EXPECT_EQ(gorm->GetOverDrivePoint(), 2 * one);
}

TEST_F(FightTest, WhoeverWasPaidLeavesWithTheClaque)
{
    constexpr int64_t TheDockByNight = 1002042;
    auto* system = Begin(Setting(20, TheDockByNight, 19), false);
    const auto world = BattleCore::Instance();
    EntityStatus* claque = world->Enemys()[0].get();
    EntityStatus* heckler = world->Enemys()[1].get();
    EntityStatus* other = world->Enemys()[2].get();
    EntityStatus* paid = nullptr;
    const auto pass = [&](CharacterActor*)
    {
        for (EntityStatus* fighter : world->GetCharacterActors())
            fighter->ResetCurrentHp();
        system->FinishTurn();
    };
    // Fells a fighter without regard to the turns, then runs two frames so that whatever follows
    // from the death can happen before the checks.
    const auto fell = [](EntityStatus* fighter)
    {
        AttackData death = BuildAttackDataDeath(*fighter);
        fighter->ExecAttackData(death);
        RunFrames(2);
    };
    ASSERT_TRUE(Play(system, pass,
        [&]
        {
            // Whoever the claque called in has it as Summoner. The wait also asks for a turn of
            // the crew, so that no foe is in the middle of its own.
            for (const auto& foe : world->Enemys())
                if (foe->Summoner == claque)
                    paid = foe.get();
            return paid && system->ActiveCharacter()->Group == ActorGroup::Player;
        }));

    const int64_t attack = claque->GetAtk();
    // The order matters: the heckler's fall must strengthen the claque and spare the paid one, and
    // only the claque's own fall may take the paid one along.
    fell(heckler);
    EXPECT_GT(claque->GetAtk(), attack) << "it claps louder for a friend";
    EXPECT_GT(paid->Hp(), 0);
    fell(claque);
    EXPECT_EQ(paid->Hp(), 0);
    EXPECT_GT(other->Hp(), 0) << "who came by itself stays";
}

TEST_F(FightTest, TheCriticShowsOutWhoeverIsNearlyDone)
{
    constexpr int64_t TheDockWild = 1002044, BeforeTheCritic = 22, WindWhenAFriendFellsAFoe = 11010002;
    constexpr int64_t HalfAStar = 11901001010001, WalkOut = 11901001010003, Tap = 11011001, LeanIn = 11011002;
    Begin(Setting(28, TheDockWild, 1, BeforeTheCritic), false);
    const auto world = BattleCore::Instance();
    EntityStatus* critic = world->Enemys().front().get();
    EntityStatus* gorm = world->GetPlayerActor(Gorm);
    PlayerEntityStatus* tarry = world->GetPlayerActor(Tarry);
    tarry->AddAbilityElementData(
        MakeRef<AbilityElementData>(AbilityElementData{.AbilityElementId = WindWhenAFriendFellsAFoe}));
    const int32_t wind = tarry->GetOverDrivePoint();
    // Sets Gorm to a share of his full health and gives the percentage of it that the blow leaves:
    // 400 out of 800 is 50. The division rounds down, so of 81 hit points 41 must remain, as 40
    // would give 49.
    const auto leaves = [&](int64_t skillId, int64_t percent)
    {
        gorm->SetCurrentHp(int64_t(gorm->GetMaxHitPoint()) * percent / 100);
        const int64_t before = gorm->Hp();
        Land(*critic, *gorm, skillId);
        return 100 * gorm->Hp() / before;
    };
    const int32_t balance = critic->CurrentBreakPoint();
    // The same skill is tried before and after LeanIn. Alone it must not touch the balance; once
    // LeanIn has landed, the balance has to fall.
    Land(*gorm, *critic, Tap);
    EXPECT_EQ(critic->CurrentBreakPoint(), balance);
    Land(*gorm, *critic, LeanIn);
    Land(*gorm, *critic, Tap);
    EXPECT_LT(critic->CurrentBreakPoint(), balance) << "while it looks at him";
    EXPECT_EQ(leaves(HalfAStar, 80), 50);
    EXPECT_EQ(leaves(HalfAStar, 10), 50) << "nobody falls by it";
    // He survives at 27 percent and falls at 25. The second case comes last because it fells him,
    // and that must not count for Tarry as a foe felled by a friend.
    EXPECT_GT(leaves(WalkOut, 27), 0);
    EXPECT_EQ(leaves(WalkOut, 25), 0);
    EXPECT_EQ(tarry->GetOverDrivePoint(), wind) << "that was no victory of the crew's";
}

TEST_F(FightTest, TheLookingGlassGivesBackAndCapsizesFromAGreatBlow)
{
    constexpr int64_t StageDoorWild = 1002014, BeforeTheGlass = 21;
    constexpr int64_t Lambert = 1101600, Poke = 11016001, Alibi = 11016003;
    const auto setting = Setting(27, StageDoorWild, 24, BeforeTheGlass);
    setting->PartyData->Units[MstPartyUnitPositionEnum::Main4] = Member(Lambert, 27);
    Begin(setting, false);
    EntityStatus* glass = BattleCore::Instance()->Enemys().front().get();
    EntityStatus* lambert = BattleCore::Instance()->GetPlayerActor(Lambert);
    const int32_t balance = glass->CurrentBreakPoint();
    // These are worked out from left to right: the health before the blow, the blow itself, then
    // what it cost the striker. A blow of 100 should cost 20, give or take 1 for rounding.
    const int64_t most = lambert->Hp(), small = Land(*lambert, *glass, Poke), back = most - lambert->Hp();
    EXPECT_GT(back, 0);
    EXPECT_NEAR(double(back), double(small) / 5, 1);
    EXPECT_EQ(glass->CurrentBreakPoint(), balance);

    // The great blow gets no answer, so his health stays where the first one left it. Unlike the
    // small blow, it has to lower the balance.
    const int64_t great = Land(*lambert, *glass, Alibi);
    EXPECT_EQ(most - lambert->Hp(), back) << "he was never there";
    EXPECT_LT(glass->CurrentBreakPoint(), balance) << "by " << great;
}
