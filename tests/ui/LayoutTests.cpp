#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "ui/containers/Containers.hpp"
#include "ui/layout/QelUIGridLayout.hpp"
#include "ui/layout/ScreenFit.hpp"
#include "ui/QelUICounterInt.hpp"

using namespace App;

namespace
{

using LayoutTests = CanvasFixture;

} // namespace

TEST_F(LayoutTests, GridFillsFromItsCornerAndSkipsHiddenChildren)
{
    const struct
    {
        std::string Fields;
        std::vector<Vector2> Places; // of the middles, from the upper left corner
    } cases[] = {
        {R"("startAxis": "Vertical")", {{50, -50}, {50, -150}, {50, -250}, {50, -350}, {150, -50}}},
        {R"("startAxis": "Horizontal")", {{50, -50}, {150, -50}, {50, -150}, {150, -150}, {50, -250}}},
        {R"("startAxis": "Horizontal", "childAlignment": "MiddleCenter")",
            {{75, -100}, {175, -100}, {75, -200}, {175, -200}, {75, -300}}},
        {R"("startAxis": "Horizontal", "startCorner": "LowerRight", "childAlignment": "LowerRight")",
            {{200, -350}, {100, -350}, {200, -250}, {100, -250}, {200, -150}}},
    };
    for (const auto& [fields, places] : cases)
    {
        SceneObject* panel = Build(R"({"name": "Panel", "size": [250, 400], "QelUIGridLayout": {)" + fields
            + R"(}, "children": [{"name": "A", "size": [10, 10]}, {"name": "B", "size": [10, 10]},
                {"name": "C", "size": [10, 10]}, {"name": "D", "size": [10, 10]}, {"name": "E", "size": [10, 10]}]})");
        panel->Get<QelUIGridLayout>()->SetLayout();
        std::vector<Vector2> found;
        for (const SceneObject* child : panel->Children())
            found.push_back(child->GetRect()->AnchoredPosition);
        EXPECT_EQ(found, places) << fields;
    }
    SceneObject* empty = Build(R"({"name": "Empty", "QelUIGridLayout": {"cellSize": [0, 0]}})");
    empty->Get<QelUIGridLayout>()->SetLayout();
}

TEST_F(LayoutTests, ATextIsAsHighAsItsWidthMakesItFromTheFirstFrameOn)
{
    const SceneObject* list = Build(R"({"name": "List", "size": [400, 600],
        "LineLayout": {"IsVertical": true, "ControlsWidth": true, "ControlsHeight": true, "ExpandsWidth": true},
        "children": [{"name": "Text", "size": [60, 20], "Label": {"Text": "Few lines here, many in a narrow place"}}]})");
    FrameLoop::RunFrame();
    const Vector2 first = list->Children()[0]->GetRect()->Size;
    RunFrames(3);
    EXPECT_EQ(first, list->Children()[0]->GetRect()->Size);
}

TEST_F(LayoutTests, SafeAreaIsAppliedByTheOutermostPanel)
{
    Window::SetSafeArea(Rect{80, 0, Window::Size().X - 80, Window::Size().Y});
    SceneObject* outer = Build(R"({"name": "Outer", "anchor": "stretch", "SafeAreaSetting": {},
        "children": [{"name": "Inner", "anchor": "stretch", "SafeAreaSetting": {}}]})");
    FrameLoop::RunFrame();
    Window::SetSafeArea({});
    EXPECT_FLOAT_EQ(outer->GetRect()->AnchorMin.X, 80 / Window::Size().X);
    EXPECT_EQ(outer->GetRect()->AnchorMax, (Vector2{1, 1}));
    EXPECT_EQ(outer->Children()[0]->GetRect()->AnchorMin, Vector2());
}

TEST_F(LayoutTests, WhatFitsAcrossGrowsInAHighWindow)
{
    const Vector2 usual = Window::Size();
    const struct
    {
        Vector2 Size;
        std::string Width;
        float Scale;
    } cases[] = {{{1440, 720}, "760", 1}, {{1600, 720}, "760", 1}, {{960, 720}, "760", 1.5f},
        {{960, 720}, "1200", 1.2f}, {{960, 720}, "1500", 1}};
    for (const auto& [size, width, scale] : cases)
    {
        Window::SetSize(size);
        const SceneObject* panel = Build(R"({"name": "Panel", "TallWindowFit": {"Width": )" + width + "}}");
        FrameLoop::RunFrame();
        EXPECT_FLOAT_EQ(panel->GetTransform()->LocalScale().X, scale) << size.X << " wide, for " << width;
    }
    Window::SetSize(usual);
}

