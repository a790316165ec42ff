/*
 * Builds canvas elements from small JSON trees and checks what they do to the quads and looks with
 * which a graphic is painted. Make turns a tree into an object on the canvas; Bend lays out plain
 * quads and hands them to the object's elements in turn, so that an element gets what the one
 * before it made. The results are compared with places worked out by hand, where Y grows upwards
 * in places but downwards in pixels. Pictures go through a Painter instead, and shaders are warmed
 * up in the frame loop.
 */
#include "base/Json.hpp"
#include "engine/draw/LookShader.hpp"
#include "engine/draw/Texture.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Image.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/OtherWindow.hpp"
#include "tests/Parse.hpp"
#include "ui/effects/QelUIGlow.hpp"
#include "ui/effects/QelUIMultiImage.hpp"
#include "ui/quads/QelUIBoxOutline.hpp"
#include "ui/quads/QelUICircleOutline.hpp"
#include "ui/quads/QelUIVertexColor.hpp"
#include "ui/quads/QelUIVertexColorText.hpp"
#include "ui/quads/QelUIVertexMove.hpp"
#include "ui/quality/ShaderWarmUpSetting.hpp"

using namespace App;

namespace
{

class LooksTest : public CanvasFixture
{
protected:
    SceneObject* Make(const std::string& tree)
    {
        // The opening brace is cut off to put a name in front of the fields, so a tree has to
        // begin with the brace itself, without a blank before it.
        return Instantiate(ParseTemplate(R"({"name": "Object", )" + tree.substr(1)), _canvas);
    }
    // What the element makes of these rectangles, each a whole picture of 100 × 100 pixels.
    static std::vector<PaintQuad> Bend(SceneObject* object, const std::vector<Rect>& areas, Colour tint = {})
    {
        std::vector<PaintQuad> quads;
        for (const Rect& area : areas)
        {
            PaintQuad& quad = quads.emplace_back(Spot{Texture::White(), {0, 0, 100, 100}});
            // The quad is in the list already, so the first area becomes letter 0. The test of
            // coloured letters counts on the areas following the order of the text.
            quad.Letter = int(quads.size()) - 1;
            for (size_t i = 0; i < 4; ++i)
                quad.Corners[i] = {Vector2{area.X, area.Y} + PaintQuad::Sides[i] * area.Size(),
                    quad.PixelAt(PaintQuad::Sides[i]), {}, tint};
        }
        // Elements run in the order of the components, and one that says it doesn't bend is passed
        // over. The Area is the object's own rectangle, which may differ from the areas given.
        for (Component* component : object->Components())
            if (auto* element = dynamic_cast<CanvasElement*>(component); element && element->Bends())
                element->Bend(quads, {.Area = object->GetRect()->GetRect()});
        return quads;
    }
    static void ExpectNear(Vector2 is, Vector2 should, const char* what = "")
    {
        EXPECT_LT((is - should).Length(), 0.01f) << what << " " << is.X << ", " << is.Y;
    }
};

// Waits for the setting's own routine and then reports. The parameters are taken by value because
// a coroutine still needs them after the call has returned.
Routine WarmUp(Handle<ShaderWarmUpSetting> setting, Callback<void(bool)> isDone)
{
    co_yield setting->WarmUp();
    isDone(true);
}

} // namespace

