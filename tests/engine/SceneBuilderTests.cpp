/*
 * Builds scenes from JSON text held in memory and checks the objects, fields, references,
 * templates and error messages that come out. The fixture puts its own reader before the content
 * files, so a test fills Files first and then calls LoadScene, which runs frames until the load is
 * done. Pad and Desk are the components under test: Desk refers to pads, objects and a template by
 * name, and the pads call back into Desk, whose tap count shows which operations were reached.
 * Find looks up the objects built, and TearDown clears the scene before it gives the former reader
 * back.
 */
#include "engine/ClipPlayer.hpp"
#include "engine/Clock.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "engine/SceneBuilder.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"
#include "tests/Main.hpp"

#include <map>

using namespace Engine;

namespace
{

struct IShape
{
    virtual ~IShape() = default;
};

// IShape is a second base, so its part of a Pad has another address than the Pad itself. A handle
// to the interface needs a real conversion, which is why the tests compare with a static_cast
// pointer.
struct Pad : Component, IShape
{
    Callback<void()> OnTap;
    Event<int> OnPick;
    std::string Caption;
    Colour Tint;
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(OnTap, OnPick, Caption, Tint)); }
};

struct Desk : Component
{
    struct Row
    {
        Handle<SceneObject> Icon;
        int Count = 0;
        // A plain struct can be a field too if it has a Bind of its own; its fields then form a
        // nested object in the text.
        void Bind(SceneFields& fields) { fields.Bind(NAMED(Icon, Count)); }
    };
    Handle<Pad> _pad;
    Handle<IShape> _shape;
    std::vector<Handle<Pad>> _pads;
    Row _row;
    Ease _ease = Ease::Linear;
    Curve _curve;
    Shared::Ref<const Template> _cell;
    int _taps = 0;
    bool _wasBound = false;

    void Bind(SceneFields& fields) override
    {
        // The names in the text come from the members without their leading underscore: _pad is
        // "pad", while Icon and Count in the row stay as they are.
        fields.Bind(NAMED(_pad, _shape, _pads, _row, _ease, _curve, _cell));
        // Operations are what a callback in the text can name, as in "Desk.OnTap". A method left
        // out here cannot be reached that way.
        fields.BindOperations(this, NAMED(&Desk::OnTap, &Desk::OnPick));
    }
    // Records whether the reference was already set when the first handler ran; looking at _pad
    // after the load could not tell.
    void WhenCreated() override { _wasBound = _pad != nullptr; }
    void OnTap() { ++_taps; }
    void OnPick(int number) { _taps += number; }
};

// Makes both classes known by name, which the keys "Pad" and "Desk" in the scene texts rely on.
HOVRA_COMPONENT(Pad)
HOVRA_COMPONENT(Desk)

class SceneBuilderTest : public testing::Test
{
protected:
    std::map<std::string, std::string> Files;
    ContentFiles::Reader Before;

    void SetUp() override
    {
        Clock::Start(true);
        Scene::SetBuilder(&SceneBuilder::BuildScene);
        // The reader holds a pointer to this fixture, so it must be replaced before the fixture is
        // gone; TearDown does so. A path that is not in Files reads as a missing file.
        Before = ContentFiles::SetReader(
            [this](const std::string& path) -> std::optional<std::string>
            {
                const auto file = Files.find(path);
                return file == Files.end() ? std::nullopt : std::optional(file->second);
            });
    }
    void TearDown() override
    {
        Scene::Clear();
        ContentFiles::SetReader(Before);
    }
    // Each call writes over the same scene file, so a test can load many scenes in turn. Loading
    // takes several frames, and without running them the loop would not end.
    void LoadScene(std::string text)
    {
        Files["scenes/S.json"] = std::move(text);
        const auto load = Scene::Load("S");
        while (!load->IsDone())
            FrameLoop::RunFrame();
    }
    // Goes depth first and gives the first match, an object before its children. The default
    // argument is evaluated at each call from outside, so the search begins at the roots of the
    // scene that is active then.
    static SceneObject* Find(std::string_view name, const std::vector<SceneObject*>& among = Scene::Active()->Roots())
    {
        for (SceneObject* object : among)
            if (SceneObject* found = object->Name == name ? object : Find(name, object->Children()))
                return found;
        return nullptr;
    }
};

} // namespace

