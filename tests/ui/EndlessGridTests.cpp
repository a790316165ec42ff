#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"
#include "tests/Widgets.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

using namespace App;

namespace
{

class EndlessGridTest : public testing::Test, public Tracked
{
protected:
    void SetUp() override { Clock::Start(true); }
    void TearDown() override { Scene::Clear(); }

    // Three columns of 100 × 100 with gaps of 10, in a view 450 high.
    QelUIEndlessGrid* Make(const std::string& settings, const std::string& spacing = "[10, 10]")
    {
        const std::string text = R"({"name": "List", "size": [330, 450], "QelUIEndlessGrid": {
            "Content": "Content", "itemPrototype": "Item", "maxElementX": 3, "spacing": )"
            + spacing + settings + R"(},
            "children": [{"name": "Content", "children": [{"name": "Item", "template": true, "size": [100, 100]}]}]})";
        auto* canvas = MakeCanvas();
        _grid = Instantiate<QelUIEndlessGrid>(ParseTemplate(text), canvas);
        _grid->OnUpdateItem().AddListener({this, [this](int index, SceneObject* item) { _shown[item] = index; }});
        return _grid;
    }
    // The indices that the objects show, in the grid's order.
    std::vector<int> Shown()
    {
        FrameLoop::RunFrame();
        std::vector<int> indices;
        for (const auto& item : _grid->GetItemList())
            if (item->IsActive())
                indices.push_back(_shown[item]);
        return indices;
    }

    Handle<QelUIEndlessGrid> _grid;
    std::map<SceneObject*, int> _shown;
};

std::vector<int> Range(int from, int to)
{
    std::vector<int> all;
    for (int i = from; i < to; ++i)
        all.push_back(i);
    return all;
}

} // namespace

TEST_F(EndlessGridTest, HasOnlyTheObjectsThatAreSeen)
{
    auto* grid = Make(R"(, "maxItemCount": 20, "padding": [0, -8], "paddingEnd": [0, 5])");
    EXPECT_EQ(Shown(), Range(0, 15)) << "the spare line stands above the first, before which there is a margin";
    EXPECT_EQ(grid->GetItemList().size(), 18u);
    EXPECT_EQ(grid->DispItemCount(), 15);
    EXPECT_FLOAT_EQ(grid->Content->GetRect()->Size.Y, 110 * 7 + 8 + 5 - 10);

    const Handle<SceneObject> first = grid->GetItemList().front();
    grid->SetAnchoredPosition(-120);
    EXPECT_EQ(Shown(), Range(3, 20)) << "one object has nothing to show";
    EXPECT_EQ(_shown[first], 15) << "it came back at the other end";
    EXPECT_EQ(first->GetRect()->AnchoredPosition, Vector2(0, -110 * 5 - 8));
    EXPECT_EQ(first->GetRect()->Pivot, Vector2(0, 1)) << "wherever its template has it";

    grid->SetMaxItemCount(19, false);
    EXPECT_FLOAT_EQ(grid->AnchoredPosition(), -120);
    grid->SetMaxItemCount(19);
    EXPECT_FLOAT_EQ(grid->AnchoredPosition(), 0);
    EXPECT_EQ(Shown(), Range(0, 15));

    grid->Clear();
    EXPECT_EQ(Shown(), Range(0, 0));
    grid->SetMaxItemCount(4);
    EXPECT_EQ(Shown(), Range(0, 4));
}

TEST_F(EndlessGridTest, MayBeFilledBeforeItIsShown)
{
    auto* grid = Make(R"(, "maxItemCount": 0)");
    const auto tree = ParseTemplate(R"({"name": "Panel", "active": false, "children": [
        {"name": "List", "size": [330, 450], "QelUIEndlessGrid": {"Content": "Content", "itemPrototype": "Item", "spacing": [10, 10]},
        "children": [{"name": "Content", "children": [{"name": "Item", "template": true, "size": [100, 100]}]}]}]})");
    SceneObject* panel = Instantiate(tree, grid->GetSceneObject()->Parent());
    const auto hidden = panel->Children()[0]->Get<QelUIEndlessGrid>();
    hidden->SetMaxItemCount(1000);
    panel->SetActive(true);
    FrameLoop::RunFrame();
    EXPECT_EQ(hidden->GetItemList().size(), 6u) << "five lines and a spare one";
}

