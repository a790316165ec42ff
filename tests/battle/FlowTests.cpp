/*
 * Plays fights from order strings, frame by frame, and compares what the BattleNews listeners hear
 * with what BattleCore and BattleManager show. An order is read into a setting, Begin starts a
 * system from it, and RunUntil lets time pass until a condition holds. Listeners are added before
 * Begin, so that nothing told at the start is missed. The last test goes another way: it plays the
 * balance runs with fixed seeds and holds their average length and their wins against limits.
 */
#include "hub/DataManager.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/battle/FightTest.hpp"
#include "tools/fights/Balance.hpp"

using namespace App;

TEST_F(FightTest, FoesComeByTheRulesOfTheFight)
{
    using enum BattleConstants::BattleResultEnum;
    struct Case
    {
        const char* Order;
        BattleConstants::BattleResultEnum Result;
        // Each wave as number/count and a space, in the order they are told: two waves give "1/2
        // 2/2 ".
        const char* Waves;
        int32_t MostFoes;
    };
    // Each id in an order is a wave of its own, so four ids make the count 4.
    for (const Case& expected : {
             Case{"1000041 1000041 waves crew=20", Win, "1/2 2/2 ", 3},
             Case{"1000041 1000041 1000041 1000041 crew=20", Win, "1/4 2/4 3/4 4/4 ", 10}, // the last wait for room
             Case{"1000041 crew=1 level=20", Lose, "1/1 ", 3},
             Case{"1000041 crew=1 level=5 turns=1", Break, "1/1 ", 3},
         })
    {
        // Seeded anew for each case, so that its draws don't depend on how many the cases before
        // have used up.
        RandUtil rand(5);
        LotteryUtil::SetRand(rand);
        std::string waves;
        BattleNews::OnWave.Add({Always, [&waves](int32_t number, int32_t count)
            { waves += std::to_string(number) + "/" + std::to_string(count) + " "; }});
        const auto* system = Begin(FightOrder::Read(expected.Order).Setting, true);
        int32_t most = 0;
        EXPECT_TRUE(RunUntil(
            [&]
            {
                // The peak has to be taken while the fight runs: at its end the fallen are gone
                // from the count.
                most = std::max(most, BattleCore::Instance()->GetEnemyNum());
                return system->IsFinish();
            }))
            << expected.Order;
        EXPECT_EQ(BattleManager::Instance()->GetResult().BattleResultEnum, expected.Result) << expected.Order;
        EXPECT_EQ(waves, expected.Waves) << expected.Order;
        EXPECT_EQ(most, expected.MostFoes) << expected.Order;
        // The next case begins a system and a core of its own, so these go first, with a frame in
        // between.
        system->GetSceneObject()->Destroy();
        BattleCore::Instance()->GetSceneObject()->Destroy();
        FrameLoop::RunFrame();
    }
}

TEST_F(FightTest, AFirstStrikeHurtsEverybodyBeforeTheFirstTurn)
{
    int turns = 0;
    BattleNews::OnTurn.Add({Always, [&turns](bool) { ++turns; }});
    Begin(FightOrder::Read("1000041 crew=3 level=3 first-strike").Setting, true);
    // Stops at the first news of a turn, so that the Hp missing below can't come from turns played
    // out later.
    ASSERT_TRUE(RunUntil([&] { return turns > 0; }));
    for (const auto& foe : BattleCore::Instance()->Enemys())
        EXPECT_LT(foe->Hp(), foe->GetMaxHitPointDamaged());
}

TEST_F(FightTest, IsaurasFirstStrikeAtTheDoorstepMarksEveryFoe)
{
    constexpr int64_t Mark = 110120021;
    Make<MasterdataManager>();
    Make<DataManager>()->SetDirectUserData(MakeRef<UserData>(), {}); // brings dice of its own
    // Has to come after the DataManager, whose own dice would otherwise take the place of these.
    LoadedDice dice(0.1);
    int turns = 0;
    BattleNews::OnTurn.Add({Always, [&turns](bool) { ++turns; }});
    Begin(FightOrder::Read("1000041 crew=3 level=3 first-strike layer=1000").Setting, true);
    ASSERT_TRUE(RunUntil([&] { return turns > 0; }));
    // With no foes the loop below would check nothing and still pass.
    ASSERT_FALSE(BattleCore::Instance()->Enemys().empty());
    for (const auto& foe : BattleCore::Instance()->Enemys())
        EXPECT_TRUE(std::ranges::any_of(
            foe->GetAbilityElements(), [](const auto& element) { return element->AbilityElementId == Mark; }));
}

