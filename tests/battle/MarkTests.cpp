/*
 * Checks the marks that lie over the figures of a fight: gauges, status bars, names, flying
 * numbers, and the way they make room for each other. Each test builds statuses and bare figures,
 * changes them by hand, lets a set number of frames pass and reads what the canvas holds. Thirty
 * frames make one second, so the frame counts are timings that the marks have to keep. The later
 * tests hang bars on a shared control and compare GetFreePlace, where a bar would stand, with the
 * place its Offset2D moves it to. Such offsets need some frames to settle, hence the waits before
 * they are read.
 */
#include "battle/hud/BattleMarks.hpp"
#include "battle/hud/BreakGauge.hpp"
#include "battle/hud/CharacterUiControl.hpp"
#include "battle/hud/EntityStatusBar.hpp"
#include "battle/hud/FlyTexts.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/camera/Camera.hpp"
#include "tests/battle/BattleCanvasTest.hpp"
#include "tests/OpenScene.hpp"

using namespace App;

namespace
{

// It belongs to the enemy group whatever status it is given, so the status of a crew member also
// hangs on an enemy figure here.
struct Figure final : EntityActor
{
    Figure() : EntityActor(ActorGroup::Enemy) {}
};

// Marks over statuses and figures that no fight moves.
class MarkTest : public BattleCanvasTest
{
protected:
    void SetUp() override
    {
        BattleCanvasTest::SetUp();
        _camera = new SceneObject("Camera");
        // Seen from z = -10 a greater z is farther away, and a figure at the origin is in view
        // until the camera moves past it.
        _camera->GetTransform()->SetLocalPosition({0, 0, -10});
        _camera->Add<Camera>();
    }

    // The status is shared with the caller, who can hurt or change it later and see the marks
    // follow. The object is left to the scene, so the pointer is good as long as the scene keeps
    // it.
    static Figure* Stand(const Ref<EntityStatus>& status, Vector3 place = {})
    {
        auto* figure = (new SceneObject("Figure"))->Add<Figure>();
        figure->Status = status;
        figure->GetTransform()->SetLocalPosition(place);
        return figure;
    }
    // Over a foe there; the other bar is that of the crew.
    static Handle<EntityStatusBar> HangName(
        CharacterUiControl* control, Vector3 place, const char* source = "battle/marks/EnemyStatusBar")
    {
        // Even under the crew's bar the status is that of a crab; the source changes the bar and
        // not who is below it.
        auto* figure = Stand(MakeEnemy(Crab), place);
        // Each bar gets a group of its own. The control orders and places these groups, so two
        // bars in one group could not be told apart by it.
        auto* group = new SceneObject("Marks", control->GetSceneObject());
        control->AddEntityActor(figure, group);
        const auto bar = Instantiate<EntityStatusBar>(Template::Find(source), group);
        bar->Initialize(figure);
        // An active bar claims room among the others. Tests set it to Inactive later to take a
        // name out of play without destroying it.
        bar->SetMode(EntityStatusBar::Mode::Active);
        return bar;
    }

    SceneObject* _camera = nullptr;
};

} // namespace