TEST_F(LooksTest, PicturesKeepTheirShapeWithWhatIsAroundThem)
{
    const OtherWindow window(64, 64);
    Painter painter;
    auto* image = (new SceneObject("Image", _canvas))->Add<Image>();
    using Sides = Picture::Sides;
    // What a picture of 160 × 80 fills when it is shown in that area.
    const auto paint = [&](Sides around, Rect area, Sides margins = {})
    {
        const Vector2 size{160 + around.Left + around.Right, 80 + around.Top + around.Bottom};
        std::vector<PaintQuad> quads;
        image->SetPicture(
            MakeRef<const Picture>(Picture{{Texture::White(), {0, 0, size.X, size.Y}}, size, margins, around}));
        painter.KeepIn(&quads);
        image->Paint(painter, {.Area = area});
        // The painter outlives this list, so it has to let go of it before the lambda returns.
        painter.KeepIn(nullptr);
        Vector2 low = quads[0].Corners[0].Place, high = low;
        for (const PaintQuad& quad : quads)
            for (const auto& corner : quad.Corners)
            {
                low = {std::min(low.X, corner.Place.X), std::min(low.Y, corner.Place.Y)};
                high = {std::max(high.X, corner.Place.X), std::max(high.Y, corner.Place.Y)};
            }
        return std::array{low.X, low.Y, high.X, high.Y};
    };
    using Edges = std::array<float, 4>;
    // 160 × 80 shown in 80 × 40 is halved, and so are its surroundings: 20 at the sides become 10,
    // and 10 above become 5.
    EXPECT_EQ(paint({20, 20, 10, 0}, {0, 0, 80, 40}), (Edges{-10, 0, 90, 45}));
    EXPECT_EQ(paint({20, 20, 10, 0}, {0, 0, 80, 40}, {30, 30, 30, 30}), (Edges{-20, 0, 100, 50}))
        << "a frame's shadow is always as wide";
    image->KeepsAspect = true;
    // Held to its shape, the picture is 80 × 40 and lies between 20 and 60. The halved shadow of
    // 10 is added outside of that.
    EXPECT_EQ(paint({20, 20, 20, 20}, {0, 0, 80, 80}), (Edges{-10, 10, 90, 70})) << "the shadow takes no room";
    image->Covers = true;
    // Covering reckons with the surroundings too: 200 × 120 needs a factor of 2 to be 240 high,
    // which makes it 400 wide with 120 hanging over at both sides.
    EXPECT_EQ(paint({20, 20, 20, 20}, {0, 0, 160, 240}), (Edges{-120, 0, 280, 240}));
    EXPECT_EQ(paint({20, 20, -30, 20}, {0, 0, 160, 240}), (Edges{-120, 0, 280, 140}))
        << "a layer without a sky grows like the others";
}

// The gradient is measured over the quads together with the pivot at 0. The second area ends at
// 200, so the gradient runs from 0.3 · 200 = 60 to 0.7 · 200 = 140. At 100 it is half done, (100 -
// 60) / 80 = 0.5, and the one cut within the area is at 140.
TEST_F(LooksTest, AGradientInABandHasSharpEdges)
{
    SceneObject* image = Make(R"({"QelUIVertexColor": {
        "ColorTopLeft": "#FF0000", "ColorBottomLeft": "#FF0000", "ColorTopRight": "#0000FF", "ColorBottomRight": "#0000FF",
        "GradientBeginHorizontal": 0.3, "GradientEndHorizontal": 0.7}})");
    struct
    {
        const char* What;
        Rect Area;
        std::vector<std::array<float, 3>> Columns; // from, to, how blue the left edge is
    } const cases[]{
        {"in the middle", {-50, -50, 100, 100}, {{-50, -20, 0}, {-20, 20, 0}, {20, 50, 1}}},
        {"beside the pivot, which belongs to it", {100, 0, 100, 100}, {{100, 140, 0.5f}, {140, 200, 1}}},
    };
    for (const auto& [what, area, columns] : cases)
    {
        std::vector<PaintQuad> quads = Bend(image, {area});
        // Sorted from left to right, so that the order in which the element puts its pieces
        // doesn't matter here.
        std::sort(quads.begin(), quads.end(),
            [](const auto& a, const auto& b) { return a.Corners[0].Place.X < b.Corners[0].Place.X; });
        ASSERT_EQ(quads.size(), columns.size()) << what;
        for (size_t i = 0; i < columns.size(); ++i)
        {
            const auto& [from, to, blue] = columns[i];
            const auto& [lowerLeft, lowerRight, upperRight, upperLeft] = quads[i].Corners;
            ExpectNear(lowerLeft.Place, {from, area.Y}, what);
            ExpectNear(upperRight.Place, {to, area.Y + area.Height}, what);
            ExpectNear(lowerRight.Pixel, {to - area.X, 100}, what);
            EXPECT_NEAR(lowerLeft.Tint.B, blue, 0.001f) << what << i;
            EXPECT_NEAR(upperLeft.Tint.R, 1 - blue, 0.001f) << what << i;
        }
    }
}

TEST_F(LooksTest, RimsStayBelowTheirLetters)
{
    const auto gradient = Make(R"({"QelUIVertexColor": {"ColorTopLeft": "#FF0000", "ColorTopRight": "#FF0000",
        "ColorBottomLeft": "#0000FF", "ColorBottomRight": "#0000FF", "GradientEndVertical": 0.5}})")
                              ->Get<QelUIVertexColor>();
    std::vector<PaintQuad> quads(2);
    for (PaintQuad& quad : quads)
        quad.Picture = {Texture::White(), {0, 0, 100, 100}};
    quads[0].IsRim = true;
    for (PaintQuad& quad : quads)
        for (size_t i = 0; i < 4; ++i)
            quad.Corners[i].Place = PaintQuad::Sides[i] * 100;
    gradient->Bend(quads, {});
    // The gradient ends half way up, where the letter is cut in two. The rim stays in one piece at
    // the head of the list, before both halves: 1 + 2 = 3.
    ASSERT_EQ(quads.size(), 3u);
    EXPECT_TRUE(quads[0].IsRim && !quads[1].IsRim && !quads[2].IsRim);
}

