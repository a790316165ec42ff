/*
 * Tries what comes between choosing a skill and its blows: strokes to tap, a knot to draw and the
 * overdrive scene. WaitForTurn prepares the setting, builds a small scene around BattleCore, then
 * the battle system, and returns when the player has a turn open. The tests then make an interlude
 * through the core, let frames run and hand it pointer events. The system's TimeScale is shared by
 * all of it: strokes slow it to 0.25 and the overdrive scene sets it to 1, and both have to give
 * back the chosen 3, even when they are cut short.
 */
#include "battle/productions/HitStopManager.hpp"
#include "battle/productions/overdrive/OverDriveSystem.hpp"
#include "battle/productions/spell/SpellMain.hpp"
#include "battle/productions/strokes/BurstSlashMain.hpp"
#include "battle/rules/attack/InvokeAbility.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "engine/ui/Canvas.hpp"
#include "records/master/skill.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/battle/FightTest.hpp"
#include "tests/Frames.hpp"
#include "tests/Parse.hpp"
#include "tests/Widgets.hpp"

using namespace App;

namespace
{

using Result = BurstSlashNotes::Result;

// What a skill puts before its blows, in a fight whose figures aren't seen.
class InterludeTest : public FightTest
{
protected:
    static void SetUpTestSuite()
    {
        // The static method hides that of FightTest, so the base has to be called by name, and
        // before the widgets start.
        FightTest::SetUpTestSuite();
        StartWidgets();
    }
    void SetUp() override
    {
        FightTest::SetUp();
        Shelf::Start();
        Shelf::IsOpen = true;
        // Only the last part of the path counts: one that ends in SecondWind is read from
        // SecondWind.json, whatever folder it names.
        Shelf::Make = [](const std::filesystem::path& path) // the scenes of a coat, without their bundle
        { return std::vector{Asset::ReadFile("templates/battle/overdrive/" + path.filename().string() + ".json")}; };
        Make<HitStopManager>();
    }

    // The player's turn has come, and nobody moves.
    NormalBattleSystem* WaitForTurn(const Ref<BattleBasicData>& setting)
    {
        // The values inside BattleCore and OverDriveSystem are names of objects in this same
        // scene, so whoever renames a child has to rename it there too. Tests also look up "Skip"
        // by its name.
        static constexpr const char* Scene = R"({
            "name": "Battle", "anchor": "stretch", "Canvas": {},
            "BattleCore": {"overDriveSystem": "Scenes", "nullBurstSlash": "Strokes", "characterUiRoot": "Rings", "nullSpell": "Spell"},
            "children": [
                {"name": "Strokes", "anchor": "stretch"}, {"name": "Rings", "anchor": "stretch"}, {"name": "Spell", "anchor": "stretch"},
                {"name": "Scenes", "OverDriveSystem": {"nullOverDriveCutScene": "Scenes", "buttonSkip": "Skip"}},
                {"name": "Skip", "AppButton": {}}
            ]
        })";
        // The order matters: the setting is prepared first, then the scene brings the core, and
        // the system comes last and is waited for before its settings are touched.
        BattleManager::Instance()->Prepare(setting);
        _battle = Instantiate(ParseTemplate(Scene));
        auto* system = Make<NormalBattleSystem>();
        EXPECT_TRUE(RunUntil([&] { return system->IsReady(); }));
        // With auto off nobody acts for the player, so the turn that is waited for below stays
        // open for the test.
        system->Settings.IsAuto = false;
        // This is the 3 that the tests expect in TimeScale whenever an interlude is over.
        system->Settings.SpeedManual = BattleSettings::BattleSpeed::X3;
        system->ApplySpeed();
        system->PlayBattle();
        EXPECT_TRUE(RunUntil([&] { return system->IsUserInput() && system->IsCharacterTurnWait(); }));
        return system;
    }
    // Looks below _battle, so WaitForTurn has to come first. A name that isn't there gives a null
    // handle.
    template <class T>
    Handle<T> Find(const char* name) const
    {
        SceneObject* object = FindObjectInChildren(_battle, name);
        return object ? object->Get<T>() : nullptr;
    }

    SceneObject* _battle = nullptr;
};