TEST_F(SceneBuilderTest, BindsFieldsBeforeAnythingWakes)
{
    // Desk stands before the objects it names, so references must wait until the whole tree is
    // built. They also reach a disabled Pad and an inactive object.
    LoadScene(R"([
        {"name": "Root", "size": [1440, 720],
         "Desk": {"pad": "Yes", "shape": "No", "pads": ["No", null, "Yes"], "row": {"Icon": "Mark", "Count": 3},
                  "ease": "OutQuad", "curve": [[0, 1], [2, 5]], "cell": "Cell"},
         "children": [
            {"name": "Yes", "Pad": {"Caption": "Aye", "Tint": "#FF000080", "OnTap": "Desk.OnTap",
                                    "OnPick": ["Root.OnPick", "Desk.OnTap"]}},
            {"name": "No", "Pad": {"enabled": false}, "children": [{"name": "Mark", "active": false}]},
            {"name": "Cell", "template": true, "Pad": {"OnTap": "Desk.OnTap"}, "children": [{"name": "Inner"}]}
         ]}
    ])");
    const auto desk = Scene::FindComponent<Desk>();
    ASSERT_NE(desk, nullptr);
    EXPECT_TRUE(desk->_wasBound);
    EXPECT_EQ(desk->_pad->Caption, "Aye");
    // The fourth pair of digits is the opacity: 80 in hexadecimal is 128 of 255.
    EXPECT_FLOAT_EQ(desk->_pad->Tint.A, 128 / 255.0f);
    ASSERT_EQ(desk->_pads.size(), 3u);
    EXPECT_EQ(desk->_pads[1], nullptr);
    EXPECT_EQ(desk->_pads[2], desk->_pad);
    EXPECT_EQ(desk->_shape, static_cast<IShape*>(desk->_pads[0]));
    EXPECT_FALSE(desk->_pads[0]->IsEnabled());
    EXPECT_EQ(desk->_row.Icon->Name, "Mark");
    EXPECT_FALSE(desk->_row.Icon->IsActive());
    EXPECT_EQ(desk->_row.Count, 3);
    EXPECT_EQ(desk->_ease, Ease::OutQuad);
    // Halfway between the keys (0, 1) and (2, 5) lies 3.
    EXPECT_FLOAT_EQ(desk->_curve(1), 3);

    desk->_pad->OnTap();
    desk->_pad->OnPick(5);
    // OnTap adds 1. OnPick(5) calls both of its operations: Root.OnPick adds 5, and Desk.OnTap,
    // which takes no number, adds 1 more.
    EXPECT_EQ(desk->_taps, 7);

    // An object marked as a template is not part of the scene. Its child Inner turns up only after
    // a copy was made.
    EXPECT_EQ(Find("Cell"), nullptr);
    const auto cell = Instantiate<Pad>(desk->_cell, desk->GetSceneObject());
    EXPECT_NE(Find("Inner"), nullptr);
    cell->OnTap();
    EXPECT_EQ(desk->_taps, 8) << "a copy calls the component above it";
}