TEST_F(LooksTest, LettersWithAColourOfTheirOwnKeepIt)
{
    SceneObject* label = Make(R"({"size": [300, 40], "Label": {"Text": "a<color=#FF0000>b</color>c"},
        "QelUIVertexColorText": {"ColorTopLeft": "#00FF00", "ColorBottomLeft": "#00FF00", "ignoreColorTags": true}})");
    // The areas stand for a, b and c; the tags aren't counted. The colours on the right aren't
    // given and stay white, so c, which begins at 20 of 30 units between green and white, has 2/3
    // red.
    const auto quads = Bend(label, {{0, 0, 10, 10}, {10, 0, 10, 10}, {20, 0, 10, 10}});
    EXPECT_EQ(quads[0].Corners[0].Tint, Colour(0, 1, 0, 1));
    EXPECT_EQ(quads[1].Corners[0].Tint, Colour());
    EXPECT_NEAR(quads[2].Corners[0].Tint.R, 2 / 3.0f, 0.001f);
}

TEST_F(LooksTest, ACornerPullsTheRestAlong)
{
    SceneObject* image = Make(R"({"QelUIVertexMove": {"VertexTopRightPos": [20, 10]}})");
    // Together the quads span 100 × 50, and the shift of (20, 10) fades towards the other corners.
    // The point (50, 50) gets half of it, (10, 5), while (100, 0) stays where it is.
    const auto quads = Bend(image, {{0, 0, 50, 50}, {50, 0, 50, 50}});
    ExpectNear(quads[0].Corners[2].Place, {60, 55}, "half way along the upper edge");
    ExpectNear(quads[1].Corners[2].Place, {120, 60});
    ExpectNear(quads[1].Corners[1].Place, {100, 0});
}

TEST_F(LooksTest, OutlinesAreCopiesBehindTheGraphic)
{
    struct
    {
        const char* Tree;
        // The four quads themselves are counted too. Eight copies around the middle make 4 · (8 +
        // 1) = 36, and no samples in one direction leave just the 4. A single circle of three
        // samples makes 4 · (3 + 1) = 16.
        size_t Count;
        // A circle begins half a step round: three samples are 120° apart, so the first is at 60°,
        // which at a radius of 2 is (1, 1.732).
        Vector2 First; // where the first copy of the first quad lies
        float Alpha;
    } const cases[]{
        {R"({"QelUIBoxOutline": {"EffectSize": [2, 2], "EffectColor": "#000000", "EffectDistance": [0, 0]}})", 36,
            {-2, -2}, 0.5f},
        {R"({"QelUIBoxOutline": {"EffectSize": [0, 0], "EffectColor": "#000000", "UseGraphicAlpha": false}})", 36,
            {1, -1}, 1},
        {R"({"QelUIBoxOutline": {"EffectSize": [2, 2], "EffectColor": "#000000", "halfSampleCountX": 0}})", 4, {0, 0},
            0.5f},
        {R"({"QelUICircleOutline": {"EffectSize": [2, 2], "EffectColor": "#000000", "EffectDistance": [0, 0]}})", 44,
            {0.707f, 0.707f}, 0.5f},
        {R"({"QelUICircleOutline": {"EffectSize": [2, 2], "EffectColor": "#000000", "EffectDistance": [0, 0],
            "circleCount": 1, "firstSample": 3}})",
            16, {1, 1.732f}, 0.5f},
    };
    for (const auto& [tree, count, first, alpha] : cases)
    {
        // Half clear, to show whether a copy took over the graphic's alpha, 1 · 0.5, or kept the 1
        // of its effect colour.
        const Colour own{1, 1, 1, 0.5f};
        const auto quads = Bend(Make(tree), {{0, 0, 9, 9}, {10, 0, 9, 9}, {20, 0, 9, 9}, {30, 0, 9, 9}}, own);
        ASSERT_EQ(quads.size(), count) << tree;
        ExpectNear(quads.front().Corners[0].Place, first, tree);
        EXPECT_EQ(quads.front().Corners[0].Tint.A, alpha) << tree;
        ExpectNear(quads.back().Corners[0].Place, {30, 0}, tree);
        EXPECT_EQ(quads.back().Corners[0].Tint, own) << tree;
    }
    auto* outline = Make("{}")->Add<QelUIBoxOutline>();
    // The setters hold the counts between 1 and 5, unlike the template above, whose 0 goes in as
    // it is.
    outline->SetHalfSampleCountX(9);
    outline->SetHalfSampleCountY(0);
    EXPECT_EQ(outline->HalfSampleCountX(), 5);
    EXPECT_EQ(outline->HalfSampleCountY(), 1);
}

