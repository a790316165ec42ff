/*
 * Checks two small widgets on a canvas. One test builds a letter box from JSON text and measures
 * its four bands after a frame. The other opens the dropdown template with different choices and
 * reads where its list is scrolled to. Both let frames run between the change and the reading.
 */
#include "core/App.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"

using namespace App;

namespace
{

using SmallWidgetTest = CanvasFixture;

} // namespace

TEST_F(SmallWidgetTest, BandsLeaveTheMiddleFree)
{
    Build(R"({"name": "Parent", "size": [1920, 1080], "children": [{"name": "Box",
        "DramaLetterBox": {"frames": ["Above", "Below", "Left", "Right"]}, "children": [
        {"name": "Above", "Image": {}}, {"name": "Below", "Image": {}}, {"name": "Left", "Image": {}},
        {"name": "Right", "Image": {}}]}]})");
    FrameLoop::RunFrame();
    // In 1920 by 1080, two bands of 180 leave a height of 720 and two of 240 leave a width of
    // 1440.
    for (const auto& [name, size] : {std::pair("Above", Vector2{1920, 180}), std::pair("Below", Vector2{1920, 180}),
             std::pair("Left", Vector2{240, 1080}), std::pair("Right", Vector2{240, 1080})})
        for (const auto& image : _canvas->GetAllInChildren<Image>())
            if (image->GetSceneObject()->Name == name)
                EXPECT_EQ(image->GetRect()->GetRect().Size(), size) << name;
}

TEST_F(SmallWidgetTest, ADropdownOpensWhereItsChoiceIs)
{
    const auto dropdown = Instantiate(Template::Find("ui/Dropdown"), _canvas)->Get<Dropdown>();
    dropdown->SetOptions({"1", "2", "3", "4", "5", "6", "7", "8", "9", "10", "11", "12"});
    for (const auto& [chosen, isTop, isBottom] :
        {std::tuple(0, true, false), std::tuple(5, false, false), std::tuple(11, false, true)})
    {
        dropdown->SetValue(chosen);
        dropdown->Expand();
        RunFrames(5);
        const float share = dropdown->List->GetInChildren<ScrollRect>()->NormalizedPosition().Y;
        // A share of 1 is the top of the list and 0 its bottom. For choice 5 both comparisons must
        // be false, so the list has to stand somewhere between.
        EXPECT_EQ(share > 0.99f, isTop) << share;
        EXPECT_EQ(share < 0.01f, isBottom) << share;
        dropdown->Close();
        FrameLoop::RunFrame();
    }
}