// The delayed gauge waits 45 frames after the latest blow and then runs down to the real value.
// Blows come 15 frames apart, so each one starts the wait again. Counted from the first blow it
// would be over at frame 45, yet at frame 74, which is 44 after the third blow, the delayed gauge
// must still be full.
TEST_F(MarkTest, BlowsThatFollowEachOtherAreLostTogether)
{
    const auto crab = MakeEnemy(Crab, 5);
    const auto gauge = Make<HpGauge>("battle/HpGauge");
    const auto* now = FindObjectInChildren(gauge->GetSceneObject(), "Hp")->Get<QelUIGauge>().operator->();
    const auto* lost = FindObjectInChildren(gauge->GetSceneObject(), "HpGaugeDelay")->Get<QelUIGauge>().operator->();
    gauge->SetEntityActor(crab.get(), true);
    RunFrames(2);
    for (int blow = 0; blow < 3; ++blow)
    {
        // A quarter of what is left goes each time, so about 0.75 * 0.75 * 0.75 = 42 % remain and
        // the crab survives all three.
        crab->AddDamage(crab->Hp() / 4);
        RunFrames(15);
        EXPECT_EQ(now->Value(), crab->HpRate());
        EXPECT_EQ(lost->Value(), 1);
    }
    RunFrames(29); // 1.5 s after the last one
    EXPECT_EQ(lost->Value(), 1);
    // Now 59 frames have passed since the last blow and the gauge is on its way down; 18 more, 77
    // in all, and it has caught up.
    RunFrames(15);
    EXPECT_GT(lost->Value(), now->Value());
    EXPECT_LT(lost->Value(), 1);
    RunFrames(18);
    EXPECT_EQ(lost->Value(), now->Value());

    crab->AddDamage(crab->Hp());
    // The status is at zero already, but the gauge answers for what it shows, so whoever waits for
    // it sees the last blow run out first.
    EXPECT_FALSE(gauge->IsZeroHp());
    // One frame to take the blow in, 45 of waiting and 32 for running down.
    RunFrames(1 + 45 + 32);
    EXPECT_TRUE(gauge->IsZeroHp());
}

// The clip depends on the stage the points are in, and the two signs on how the stage changed.
// From 12 to 9 a stage is lost and Plus shows; from 9 to 8 the stage stays the same and nothing
// shows; from 0 to 3 points come back and Heal shows instead.
TEST_F(MarkTest, TheFewerBlowsAreLeftTheMoreItStirs)
{
    const auto boss = MakeEnemy(Overdue, 5);
    ASSERT_GT(boss->GetBaseBreakPoint(), 0);
    const auto gauge = BreakGauge::Create(_canvas);
    const auto clips = gauge->Get<ClipPlayer>();
    const SceneObject* plus = FindObjectInChildren(gauge->GetSceneObject(), "Plus");
    const SceneObject* heal = FindObjectInChildren(gauge->GetSceneObject(), "Heal");
    // Points can be added but not set here, so the difference to the wanted number is added. This
    // comes before Initialize, so the gauge begins at 12 and the first case changes nothing.
    boss->AddCurrentBreakPoint(12 - boss->CurrentBreakPoint());
    gauge->Initialize(boss.get(), true);
    const struct
    {
        int32_t Points;
        const char* Clip;
        bool HasPlus, HasHeal;
    } cases[] = {{12, "01Loop", false, false}, {9, "02Loop", true, false}, {8, "02Loop", false, false},
        {4, "03Loop", true, false}, {0, "Default", true, false}, {3, "03Loop", false, true}};
    // The order of the cases matters, as each one is judged against the points that the case
    // before it left.
    for (const auto& [points, clip, hasPlus, hasHeal] : cases)
    {
        boss->AddCurrentBreakPoint(points - boss->CurrentBreakPoint());
        RunFrames(2);
        EXPECT_EQ(plus->IsActive(), hasPlus) << points;
        EXPECT_EQ(heal->IsActive(), hasHeal) << points;
        // Both signs are brief: they show two frames after the change and must be gone after 62,
        // while the clip of the stage goes on.
        RunFrames(60);
        EXPECT_TRUE(clips->Find(clip)->IsPlaying) << points;
        EXPECT_FALSE(plus->IsActive() || heal->IsActive());
    }
}