// One hit for each time, in seconds from the start of the skill and in the order given; that order
// is also the index by which GetBurstSlashResult is asked. Blows({1.5f, 1.6f}) gives strokes 0 and
// 1.
AnimEventInfo Blows(std::initializer_list<float> times)
{
    AnimEventInfo info;
    for (const float time : times)
        info.Events.push_back({time, AnimEvent::HitData{.DispRate = 5000}});
    return info;
}

} // namespace

TEST_F(InterludeTest, StrokesAreGradedByWhenTheTapComes)
{
    constexpr float Blow = 1.5f;
    struct Case
    {
        const char* What;
        // The tap comes at Blow less this: 0.58 before a blow at 1.5 means 0.92 after the start.
        float Before; // the blow, in seconds; below 0: no tap
        Result Grade;
    };
    // The cases close in on each border from both sides: Good begins between 0.65 and 0.58 before
    // the blow, Great between 0.42 and 0.38, and Good returns between 0.22 and 0.18. A tap that
    // comes too early is a Miss, and so is none at all.
    const Case cases[]{{"not shown yet", 0.85f, Result::Miss}, {"early", 0.65f, Result::Miss},
        {"good from here on", 0.58f, Result::Good}, {"nearly", 0.42f, Result::Good},
        {"great from here on", 0.38f, Result::Great}, {"still great", 0.22f, Result::Great},
        {"good again", 0.18f, Result::Good}, {"at the last moment", 0.02f, Result::Good}, {"no tap", -1, Result::Miss}};

    auto* system = WaitForTurn(Setting(5, TicketHall, 3));
    const auto core = BattleCore::Instance();
    EntityActor* foe = core->GetAllEntityByGroup(ActorGroup::Enemy).front()->EntityActor();
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.What);
        core->CreateBurstSlashMain(Blows({Blow}), foe);
        const auto game = _battle->GetInChildren<BurstSlashMain>(true);
        // Game time and not real time, as the blow's time is counted in it while the scale is
        // down.
        const double start = Clock::GameTime();
        // A case without a tap counts as tapped from the start, so the branch below is never
        // entered.
        bool isTapped = c.Before < 0;
        PointerEvent tap;
        EXPECT_TRUE(RunUntil(
            [&]
            {
                if (!isTapped && Clock::GameTime() - start >= double(Blow - c.Before))
                {
                    EXPECT_FLOAT_EQ(system->TimeScale.Get(), 0.25f);
                    game->OnPointerDown(tap);
                    isTapped = true;
                }
                return game->IsFinish();
            }));
        EXPECT_EQ(core->GetBurstSlashResult(0), c.Grade);
        // There was one blow only, and an index beyond it answers None instead of Miss.
        EXPECT_EQ(core->GetBurstSlashResult(1), Result::None);
        // The speed is back as soon as the strokes are finished, before anybody destroys them.
        EXPECT_FLOAT_EQ(system->TimeScale.Get(), 3);
        RunFrames(60);
        EXPECT_EQ(core->GetBurstSlashResult(0), c.Grade); // until the skill is over
        // Cleared away, so that the next case finds its own strokes below _battle and not these.
        core->DestroyBurstSlash();
    }
}

TEST_F(InterludeTest, ATapIsForTheEarliestOpenStroke)
{
    WaitForTurn(Setting(5, TicketHall, 3));
    const auto core = BattleCore::Instance();
    core->CreateBurstSlashMain(
        Blows({1.5f, 1.6f}), core->GetAllEntityByGroup(ActorGroup::Enemy).front()->EntityActor());
    const auto game = _battle->GetInChildren<BurstSlashMain>(true);
    const double start = Clock::GameTime();
    PointerEvent tap;
    int taps = 0;
    EXPECT_TRUE(RunUntil(
        [&]
        {
            // At 1.2 both strokes are open, 0.3 and 0.4 before their blows, and the tap has to go
            // to the first. At 1.3 the first is already graded, so the second gets the tap, again
            // 0.3 before its blow. Both are therefore Great; a tap that went to the wrong stroke
            // would leave the other without its grade.
            if (taps < 2 && Clock::GameTime() - start >= (taps == 0 ? 1.2 : 1.3))
                game->OnPointerDown(tap), ++taps;
            return game->IsFinish();
        }));
    EXPECT_EQ(core->GetBurstSlashResult(0), Result::Great);
    EXPECT_EQ(core->GetBurstSlashResult(1), Result::Great);
}