TEST_F(LooksTest, GlowNeedsRoomAroundTheImage)
{
    SceneObject* object = Make(R"({"size": [100, 100], "Image": {}, "QelUIGlow": {}})");
    const auto plain = std::make_shared<Picture>(Picture{.Pixels = {Texture::White(), {}}, .Size = {100, 100}});
    object->Get<Image>()->SetPicture(plain);
    // Begins with fresh quads in each call, or the glow would enlarge what it had enlarged before.
    const auto corner = [&] { return Bend(object, {{-50, -50, 100, 100}}).front().Corners[0]; };
    ExpectNear(corner().Place, {-58, -58});
    // The pixels move out by the same 8 as the places, from (0, 100) to (-8, 108), so the picture
    // itself isn't stretched.
    ExpectNear(corner().Pixel, {-8, 108});
    object->Get<QelUIGlow>()->GlowQuality = QelUIGlow::Quality::High;
    ExpectNear(corner().Place, {-66, -66});
    const auto sliced = std::make_shared<Picture>(*plain);
    sliced->Margins = {10, 10, 10, 10};
    object->Get<Image>()->SetPicture(sliced);
    ExpectNear(corner().Place, {-50, -50});
}

TEST_F(LooksTest, ASecondPictureFollowsTheFirstOrTheWholeImage)
{
    const auto share = [this](const char* fields)
    {
        SceneObject* object = Make(R"({"size": [200, 100], "QelUIMultiImage": )" + std::string(fields) + "}");
        return Bend(object, {{0, 0, 100, 100}, {100, 0, 100, 100}}).front().Corners[2].Share; // upper, in the middle
    };
    // The corner looked at is where the two quads meet. Copy takes the share within the first
    // quad, which ends there; Normalize takes it over both, hence 0.5. UV1Scale holds the offsets
    // and then the factors: 0.5 · 2 + 0.5 = 1.5.
    ExpectNear(share(R"({"Image2UVType": "Copy"})"), {1, 1});
    ExpectNear(share(R"({"Image2UVType": "Normalize"})"), {0.5f, 1});
    ExpectNear(share(R"({"Image2UVType": "Normalize", "UV1Scale": [0.5, 0, 2, 1]})"), {1.5f, 1});
}

TEST_F(LooksTest, OnlyWhatShowsCosts)
{
    // With these settings an element has nothing to show. It has to leave the look as a plain one
    // and say that it doesn't bend, which spares the call of Bend.
    for (const char* still : {R"({"QelUIGlow": {"GlowIntensive": 0}})", R"({"QelUIDissolve": {"dissolveAmount": 0}})",
             R"({"QelUIGlitch": {"scanlineOn": false}})", R"({"QelUIVertexColor": {}})", R"({"QelUIVertexMove": {}})",
             R"({"UVAnimator": {}})", R"({"UVAnimator": {"offsetU": 0.5, "targetId": 1}})"})
    {
        PaintLook look;
        const auto element = Make(still)->Get<CanvasElement>();
        element->Decorate(look, {});
        EXPECT_EQ(look, PaintLook()) << still;
        EXPECT_FALSE(element->Bends()) << still;
    }
}

TEST_F(LooksTest, LooksAreLearntOneCollectionAFrame)
{
    auto* setting = Make(R"({"ShaderWarmUpSetting": {"VariantCollectionList": [
        {"Looks": [["Glow"], ["Glow", "Burn"]]}, {"Looks": [["Glitch", "Burn"]]}, {"Looks": []}, {"Looks": [["Burn"]]}]}})")
                        ->Get<ShaderWarmUpSetting>()
                        .operator->();
    LookShader::Forget(); // what tests before this one have learnt
    // This collection is learnt beforehand and the third is empty, so neither takes a frame. The
    // first, with both of its looks at once, and the fourth are left, which makes 2 frames.
    setting->VariantCollectionList[1].WarmUp();
    const Answer<bool> isDone;
    setting->Run(WarmUp(setting, isDone));
    int frames = 0;
    // The limit ends the loop even if the routine doesn't report.
    for (; !*isDone && frames < 10; ++frames)
        FrameLoop::RunFrame();
    EXPECT_EQ(frames, 2);
    EXPECT_TRUE(setting->VariantCollectionList[3].IsWarmedUp());
}