TEST_F(MarkTest, AStatusBarShowsWhatChangesIt)
{
    const auto crab = MakeEnemy(Crab, 5);
    const auto bar = Make<EntityStatusBar>("battle/marks/EnemyStatusBar");
    bar->Initialize(Stand(crab));
    // Joins the picture names in the order of the children, so the comparison covers which icons
    // there are and also how they are sorted.
    const auto shown = [&]
    {
        std::string icons;
        for (const auto& icon : bar->GetSceneObject()->GetAllInChildren<StatusEffectIcon>(true))
            icons += FindObjectInChildren(icon->GetSceneObject(), "Image")->Get<Image>()->Picture + " ";
        return icons;
    };
    const auto add = [&](MstCharaStatusTypeEnum type, int32_t rate)
    { crab->AddStatusEffectData({.StatusType = type, .RateValue = FixedValueInt64(rate), .Turn = 3}); };
    add(MstCharaStatusTypeEnum::Speed, -10);
    add(MstCharaStatusTypeEnum::Defense, 20);
    add(MstCharaStatusTypeEnum::Attack, 20);
    RunFrames(1);
    EXPECT_EQ(shown(), "icon/slash icon/wall icon/wave1 ");
    // The ailment comes after the three effects. It uses a picture that is there already and still
    // gets an icon of its own, so equal pictures are not merged.
    crab->AddStatusAilmentData({.StatusAilment = MstStatusAilmentEnum::Break, .Turn = 1});
    RunFrames(1);
    EXPECT_EQ(shown(), "icon/slash icon/wall icon/wave1 icon/wall ");

    // It follows its figure, hides behind the camera, and goes when nothing is left.
    bar->SetMode(EntityStatusBar::Mode::Active);
    RunFrames(1);
    EXPECT_TRUE(bar->UiRoot()->IsActive());
    // At z = 10 the camera has the figure behind its back. A point behind a camera can still be
    // projected onto the screen, so the bar has to hide by itself.
    _camera->GetTransform()->SetLocalPosition({0, 0, 10});
    RunFrames(1);
    EXPECT_FALSE(bar->UiRoot()->IsActive());
    _camera->GetTransform()->SetLocalPosition({0, 0, -10});
    RunFrames(1);
    // The bar outlives its figure's last blow: it is still there ten frames later and has
    // destroyed itself by frame 90, which turns the handle false.
    crab->AddDamage(crab->Hp());
    RunFrames(10);
    EXPECT_TRUE(bar);
    RunFrames(80);
    EXPECT_FALSE(bar);
}

TEST_F(MarkTest, TheCrewIsIntroduced)
{
    const auto bar = Make<EntityStatusBar>("battle/marks/PlayerStatusBar");
    bar->Initialize(Stand(MakePlayer(Gorm)));
    bar->PlayNameAnimation();
    const SceneObject* name = FindObjectInChildren(bar->GetSceneObject(), "Name");
    // The name is fully opaque by frame 20 and switched off again by frame 80. Other tests here
    // count on that span when they wait for names to come and go.
    RunFrames(20);
    EXPECT_TRUE(name->IsActiveInTree());
    EXPECT_EQ(name->Get<CanvasGroup>()->Opacity, 1);
    EXPECT_EQ(name->GetInChildren<Label>()->Text, "Gorm");
    RunFrames(60);
    EXPECT_FALSE(name->IsActive());
}

TEST_F(MarkTest, OnlyWhoeverIsThereIsIntroduced)
{
    const auto bar = Make<EntityStatusBar>("battle/marks/PlayerStatusBar");
    bar->Initialize(Stand(MakePlayer(Gorm)));
    // A request made while the bar is inactive is dropped, not kept for later: 20 frames after the
    // bar is back, when a played name would be visible, there is none.
    bar->GetSceneObject()->SetActive(false);
    bar->PlayNameAnimation();
    RunFrames(20);
    bar->GetSceneObject()->SetActive(true);
    RunFrames(20);
    EXPECT_FALSE(FindObjectInChildren(bar->GetSceneObject(), "Name")->IsActive());
}