TEST_F(InterludeTest, ASkillThatIsCutShortGivesTheTimeBack)
{
    auto* system = WaitForTurn(Setting(5, TicketHall, 3));
    const auto core = BattleCore::Instance();
    core->CreateBurstSlashMain(Blows({1}), core->GetAllEntityByGroup(ActorGroup::Enemy).front()->EntityActor());
    RunFrames(10);
    // Shows that the strokes are under way, without which cutting them short would prove nothing.
    EXPECT_FLOAT_EQ(system->TimeScale.Get(), 0.25f);
    HitStopManager::Instance()->Stop(1);
    EXPECT_TRUE(HitStopManager::Instance()->IsIdle()); // no blow counts meanwhile
    core->DestroyBurstSlash();
    RunFrames(1);
    EXPECT_FLOAT_EQ(system->TimeScale.Get(), 3);
    // The same call as before now takes hold, so it was the strokes that kept the first one out.
    HitStopManager::Instance()->Stop(1);
    EXPECT_FALSE(HitStopManager::Instance()->IsIdle());
}

TEST_F(InterludeTest, ThreeSmallBlowsRingTheBell)
{
    constexpr int64_t Joss = 1101400;
    constexpr auto Points = MstBattleExtraPointTypeEnum::BurstSlash;
    // Everybody but Joss is taken out, so that the turns which are played for the player are all
    // Joss's. The places stay in the map with null in them.
    const auto setting = Setting(60, TicketHall, 60);
    for (auto& [position, unit] : setting->PartyData->Units)
        unit = position == MstPartyUnitPositionEnum::Main1 ? Member(Joss, 60) : nullptr;
    auto* system = WaitForTurn(setting);
    const Handle<CharacterActor> joss = system->ActiveCharacter();
    std::vector<int64_t> seen;
    EXPECT_TRUE(Play(
        system,
        [&](CharacterActor* active)
        {
            const int64_t points = active->Status->GetExtraPoint(Points);
            // Play may ask many times while the points stand still, so only changes are noted: 0,
            // 0, 1, 1, 2 becomes 0, 1, 2.
            if (seen.empty() || seen.back() != points)
                seen.push_back(points);
            // The first skill gathers a point each time; with 3 of them the third skill is chosen,
            // which spends them all.
            const auto skill = active->Status->GetSkillRecords()[points >= 3 ? 2 : 0];
            // A skill that can't be used would leave the turn open for good, so the turn is given
            // up instead.
            if (CanInvoke(*skill, *active->Status))
                system->ReserveSkill(skill, active);
            else
                system->FinishTurn();
        },
        [&] { return system->IsBattleFinished() || seen.size() >= 5; }));
    // The fifth entry is the drop to 0 after the third point, and the fight is stopped as soon as
    // it is noted.
    EXPECT_EQ(seen, (std::vector<int64_t>{0, 1, 2, 3, 0}));
}

TEST_F(InterludeTest, CoatsHaveSomethingFromTheirStrokesAndKnots)
{
    constexpr int64_t Joss = 1101400, Nettie = 1101300;
    const auto setting = Setting(60, TicketHall, 60);
    for (auto& [position, unit] : setting->PartyData->Units)
        unit = position == MstPartyUnitPositionEnum::Main1 ? Member(Joss, 60)
            : position == MstPartyUnitPositionEnum::Main2  ? Member(Nettie, 60)
                                                           : nullptr;
    WaitForTurn(setting);
    EntityStatus* joss = BattleCore::Instance()->GetPlayerActor(Joss);
    EntityStatus* nettie = BattleCore::Instance()->GetPlayerActor(Nettie);
    ASSERT_TRUE(joss && nettie);
    // Gives a fighter an ability element directly, whatever the coat has been taught in the
    // setting.
    const auto learn = [](EntityStatus* fighter, int64_t element)
    { fighter->AddAbilityElementData(MakeRef<AbilityElementData>(AbilityElementData{.AbilityElementId = element})); };
    learn(joss, 11014003);
    learn(joss, 11014004);
    learn(nettie, 11013002);

    const int64_t attack = joss->GetAtk();
    // The triggers are set off by hand, so no strokes or knots have to be played for their
    // effects.
    InvokeAbility(*joss, MstAbilityTriggerEnum::BeforeBurstSlash);
    EXPECT_GT(joss->GetAtk(), attack);
    // Emptied first, so that the whole reading below is the gain: a tenth of the maximum, rounded
    // down.
    joss->SetOverDrivePoint(0);
    InvokeAbility(*joss, MstAbilityTriggerEnum::InvokeBurstSlash);
    EXPECT_EQ(joss->GetOverDrivePoint(), joss->GetOverDriveMax() / 10);
    // With 1 Hp left there is room for healing to show.
    nettie->SetCurrentHp(1);
    InvokeAbility(*nettie, MstAbilityTriggerEnum::CompleteSpell);
    EXPECT_GT(nettie->Hp(), 1);
}