TEST_F(SceneBuilderTest, PutsTemplatesIn)
{
    // Inside a template its root goes by the name of the file, so "Lamp" means the root of
    // whichever copy it is, even if the scene calls that copy Start.
    Files["templates/t/Lamp.json"] =
        R"({"size": [200, 50], "Pad": {"Caption": "?", "Tint": "#000000"},
            "children": [{"name": "Text", "Pad": {"Caption": "a"}}, {"name": "Icon"}],
            "Desk": {"pad": "Lamp", "shape": "Text"}})";
    Files["templates/t/Dial.json"] = R"({"Pad": {}, "Desk": {"pad": "Dial"}})";
    // A template may build on another: the size is replaced, the rest comes from t/Lamp.
    Files["templates/t/Big.json"] = R"({"use": "t/Lamp", "size": [400, 50]})";
    LoadScene(R"([{"name": "Menu", "children": [
        {"name": "Start", "use": "t/Big", "at": [0, 5], "Pad": {"Caption": "Go"},
         "children": [{"name": "Text", "Pad": {"Caption": "b"}}, {"name": "Icon", "use": "t/Dial"}, {"name": "Dot"}]},
        {"name": "Lamp", "use": "t/Lamp"}, {"use": "t/Big"}, {"use": "t/Dial"}
    ]}])");
    SceneObject* start = Find("Start");
    ASSERT_NE(start, nullptr);
    EXPECT_EQ(start->GetRect()->Size, Vector2(400, 50));
    EXPECT_EQ(start->GetRect()->AnchoredPosition, Vector2(0, 5));
    // Text is changed in place and Icon replaced, as their names match children of the template.
    // Only Dot is new, which makes three and not five.
    EXPECT_EQ(start->Children().size(), 3u);
    EXPECT_EQ(start->Get<Pad>()->Caption, "Go");
    // The scene gave only a Caption, so the template's Tint stays.
    EXPECT_EQ(start->Get<Pad>()->Tint.R, 0);
    // Each copy refers to its own parts, by the names that they have in the template's file.
    EXPECT_EQ(start->Get<Desk>()->_pad, start->Get<Pad>());
    EXPECT_EQ(start->Get<Desk>()->_shape, static_cast<IShape*>(start->Children()[0]->Get<Pad>()));
    EXPECT_EQ(start->Children()[0]->Get<Pad>()->Caption, "b");
    EXPECT_EQ(start->Children()[1]->Get<Desk>()->_pad, start->Children()[1]->Get<Pad>()) << "in place of its own icon";
    ASSERT_NE(Find("Lamp"), nullptr);
    EXPECT_EQ(Find("Lamp")->Get<Desk>()->_pad, Find("Lamp")->Get<Pad>());
    // What Start changed in its copy must not reach the template or other copies of it.
    EXPECT_EQ(Find("Lamp")->Get<Pad>()->Caption, "?");
    EXPECT_NE(Find("Big"), nullptr) << "called after its template";
}

TEST_F(SceneBuilderTest, GivesPlayersTheirClips)
{
    Files["clips/panel.json"] = R"({"In": {"length": 1}, "Out": {"length": 2}})";
    // Clips come either as the name of a file under clips/ or written out in place.
    LoadScene(R"([
        {"name": "A", "ClipPlayer": {"clips": "panel"}},
        {"name": "B", "ClipPlayer": {"playsAutomatically": true, "clips": {"Loop": {"loop": true, "length": 3}}}}
    ])");
    EXPECT_EQ(Find("A")->Get<ClipPlayer>()->Find("Out")->Length(), 2);
    EXPECT_FALSE(Find("A")->Get<ClipPlayer>()->IsPlaying());
    EXPECT_TRUE(Find("B")->Get<ClipPlayer>()->Find("Loop")->IsPlaying);
}