// Whoever sends a text waits for its callback, so each text has to call back exactly once, also
// when it cannot be shown. The count goes up at once for an unknown type, for a text without room
// and for a hidden layer, and after the flight for the others.
TEST_F(MarkTest, EveryTextThatFliesGivesItsPlaceBack)
{
    Figure* const figure = Stand(MakeEnemy(Crab));
    SceneObject* const layer = new SceneObject("FlyTexts", _canvas);
    SceneObject::Assemble([&] { return Instantiate(Template::Find("battle/Marks"), layer); });
    int finished = 0;
    const auto fly = [&](const FlyTextData& data)
    { BattleNews::OnFlyText(figure, data, {Always, [&finished] { ++finished; }}); };

    fly({.Type = FlyTextData::TextType(77)});
    EXPECT_EQ(finished, 1);
    // One more than there is room for. The first ones take all places and call back later; the
    // extra one calls back at once, which with the unknown type makes two.
    for (size_t i = 0; i < FlyTexts::Most + 1; ++i)
        fly({.Value = 1'234'567});
    EXPECT_EQ(finished, 2); // the last one found no room
    EXPECT_TRUE(BattleNews::IsHeld(BattleNews::Show::FlyText));
    RunFrames(2);
    EXPECT_EQ(layer->GetAllInChildren<FlyText>().size(), FlyTexts::Most);
    // By frame 42 all of them have landed, which adds Most to the two and ends the hold on the
    // news.
    RunFrames(40);
    EXPECT_EQ(finished, 2 + int(FlyTexts::Most));
    EXPECT_FALSE(BattleNews::IsHeld(BattleNews::Show::FlyText));

    fly({.Text = "GUARD", .Type = FlyTextData::TextType::Text});
    RunFrames(2);
    // Switching the layer off stops whatever would have finished the flight. The text in the air
    // must therefore call back right then, or its sender would wait forever.
    layer->SetActive(false); // a scene takes over
    EXPECT_EQ(finished, 3 + int(FlyTexts::Most));
    fly({.Value = 5});
    EXPECT_EQ(finished, 4 + int(FlyTexts::Most));
    EXPECT_FALSE(BattleNews::IsHeld(BattleNews::Show::FlyText));
}

// Later children are drawn over earlier ones, so the groups are sorted from far to near. At depths
// 9 and 1 "far" comes before "near". The group at 1.01 differs too little to be moved and stays
// behind "near" as it was added, which keeps close figures from flickering. The dead one goes last
// in spite of its depth of 90.
TEST_F(MarkTest, NearerFiguresHaveTheirMarksOnTop)
{
    auto* control = (new SceneObject("Heads", _canvas))->Add<CharacterUiControl>();
    const auto add = [&](const char* name, float far, bool isDead)
    {
        const auto status = MakeEnemy(Crab);
        if (isDead)
            status->SetDead();
        control->AddEntityActor(Stand(status, {0, 0, far}), new SceneObject(name, control->GetSceneObject()));
    };
    add("dead", 90, true);
    add("near", 1, false);
    add("far", 9, false);
    add("as near", 1.01f, false);
    RunFrames(1);
    std::string order;
    for (const SceneObject* group : control->GetSceneObject()->Children())
        order += group->Name + ", ";
    EXPECT_EQ(order, "far, near, as near, dead, ");
}

TEST_F(MarkTest, NamesAtTheWindowsEdgeCanBeRead)
{
    auto* control = (new SceneObject("Heads", _canvas))->Add<CharacterUiControl>();
    // Places are measured from the middle of the canvas, so the window reaches from minus to plus
    // half the reference width.
    const float edge = Canvas::ReferenceSize.X / 2;
    for (const float side : {-1.0f, 0.0f, 1.0f})
    {
        const auto bar = HangName(control, {side * 7, 0, 0});
        RunFrames(2);
        const Rect place = bar->GetFreePlace();
        // Makes sure the case is a real one: at x = -7 and 7 the name would stick out without its
        // offset, at 0 it would not.
        EXPECT_EQ(side != 0, place.X < -edge || place.X + place.Width > edge) << place.X;
        EXPECT_GT(place.X + bar->Offset2D.X, -edge);
        EXPECT_LT(place.X + place.Width + bar->Offset2D.X, edge);
    }
}

