#include "pictures/Belongings.hpp"

#include "base/Random.hpp"
#include "pictures/Stack.hpp"

#include <algorithm>
#include <array>

namespace Pictures
{

namespace
{

const Value& Rarity(const Drawing& drawing)
{
    return drawing.Shapes["rarities"][size_t(drawing.Wish["rarity"].Whole(1) - 1)];
}
Colour FrameColour(const Drawing& drawing) { return ParseColour(Rarity(drawing)["frame"].Text()); }

Matrix Middle(const Drawing& drawing) // (0, 0) in the middle of 200 × 200
{
    return drawing.Screen * Matrix::Move(drawing.Area.Right / 2, drawing.Area.Bottom / 2)
        * Matrix::Scale(drawing.Area.Right / 200);
}

// How many cuts a piece of gear comes in.
size_t Variants(const Value& sheets)
{
    size_t count = 1;
    for (const Value& sheet : sheets.Items())
        if (sheet["path"].IsList())
            count = std::max(count, sheet["path"].Items().size());
        else
            count = std::max(count, Variants(sheet["marks"]));
    return count;
}

Dress FoeColours(const Drawing& drawing)
{
    const Value& paints = drawing.Shapes["paints"]["foes"];
    Dress dress;
    dress.Add(drawing.Wish["colours"]);
    dress.Add(paints);
    dress.Colours.emplace("glow", ParseColour(paints["glow"][drawing.Wish["foe"].Text()].Text("#FFB04A")));
    return dress;
}

void DrawGem(Stack& stack, const Value& gem)
{
    const float x = gem[0].Number(), y = gem[1].Number(), r = gem[2].Number();
    const auto corner = [&](const char* command, float right, float down)
    { return command + std::to_string(x + right * r) + ' ' + std::to_string(y + down * r); };
    const std::string outline =
        corner("M", 0, -1) + corner("L", 0.8f, 0) + corner("L", 0, 1) + corner("L", -0.8f, 0) + 'Z';
    Value line, sheet;
    line.Set("path", std::string_view(outline)).Set("stroke", 3.6).Set("colour", "#FFFFFF").Set("alpha", 0.75);
    sheet.Set("path", std::string_view(outline)).Set("colour", "el").Set("layer", 9).Set("shadow", 1.5).Set("edge", 0);
    stack.Add(sheet.Set("marks", Value().Append(line)));
}

} // namespace

void DrawGear(Drawing& drawing)
{
    const Value &gear = drawing.Shapes["gear"].Need(drawing.Wish["gear"].Text()),
                &paints = drawing.Shapes["paints"]["gear"];
    Shared::Random random(uint32_t(drawing.Wish["id"].Whole()) * 7919);
    const auto pick = [&](const char* paint, const char* role, Dress& dress)
    {
        const std::vector<Value>& all = paints[paint].Items();
        const Value& one = all[size_t(random.Next() * float(all.size()))];
        dress.Colours.emplace(role, ParseColour(drawing.Wish[paint].Text(one.Text())));
    };

    Dress dress;
    pick("metal", "metal", dress);
    pick("grip", "grip", dress);
    pick("inlay", "el", dress);
    constexpr std::array<std::string_view, 4> holes{"fire", "water", "earth", "wind"};
    dress.Element = drawing.Wish["element"].Text(holes[size_t(random.Next() * 4)]);
    const size_t drawn = size_t(random.Next() * float(Variants(gear["sheets"])));
    dress.Variant = size_t(drawing.Wish["variant"].Whole(int(drawn)));
    dress.Shadow = 3;
    dress.Edge = 1.8f;
    const Colour hole = ParseColour("#FFF3C8");
    dress.Colours.emplace("trim", FrameColour(drawing));
    dress.Colours.emplace("hole", hole);
    dress.Colours.emplace(
        "metalhole", drawing.Wish["rarity"].Whole(1) >= 4 ? hole : Shade(dress.Find("metal"), -0.55f));

    Stack stack(dress);
    stack.AddAll(gear["sheets"]);
    if (gear["gem"].Exists())
        DrawGem(stack, gear["gem"]);
    stack.Draw(drawing.Pixels, Middle(drawing) * Matrix::Turn(gear["turn"].Number()));
}

void DrawThing(Canvas& canvas, const Value& shapes, const Value& wish, const Matrix& place)
{
    Dress dress;
    dress.Add(wish["colours"]);
    dress.Colours.emplace("glow", ParseColour("#FFC860"));
    Stack stack(dress);
    stack.AddAll(shapes[wish["from"].Text("story")].Need(wish["what"].Text()));
    stack.Draw(canvas, place);
}

void DrawThing(Drawing& drawing)
{
    DrawThing(drawing.Pixels, drawing.Shapes, drawing.Wish, Middle(drawing));
    if (const std::string_view icon = drawing.Wish["icon"].Text(); !icon.empty()) // sewn on, in the colour of its trim
        drawing.Fill(Path(drawing.Shapes["icons"].Need(icon).Text())
                * (Matrix::Move(drawing.Area.Right * 0.28f, drawing.Area.Bottom * 0.28f)
                    * Matrix::Scale(drawing.Area.Right * 0.0044f)),
            ParseColour(drawing.Wish["colours"]["trim"].Text()));
}

void DrawBeast(Drawing& drawing, const Matrix& place)
{
    Stack stack(FoeColours(drawing));
    stack.AddAll(drawing.Shapes[drawing.Wish["from"].Text("foes")].Need(drawing.Wish["foe"].Text()));
    stack.Draw(drawing.Pixels, drawing.Screen * place);
}

void DrawBeast(Drawing& drawing) { DrawBeast(drawing, Matrix::Scale(drawing.Area.Right / 200)); }

void DrawFoe(Drawing& drawing)
{
    const Dress dress = FoeColours(drawing);
    const float size = drawing.Area.Right;
    drawing.Fill(Path::Rectangle(drawing.Area), dress.Find("ground"));
    drawing.Fill(Path::Circle({size / 2, size / 2}, 0.42f * size), WithAlpha(dress.Find("glow"), 0.28f));
    DrawBeast(drawing);
    drawing.Pixels.Keep(Mask::Fill(Path::Rounded(drawing.Area, 4) * drawing.Screen, drawing.Pixels.Area()));
}

void DrawCard(Drawing& drawing)
{
    const Box& area = drawing.Area;
    const Path outline = Path::Punched(area, 9);
    drawing.Shadow(outline, 4, 4);
    drawing.Fill(outline, Mix(ParseColour(Rarity(drawing)["ground"].Text()), drawing.Named("ink"), 0.5f));
    const float foot = drawing.Wish["foot"].Number(28);
    drawing.Fill(Path::Circle({area.Right / 2, (area.Bottom - foot) / 2 + 2}, 0.37f * area.Right),
        WithAlpha(FrameColour(drawing), 0.22f));
}

void DrawCardFrame(Drawing& drawing)
{
    const Box& area = drawing.Area;
    const float foot = drawing.Wish["foot"].Number(28);
    const Mask inside = Mask::Fill(Path::Punched(area, 9) * drawing.Screen, drawing.Pixels.Area());
    Mask low = Mask::Fill(
        Path::Rectangle({0, area.Bottom - foot, area.Right, area.Bottom}) * drawing.Screen, drawing.Pixels.Area());
    drawing.Pixels.Fill(low *= inside, WithAlpha(drawing.Named("ink"), 0.9f));

    drawing.Line(Path::Punched(area.Grown(-1.5f), 9), 3, FrameColour(drawing));
    drawing.Corners = {16, 16, 16, int(foot) + 4};
}

void DrawMember(Drawing& drawing)
{
    const Path outline = Path::Punched(drawing.Area, 13);
    if (drawing.Wish["rarity"].Exists())
        drawing.Line(Path::Punched(drawing.Area.Grown(-1.5f), 13), 3, FrameColour(drawing));
    else
    {
        drawing.Shadow(outline, 5, 6);
        drawing.Fill(outline, WithAlpha(drawing.Named("ink"), 0.94f));
    }
    drawing.Corners = {20, 20, 20, 20};
}

} // namespace Pictures
