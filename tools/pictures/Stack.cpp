#include "pictures/Stack.hpp"

#include <algorithm>

namespace Pictures
{

namespace
{

// A fold: two bent lines between the same ends, `width` apart from the middle one.
Path FoldShape(const Value& fold)
{
    const Point from{fold[0].Number(), fold[1].Number()}, bend{fold[2].Number(), fold[3].Number()};
    const Point to{fold[4].Number(), fold[5].Number()}, along = to - from;
    const Point aside = Point{-along.Y, along.X} * (fold[6].Number() / std::max(along.Length(), 1.f));
    Path path;
    path.MoveTo(from);
    path.BendTo(bend + aside, to);
    path.BendTo(bend - aside, from);
    return path;
}

// Around (0, 0).
Path HoleShape(std::string_view element, float size)
{
    const float s = size / 2;
    if (element == "fire")
        return Path::Polygon({{-0.9f * s, 0.8f * s}, {0, -s}, {0.9f * s, 0.8f * s}});
    if (element == "water")
        return Path::Circle({}, 0.8f * s);
    if (element == "earth")
        return Path::Rectangle({-0.75f * s, -0.75f * s, 0.75f * s, 0.75f * s});
    if (element == "wind")
        return Path::Polygon(
            {{-0.95f * s, 0.9f * s}, {-0.15f * s, -0.9f * s}, {0.95f * s, -0.9f * s}, {0.15f * s, 0.9f * s}});
    return Path::Polygon({{0, -s}, {s, 0}, {0, s}, {-s, 0}});
}

// Holes stand evenly along a line and turn with it.
Path HoleRow(const Value& row, std::string_view element)
{
    const auto point = [](const Value& at) { return Point{at[0].Number(), at[1].Number()}; };
    const Value& curve = row["curve"];
    Path line;
    if (curve.Exists())
    {
        line.MoveTo(point(curve[0]));
        line.CurveTo(point(curve[1]), point(curve[2]), point(curve[3]));
    }
    else
    {
        line.MoveTo(point(row["line"][0]));
        for (const Value& corner : row["line"].Items())
            line.LineTo(point(corner));
    }

    const std::vector<Point>& points = line.Lines()[0];
    float length = 0;
    for (size_t i = 1; i < points.size(); ++i)
        length += (points[i] - points[i - 1]).Length();
    const float size = row["size"].Number();
    const int count = std::max(1, int(length / (1.75f * size)));
    const float step = length / float(count);

    Path holes;
    float next = step / 2, passed = 0;
    for (size_t i = 1; i < points.size(); ++i)
    {
        const Point along = points[i] - points[i - 1];
        for (; next <= passed + along.Length() && next < length; next += step)
        {
            const Point at = points[i - 1] + along * ((next - passed) / along.Length());
            const float degrees = std::atan2(along.Y, along.X) * 180 / float(M_PI);
            holes.Add(HoleShape(element, size) * (Matrix::Move(at.X, at.Y) * Matrix::Turn(degrees)));
        }
        passed += along.Length();
    }
    return holes;
}

class SheetPainter
{
public:
    SheetPainter(Canvas& canvas, const Dress& dress, const Matrix& matrix)
        : _canvas(canvas),
          _dress(dress),
          _matrix(matrix)
    {
    }

    void Draw(const Value& sheet)
    {
        if (sheet["glow"].Exists())
            return Glow(sheet, nullptr);
        const Colour colour = _dress.Of(sheet);
        const Mask clip = DrawFace(sheet, Outline(sheet["path"]), colour);

        for (const Value& mark : sheet["marks"].Items())
            DrawMark(mark, clip);
        for (const Value& cut : sheet["cuts"].Items())
            Fill(FoldShape(cut), WithAlpha(Shade(colour, -0.5f), 0.5f), clip);
        for (const Value& shine : sheet["shines"].Items())
            Fill(FoldShape(shine), WithAlpha(Shade(colour, 0.4f), 0.55f), clip);
        for (const Value& holes : sheet["holes"].Items())
            Fill(HoleRow(holes, _dress.Element), _dress.Of(holes), clip);
    }

private:
    Mask DrawFace(const Value& sheet, const Path& path, Colour colour)
    {
        if (sheet["flat"].Exists())
        {
            const Mask mask = Mask::Fill(path * _matrix, _canvas.Area());
            _canvas.Fill(mask, colour);
            return mask;
        }
        const Value& gradient = sheet["gradient"];
        const Colour top =
            gradient.Exists() ? _dress.Find(gradient[0].Text()) : Mix(colour, ParseColour("#FFE9C4"), 0.14f);
        const Colour low =
            gradient.Exists() ? _dress.Find(gradient[1].Text()) : Mix(colour, ParseColour("#101C38"), 0.16f);
        return DrawPaper(_canvas, path, Paint::Down(top, low, path.Bounds(), _matrix), colour,
            sheet["shadow"].Number(_dress.Shadow), sheet["edge"].Number(_dress.Edge), _matrix);
    }