// Three foes stand in one line from the camera, so their names would lie on each other. The
// nearest keeps its place and the others move until no two overlap.
TEST_F(MarkTest, NamesOfFoesBehindEachOtherCanBeRead)
{
    auto* control = (new SceneObject("Heads", _canvas))->Add<CharacterUiControl>();
    std::vector<Handle<EntityStatusBar>> bars;
    for (const float far : {0.0f, 3.0f, 6.0f})
        bars.push_back(HangName(control, {0, 0, far}));
    RunFrames(60);
    EXPECT_EQ(bars[0]->Offset2D.Y, 0);
    std::vector<float> feet;
    // The sum is the lower edge after the shift. Once sorted, neighbours have to be at least one
    // name's height apart, whichever way each one went.
    for (const auto& bar : bars)
        feet.push_back(bar->GetFreePlace().Y + bar->Offset2D.Y);
    std::ranges::sort(feet);
    const float height = bars[0]->GetFreePlace().Height;
    EXPECT_GE(feet[1] - feet[0], height);
    EXPECT_GE(feet[2] - feet[1], height);

    // When the two names before it are gone, the third has no reason left to stay away and returns
    // to its free place.
    bars[0]->SetMode(EntityStatusBar::Mode::Inactive);
    bars[1]->SetMode(EntityStatusBar::Mode::Inactive);
    RunFrames(60);
    EXPECT_EQ(bars[2]->Offset2D.Y, 0);
}

TEST_F(MarkTest, NamesOfACrewThatStandsCloseTogetherCanBeRead)
{
    auto* control = (new SceneObject("Heads", _canvas))->Add<CharacterUiControl>();
    const auto near = HangName(control, {}, "battle/marks/PlayerStatusBar");
    const auto far = HangName(control, {0, 0, 1}, "battle/marks/PlayerStatusBar");
    near->PlayNameAnimation();
    far->PlayNameAnimation();
    // At this moment both names are on show, which is why the farther bar has to move.
    RunFrames(45);
    const float height = near->GetFreePlace().Height;
    // With a height of zero the comparison of distances below would hold for any place.
    EXPECT_GT(height, 0);
    EXPECT_EQ(near->Offset2D.Y, 0);
    EXPECT_NE(far->Offset2D.Y, 0);
    EXPECT_GE(std::abs(far->GetFreePlace().Y + far->Offset2D.Y - near->GetFreePlace().Y) + 1, height);
    // After 90 frames the names are off, and with them the need for room.
    RunFrames(45);
    EXPECT_EQ(far->Offset2D.Y, 0) << "its gauge hangs over its head again";
}

// A name high up on the left would lie under the turn order, so it has to go down. Both are
// brought into the coordinates of the bar's group before they are compared.
TEST_F(MarkTest, TheTurnOrderCoversNoName)
{
    const auto control = Make<BattleMarks>("battle/Marks")->GetSceneObject()->GetInChildren<CharacterUiControl>();
    const auto bar = HangName(control, {-5, 0.8f, 0});
    const SceneObject* group = bar->GetSceneObject()->Parent();
    RunFrames(60);
    const SceneObject* order = FindObjectInChildren(control->GetSceneObject()->Parent(), "TurnOrder");
    const Vector2 foot = Canvas::ToScreen(order, order->GetRect()->GetRect().Centre());
    const Rect place = bar->GetFreePlace();
    const float top = place.Y + bar->Offset2D.Y + place.Height;
    EXPECT_LT(bar->Offset2D.Y, 0);
    EXPECT_LT(top, Canvas::ToLocal(group, foot).Y);

    // nor what stands above the name: how well a blow would work
    SceneObject* sign = FindObjectInChildren(bar->GetSceneObject(), "WeakResistIcon");
    // The sign makes the mark taller. The bar must then go down further, until the sign's upper
    // edge is below the lower edge of the queue, give or take one unit.
    FindObjectInChildren(sign, "Weak")->SetActive(true);
    RunFrames(60);
    const Rect own = sign->GetRect()->GetRect();
    const Rect queue = order->GetRect()->GetRect();
    EXPECT_LE(Canvas::ToScreen(sign, {0, own.Y + own.Height}).Y, Canvas::ToScreen(order, {0, queue.Y}).Y + 1);
}

