#include "tests/driver/Journey.hpp"

#include "engine/Clock.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/ground/NavigationAgent.hpp"
#include "engine/Program.hpp"
#include "engine/Scene.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/Label.hpp"
#include "tests/driver/Shown.hpp"
#include "tests/Main.hpp"

#include <filesystem>

using namespace Engine;

namespace
{

// A menu whose button opens a panel a little later.
struct Menu : Component
{
    static inline int Taps = 0;
    Handle<SceneObject> _panel;
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_panel));
        fields.BindOperations(this, NAMED(&Menu::OnTapOpen));
    }
    void OnTapOpen()
    {
        ++Taps;
        Run(Open(this));
    }
    static Routine Open(Handle<Menu> self)
    {
        co_yield Seconds{0.5f};
        self->_panel->SetActive(true);
    }
};

HOVRA_COMPONENT(Menu)

// Stands in for the game's stick: its middle is where the finger has gone a good way, and the figure goes where it
// pushes from there.
struct ScreenJoystickInput : Component, IDrag
{
    Handle<NavigationAgent> _walker;
    std::optional<Vector2> _middle;
    Vector2 _push;
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_walker)); }
    void OnDrag(PointerEvent& event) override
    {
        if (!_middle && (event.Position - event.PressPosition).Length() > 100)
            _middle = event.Position;
        _push = event.Position - _middle.value_or(event.Position);
    }
    void OnEndDrag(PointerEvent&) override
    {
        _middle.reset();
        _push = {};
    }
    void EachFrame() override { _walker->Move(Vector3(_push.X, 0, _push.Y) / std::max(_push.Length(), 1.0f) * 0.2f); }
};

HOVRA_COMPONENT(ScreenJoystickInput)

// Two rooms, a wall between them with a way round it in the north.
constexpr const char* TheField = R"([{"name": "Canvas", "Canvas": {}, "children": [
    {"name": "Stick", "anchor": "stretch", "Image": {}, "ScreenJoystickInput": {"walker": "Player"}},
    {"name": "Map", "at": [400, 0], "size": [200, 200], "Image": {}, "Gestures": {"OnPinch": "Gauge.OnPinch", "OnSwipe": "Gauge.OnSwipe"},
     "Gauge": {}, "children": [{"name": "Told", "anchor": "stretch", "Label": {"IsTouchable": false}}]}]},
    {"name": "Ground", "NavigationGround": {}, "children": [
        {"name": "West", "at": [-6, 0, 0], "Surface": {"Size": [9, 0.1, 20]}}, {"name": "East", "at": [6, 0, 0], "Surface": {"Size": [9, 0.1, 20]}},
        {"name": "North", "at": [0, 0, 8], "Surface": {"Size": [9, 0.1, 4]}}]},
    {"name": "Player", "tag": "Player", "at": [-6, 0, -6], "NavigationAgent": {}},
    {"name": "Chest", "at": [6, 0, -6]}, {"name": "Moon", "at": [0, 90, 0]}
])";

struct Gauge : Component
{
    void Bind(SceneFields& fields) override { fields.BindOperations(this, NAMED(&Gauge::OnPinch, &Gauge::OnSwipe)); }
    void Show(const std::string& text) { GetSceneObject()->GetInChildren<Label>()->Text = text; }
    void OnPinch(float more) { Show("apart " + std::to_string(std::lround(_apart += more))); }
    void OnSwipe(const Swipe& swipe) { Show("swipe " + std::to_string(std::lround(swipe.Length))); }
    float _apart = 0;
};

HOVRA_COMPONENT(Gauge)

constexpr const char* TheScene = R"([{"name": "Canvas", "Canvas": {}, "Menu": {"panel": "Panel"}, "children": [
    {"name": "Open", "size": [200, 60], "Image": {}, "Button": {"OnClick": "Menu.OnTapOpen"}},
    {"name": "Off", "at": [0, 100], "size": [200, 60], "Image": {}, "Button": {"Interactable": false}},
    {"name": "Beyond", "at": [800, 0], "size": [200, 60], "Image": {}, "Button": {}},
    {"name": "List", "at": [400, 0], "size": [200, 300], "Image": {}, "children": [{"name": "View", "size": [200, 60], "RectMask": {}, "children": [
        {"name": "Row", "size": [200, 60], "Image": {}, "Button": {}}, {"name": "Row", "at": [0, -100], "size": [200, 60], "Image": {}, "Button": {}}]}]},
    {"name": "Panel", "active": false, "anchor": "stretch", "Image": {}, "children": [
        {"name": "Title", "size": [200, 60], "Label": {"Text": "Two words", "IsTouchable": false}},
        {"name": "Name", "at": [0, -100], "size": [200, 60], "Image": {}, "InputField": {"TextLabel": "Written"},
         "children": [{"name": "Written", "anchor": "stretch", "Label": {"IsTouchable": false}}]}]}
]}])";