TEST_F(InterludeTest, AKnotIsDrawnInOneLine)
{
    struct Case
    {
        const char* What;
        // Cut down to as many as the knot has, so 99 means the whole line. 4 stops on the way, and
        // 0 never puts the finger down.
        size_t Points; // that the finger passes
        bool IsPaused;
        double Dice;
        bool IsComplete;
    };
    // The dice are set against the drawing: a drawn knot holds at 0.9, where luck alone fails, and
    // a half drawn one fails even at 0. Luck decides only for a knot that nobody has touched, with
    // 0.1 for and 0.9 against.
    const Case cases[]{{"drawn", 99, false, 0.9, true}, {"half drawn", 4, false, 0, false},
        {"drawn, with the menu in between", 99, true, 0.9, true}, {"untouched, and lucky", 0, false, 0.1, true},
        {"untouched", 0, false, 0.9, false}};
    constexpr int64_t Bowline = 92000002;

    WaitForTurn(Setting(5, TicketHall, 3));
    const auto core = BattleCore::Instance();
    for (const auto& form : MasterdataAccessor::Instance().Get<MstSkillSpellElementRecord>().GetSet(Bowline))
        for (const Case& c : cases)
        {
            SCOPED_TRACE(form->Path + ", " + c.What);
            const auto spell = core->CreateSpellMain(form);
            ASSERT_TRUE(spell);
            // Time enough to appear; a knot must not be over before anybody has had a chance to
            // draw it.
            RunFrames(60);
            EXPECT_FALSE(spell->IsFinish());
            if (c.IsPaused)
            {
                // The hold lasts until the end of this block. For 300 frames the knot must not run
                // out, and afterwards it has to be drawable as if nothing had been.
                const BattleNews::Hold menu(BattleNews::Show::Pause);
                RunFrames(30 * 10);
                EXPECT_FALSE(spell->IsFinish());
            }
            const auto drawing = spell->GetSceneObject()->GetInChildren<SpellDrawing>();
            const auto points = spell->GetSceneObject()->GetAllInChildren<SpellTargetPoint>();
            PointerEvent finger;
            for (size_t i = 0; i < std::min(points.size(), c.Points); ++i)
            {
                // Pointer events are in screen coordinates, so the point's place on the canvas is
                // converted first.
                finger.Position = Canvas::ToScreen(points[i]->GetSceneObject());
                // One line means one touch: the finger goes down on the first point and is dragged
                // over the others without being lifted.
                i == 0 ? drawing->OnPointerDown(finger) : drawing->OnDrag(finger);
                RunFrames(2);
            }
            if (c.Points > 0)
                drawing->OnPointerUp(finger);
            // Set just before the knot is decided and put back to 0.5 afterwards, as the dice
            // belong to the fixture and serve the next case too.
            _dice.Share = c.Dice;
            EXPECT_TRUE(RunUntil([&] { return spell->IsFinish(); }));
            EXPECT_EQ(spell->IsComplete(), c.IsComplete);
            core->DestroySpellMain();
            _dice.Share = 0.5;
        }
}