// It comes and goes, and there is room above it.
TEST_F(MarkTest, ANoteCoversNoName)
{
    // The control learns from its "notes" which objects it has to keep clear of, here the one
    // named Note beside it.
    OpenScene(R"([{"name": "Camera", "at": [0, 0, -10], "Camera": {}}, {"name": "Canvas", "Canvas": {}, "children": [
        {"name": "Note", "size": [400, 80]}, {"name": "Heads", "CharacterUiControl": {"notes": ["Note"]}}]}])");
    const auto control = Scene::FindComponent<CharacterUiControl>();
    const auto bar = HangName(control, {});
    RunFrames(2);
    const SceneObject* note = control->GetSceneObject()->Parent()->Children().front();
    // Puts the note right over the name, so the name has to leave. The note is 80 high and
    // measured from its middle, so its upper edge is at 40.
    note->GetRect()->AnchoredPosition.Y = bar->GetFreePlace().Centre().Y;
    RunFrames(60);
    const float foot = bar->GetFreePlace().Y + bar->Offset2D.Y;
    EXPECT_GE(Canvas::ToScreen(bar->GetSceneObject()->Parent(), {0, foot}).Y + 1, Canvas::ToScreen(note, {0, 40}).Y);
}

// Two rules work against each other here: names push each other apart, and the turn order bounds
// them from above. Sixteen heights from -2 to 1.75 are tried, as a solution that holds at one
// height may fail at the next.
TEST_F(MarkTest, NamesThatMakeRoomForEachOtherStayOutOfTheTurnOrder)
{
    const auto control = Make<BattleMarks>("battle/Marks")->GetSceneObject()->GetInChildren<CharacterUiControl>();
    const SceneObject* order = FindObjectInChildren(control->GetSceneObject()->Parent(), "TurnOrder");
    const Vector2 edge = Canvas::ToScreen(order, {0, order->GetRect()->GetRect().Y});
    for (float high = -2; high < 2; high += 0.25f)
    {
        std::vector<Handle<EntityStatusBar>> bars;
        for (const float more : {0.0f, 0.1f, 0.2f}) // farther ones look out above the others
            bars.push_back(HangName(control, {-3, high + more, more}));
        RunFrames(90);
        std::vector<float> feet;
        for (const auto& bar : bars)
        {
            const float foot = bar->GetFreePlace().Y + bar->Offset2D.Y;
            const float top = Canvas::ToLocal(bar->GetSceneObject()->Parent(), edge).Y;
            EXPECT_LE(foot + bar->GetFreePlace().Height, top + 1) << high;
            feet.push_back(foot);
        }
        std::ranges::sort(feet);
        const float height = bars[0]->GetFreePlace().Height;
        EXPECT_GE(feet[1] - feet[0], height - 1) << high;
        EXPECT_GE(feet[2] - feet[1], height - 1) << high;
        // The bars of this height would otherwise still claim room when the next three are hung.
        for (const auto& bar : bars)
            bar->SetMode(EntityStatusBar::Mode::Inactive);
    }
}

TEST_F(MarkTest, NoNameLeavesTheScreenAbove)
{
    const auto control = Make<BattleMarks>("battle/Marks")->GetSceneObject()->GetInChildren<CharacterUiControl>();
    const auto bar = HangName(control, {1, 2.6f, 0});
    const SceneObject* group = bar->GetSceneObject()->Parent();
    RunFrames(60);
    const Rect place = bar->GetFreePlace(), screen = _canvas->GetRect()->GetRect();
    const float top = Canvas::ToScreen(_canvas, {0, screen.Y + screen.Height}).Y;
    // Takes the lower edge of a name in its group and returns its upper edge on the screen, so
    // that it can be compared with the canvas's.
    const auto topAt = [&](float y) { return Canvas::ToScreen(group, {place.X, y + place.Height}).Y; };
    // Without the shift the name would stick out above, so the next line tests more than a name
    // that fits anyway.
    EXPECT_GT(topAt(place.Y), top); // where it would be
    EXPECT_LE(topAt(place.Y + bar->Offset2D.Y), top + 1);
}