class JourneyTest : public testing::Test
{
protected:
    ContentFiles::Reader Before;

    static void SetUpTestSuite() { EventSystem::Start(); }
    void SetUp() override
    {
        Clock::Start(true);
        Before = ContentFiles::SetReader(
            [](const std::string& path)
            {
                return path == "scenes/Menu.json" ? std::optional<std::string>(TheScene)
                    : path == "scenes/Wall.json"  ? R"([{"name": "Canvas", "Canvas": {}}])"
                    : path == "scenes/Field.json" ? std::optional<std::string>(TheField)
                                                  : std::nullopt;
            });
        Scene::Load("Menu");
    }
    void TearDown() override
    {
        Scene::Clear();
        ContentFiles::SetReader(Before);
    }
    static std::string Play(const std::string& script)
    {
        Journey journey("j", script);
        for (const char* request : {"login", "home", "login"})
            journey.AddRequest(request);
        while (!journey.IsOver())
        {
            FrameLoop::RunFrame();
            journey.Update();
        }
        journey.EndRun();
        EXPECT_EQ(journey.RestartLine(), 0) << "what has ended, well or not, is not begun anew";
        return journey.Fault();
    }
};

} // namespace

TEST_F(JourneyTest, PlaysTheApp)
{
    EXPECT_EQ(Play(R"(
        # comes after a moment
        wait-scene Menu 5
        expect-hidden Panel
        tap Open
        expect-text Panel/Title Two words
        expect-around Panel/Title Open
        tap Name
        type Tarry
        expect-text Written Tarry
        expect-request login
        expect-request login
        expect-request none
    )"),
        "");
    Shown::Find("Panel/Title").front()->Get<Label>()->Text = "Two\n<b>words</b>";
    EXPECT_EQ(Shown::WhoShows("wo wor"), "  Canvas/Panel/Title \"Two words\": Menu\n");
}

TEST_F(JourneyTest, ATextThatTheWindowsEdgeCutsIsAFault)
{
    EXPECT_EQ(Play("tap Open\nexpect-shown Panel\nframe 75"), "");
    Shown::Find("Panel/Title").front()->GetRect()->AnchoredPosition = {Canvas::ReferenceSize.X / 2, 0};
    EXPECT_TRUE(Play("frame 75").starts_with("j:1: frame 75: the window's edge cuts through\n  Canvas/Panel/Title"));
}

TEST_F(JourneyTest, AFingerWaitsUntilTheGameListens)
{
    int busy = 10, asked = 0;
    Menu::Taps = 0;
    Journey journey("j", "tap Open\nexpect-shown Panel");
    journey.IsBusy = [&busy]
    {
        EXPECT_TRUE(busy <= 0 || Menu::Taps == 0);
        return --busy > 0;
    };
    journey.IsDeaf = [&asked](const SceneObject*) { return ++asked == 3; }; // just as the finger leaves
    while (!journey.IsOver())
    {
        FrameLoop::RunFrame();
        journey.Update();
    }
    EXPECT_EQ(journey.Fault(), "");
    EXPECT_LE(busy, 0);
    EXPECT_EQ(Menu::Taps, 2) << "the first one is taken for lost";
}

TEST_F(JourneyTest, AnErrorThatTheGameTellsOfIsToBeExpected)
{
    const std::pair<const char*, const char*> cases[] = {
        {"frame 5", "j:1: frame 5: the game tells of an error: why\n"},
        {"tap Open\nexpect-text Panel/Title Two words\nframe 5", ""},
        {"trouble 5\nframe 5", ""},
    };
    for (const auto& [script, fault] : cases)
    {
        Journey journey("j", script);
        journey.MakeTrouble = [](int) {};
        journey.TellError = [frame = 0]() mutable
        { return ++frame > 3 ? std::vector<std::string>{"Two words", "why"} : std::vector<std::string>(); };
        while (!journey.IsOver())
        {
            FrameLoop::RunFrame();
            journey.Update();
        }
        EXPECT_TRUE(journey.Fault().starts_with(fault) && journey.Fault().empty() == !*fault) << journey.Fault();
    }
}

