#include "pictures/Signs.hpp"

#include "pictures/Stack.hpp"

namespace Pictures
{

namespace
{

// Scallops that meet in points, as wide as given, with their tips at y; closed far below.
Path Waves(float left, float right, float y, float width, float sag, float bottom)
{
    Path waves;
    waves.MoveTo({left, bottom});
    waves.LineTo({left, y});
    for (float x = left; x < right; x += width)
        waves.BendTo({x + width * 0.4f, y + 2 * sag}, {x + width, y});
    waves.LineTo({right + width, bottom});
    waves.Close();
    return waves;
}

} // namespace

void DrawIcon(Drawing& drawing)
{
    const Path icon(drawing.Shapes["icons"].Need(drawing.Wish["icon"].Text()).Text());
    drawing.Fill(icon * Matrix::Scale(drawing.Area.Right / 100), ParseColour("#FFFFFF"));
}

void DrawToken(Drawing& drawing)
{
    const Path icon(drawing.Shapes["icons"].Need(drawing.Wish["icon"].Text()).Text());
    const Colour colour = drawing.Named(drawing.Wish["colour"].Text());
    const Matrix scale = drawing.Screen * Matrix::Scale(drawing.Area.Right / 100);
    const Paint face = Paint::Down(
        Mix(colour, ParseColour("#FFE9C4"), 0.14f), Mix(colour, ParseColour("#101C38"), 0.16f), icon.Bounds(), scale);
    DrawPaper(drawing.Pixels, icon, face, colour, 3, 2, scale);
}

void DrawEmblem(Drawing& drawing)
{
    const Value& element = drawing.Shapes["elements"].Need(drawing.Wish["element"].Text());
    const Matrix scale = Matrix::Move(drawing.Area.Right / 2, drawing.Area.Bottom / 2)
        * Matrix::Scale(drawing.Area.Right / 112) * Matrix::Move(-50, -50);
    const Path outline = Path(element["path"].Text()) * scale;
    const Colour colour = ParseColour(element["colour"].Text()), ink = drawing.Named("ink");
    const float unit = scale.Size();
    drawing.Line(outline, 12 * unit, ink);
    drawing.Fill(outline, colour);
    drawing.Line(outline, 3 * unit, Mix(colour, drawing.Named("paper"), 0.5f));
    drawing.Fill(Path(element["glyph"].Text()) * scale, ink);
}

void DrawLogo(Drawing& drawing)
{
    const Value& logo = drawing.Shapes["logo"];
    const Matrix scale = Matrix::Move(10, 14) * Matrix::Scale((drawing.Area.Right - 20) / 780);
    const float unit = scale.Size();
    std::vector<Path> letters;
    Path name;
    float x = 0;
    for (const char letter : std::string_view("HOVRA"))
    {
        const std::string_view key(&letter, 1);
        letters.push_back(Path(logo["letters"][key].Text()) * (scale * Matrix::Move(x, 0)));
        name.Add(letters.back());
        x += logo["advance"][key].Number();
    }

    const Mask rim = Mask::Stroke(name * drawing.Screen, 2 * 20 * unit, drawing.Pixels.Area());
    drawing.Pixels.Fill(rim.Moved(0, 10).Blurred(10), WithAlpha(ParseColour("#06121F"), 0.45f));
    drawing.Pixels.Fill(rim, drawing.Named("ink"));

    const Box& all = name.Bounds();
    const Path sea = Waves(all.Left - 20, all.Right, 112 * unit + 14, 55.5f * unit, 9 * unit, all.Bottom + 20);
    const Path deep = sea * Matrix::Move(0, 23 * unit);
    for (const Path& letter : letters)
    {
        const Mask clip = Mask::Fill(letter * drawing.Screen, drawing.Pixels.Area());
        const auto fill = [&](const Path& path, const Paint& paint)
        {
            Mask mask = Mask::Fill(path * drawing.Screen, clip.Covered());
            drawing.Pixels.Fill(mask *= clip, paint);
        };
        const auto line = [&](const Path& path, float width, Colour colour)
        {
            Mask mask = Mask::Stroke(path * drawing.Screen, 2 * width, clip.Covered());
            drawing.Pixels.Fill(mask *= clip, colour);
        };
        drawing.Pixels.Fill(clip, ParseColour("#FFFFFF")); // the light on the cut edge
        fill(letter * Matrix::Move(1.4f, 2.8f),
            Paint::Down(ParseColour("#FFFAEA"), ParseColour("#FFB03E"), all, drawing.Screen));
        fill(sea, ParseColour("#2F8592"));
        line(sea, 4.5f, ParseColour("#FFF3DC"));
        fill(deep, ParseColour("#1C6076"));
        line(deep, 2.8f, ParseColour("#BFE3E2"));
    }
}

void DrawWave(Drawing& drawing)
{
    const Colour colour = drawing.Named(drawing.Wish["colour"].Text());
    const Box& area = drawing.Area;
    const float sag = drawing.Wish["sag"].Number(10);
    const Path sea = Waves(-40, area.Right + 40, 2, drawing.Wish["width"].Number(100), sag, area.Bottom + 60);
    const Path inner = sea * Matrix::Move(0, 2.4f);
    drawing.Shadow(sea, -3, 8, 0.28f);
    drawing.Fill(sea, Mix(colour, ParseColour("#FFF6E0"), 0.62f));
    drawing.Fill(inner, Mix(colour, ParseColour("#FFE9C4"), 0.1f), colour);
}

} // namespace Pictures
