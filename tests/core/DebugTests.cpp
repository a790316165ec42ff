/*
 * Works the debug tools much as a user would: the pointer is moved, pressed and released through
 * the event system, frames are run so that the widgets can react, and then captions, rectangles or
 * recorded text are compared. Widgets are prepared once for the suite, while the clock is
 * restarted before each test and the scene cleared after it. Picking rows and choosing a
 * resolution are checked by direct calls.
 */
#include "core/debug/DebugMenu.hpp"
#include "core/debug/DebugOverlayWindow.hpp"
#include "core/debug/EditorSingleMasterAccessor.hpp"
#include "core/define/ResolutionDefine.hpp"
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Image.hpp"
#include "records/master/enemy.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Widgets.hpp"

using namespace App;
using Menu = DebugMenuButtonListTree;

namespace
{

class DebugTest : public testing::Test, public Tracked
{
protected:
    static void SetUpTestSuite() { StartWidgets(); }
    void SetUp() override { Clock::Start(true); }
    void TearDown() override { Scene::Clear(); }

    Callback<void()> Tells(const char* what)
    {
        return {this, [this, what] { _told += what; }};
    }
    // The captions of all buttons, column by column.
    std::string Captions() const
    {
        // A column ends with "| ", so "Root Once Sub | Sub Always | " means two columns, each with
        // its title before its entries.
        std::string captions;
        for (const auto& column : _menu->GetSceneObject()->GetAllInChildren<DebugMenuColumn>())
        {
            for (const auto& label : column->GetSceneObject()->GetAllInChildren<Label>())
                captions += label->Text + " ";
            captions += "| ";
        }
        return captions;
    }
    void Tap(const std::string& caption)
    {
        // If several buttons carry the caption, the pointer ends up on the last one. If none does,
        // the press lands wherever the pointer was before, so the caption must exist.
        for (const auto& button : _menu->GetSceneObject()->GetAllInChildren<Button>())
            if (const auto label = button->GetSceneObject()->GetInChildren<Label>(); label && label->Text == caption)
                EventSystem::MoveTo(Canvas::ToScreen(button->GetSceneObject(), {20, 0}));
        EventSystem::Press();
        EventSystem::Release();
        RunFrames(3);
    }

    // Set by the menu test alone; Captions() and Tap() need it and don't check it.
    Handle<DebugMenu> _menu;
    std::string _told;
};

} // namespace

TEST_F(DebugTest, MenusOpenBesideTheirParents)
{
    _menu = Instantiate<DebugMenu>(Template::Find("debug/DebugMenu"));
    _menu->Open(Menu::Branch(
        "Root", {Menu::ExecuteOnce("Once", Tells("o")), Menu::Branch("Sub", {Menu::Execute("Always", Tells("a"))})}));
    RunFrames(2);
    EXPECT_EQ(Captions(), "Root Once Sub | ");
    Tap("Once");
    // Three frames have passed since the press, yet there is a single "o".
    EXPECT_EQ(std::exchange(_told, {}), "o");
    Tap("Sub");
    EXPECT_EQ(Captions(), "Root Once Sub | Sub Always | ");
    Tap("Always");
    // This entry keeps firing while it is open, so the frames run by Tap() leave at least two
    // letters.
    EXPECT_GE(_told.size(), 2u);
    Tap("Once");
    EXPECT_EQ(Captions(), "Root Once Sub | ") << "one entry is open at a time";
}