    Path Outline(const Value& path) const { return Path(path.IsList() ? path[_dress.Variant].Text() : path.Text()); }

    void Fill(const Path& path, Colour colour, const Mask& clip)
    {
        Mask mask = Mask::Fill(path * _matrix, clip.Covered());
        _canvas.Fill(mask *= clip, colour);
    }

    void DrawMark(const Value& mark, const Mask& clip)
    {
        if (mark["glow"].Exists())
            return Glow(mark, &clip);
        const Path path = Outline(mark["path"]);
        if (!mark["stroke"].Exists())
            return Fill(path, _dress.Of(mark), clip);
        Mask line = Mask::Stroke(path * _matrix, mark["stroke"].Number() * _matrix.Size(), clip.Covered());
        _canvas.Fill(line *= clip, _dress.Of(mark));
    }

    void Glow(const Value& sheet, const Mask* clip)
    {
        const Value& glow = sheet["glow"];
        const Matrix circle = _matrix * Matrix::Move(glow[0].Number(), glow[1].Number())
            * Matrix::Scale(glow[2].Number(), glow[3].Number());
        _canvas.Glow(circle, WithAlpha(_dress.Of(sheet), glow[4].Number(1)), clip);
    }

    Canvas& _canvas;
    const Dress& _dress;
    const Matrix& _matrix;
};

} // namespace

void Stack::Add(const Value& sheet, const Matrix& place, int layersUp)
{
    const Value& own = sheet["place"];
    const Matrix placed = !own.Exists() ? place
                                        : place * Matrix::Move(own[0].Number(), own[1].Number())
            * Matrix::Scale(own[2].Number(1)) * Matrix::Turn(own[3].Number());
    _sheets.push_back({sheet, placed, sheet["layer"].Whole() + layersUp});
}

void Stack::AddAll(const Value& sheets, const Matrix& place, int layersUp)
{
    for (const Value& sheet : sheets.Items())
        Add(sheet, place, layersUp);
}

void Stack::Draw(Canvas& canvas, const Matrix& matrix) const
{
    std::vector<const Placed*> sorted;
    for (const Placed& placed : _sheets)
        sorted.push_back(&placed);
    std::ranges::stable_sort(sorted, {}, &Placed::Layer);
    for (const Placed* placed : sorted)
    {
        const Matrix whole = matrix * placed->Place;
        const float alpha = placed->Sheet["alpha"].Number(1);
        if (alpha == 1 || placed->Sheet["flat"].Exists() || placed->Sheet["glow"].Exists())
        {
            SheetPainter(canvas, _dress, whole).Draw(placed->Sheet);
            continue;
        }
        Value opaque = placed->Sheet;
        Canvas apart(canvas.Area().Width(), canvas.Area().Height());
        SheetPainter(apart, _dress, whole).Draw(opaque.Set("alpha", 1.0));
        canvas.Draw(apart, alpha);
    }
}

Mask DrawPaper(Canvas& canvas, const Path& outline, const Paint& face, Colour colour, float shadow, float edge,
    const Matrix& matrix)
{
    const Mask mask = Mask::Fill(outline * matrix, canvas.Area());
    if (shadow > 0)
    {
        const float blur = shadow * matrix.Size();
        const Frame reach = canvas.Area().Grown(int(3 * blur) + 1);
        const Mask dark = Mask::Fill(outline * (matrix * Matrix::Move(-1, 5)), reach).Blurred(blur);
        canvas.Fill(dark, WithAlpha(ParseColour("#06121F"), 0.45f));
    }
    if (edge <= 0)
        canvas.Fill(mask, face);
    else
    {
        canvas.Fill(mask, Shade(colour, 0.55f));
        Mask inner = Mask::Fill(outline * (matrix * Matrix::Move(edge / 2, edge)), canvas.Area());
        canvas.Fill(inner *= mask, face);
    }
    return mask;
}

} // namespace Pictures