// In the margin [10, 20, 30, 40] the order is left, top, right, bottom: the width is 1000 - 10 -
// 30 = 960, the height 500 - 20 - 40 = 440, and the lower left corner lies at (10, 40). Along a
// stretched side, size is added to the parent's extent, so [0, 64] at the top gives the full width
// of 1000 and begins at 500 - 64 = 436.
TEST_F(SceneBuilderTest, PlacesRectangles)
{
    struct Case
    {
        const char* Properties;
        Rect Expected; // seen from the lower left corner of a parent of 1000 by 500
    };
    const Case cases[] = {
        {R"("size": [100, 50])", {450, 225, 100, 50}},
        {R"("anchor": "bottom", "at": [0, 20], "size": [100, 50])", {450, 20, 100, 50}},
        {R"("anchor": "top left", "at": [24, -16], "size": [100, 50])", {24, 434, 100, 50}},
        {R"("anchor": "stretch")", {0, 0, 1000, 500}},
        {R"("anchor": "stretch", "margin": [10, 20, 30, 40])", {10, 40, 960, 440}},
        {R"("anchor": "top stretch", "size": [0, 64])", {0, 436, 1000, 64}},
        {R"("anchor": "right stretch", "size": [100, 0], "margin": 8)", {892, 8, 100, 484}},
        {R"("anchor": [0.5, 0, 1, 1], "pivot": "top right")", {500, 0, 500, 500}},
    };
    for (const Case& row : cases)
    {
        LoadScene(std::string(R"([{"name": "P", "size": [1000, 500], "children": [{"name": "C", )") + row.Properties
            + "}]}]");
        const RectTransform* rect = Find("C")->GetRect();
        const Rect own = rect->GetRect();
        const Vector3 pivot = rect->LocalPosition();
        // The child's own rectangle is relative to its pivot, and the pivot's position to the
        // middle of the parent. Adding half of 1000 by 500 moves the origin to the parent's lower
        // left corner. A centred child of 100 by 50 has its corner at (-50, -25) and is seen at
        // (450, 225).
        const Rect seen{pivot.X + own.X + 500, pivot.Y + own.Y + 250, own.Width, own.Height};
        EXPECT_EQ(seen, row.Expected) << row.Properties << ": " << seen.X << " " << seen.Y << " " << seen.Width << " "
                                      << seen.Height;
    }
}

TEST_F(SceneBuilderTest, NamesTheLineOfAFault)
{
    ExpectErrors();
    // Each fault is searched for within the message, so a row may give just its beginning, as with
    // the list of eases.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"name": "A", "Pod": {}})", "no component is called Pod"},
        {R"({"name": "A", "sise": [1, 2]})", "an object has no \"sise\""},
        {R"({"name": "A", "Desk": {"bad": 1}})", "Desk has no field bad"},
        {R"({"name": "A", "Desk": {"pad": "B"}})", "no object is called B"},
        {R"({"name": "Shelf", "Desk": {"pad": "Room/Shelv"}})", "no object is called Room/Shelv (did you mean Shelf?)"},
        {R"({"name": "A", "Desk": {"pad": "A"}})", "A has no Pad"},
        {R"({"name": "A", "Desk": {"pad": 3}})", "pad should be a text, not a number"},
        {R"({"name": "A", "Desk": {"ease": "Out"}})", "Out is none of Linear, InSine"},
        {R"({"name": "A", "Desk": {"cell": "t/None"}})", "no template t/None"},
        {R"({"name": "A", "Pad": {"Tint": "pinkish"}})", "pinkish is no colour"},
        {R"({"name": "A", "Pad": {"OnTap": "A.OnTap"}})", "A has no operation OnTap"},
        {R"({"name": "A", "Desk": {}, "Pad": {"OnTap": "Desk.OnPick"}})", "Desk.OnPick takes other values"},
        {R"({"name": "A", "use": "t/None"})", "no template t/None"},
        {R"({"size": [1, 2]})", "a node needs a name"},
        {R"({"name": "A", "Desk": {"pad": "C"}, "children": [{"name": "C"}, {"name": "C"}]})",
            "several objects are called C"},
    };
    for (const auto& [node, fault] : cases)
    {
        // Drops what the round before has left, so that a match can come only from this load.
        TakeErrors();
        // The sound object fills the first line and the faulty node begins on the second, hence
        // the ":2:" in the message.
        LoadScene(std::string("[{\"name\": \"Sound\"},\n") + node + "]");
        const std::string errors = TakeErrors();
        EXPECT_NE(errors.find(std::string("scenes/S.json:2: ") + fault), std::string::npos) << errors;
        EXPECT_NE(Find("Sound"), nullptr) << "the rest of the scene stands";
    }
}