TEST_F(InterludeTest, ASecondWindHasTheScreenToItselfAndGivesTheSpeedBack)
{
    struct Case
    {
        const char* What;
        bool IsShort;
        float SkipAt; // real seconds; below 0: never
        float Least, Most; // until the blow
    };
    // A skip at 0.1 comes before the button is there, so the scene lasts as long as a whole one.
    // From 0.5 on the skip counts, and the blow follows soon after the click: at 3 seconds in,
    // between 2.9 and 3.3.
    const Case cases[]{{"whole", false, -1, 3.5f, 4.2f}, {"skipped while the sea closes", false, 0.1f, 3.5f, 4.2f},
        {"skipped at once", false, 0.5f, 0.4f, 0.8f}, {"skipped late", false, 3, 2.9f, 3.3f},
        {"always short", true, -1, 0.9f, 1.4f}};

    auto* system = WaitForTurn(Setting(5, TicketHall, 30));
    const auto core = BattleCore::Instance();
    const Handle<CharacterActor> active = system->ActiveCharacter();
    const auto skip = Find<AppButton>("Skip");
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.What);
        system->Settings.SkipOverDrive =
            c.IsShort ? BattleSettings::SkipOverDriveEnum::SkipAlways : BattleSettings::SkipOverDriveEnum::Invalid;
        Coroutine scene;
        // Nothing else moves this coroutine on: it goes a step only when Update is called, hence
        // the calls inside the conditions.
        scene.Start(core->CreateOverDriveCutScene(active));
        scene.Update();
        // The comma first moves the scene on and then looks at the scale. Time is taken from the
        // moment the scale is 1.
        EXPECT_TRUE(RunUntil([&] { return scene.Update(), system->TimeScale.Get() == 1; }));
        const double start = Clock::RealTime();
        bool isSkipped = c.SkipAt < 0;
        EXPECT_TRUE(RunUntil(
            [&]
            {
                if (!isSkipped && Clock::RealTime() - start >= double(c.SkipAt))
                {
                    // Noted before the button is looked at, so there is one try only; a click that
                    // comes too soon isn't made up for later.
                    isSkipped = true;
                    if (skip->GetSceneObject()->IsActive()) // not before the scene has begun
                        skip->OnClick();
                }
                scene.Update();
                // The short form has no button to press, in no frame of it.
                EXPECT_FALSE(c.IsShort && skip->GetSceneObject()->IsActive());
                return scene.IsCompleted();
            }));
        const double seconds = Clock::RealTime() - start;
        EXPECT_GE(seconds, c.Least);
        EXPECT_LE(seconds, c.Most);
        EXPECT_FLOAT_EQ(system->TimeScale.Get(), 3);
        EXPECT_FALSE(skip->GetSceneObject()->IsActive());
        EXPECT_FALSE(core->Clock.IsStopped);
        // Unloading and leaving the mode belong to the caller, even after a scene that has run to
        // its end. Two frames later its objects have to be gone, before the next case makes them
        // again.
        core->UnloadOverDriveCutScene();
        core->SetOverDriveSceneMode(BattleCore::OverDriveSceneMode::None);
        RunFrames(2);
        EXPECT_FALSE(FindObjectInChildren(_battle, "SecondWind"));
    }
}

TEST_F(InterludeTest, ASecondWindThatIsCutShortLeavesNothingBehind)
{
    auto* system = WaitForTurn(Setting(5, TicketHall, 30));
    const auto core = BattleCore::Instance();
    Coroutine scene;
    scene.Start(core->CreateOverDriveCutScene(system->ActiveCharacter()));
    for (int frame = 0; frame < 40; ++frame, FrameLoop::RunFrame())
        scene.Update();
    // The scene has to be in full swing here, or the checks after the stop would pass without
    // having tested anything.
    EXPECT_FLOAT_EQ(system->TimeScale.Get(), 1);
    EXPECT_TRUE(core->IsCutScene());
    scene.Stop();
    core->UnloadOverDriveCutScene();
    // No frame has run since the stop, so speed, cut scene and clock have to be put right by Stop
    // and the unloading themselves.
    EXPECT_FLOAT_EQ(system->TimeScale.Get(), 3);
    EXPECT_FALSE(core->IsCutScene());
    EXPECT_FALSE(core->Clock.IsStopped);
}