TEST_F(EndlessGridTest, ALongListHasAKnobToGrasp)
{
    auto* grid = Make(R"(, "maxItemCount": 3000)");
    auto* knob = new SceneObject("Knob", grid->GetSceneObject());
    auto* bar = grid->GetSceneObject()->Add<Slider>();
    bar->Direction = Slider::Way::Up;
    bar->Knob = knob;
    grid->VerticalBar = bar;
    Shown();
    EXPECT_NEAR(knob->GetRect()->AnchorMax.Y - knob->GetRect()->AnchorMin.Y, 0.15f, 0.001f);
}

TEST_F(EndlessGridTest, GoesRoundWithoutAnEnd)
{
    auto* grid = Make(R"(, "maxItemCount": 5, "loop": true)");
    EXPECT_EQ(Shown(), Range(0, 18));
    grid->SetAnchoredPosition(100);
    EXPECT_EQ(Shown(), Range(-3, 15));
    EXPECT_EQ((*std::next(grid->GetItemList().begin(), 2))->GetRect()->AnchoredPosition, Vector2(220, 110));
}

TEST_F(EndlessGridTest, ShowsTheLineThatIsAskedFor)
{
    auto* grid = Make(R"(, "maxItemCount": 60)");
    grid->Focus(10);
    Shown();
    EXPECT_FLOAT_EQ(grid->AnchoredPosition(), -330) << "also when it was asked for before the start";
    grid->Focus(59);
    EXPECT_FLOAT_EQ(grid->AnchoredPosition(), -(110 * 20 - 10 - 450)) << "never past the end";
}

TEST_F(EndlessGridTest, ComesToRestAtALine)
{
    for (const auto& [from, to] : {std::pair(-176.0f, -220.0f), {-154.0f, -110.0f}})
    {
        auto* grid = Make(R"(, "maxItemCount": 60, "fixed": true)");
        Shown();
        grid->SetAnchoredPosition(from);
        RunFrames(60);
        EXPECT_NEAR(grid->AnchoredPosition(), to, 0.5f);
        Scene::Clear();
    }
}

TEST_F(EndlessGridTest, FillsAWindowThatGrows)
{
    auto* grid = Make(R"(, "maxItemCount": 100)");
    EXPECT_EQ(Shown(), Range(0, 18));
    grid->GetRect()->SetHeight(1000);
    EXPECT_EQ(Shown(), Range(0, 33));
    grid->GetRect()->SetWidth(560);
    EXPECT_EQ(Shown(), Range(0, 33)) << "as many in a line as its file says";
    grid->FitLine();
    EXPECT_EQ(grid->GetLineElementNum(), 5);
    grid->GetRect()->SetWidth(780);
    EXPECT_EQ(Shown(), Range(0, 77)) << "seven, from now on";
}

TEST_F(EndlessGridTest, WhatALessonHoldsStaysInSightInALowerWindow)
{
    auto* grid = Make(R"(, "maxItemCount": 30)");
    Shown();
    grid->Focus(29);
    grid->IsHeld = true;
    grid->GetRect()->SetHeight(200);
    Shown();
    EXPECT_GE(grid->GetFocusItemPosition(29).Y, 100 - 200);
}

TEST_F(EndlessGridTest, LaysOutNothingWithoutASize)
{
    auto* grid = Make(R"(, "maxItemCount": 60)", "[-100, -100]");
    EXPECT_EQ(Shown().size(), 3u);
    EXPECT_EQ(grid->DispItemCount(), 0);
}
