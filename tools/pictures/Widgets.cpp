/*
 * Paints the pieces of an interface, such as buttons, tabs, gauges and badges, each through one
 * function that takes a Drawing. A function reads its options from Wish, builds outlines from
 * Area, and lays halo, shadow, fills and lines over one another, so the order of the calls decides
 * what covers what. Many shapes start at 0, 0 and take Right and Bottom as width and height.
 * Corners holds the margins, as left, right, top and bottom, that keep details from being
 * stretched. DrawBlots builds no path and writes each pixel itself.
 */
#include "pictures/Widgets.hpp"

#include "base/Random.hpp"

#include <algorithm>

namespace Pictures
{

namespace
{

struct Ground
{
    Colour Top, Bottom, Hairline;
};

// A missing or unknown ground comes out as night. A disabled widget leaves before the rest, so it
// looks the same on each ground and its hairline keeps 0.6 where the others get 0.7.
Ground GroundOf(const Drawing& drawing)
{
    const std::string_view ground = drawing.Wish["ground"].Text("night"), state = drawing.Wish["state"].Text();
    if (state == "disabled")
        return {drawing.Named("row"), drawing.Named("row"), WithAlpha(drawing.Named("line"), 0.6f)};
    Ground colours;
    if (ground == "lamp")
        colours = {drawing.Named("lampHigh"), drawing.Named("lampLow"), ParseColour("#FFF3C8")};
    else if (ground == "paper")
        colours = {drawing.Named("paper"), drawing.Named("paperLow"), ParseColour("#FFFFFF")};
    else
        colours = {ParseColour("#2C5676"), ParseColour("#1B3D59"), drawing.Named("edge")};
    if (state == "pressed")
    {
        const Colour dark = ParseColour("#0A1623");
        colours.Top = Mix(colours.Top, dark, 0.16f);
        colours.Bottom = Mix(colours.Bottom, dark, 0.16f);
    }
    colours.Hairline.a = 0.7f;
    return colours;
}

// A wish without a state reads as an empty text, so no state matches and the widget is drawn as
// normal.
bool Is(const Drawing& drawing, std::string_view state) { return drawing.Wish["state"].Text() == state; }

void SetCorners(Drawing& drawing, int size) { drawing.Corners = {size, size, size, size}; }

} // namespace

// Halo and shadow come first so that the fill covers what falls inside the outline. A selected
// button gets a ring 5 outside the area, whose halo takes the place of the lamp's own; a pressed
// or disabled one gets a smaller shadow.
void DrawButton(Drawing& drawing)
{
    const float radius = drawing.Wish["radius"].Number(9);
    const Path outline = Path::Punched(drawing.Area, radius);
    const Ground ground = GroundOf(drawing);
    const bool isLit = drawing.Wish["ground"].Text() == "lamp" && !Is(drawing, "disabled") && !Is(drawing, "pressed");
    if (Is(drawing, "selected"))
    {
        const Path ring = Path::Punched(drawing.Area.Grown(5), radius);
        drawing.Halo(ring, 0.6f);
        drawing.Line(ring, 3, drawing.Named("lamp"));
    }
    else if (isLit)
        drawing.Halo(outline, 0.4f);
    if (Is(drawing, "pressed") || Is(drawing, "disabled"))
        drawing.Shadow(outline, 1, 2, 0.3f);
    else
        drawing.Shadow(outline, 5, 4);
    drawing.Fill(outline, ground.Top, ground.Bottom);
    drawing.Line(Path::Punched(drawing.Area.Grown(-4), radius), 1.5f, ground.Hairline);
    SetCorners(drawing, int(radius) + 7);
}

void DrawTab(Drawing& drawing)
{
    const Box& area = drawing.Area;
    // The arcs are centred on the upper corners, so they bite into the tab. Angles grow from right
    // towards down: the first arc runs from 9 below its corner (90) to 9 right of it (0).
    Path outline;
    outline.MoveTo({area.Left, area.Bottom});
    outline.ArcTo({area.Left, area.Top}, 9, 90, 0);
    outline.ArcTo({area.Right, area.Top}, 9, 180, 90);
    outline.LineTo({area.Right, area.Bottom});
    outline.Close();
    if (Is(drawing, "selected"))
    {
        drawing.Halo(outline, 0.4f);
        drawing.Fill(outline, drawing.Named("lampHigh"), drawing.Named("lamp"));
    }
    else
    {
        const bool isDark = Is(drawing, "pressed") || Is(drawing, "disabled");
        drawing.Fill(outline, isDark ? drawing.Named("row") : ParseColour("#2C5676"),
            isDark ? drawing.Named("night") : ParseColour("#1B3D59"));
        drawing.Fill(Path::Rectangle({11, 0, area.Right - 11, 2}), WithAlpha(drawing.Named("edge"), 0.8f));
    }
    drawing.Corners = {12, 12, 12, 4};
}

void DrawRow(Drawing& drawing)
{
    const Box& area = drawing.Area;
    // The left side is square for the strip; only the right corners are round, with radius 4.
    Path outline;
    outline.MoveTo({0, area.Bottom});
    outline.LineTo({0, 0});
    outline.ArcTo({area.Right - 4, 4}, 4, 270, 360);
    outline.ArcTo({area.Right - 4, area.Bottom - 4}, 4, 0, 90);
    outline.Close();
    Colour ground = drawing.Named("row"), strip = ParseColour("#5F8DAE");
    if (Is(drawing, "selected"))
    {
        drawing.Halo(outline, 0.6f);
        ground = drawing.Named("paper");
        strip = drawing.Named("lamp");
    }
    else if (Is(drawing, "pressed"))
        ground = drawing.Named("ink");
    else if (Is(drawing, "disabled"))
    {
        ground = Mix(drawing.Named("row"), drawing.Named("night"), 0.6f);
        strip = drawing.Named("line");
    }
    drawing.Fill(outline, ground);
    drawing.Fill(Path::Rectangle({0, 0, 6, area.Bottom}), strip);
    drawing.Corners = {10, 8, 8, 8};
}

void DrawPanel(Drawing& drawing)
{
    const Path outline = Path::Rounded(drawing.Area, 6);
    drawing.Shadow(outline, 5, 10);
    drawing.Fill(outline, WithAlpha(ParseColour("#17314A"), 0.94f), WithAlpha(ParseColour("#0D2033"), 0.94f));
    drawing.Fill(Path::Rectangle({6, 0, drawing.Area.Right - 6, 2}), WithAlpha(drawing.Named("edge"), 0.8f));
    SetCorners(drawing, 12);
}

void DrawDialog(Drawing& drawing)
{
    const Box& area = drawing.Area;
    const float band = drawing.Wish["band"].Number(66);
    const Path outline = Path::Rounded(area, 8);
    drawing.Shadow(outline, 12, 18, 0.55f);
    drawing.Fill(outline, ParseColour("#FFF6E6"), ParseColour("#FAE6C3"));
    Path top;
    top.MoveTo({0, band});
    top.ArcTo({8, 8}, 8, 180, 270);
    top.ArcTo({area.Right - 8, 8}, 8, 270, 360);
    top.LineTo({area.Right, band});
    top.Close();
    drawing.Fill(top, drawing.Named("rust"));
    drawing.Fill(Path::Rectangle({0, band, area.Right, band + 4}), drawing.Named("lamp"));
    // The default band of 66 gives 72: the band, the lamp strip of 4 and 2 more, so none of them
    // is stretched.
    drawing.Corners = {12, 12, int(band) + 6, 12};
}

void DrawHeader(Drawing& drawing)
{
    const Path bar = Path::Rectangle(drawing.Area);
    drawing.Shadow(bar, 3, 5);
    drawing.Fill(bar, ParseColour("#17344F"), drawing.Named("ink"));
    drawing.Fill(
        Path::Rectangle({0, drawing.Area.Bottom - 2, drawing.Area.Right, drawing.Area.Bottom}), drawing.Named("lamp"));
    SetCorners(drawing, 4); // what is stretched far must not reach the picture's edge
}

void DrawPaperSheet(Drawing& drawing)
{
    const Box& area = drawing.Area;
    const std::string_view tail = drawing.Wish["tail"].Text();
    Path outline = Path::Rounded(area, drawing.Wish["radius"].Number(8));
    // A tail joins the outline before anything is drawn, so that shadow and fill take sheet and
    // tail as one shape. It reaches beyond the area, 24 to a side or 8 below. The points of all
    // three tails run round in the same direction.
    if (tail == "left")
        outline.Add(Path::Polygon({{0, 20}, {-24, 43}, {0, 41}}));
    else if (tail == "right")
        outline.Add(Path::Polygon({{area.Right, 20}, {area.Right, 41}, {area.Right + 24, 43}}));
    else if (tail == "down")
        outline.Add(Path::Polygon(
            {{area.Right / 2 - 9, area.Bottom}, {area.Right / 2, area.Bottom + 8}, {area.Right / 2 + 9, area.Bottom}}));
    drawing.Shadow(outline, 5, 5);
    drawing.Fill(outline, ParseColour("#FFF7E8"), ParseColour("#F8E5C2"));
    // A tail at the side ends 43 down, so the top margin grows to 44 to hold it.
    drawing.Corners = {14, 14, tail.empty() || tail == "down" ? 14 : 44, 14};
}

void DrawNotice(Drawing& drawing)
{
    const Box& area = drawing.Area;
    const float middle = area.Bottom / 2;
    const Path outline = Path::Polygon({{0, 0}, {area.Right, 0}, {area.Right - 16, middle}, {area.Right, area.Bottom},
        {0, area.Bottom}, {16, middle}});
    drawing.Shadow(outline, 5, 5);
    drawing.Fill(outline, ParseColour("#FFF7E8"), ParseColour("#F8DFB8"));
    // Each notch is 16 deep and takes the whole height, so 20 are kept at the sides and nothing
    // above or below.
    drawing.Corners = {20, 20, 0, 0};
}

void DrawNamePlate(Drawing& drawing)
{
    const Box& area = drawing.Area;
    const Path outline = Path::Polygon(
        {{0, 0}, {area.Right, 0}, {area.Right - 12, area.Bottom / 2}, {area.Right, area.Bottom}, {0, area.Bottom}});
    drawing.Shadow(outline, 4, 4, 0.3f);
    drawing.Fill(outline, drawing.Named("rust"));
    drawing.Fill(Path::Rectangle({0, 0, 7, area.Bottom}), drawing.Named("lamp"));
    drawing.Corners = {10, 16, 0, 0};
}

// Two answers stand side by side: each points outwards, away from the other.
void DrawChoice(Drawing& drawing)
{
    const Box& area = drawing.Area;
    const float middle = area.Bottom / 2;
    Path outline = Path::Polygon({{0, middle}, {28, 0}, {area.Right, 0}, {area.Right - 14, middle},
        {area.Right, area.Bottom}, {28, area.Bottom}});
    // Mirrors across the width: x becomes Right - x. With a width of 200 the tip at 0 goes to 200
    // and the notch at 186 to 14.
    if (drawing.Wish["side"].Text() == "right")
        outline = outline * Matrix{-1, 0, area.Right, 0, 1, 0};
    const bool isPressed = Is(drawing, "pressed");
    drawing.Halo(outline, isPressed ? 0 : Is(drawing, "selected") ? 0.9f : 0.4f);
    const Colour top = ParseColour("#A84048"), bottom = ParseColour("#6E2230"), dark = drawing.Named("ink");
    drawing.Fill(outline, Mix(top, dark, isPressed ? 0.16f : 0), Mix(bottom, dark, isPressed ? 0.16f : 0));
    drawing.Line(outline, 4, drawing.Named("lamp"));
    drawing.Corners = {34, 34, 0, 0};
}

void DrawPlate(Drawing& drawing)
{
    // Shrunk by half the line's width, so that the line stays within the area. The radius is half
    // of the shrunk height, which makes fully round ends: 40 high gives 38.5 and a radius of
    // 19.25.
    const Path outline = Path::Rounded(drawing.Area.Grown(-0.75f), drawing.Area.Bottom / 2 - 0.75f);
    drawing.Fill(outline, WithAlpha(drawing.Named("ink"), 0.92f));
    drawing.Line(outline, 1.5f, WithAlpha(drawing.Named("edge"), 0.45f));
    const int half = int(drawing.Area.Bottom) / 2;
    drawing.Corners = {half, half, 0, 0};
}

void DrawField(Drawing& drawing)
{
    const Path outline = Path::Rounded(drawing.Area.Grown(-1), 4);
    drawing.Fill(outline, WithAlpha(drawing.Named("ink"), 0.92f));
    drawing.Line(outline, 2, drawing.Named(Is(drawing, "selected") ? "lamp" : "line")); // while it is written into
    SetCorners(drawing, 8);
}

namespace
{

// The sign of lean picks the side, its size the steepness. At lean 1 a box 20 high has a slant of
// 9: the upper left corner moves 9 to the right and the lower right one 9 to the left. With a
// negative lean the other two corners move; 0 leaves a rectangle.
Path Slanted(const Box& box, float lean) // a gauge leans right, a foe's left
{
    const float slant = std::abs(lean) * 0.45f * box.Height();
    return lean > 0 ? Path::Polygon({{box.Left + slant, box.Top}, {box.Right, box.Top}, {box.Right - slant, box.Bottom},
                          {box.Left, box.Bottom}})
                    : Path::Polygon({{box.Left, box.Top}, {box.Right - slant, box.Top}, {box.Right, box.Bottom},
                          {box.Left + slant, box.Bottom}});
}

} // namespace

void DrawGaugeBed(Drawing& drawing)
{
    const float lean = drawing.Wish["lean"].Number(1);
    const Box inner{4, 3, drawing.Area.Right - 4, drawing.Area.Bottom - 3};
    drawing.Fill(Slanted(drawing.Area, lean), drawing.Named("ink"));
    drawing.Fill(Slanted(inner, lean), drawing.Named("line"));
    const int slant = int(drawing.Area.Bottom * 0.45f) + 5;
    drawing.Corners = {slant, slant, 0, 0};
}

void DrawGaugeFill(Drawing& drawing)
{
    const Value& wish = drawing.Wish;
    const Box& area = drawing.Area;
    const float lean = wish["lean"].Number(1), slant = 0.45f * area.Bottom;
    // A missing bottom repeats the top, which makes one flat colour; the light is then left out,
    // too.
    Colour top = drawing.Named(wish["top"].Text()), bottom = drawing.Named(wish["bottom"].Text(wish["top"].Text()));
    // With a full lean the lit edge begins at slant, be it the upper one when leaning right or the
    // lower one when leaning left. So only the height of the light has to change.
    Box light{slant + 1, 1, area.Right - slant, 3};
    if (lean < 0) // a foe's is lit from below
    {
        std::swap(top, bottom);
        light = {light.Left, area.Bottom - 3, light.Right, area.Bottom - 1};
    }
    drawing.Fill(Slanted(area, lean), top, bottom);
    if (wish["bottom"].Exists())
        drawing.Fill(Path::Rectangle(light), WithAlpha(ParseColour("#FFFFFF"), 0.5f));
    drawing.Corners = {int(slant) + 2, int(slant) + 2, 0, 0};
}

void DrawBeat(Drawing& drawing)
{
    const Box inner = drawing.Area.Grown(-2);
    const Point centre{drawing.Area.Right / 2, drawing.Area.Bottom / 2};
    const Path diamond = Path::Polygon(
        {{centre.X, inner.Top}, {inner.Right, centre.Y}, {centre.X, inner.Bottom}, {inner.Left, centre.Y}});
    // The line goes under the fill, which covers its inner half and leaves the whole diamond in
    // its colour.
    drawing.Line(diamond, 3, drawing.Named("ink"));
    drawing.Fill(diamond, drawing.Named(drawing.Wish["colour"].Text()));
}

void DrawBadge(Drawing& drawing)
{
    const float radius = drawing.Area.Bottom / 2;
    drawing.Fill(Path::Rounded(drawing.Area, radius), drawing.Named("ink"));
    drawing.Fill(Path::Rounded(drawing.Area.Grown(-2), radius - 2), drawing.Named("alert"));
    drawing.Corners = {int(radius), int(radius), 0, 0};
}

void DrawFlag(Drawing& drawing)
{
    const Box& area = drawing.Area;
    const Path outline = Path::Polygon({{1, 1}, {area.Right - 1, 1}, {area.Right - 9, area.Bottom / 2},
        {area.Right - 1, area.Bottom - 1}, {1, area.Bottom - 1}});
    drawing.Line(outline, 4, drawing.Named("ink"));
    drawing.Fill(outline, ParseColour("#7FE8D0"));
    drawing.Corners = {6, 14, 0, 0};
}

void DrawFrame(Drawing& drawing)
{
    const float radius = drawing.Wish["radius"].Number(9);
    if (const auto colour = drawing.Wish["colour"]; colour.Exists()) // a plain edge, for any tint
    {
        drawing.Line(Path::Punched(drawing.Area.Grown(-1.5f), radius), 3, drawing.Named(colour.Text()));
        return SetCorners(drawing, int(radius) + 8);
    }
    const Path outline = Path::Punched(drawing.Area.Grown(-2), radius);
    // Halo, erasing and line keep this order: erasing after the line would take away its inner
    // half. The mask is in pixels, hence the outline goes through Screen first.
    drawing.Halo(outline, 0.9f);
    // The halo lies around what is selected, not over it.
    drawing.Pixels.Erase(Mask::Fill(outline * drawing.Screen, drawing.Pixels.Area()));
    drawing.Line(outline, 5, drawing.Named("lamp"));
    SetCorners(drawing, int(radius) + 8);
}

void DrawHoles(Drawing& drawing)
{
    const float size = drawing.Area.Bottom, step = 12.2f;
    // As many holes as fit, centred. At 100 wide and 8 high, 92 / 12.2 gives 7 steps and so 8
    // holes; their centres span 85.4, the first lying at 7.3 and the last at 92.7.
    const int count = int((drawing.Area.Right - size) / step) + 1;
    const float first = (drawing.Area.Right - float(count - 1) * step) / 2;
    Path holes;
    for (int i = 0; i < count; ++i)
        holes.Add(Path::Circle({first + float(i) * step, size / 2}, size / 2));
    drawing.Fill(holes, ParseColour("#E9C688"));
}

void DrawDisc(Drawing& drawing)
{
    const Point centre{drawing.Area.Right / 2, drawing.Area.Bottom / 2};
    const Value& line = drawing.Wish["line"];
    drawing.Fill(Path::Circle(centre, centre.X), drawing.Named(drawing.Wish["colour"].Text("ink")));
    if (line.Exists())
        drawing.Line(Path::Circle(centre, centre.X - 1), 2, drawing.Named(line.Text()));
}

void DrawChip(Drawing& drawing)
{
    const Value &wish = drawing.Wish, &line = wish["line"];
    const float radius = wish["radius"].Number(7);
    const Path outline = Path::Punched(drawing.Area, radius);
    if (wish["halo"].Exists())
        drawing.Halo(outline, wish["halo"].Number());
    // Without a bottom the chip takes its top colour throughout, and without either it is lamp.
    const Colour top = drawing.Named(wish["top"].Text("lamp"));
    drawing.Fill(outline, top, drawing.Named(wish["bottom"].Text(wish["top"].Text("lamp"))));
    if (line.Exists())
        drawing.Line(Path::Punched(drawing.Area.Grown(-1.5f), radius), 3, drawing.Named(line.Text()));
    SetCorners(drawing, int(radius) + 4);
}

void DrawTurn(Drawing& drawing)
{
    const Box& area = drawing.Area;
    const Path outline = Path::Polygon({{0, 0}, {area.Right, 0}, {area.Right, area.Bottom - 14},
        {area.Right / 2, area.Bottom}, {0, area.Bottom - 14}});
    drawing.Shadow(outline, 4, 4);
    drawing.Fill(outline, ParseColour("#7A2C42"));
}

void DrawBar(Drawing& drawing)
{
    // The shorter side decides, so that lying and standing bars both get round ends. The margin is
    // rounded up to hold a whole end: 7 high gives 3.5 and thus 4.
    const float radius = std::min(drawing.Area.Right, drawing.Area.Bottom) / 2;
    drawing.Fill(Path::Rounded(drawing.Area, radius), drawing.Named(drawing.Wish["colour"].Text()));
    SetCorners(drawing, int(std::ceil(radius)));
}

// Each pixel mixes the four grid values around it, in grids of 5, 10 and 20 cells. Random is
// seeded afresh from cell and layer, so a grid point has the same value whichever pixel asks, and
// the picture comes out the same each time.
void DrawBlots(Drawing& drawing)
{
    // Three layers of chance, each twice as fine as the last one and half as strong.
    const Frame& area = drawing.Pixels.Area();
    const auto chance = [](int x, int y, int layer)
    { return Shared::Random(uint32_t(x * 7919 + y * 104729 + layer * 1299709)).Next(); };
    const auto smooth = [](float way) { return way * way * (3 - 2 * way); };
    for (int y = 0; y < area.Height(); ++y)
        for (int x = 0; x < area.Width(); ++x)
        {
            float grey = 0;
            for (int layer = 0, cells = 5; layer < 3; ++layer, cells *= 2)
            {
                // At 100 wide, x = 50 lies 2.5 cells across in the first layer: column 2, half way
                // to column 3.
                const float across = float(x) / float(area.Width()) * float(cells);
                const float down = float(y) / float(area.Height()) * float(cells);
                const int column = int(across), row = int(down);
                // The remainder joins the last column and row to the first, 4 to 0 in the first
                // layer, so the clouds go on from edge to edge.
                const auto between = [&, way = smooth(across - float(column))](int line)
                {
                    const float left = chance(column, line % cells, layer);
                    return left + (chance((column + 1) % cells, line % cells, layer) - left) * way;
                };
                // The layers' shares are 4/7, 2/7 and 1/7. They add up to 1, so grey stays within
                // the range of the chance values. The float on the left keeps 4 / 7 from being a
                // whole division, which would give 0.
                grey += (between(row) + (between(row + 1) - between(row)) * smooth(down - float(row))) * 4 / 7
                    / float(1 << layer);
            }
            drawing.Pixels.Row(y)[x] = {grey, grey, grey, 1};
        }
}

void DrawFade(Drawing& drawing)
{
    const Colour ink = drawing.Named("ink");
    // Ink with no alpha, rather than some other clear colour, so that only the alpha changes on
    // the way down.
    drawing.Fill(Path::Rectangle(drawing.Area), WithAlpha(ink, 0), ink);
    drawing.Corners = {2, 2, 0, 2};
}

} // namespace Pictures