TEST_F(FightTest, WhoeverGivesUpIsAskedNothing)
{
    bool isAsked = false;
    BattleNews::OnContinue.Add({Always, [&isAsked](const ContinueOffer&) { isAsked = true; }});
    auto* system = Begin(FightOrder::Read("1000041 crew=3 level=3 continue").Setting, false);
    // Giving up is tried where the player could really do it: while the system waits for the
    // turn's input.
    ASSERT_TRUE(RunUntil([&] { return system->IsCharacterTurnWait(); }));
    system->OnGiveUp();
    EXPECT_TRUE(RunUntil([&] { return system->IsFinish(); }));
    const BattleResultData result = BattleManager::Instance()->GetResult();
    // Giving up counts as a loss like others; only IsGiveUp tells them apart.
    EXPECT_TRUE(result.IsGiveUp);
    EXPECT_EQ(result.BattleResultEnum, BattleConstants::BattleResultEnum::Lose);
    EXPECT_FALSE(isAsked);
}

TEST_F(FightTest, WhoeverGetsUpAgainIsSeen)
{
    Make<MasterdataManager>();
    Make<DataManager>()->SetDirectUserData(MakeRef<UserData>(), {});
    int offers = 0, menus = 0;
    bool hasRisen = false;
    // The listener answers through Result: the first offer gets true and each later one false, so
    // the crew is brought back only once.
    BattleNews::OnContinue.Add({Always, [&offers](const ContinueOffer& offer) { *offer.Result = {++offers == 1}; }});
    // Only a turn that comes in after the first offer and before a second one counts.
    BattleNews::OnTurn.Add({Always, [&](bool isIn) { hasRisen |= isIn && offers == 1; }});
    BattleNews::OnPause.Add({Always, [&menus] { ++menus; }});
    const auto setting = FightOrder::Read("1000041 crew=1 level=20 continue").Setting;
    setting->PartyData->Units.at(MstPartyUnitPositionEnum::Main2)->Status->Hp = 0; // down before it begins
    auto* system = Begin(setting, true);
    ASSERT_TRUE(RunUntil(
        [&]
        {
            // Tried again on each check during the result; menus must still be 0 afterwards.
            if (system->IsResult())
                system->CreateBattlePause(); // it couldn't turn back whoever has paid
            return hasRisen;
        }));
    EXPECT_EQ(menus, 0);
    // The same call works once the fight goes on, which shows that the 0 above was a refusal and
    // not a deaf listener.
    system->CreateBattlePause();
    EXPECT_EQ(menus, 1);
    int seen = 0;
    for (const CharacterActor* figure : BattleCore::Instance()->Characters())
        seen += figure->Group == ActorGroup::Player && figure->ObjectRoot()->IsActive();
    EXPECT_EQ(seen, 3);
}

// The beam of a theatre's lamp lies on the ground before it burns.
TEST_F(FightTest, WhoeverStepsOutOfTheLightIsInNoDanger)
{
    Begin(FightOrder::Read("10020213 crew=20 level=20").Setting, true);
    CharacterActor* warned = nullptr;
    ASSERT_TRUE(RunUntil(
        [&warned]
        {
            for (CharacterActor* figure : BattleCore::Instance()->Characters())
                if (figure->Group == ActorGroup::Player && BattleCore::Instance()->IsInCautionArea(*figure))
                    warned = figure;
            // The pointer serves as the condition: null goes on waiting, a figure ends it.
            return warned;
        }));
    constexpr float FarAway = 30;
    // No frame runs between the move and the check, so the answer has to follow from where the
    // figure stands now.
    warned->GetTransform()->SetPosition(warned->GetTransform()->Position() + Vector3(FarAway, 0, 0));
    EXPECT_FALSE(BattleCore::Instance()->IsInCautionArea(*warned));
}

// Wide limits: they tell whether a change has turned the balance over, not how fine it is.
TEST(Balance, FightsTakeAboutAsLongAsTheyAreMeantTo)
{
    constexpr int Fights = 24; // of each run, in all
    LoadDesignData(MasterdataAccessor::Instance());
    UnseenFights fights;
    for (const Balance::Run& run : Balance::Runs())
    {
        // A run of 8 fights is played 3 times; one of 2 would get 12, cut to 6; one of 30 would
        // get 0, raised to 1. A run needs at least one fight, as its number is divided by and its
        // first is read.
        const int runs = std::clamp(Fights / int(run.Fights.size()), 1, 6);
        int won = 0;
        double turns = 0;
        for (int seed = 0; seed < runs; ++seed)
        {
            const auto result = Balance::Play(fights, run, UnseenFights::Care::Careful, uint64_t(seed) * 100 + 1);
            won += result.IsWon;
            // Adds up to the average over the seeds, of the first fight alone. The seeds are 1,
            // 101, 201 and so on.
            turns += result.Turns.front() / runs;
        }
        // If 5 to 10 turns are meant, the average has to lie between 3 and 16.
        EXPECT_GT(turns, 0.6 * run.Fights.front().Turns.Least) << run.Name;
        EXPECT_LT(turns, 1.6 * run.Fights.front().Turns.Most) << run.Name;
        // Only runs that are never meant to be lost with care: of 6 at least 4 must be won, of 3
        // at least 2.
        if (run.LostWithCare.Most == 0)
            EXPECT_GE(won, runs * 3 / 4) << run.Name;
    }
}
