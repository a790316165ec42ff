#include "pictures/Portraits.hpp"

#include "pictures/People.hpp"

namespace Pictures
{

namespace
{

Colour Ground(const Drawing& drawing)
{
    const Value& who = drawing.Shapes["cast"][drawing.Wish["who"].Text()];
    const std::string_view element = drawing.Wish["element"].Text(who["element"].Text("none"));
    return Shade(ParseColour(drawing.Shapes["elements"][element]["colour"].Text()), -0.55f);
}

// Children are smaller; the point that they keep is where they stand, or where a card cuts everybody off.
Matrix Grown(const Drawing& drawing, float keptY)
{
    const Value& who = drawing.Shapes["cast"][drawing.Wish["who"].Text()];
    const float size = who["head"].Text() == "child" ? 0.86f : 1;
    return Matrix::Move(190, keptY) * Matrix::Scale(size) * Matrix::Move(-190, -keptY);
}

Matrix Standing(const Drawing& drawing)
{
    return drawing.Screen * Matrix::Scale(drawing.Area.Right / 400) * Grown(drawing, 1000);
}

void DrawGround(Drawing& drawing, const Path& outline, Point light, float radius)
{
    const Colour ground = Ground(drawing);
    drawing.Fill(outline, ground);
    drawing.Fill(Path::Circle(light, radius), Mix(ground, ParseColour("#FFD98A"), 0.38f));
}

} // namespace

void DrawKnee(Drawing& drawing) { DrawPerson(drawing.Pixels, drawing.Shapes, drawing.Wish, Standing(drawing)); }

void DrawMood(Drawing& drawing)
{
    const Value& who = drawing.Shapes["cast"][drawing.Wish["who"].Text()];
    const Matrix standing = Standing(drawing);
    DrawPerson(drawing.Pixels, drawing.Shapes, drawing.Wish, standing);
    const Path head(drawing.Shapes["people"]["head"][who["head"].Text("soft")].Text());
    Mask face = Mask::Fill(head * standing, drawing.Pixels.Area());
    face *= Mask::Fill(Path::Rectangle({206, 120, 300, 252}) * standing, drawing.Pixels.Area());
    drawing.Pixels.Keep(face);
}

void DrawFace(Drawing& drawing)
{
    const float size = drawing.Area.Right;
    DrawGround(drawing, Path::Rectangle(drawing.Area), {0.54f * size, 0.46f * size}, 0.42f * size);
    Value head = drawing.Wish;
    head.Set("arm", "none");
    DrawPerson(drawing.Pixels, drawing.Shapes, head,
        drawing.Screen * Matrix::Move(-0.1f * size, -0.03f * size) * Matrix::Scale(size / 340));
    drawing.Pixels.Keep(Mask::Fill(Path::Rounded(drawing.Area, 4) * drawing.Screen, drawing.Pixels.Area()));
}

void DrawStrip(Drawing& drawing)
{
    const Box& area = drawing.Area;
    DrawGround(drawing, Path::Rectangle(area), {area.Right / 2, 130}, 96);
    constexpr float scale = 0.57f;
    Value person = drawing.Wish;
    person.Set("prop", "none");
    DrawPerson(drawing.Pixels, drawing.Shapes, person,
        drawing.Screen * Matrix::Move(area.Right / 2 - 190 * scale, 34) * Matrix::Scale(scale) * Grown(drawing, 290));
    const Colour ink = drawing.Named("ink");
    const Box low{0, area.Bottom * 0.62f, area.Right, area.Bottom * 0.97f};
    drawing.Fill(Path::Rectangle({0, low.Top, area.Right, low.Bottom}), WithAlpha(ink, 0), ink);
    drawing.Fill(Path::Rectangle({0, low.Bottom, area.Right, area.Bottom}), ink);

    Path outline = Path::Punched({0, 0, area.Right, area.Bottom + 20}, 13); // only the card's upper corners
    drawing.Pixels.Keep(Mask::Fill(outline * drawing.Screen, drawing.Pixels.Area()));
}

} // namespace Pictures
