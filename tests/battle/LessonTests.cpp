/*
 * Runs the lessons of the prologue on top of real fights, and tries the displays of damage and
 * chain by themselves. MakeLesson reads an order into _setting, prepares the battle and makes the
 * tutorial system; BeginLesson goes on to start the fight, so the lesson is there before the first
 * turn. A Reader taps the screen at intervals, so that explanations don't hold the fight up for
 * ever. Play lets frames pass and has a callback act for the player until a condition holds, and
 * EndLesson clears the way for another lesson in the same test.
 */
#include "battle/flow/BattleTutorialSystem.hpp"
#include "battle/hud/info/ChainInfo.hpp"
#include "battle/hud/info/TotalDamage.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/Template.hpp"
#include "engine/ui/EventSystem.hpp"
#include "hub/DataManager.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/battle/FightTest.hpp"
#include "tests/Frames.hpp"
#include "tests/NoPictures.hpp"
#include "tests/Widgets.hpp"

using namespace App;

namespace
{

// Texts wait for a tap, which a second is long enough for.
class Reader final : public Component
{
    void EachFrame() override
    {
        EventSystem::MoveTo({1, 1});
        // Pressed for one frame in thirty and released in all the others, as a press that never
        // ended would be a single tap.
        if (++_frames % 30 == 0)
            EventSystem::Press();
        else
            EventSystem::Release();
    }

    int _frames = 0;
};

// A lesson as the prologue has it, with everything that explains.
class LessonTest : public FightTest
{
protected:
    static void SetUpTestSuite()
    {
        FightTest::SetUpTestSuite();
        StartWidgets();
    }
    void SetUp() override
    {
        FightTest::SetUp();
        _canvas = MakeCanvas();
        (new SceneObject("Reader"))->Add<Reader>();
        auto* hub = new SceneObject("Hub");
        hub->Add<MasterdataManager>();
        hub->Add<DataManager>();
        StartWithoutPictures();
    }

    // Stops short of starting the fight, so that a test can still change _setting, as by taking
    // units out, before it calls Begin.
    BattleTutorialSystem* MakeLesson(const std::string& order)
    {
        _setting = FightOrder::Read(order).Setting;
        BattleManager::Instance()->Prepare(_setting);
        // EndLesson leaves the tutorial's own objects standing, so a second lesson in the same
        // test uses them again instead of making them twice.
        if (!TutorialManager::Instance())
            Instantiate(Template::Find("kit/Tutorial"), _canvas);
        return Make<BattleTutorialSystem>();
    }
    NormalBattleSystem* BeginLesson(const std::string& order)
    {
        MakeLesson(order);
        return Begin(_setting, false);
    }
    // Takes down lesson, system and core, and then lets a frame pass. It needs all three to be
    // there still, as it asks each for its object.
    static void EndLesson(NormalBattleSystem* system)
    {
        BattleTutorialSystem::Instance()->GetSceneObject()->Destroy();
        system->GetSceneObject()->Destroy();
        BattleCore::Instance()->GetSceneObject()->Destroy();
        FrameLoop::RunFrame();
    }

    SceneObject* _canvas = nullptr;
    Ref<BattleBasicData> _setting;
};

// Aims at the last foe, and uses the first skill.
void Strike(CharacterActor* active)
{
    const auto system = NormalBattleSystem::Instance();
    const auto foes = BattleCore::Instance()->GetAllEntityByGroup(ActorGroup::Enemy);
    // Called again and again during a turn: a skill that is already reserved is left alone, and
    // without foes there is no last one to aim at.
    if (foes.empty() || active->GetReservedSkill())
        return;
    system->SetLockOnTarget(foes.back()->EntityActor());
    system->ReserveSkill(active->Status->GetSkillRecords().front(), active);
}

} // namespace