TEST_F(DebugTest, WindowsAreDraggedAndResized)
{
    // The window starts at (100, 100) with a size of 300 by 200. Pulling its left border 100 to
    // the right moves X to 200 and cuts the width to 200, so the right border stays at 400. In the
    // last case the pointer goes 1198 to the left, which would make the width negative; it stops
    // at 64.
    const struct
    {
        const char* Name;
        Vector2 From, To; // from the window's upper left, y downwards
        Rect Expected;
    } cases[] = {
        {"moves", {50, 50}, {70, 90}, {120, 140, 300, 200}},
        {"left border", {2, 50}, {102, 50}, {200, 100, 200, 200}},
        {"lower right corner", {298, 198}, {328, 238}, {100, 100, 330, 240}},
        {"never too small", {298, 50}, {-900, 50}, {100, 100, 64, 200}},
    };
    for (const auto& [name, from, to, expected] : cases)
    {
        auto* canvas = MakeCanvas();
        auto* panel = new SceneObject("Panel", canvas);
        // Anchors and pivot sit in the upper left, so that the panel's screen position is the
        // corner from which the cases are measured.
        panel->GetRect()->SetAnchors({0, 1}, {0, 1});
        panel->GetRect()->Pivot = {0, 1};
        panel->Add<Image>();
        auto* window = panel->Add<DebugOverlayWindow>();
        window->SetWindowRect({100, 100, 300, 200});

        // Taken once before the drag, since the window moves with it. Screen y runs upwards, hence
        // the changed signs below.
        const Vector2 corner = Canvas::ToScreen(panel);
        EventSystem::MoveTo(corner + Vector2(from.X, -from.Y));
        EventSystem::Press();
        // The press gets a frame of its own at the starting point before the pointer moves on.
        RunFrames(1);
        EventSystem::MoveTo(corner + Vector2(to.X, -to.Y));
        RunFrames(2);
        EventSystem::Release();
        RunFrames(1);
        EXPECT_EQ(window->WindowRect(), expected) << name;
        // Removes this canvas now, or it could catch the pointer in the next case.
        Scene::Clear();
    }
}

TEST_F(DebugTest, RowsArePickedFromAFile)
{
    const auto rows = MasterRows::FromJson(
        RecordOf<MstEnemyRecord>::Info, R"([{"id": 210, "name": "Crab"}, {"id": 3, "name": "10 crabs"}, {"id": 4}])");
    int64_t picked = 0;
    // "10" is looked for in both id and name: it is part of 210 and of "10 crabs", while row 4 has
    // neither and drops out.
    Menu menu = EditorSingleMasterAccessor::FilterList("Foes", *rows, "10", {this, [&](int64_t id) { picked = id; }});
    ASSERT_EQ(menu.List.size(), 2u);
    EXPECT_EQ(menu.List[0].Title, "210 : Crab");
    // Entry 1 is the row with id 3; the callback gets the id, not the position in the list.
    menu.Press(1);
    menu.Update();
    EXPECT_EQ(picked, 3);
    EXPECT_EQ(EditorSingleMasterAccessor::LoadMaster<MstEnemyRecord>("no such file").Count(), 0u);
}

TEST(ResolutionDefine, IsNeverWiderThanTheScreen)
{
    using enum OptionData::Graphic;
    // On the wide screen the levels give widths of 1600, 1440 and 960, and the height keeps the
    // screen's shape: 1080 * 960 / 2400 = 432. A screen of 1280 is already narrower than 1600 and
    // stays as it is.
    const struct
    {
        OptionData::Graphic Level;
        Vector2 Screen, Expected;
    } cases[] = {
        {High, {2400, 1080}, {1600, 720}},
        {Medium, {2400, 1080}, {1440, 648}},
        {Low, {2400, 1080}, {960, 432}},
        {High, {1280, 720}, {1280, 720}},
        {Low, {1280, 720}, {960, 540}},
    };
    for (const auto& [level, screen, expected] : cases)
        EXPECT_EQ(ResolutionDefine::GetResolution(level, screen), expected) << int(level);
    // Both values equal 2 divided by the aspect ratio: 1440 / 720 gives 1, and 1600 / 900 gives
    // 1.125.
    EXPECT_FLOAT_EQ(ResolutionDefine::GetCameraFovRate({1440, 720}), 1);
    EXPECT_FLOAT_EQ(ResolutionDefine::GetCameraFovRate({1600, 900}), 1.125f);
}
