/*
 * Checks the drawing of shapes against numbers that can be worked out by hand. A Path is filled or
 * stroked into a Mask, which holds how much of each pixel is covered, and a Canvas lays colours
 * through such shapes. Most tests add up a mask or look at single pixels on both sides of an edge.
 */
#include "pictures/Canvas.hpp"

#include <gmock/gmock.h>

using namespace Pictures;

namespace
{

constexpr Frame All{0, 0, 100, 100};

float Area(const Mask& mask)
{
    float area = 0;
    // Rows go by their place in the picture, but the pixels in a row count from the left side of
    // Covered(), hence x begins at 0.
    for (int y = mask.Covered().Top; y < mask.Covered().Bottom; ++y)
        for (int x = 0; x < mask.Covered().Width(); ++x)
            area += mask.Row(y)[x];
    return area;
}

TEST(RasterTest, ShapesCoverTheirExactArea)
{
    // The slope is 80 * 40 / 2 = 1600 and the hole 1600 - 400 = 1200. Four punched corners of
    // radius 9 make one whole circle. What lies outside the frame is cut: 100 of 200 pixels in
    // width remain, and of the slope through the left side a triangle of 20 * 20 / 2.
    const struct
    {
        const char* Name;
        Path Shape;
        float Expected;
    } cases[] = {
        {"whole pixels", Path("M10 10L20 10L20 30L10 30Z"), 200},
        {"a third of a pixel", Path("M10.5 10.25L11 10.25L11 10.75L10.5 10.75Z"), 0.25f},
        {"a slope", Path("M10 10L90 10L10 50Z"), 1600},
        {"drawn the other way round", Path("M10 10L10 50L90 10Z"), 1600},
        {"a hole", Path("M10 10L50 10L50 50L10 50ZM20 20L40 20L40 40L20 40Z"), 1200},
        {"a circle", Path::Circle({50, 50}, 30), float(M_PI) * 900},
        {"punched corners", Path::Punched({10, 10, 60, 60}, 9), 2500 - float(M_PI) * 81},
        {"beyond the left and the right side", Path("M-50 10L150 10L150 20L-50 20Z"), 1000},
        {"a slope through the left side", Path("M-20 0L20 0L-20 40Z"), 200},
        {"outside", Path("M110 10L150 10L150 20Z"), 0},
    };
    // The fixed part of the tolerance is for the shape whose area is 0.
    for (const auto& test : cases)
        EXPECT_NEAR(Area(Mask::Fill(test.Shape, All)), test.Expected, 0.002f * test.Expected + 0.001f) << test.Name;
}

TEST(RasterTest, OverlapsAreHolesOrFilled)
{
    const Path twice("M10 10L30 10L30 30L10 30ZM20 10L40 10L40 30L20 30Z");
    // (25, 20) lies in both squares. By default a second layer makes a hole.
    EXPECT_FLOAT_EQ(Mask::Fill(twice, All).At(25, 20), 0);
    EXPECT_FLOAT_EQ(Mask::Fill(twice, All, Rule::NonZero).At(25, 20), 1);
    EXPECT_FLOAT_EQ(Mask::Fill(twice, All, Rule::NonZero).At(15, 20), 1);
}

TEST(RasterTest, LinesHaveRoundEndsAndAnEvenWidth)
{
    const Mask line = Mask::Stroke(Path("M20 50L80 50"), 10, All);
    // 60 by 10 for the line and two half circles of radius 5 for its ends.
    EXPECT_NEAR(Area(line), 600 + float(M_PI) * 25, 2);
    EXPECT_FLOAT_EQ(line.At(50, 45), 1);
    EXPECT_FLOAT_EQ(line.At(50, 44), 0);
    EXPECT_GT(line.At(16, 50), 0.9f);
    EXPECT_FLOAT_EQ(line.At(15, 45), 0);
}

TEST(RasterTest, ABlurSpreadsWithoutLoss)
{
    const Mask square = Mask::Fill(Path("M40 40L60 40L60 60L40 60Z"), All), soft = square.Blurred(4);
    EXPECT_NEAR(Area(soft), 400, 0.1f);
    // Pixel 40 is the first one inside the edge, so it is a little off one half.
    EXPECT_NEAR(soft.At(40, 50), 0.5f, 0.06f);
    // Pixels 33 and 66 are equally far from the middle of the square, which lies at 50.
    EXPECT_NEAR(soft.At(33, 50), soft.At(66, 50), 1e-5f);
    EXPECT_NEAR(soft.At(50, 33), soft.At(33, 50), 1e-5f);
}

TEST(RasterTest, PaintCoversLightBrightens)
{
    Canvas canvas(4, 1);
    canvas.Fill(Path("M0 0L4 0L4 1L0 1Z"), Colour{0.5f, 0, 0, 1});
    canvas.Fill(Path("M0 0L2 0L2 1L0 1Z"), Colour{0, 0, 1, 0.5f});
    // Half of the red stays under a blue of half opacity: 0.5 * (1 - 0.5) = 0.25. Pixel 3 lies
    // beyond the blue.
    EXPECT_FLOAT_EQ(canvas.Row(0)[0].r, 0.25f);
    EXPECT_FLOAT_EQ(canvas.Row(0)[0].b, 0.5f);
    EXPECT_FLOAT_EQ(canvas.Row(0)[3].r, 0.5f);
    canvas.Glow(Matrix::Move(3.5f, 0.5f), Colour{1, 1, 0, 1});
    EXPECT_FLOAT_EQ(canvas.Row(0)[3].r, 1);
    EXPECT_FLOAT_EQ(canvas.Row(0)[3].a, 1);
}

TEST(RasterTest, WhatIsNoPathIsRefused)
{
    for (const char* text : {"L10 10", "M10", "M10 10Q20 20 30 30", "M10 10Lx y"})
        EXPECT_THROW(Path{text}, std::runtime_error) << text;
}

} // namespace