TEST_F(LessonTest, PlacesInTheOrderAreSharedOut)
{
    auto* lesson = MakeLesson("1000941 crew=1 lesson=10001");
    const auto tarry = MakePlayer(Tarry), isaura = MakePlayer(Isaura, 1, MstPartyUnitPositionEnum::Main3),
               guest = MakePlayer(Gorm, 1, MstPartyUnitPositionEnum::Extra);
    // The places go down in steps of 1,000: Tarry 9,000, Isaura 8,000, then the two crabs 7,000
    // and 6,000. The guest's 10,000 lies above them all.
    EXPECT_EQ(lesson->GetTurnPoint(tarry), 9'000);
    EXPECT_EQ(lesson->GetTurnPoint(isaura), 8'000);
    EXPECT_EQ(lesson->GetTurnPoint(guest), 10'000); // nobody has given it a place
    EXPECT_EQ(lesson->GetFakeName(tarry), "");
    EXPECT_EQ(lesson->GetUnitPositionEnum(2), MstPartyUnitPositionEnum::Main3);
    // Max is the answer for an index that has no position.
    EXPECT_EQ(lesson->GetUnitPositionEnum(3), MstPartyUnitPositionEnum::Max);

    const auto& crabs = _setting->EnemySetDatas.front().Enemys; // between the others
    EXPECT_EQ(lesson->GetTurnPoint(MakeRef<EnemyEntityStatus>(crabs.at(0))), 7'000);
    EXPECT_EQ(lesson->GetTurnPoint(MakeRef<EnemyEntityStatus>(crabs.at(1))), 6'000);
    // Both answers are the index plus 3; from 14 on there is none, which is told as -1.
    EXPECT_EQ(lesson->GetEnemyOrder(3), 6);
    EXPECT_EQ(lesson->GetEnemyOrder(13), 16);
    EXPECT_EQ(lesson->GetEnemyOrder(14), -1);
}

TEST_F(LessonTest, DamageIsSummedUpUntilTheTurnEnds)
{
    const Handle<TotalDamage> sum = Instantiate(Template::Find("battle/TotalDamage"), _canvas)->Get<TotalDamage>();
    // Lets frames pass, then gives the text, with "gone " before it if the display is hidden. The
    // label is looked for among inactive objects too, as the text is still read after the display
    // has gone.
    const auto told = [&](int frames)
    {
        RunFrames(frames);
        const Label* text = sum->GetSceneObject()->GetInChildren<Label>(true);
        return (sum->IsActive() ? "" : "gone ") + std::string(text->Text);
    };
    const std::string before = told(2);
    // A sum of 0 must change nothing, neither the text nor whether it is shown.
    BattleNews::OnTotalDamage(0); // resisted
    EXPECT_EQ(told(5), before);
    BattleNews::OnTotalDamage(1'234'567);
    // The first sum is there after one frame, while a later one is counted up to: the 100 more
    // aren't reached after 5 frames, but are after 20.
    EXPECT_EQ(told(1), "1,234,567");
    told(3);
    BattleNews::OnTotalDamage(1'234'667);
    EXPECT_NE(told(5), "1,234,667"); // on its way
    EXPECT_EQ(told(15), "1,234,667");
    // The end of the turn hides the display but keeps its last text.
    BattleNews::OnTurn(false);
    EXPECT_EQ(told(2), "gone 1,234,667");
}

TEST_F(LessonTest, TheChainShowsWhatItAdds)
{
    using State = ChainInfo::State;
    MakeLesson("1000931 crew=1");
    BattleWorld world;
    const Handle<ChainInfo> info = Instantiate(Template::Find("battle/ChainInfo"), _canvas)->Get<ChainInfo>();
    // No fight is begun here, so the news that one is set up is given by hand, once the world and
    // the display both exist.
    BattleNews::OnSetUp();
    struct Case
    {
        int32_t Chain;
        float TimeRate;
        const char* Count;
        const char* Damage; // empty while nothing is added
        State Current;
    };
    // The bonus is 5% at 10 and 10% at 20, and stands at 30% for the longest chain; below 10 no
    // line is shown. The count stops at 9,999,999. As the time left shrinks, 0.4 gives Limit01 and
    // 0.2 gives Limit02, while a chain of 0 waits.
    for (const Case& expected : {
             Case{4, 1, "4", "", State::Loop},
             Case{10, 1, "10", "Damage +5%", State::Loop},
             Case{20, 1, "20", "Damage +10%", State::Loop},
             Case{12'345'678, 1, "9,999,999", "Damage +30%", State::Loop},
             Case{12'345'678, 0.4f, "9,999,999", "Damage +30%", State::Limit01},
             Case{12'345'678, 0.2f, "9,999,999", "Damage +30%", State::Limit02},
             Case{0, 1, "0", "", State::Wait},
             Case{3, 1, "3", "", State::Loop},
         })
    {
        world.SetChainCount(expected.Chain);
        world.ChainTimeRate = expected.TimeRate;
        RunFrames(40);
        // The words and the number may be in labels of their own, so all of them are joined before
        // they are compared.
        std::string damage;
        for (const auto& line : info->GetSceneObject()->GetAllInChildren<ChainInfoDamage>())
            for (const auto& label : line->GetSceneObject()->GetAllInChildren<Label>())
                damage += label->Text;
        EXPECT_EQ(std::string(info->GetSceneObject()->GetInChildren<Label>(true)->Text), expected.Count);
        EXPECT_EQ(damage, expected.Damage) << expected.Count;
        EXPECT_EQ(info->CurrentState(), expected.Current) << expected.Count;
    }
}

// Foes stand where luck has it: the card that is lit may be that of whoever is aimed at already.
TEST_F(LessonTest, ALessonLeavesTheAimAlone)
{
    // Each share puts the foes elsewhere, so the lit one is sometimes the nearest and sometimes
    // not.
    for (const double share : {0.1, 0.4, 0.7, 0.95})
    {
        const LoadedDice dice(share);
        auto* system = BeginLesson("1000941 crew=1 lesson=10001");
        RunSeconds(90);
        const auto order = system->ActiveOrder();
        // The first foe in the order of turns. The order is kept in a variable, as the iterator
        // points into it.
        const auto lit = std::ranges::find(order, ActorGroup::Enemy, &CharacterActor::Group);
        ASSERT_NE(lit, order.end());
        const EntityActor* active = system->ActiveCharacter();
        ASSERT_TRUE(active);
        // Still the aim a fighter has by default; had the lesson moved it to the lit foe, the two
        // would differ wherever that foe isn't the nearest.
        EXPECT_EQ(active->LockOnTarget(), active->NearestEnemy()) << share;
        EXPECT_TRUE(system->SetLockOnTarget(*lit)) << share;
        EndLesson(system);
    }
}

// Before anybody can use it, whatever they spend their Beats on, and though luck is with the root.
TEST_F(LessonTest, TheSecondWindIsToldOf)
{
    for (const size_t favourite : {0, 1, 2}) // skills, each of which costs a Beat more
    {
        const LoadedDice dice(0.1);
        MakeLesson("1000951 crew=1 lesson=10002");
        // After MakeLesson has read the setting and before Begin uses it, so the others never
        // enter the fight.
        std::erase_if(_setting->PartyData->Units,
            [](const auto& unit) { return unit.first != MstPartyUnitPositionEnum::Main1; }); // the others eat soup
        auto* system = Begin(_setting, false);
        const auto lesson = BattleTutorialSystem::Instance();
        const SceneObject* block =
            FindObjectInChildren(TutorialManager::Instance()->GetSceneObject(), "TransparentBlock");
        // Counts how often the fighter was asked while able to use it and still hadn't been told.
        // Past 300 the wait ends, so a lesson that stays silent fails the test instead of holding
        // it up.
        int ready = 0;
        const auto act = [&](CharacterActor* active)
        {
            const size_t beats = size_t(active->Status->CurrentBp());
            // Once it is ready the fighter does nothing more, which leaves the lesson time to
            // speak.
            if (active->Status->IsOverDriveReady())
                ready += beats > 0;
            else if (!block->IsActive() && beats > 0 && !active->GetReservedSkill())
                system->ReserveSkill(active->Status->GetSkillRecords()[beats > favourite ? favourite : 0], active);
        };
        const auto isTold = [&]
        { return lesson->CurrentState() == BattleTutorialSystem::State::PrologueBattle03Type02; };
        EXPECT_TRUE(Play(system, act, [&] { return isTold() || ready > 300; }));
        EXPECT_TRUE(isTold()) << favourite;
        EndLesson(system);
    }
}

// Whatever the player does, and however soon the last foe falls.
TEST_F(LessonTest, EveryLessonComesToItsEnd)
{
    struct Case
    {
        const char* Order;
        bool IsWeak; // the foes fall at the first blow
    };
    for (const Case& fight : {
             Case{"1000931 crew=1 lesson=10000", false},
             Case{"1000931 crew=1 lesson=10000", true},
             Case{"1000941 crew=1 lesson=10001", false},
             Case{"1000941 crew=1 lesson=10001", true},
             Case{"1000951 crew=1 lesson=10002", false},
             Case{"1000951 crew=1 lesson=10002", true},
         })
    {
        const LoadedDice dice;
        auto* system = BeginLesson(fight.Order);
        const auto lesson = BattleTutorialSystem::Instance();
        EXPECT_TRUE(system->Settings.IsAuto == false && _setting->InvalidCritical);
        // Only after Begin, as the foes have to be there before their Hp can be lowered.
        if (fight.IsWeak)
            for (const auto& foe : BattleCore::Instance()->Enemys())
                foe->SetCurrentHp(1);
        EXPECT_TRUE(Play(system, Strike, [&] { return system->IsFinish(); }))
            << fight.Order << " " << int(lesson->CurrentState());
        EXPECT_EQ(BattleManager::Instance()->GetResult().BattleResultEnum, BattleConstants::BattleResultEnum::Win);
        // A lesson that is played after the fight is over must not bar the skills again, which
        // would be left for whatever comes next.
        lesson->Play(); // too late
        FrameLoop::RunFrame();
        EXPECT_FALSE(BattleCore::Instance()->InvalidSkill);
        EndLesson(system);
    }
}