TEST_F(LayoutTests, FollowersLieWhereTheirLeaderDoes)
{
    SceneObject* panel = Build(R"({"name": "Panel", "children": [
        {"name": "Leader", "at": [30, 40], "size": [50, 60], "pivot": [0, 1], "QelUIFitOtherRect": {"followers": ["Follower"]}},
        {"name": "Group", "at": [-100, 0], "children": [{"name": "Follower"}]}]})");
    SceneObject* leader = panel->Children()[0];
    const SceneObject* follower = panel->Children()[1]->Children()[0];
    EXPECT_EQ(follower->GetTransform()->Position(), leader->GetTransform()->Position());
    EXPECT_EQ(follower->GetRect()->Size, (Vector2{50, 60}));
    leader->SetActive(false);
    EXPECT_FALSE(follower->IsActive());
}

TEST_F(LayoutTests, CounterShowsItsNumberInFigures)
{
    const struct
    {
        std::string Fields;
        int32_t Counter;
        std::string Cells; // the sheet's figures
    } cases[] = {
        {R"("IsDispCamma": true)", 1234567, "1,234,567"},
        {R"("IsDispCamma": true, "ZeroPadding": true, "numDigits": 9, "ZeroPaddingOtherUV": true)", 1234567,
            "oo1,234,567"},
        {R"("IsDispCamma": true, "ZeroPadding": true, "numDigits": 10)", 1234567, "0,001,234,567"},
        {R"("ZeroPadding": true, "numDigits": 400)", 7, "0000000000000000007"},
        {R"("IsDispPlus": true)", 0, "+0"},
        {R"("IsDispPlus": true, "IsEraseZeroSign": true)", 0, "0"},
        {R"("IsDispPlus": true)", INT32_MIN, "-2147483648"},
    };
    for (const auto& [fields, counter, cells] : cases)
    {
        const auto shown = Build(R"({"name": "Counter", "QelUICounterInt": {)" + fields + "}}")->Get<QelUICounterInt>();
        shown->SetCounter(counter);
        Vector2 size;
        std::string found;
        for (const auto& figure : shown->Figures(size))
            found += "0123456789+-., o"[figure.Cell];
        EXPECT_EQ(found, cells) << fields;
    }
}

TEST_F(LayoutTests, CounterKeepsObjectsAtItsEnds)
{
    SceneObject* panel = Build(R"({"name": "Panel", "children": [
        {"name": "Counter", "QelUICounterInt": {"size": [20, 20], "UseUpper": true, "upperScale": [40, 40],
            "upperLowerSpace": 5, "leftObject": "Left", "rightObject": "Right", "rightOffset": 3}},
        {"name": "Left", "size": [10, 10]}, {"name": "Right", "size": [10, 10]}]})");
    panel->Children()[0]->Get<QelUICounterInt>()->SetCounter(1234); // 40 + 5 + 3 * 20 wide
    EXPECT_EQ(panel->Children()[1]->GetRect()->AnchoredPosition.X, -52.5f - 5);
    EXPECT_EQ(panel->Children()[2]->GetRect()->AnchoredPosition.X, 52.5f + 5 + 3);
}

TEST_F(LayoutTests, ContainersAnswerByNameAndPlace)
{
    SceneObject* panel = Build(R"({"name": "Panel", "children": [
        {"name": "Red", "ColorContainer": {"sets": [{"Name": "A", "Value": "#FF0000"}, {"Name": "A", "Value": "#00FF00"}]}},
        {"name": "All", "ColorContainerList": {"sets": [{"Name": "Red", "Value": "Red"}]}},
        {"name": "Image", "Image": {}, "QelUIColorExchange": {"container": "Red"}}]})");
    const auto red = panel->Children()[0]->Get<ColorContainer>();
    EXPECT_EQ(red->GetColor("A"), Colour::Of(0xFF0000));
    EXPECT_EQ(red->GetColor("a"), Colour());
    EXPECT_EQ(red->GetColor(1), Colour::Of(0x00FF00));
    EXPECT_EQ(red->GetColor(-1), Colour());
    EXPECT_EQ(panel->Children()[1]->Get<ColorContainerList>()->GetColor("Red", 1), Colour::Of(0x00FF00));
    panel->Children()[2]->Get<QelUIColorExchange>()->ChangeColor("A");
    EXPECT_EQ(panel->Children()[2]->Get<Image>()->Tint, Colour::Of(0xFF0000));
}