TEST_F(JourneyTest, LeadsFiguresAndMovesFingers)
{
    EXPECT_EQ(Play("load-scene Field\nwalk-to Chest"), "");
    const auto place = []
    {
        for (const SceneObject* root : Scene::Active()->Roots())
            if (root->Name == "Player")
                return root->GetTransform()->Position();
        return Vector3();
    };
    EXPECT_LT((place() - Vector3(6, 0, -6)).Length(), 1);
    const float before = place().Z;
    EXPECT_EQ(Play("steer 0 1 1"), "");
    EXPECT_NEAR(place().Z - before, 6, 0.5f);
    EXPECT_EQ(Play("pinch Map 150\nexpect-text Told apart 150\npinch Map -100\nexpect-text Told apart 50"), "");
    EXPECT_EQ(Play("swipe Map -300 0\nexpect-text Told swipe 300"), "");
    EXPECT_NE(Play("walk-to Moon"), "");
}

TEST_F(JourneyTest, KeepsPicturesOfWhatIsThereForAMomentOnly)
{
    ASSERT_EQ(Play("wait-scene Menu 5"), "");
    Window::SetSize({720, 360});
    const std::string folder = testing::TempDir() + "flashes";
    const auto count = [&folder]
    { return std::distance(std::filesystem::directory_iterator(folder), std::filesystem::directory_iterator()); };
    Journey journey("j", "watch " + folder + "\nframe 60\nwatch");
    const Handle<SceneObject> panel = Scene::Active()->Roots().front()->Get<Menu>()->_panel;
    for (int frame = 0; !journey.IsOver(); ++frame)
    {
        panel->SetActive(frame == 20 || frame == 21 || frame >= 40);
        FrameLoop::RunFrame();
        journey.Update();
        if (frame == 39)
            EXPECT_EQ(count(), 1) << "it was there for two frames";
    }
    EXPECT_EQ(journey.Fault(), "");
    EXPECT_EQ(count(), 1) << "what stays is none";
    Program::StopDrawing();
    Window::SetSize({1440, 720});
    std::filesystem::remove_all(folder);
}

TEST_F(JourneyTest, SaysWhatWentWrong)
{
    const std::pair<const char*, const char*> cases[] = {
        {"wait-scene Menu\ntap Close 1",
            "j:2: tap Close 1: nothing on the screen is called so\nOn the screen stood:\n"},
        {"tap Off 1", "j:1: tap Off 1: it is disabled"},
        {"tap Beyond 1", "its middle lies outside the window"},
        {"tap Row#1\ntap Row#2 1", "j:2: tap Row#2 1: its list has scrolled it out of sight"},
        {"tap Row#3 1", "nothing on the screen is called so"},
        {"tap List#1/Row 1", "nothing on the screen is called so"},
        {"tap Open\nexpect-shown Panel\ntap Open 1", "j:3: tap Open 1: it is covered by Canvas/Panel"},
        {"expect-text Title Three words", "it says \"Two words\""},
        {"expect-around Panel Open", "it doesn't lie closely round it"},
        {"expect-request home\nexpect-request home", "only these were sent: login"},
        {"expect-request home\nexpect-request none", "these were sent: login"},
        {"jump", "j:1: jump : there is no such step"},
    };
    for (const auto& [script, fault] : cases)
    {
        const std::string told = Play(script);
        EXPECT_NE(told.find(fault), std::string::npos) << script << "\n" << told;
        EXPECT_NE(told.find("Canvas/Off (disabled)"), std::string::npos) << told;
    }
}

TEST_F(JourneyTest, AClumsyPlayerFindsDeadEnds)
{
    EXPECT_EQ(Play("monkey 50 1"), "");
    EXPECT_NE(Play("load-scene Wall\nmonkey 2000 1\nframe 1").find("nothing changes any more"), std::string::npos);
    Window::SetSize({1440, 720});
    std::filesystem::remove("j-monkey.log");
}
