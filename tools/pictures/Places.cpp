#include "pictures/Places.hpp"

#include "base/Random.hpp"
#include "pictures/Belongings.hpp"
#include "pictures/People.hpp"
#include "pictures/Stack.hpp"

#include <algorithm>
#include <array>
#include <climits>

namespace Pictures
{

namespace
{

constexpr float Tau = 2 * float(M_PI);

class PlacePainter
{
public:
    PlacePainter(Drawing& drawing, std::string_view place)
        : _canvas(drawing.Pixels),
          _shapes(drawing.Shapes),
          _things(drawing.Shapes["things"]),
          _place(drawing.Shapes["places"].Need(place)),
          _hour(drawing.Shapes["hours"].Need(drawing.Wish["hour"].Text(_place["hour"].Text()))),
          _unlit(drawing.Wish["unlit"].Text()),
          _glow(ParseColour(_hour["glow"].Text())),
          _random(uint32_t(_place["seed"].Whole()))
    {
        const float x = drawing.Wish["at"][0].Number(), y = drawing.Wish["at"][1].Number();
        const float scale = drawing.Wish["scale"].Number(1);
        _matrix = drawing.Screen * Matrix::Scale(scale) * Matrix::Move(-x, -y);
        _view = {x, y, x + drawing.Area.Right / scale, y + drawing.Area.Bottom / scale};
        const Matrix back = _matrix.Inverse();
        const Point first = back * Point{},
                    last = back * Point{float(_canvas.Area().Right), float(_canvas.Area().Bottom)};
        _all = {first.X, first.Y, last.X, last.Y};
    }

    void Draw(int from, int to) // layers; the sky is 0
    {
        if (from == 0)
            DrawSky();
        int number = 0;
        for (const Value& layer : _place["layers"].Items())
        {
            ++number;
            _random =
                Shared::Random(uint32_t(_place["seed"].Whole() * 100 + number)); // the same alone as among the others
            if (from <= number && number <= to)
            {
                DrawLayer(layer);
                for (const Value& part : layer["stage"].Items())
                    DrawOnStage(part, Land(layer["near"].Number()));
            }
        }
    }

private:
    struct Light // windows, and the glow of lamps
    {
        Path Lit;
        std::vector<Matrix> Glows;
    };

    void DrawSky()
    {
        std::vector<Paint::Stop> stops;
        for (size_t i = 0; i < _hour["sky"].Items().size(); ++i)
            stops.push_back({_hour["at"][i].Number(), ParseColour(_hour["sky"][i].Text())});
        _canvas.Fill(Path::Rectangle(_all) * _matrix, Paint(stops, {0, _view.Top}, {0, _view.Bottom}, _matrix));

        const Value& lamp = _place["lamp"];
        const Point centre{lamp[0].Number(), lamp[1].Number()};
        const float radius = lamp[2].Number();
        _canvas.Glow(_matrix * Matrix::Move(centre.X, centre.Y) * Matrix::Scale(3.8f * radius), _glow);
        DrawStars();
        _canvas.Fill(Path::Circle(centre, 1.35f * radius) * _matrix, WithAlpha(_glow, 0.18f));
        _canvas.Fill(Path::Circle(centre, 1.16f * radius) * _matrix, WithAlpha(_glow, 0.28f));
        const Colour plain = ParseColour(_hour["lamp"].Text());
        const Path disc = Path::Circle(centre, radius);
        _canvas.Fill(disc * _matrix,
            Paint::Down(Mix(plain, ParseColour("#FFE9C4"), 0.3f), Mix(plain, _glow, 0.5f), disc.Bounds(), _matrix));
        for (const Value& cloud : _place["clouds"].Items())
            DrawCloud(cloud);
    }

    void DrawStars()
    {
        Path stars;
        const float share = std::min(1.f, _view.Width() / 1440) * _hour["stars"].Number(1);
        for (int i = 0; i < int(_place["stars"].Number() * share); ++i)
        {
            const float x = _random.Between(_all.Left, _all.Right), size = _random.Between(1.5f, 6);
            const float y = _view.Top + _random.Next() * 0.55f * _view.Height();
            stars.Add(Path::Polygon({{x, y - size}, {x + size * 0.3f, y}, {x, y + size}, {x - size * 0.3f, y}}));
        }
        _canvas.Fill(stars * _matrix, WithAlpha(ParseColour("#FFF3DC"), 0.65f));
    }

    void DrawCloud(const Value& cloud)
    {
        const float scale = cloud[2].Number() / 100;
        const Path path = Path(_things["cloud"]["path"].Text())
            * (Matrix::Move(cloud[0].Number(), cloud[1].Number()) * Matrix::Scale(scale));
        Canvas apart(_canvas.Area().Width(), _canvas.Area().Height());
        const Colour colour = Mix(ParseColour(_hour["haze"].Text()), _glow, 0.4f);
        DrawSheet(apart, path, colour, colour, 1.4f, 5, _view.Bottom);
        _canvas.Draw(apart, cloud[3].Number());
    }

    // From far, 0, to near, 1.
    Colour Between(const std::array<std::string_view, 3>& colours, float near) const
    {
        const size_t half = near < 0.5f ? 0 : 1;
        return Mix(ParseColour(colours[half]), ParseColour(colours[half + 1]), std::min(near, 1.f) * 2 - float(half));
    }
    Colour Land(float near) const
    {
        return Between({_hour["haze"].Text(), _hour["mid"].Text(), _hour["near"].Text()}, near);
    }
    Colour Water(float near) const
    {
        return Between({_hour["sea"][0].Text(), _hour["sea"][1].Text(), _hour["sea"][2].Text()}, near);
    }

    void DrawSheet(
        Canvas& canvas, const Path& path, Colour top, Colour bottom, float edge, float shadowDown, float seenTo)
    {
        const Paint face = Paint::Down(top, bottom, Lit(path), _matrix);
        DrawOutline(canvas, path, face, Mix(top, _glow, 0.5f), edge, shadowDown, seenTo);
    }

    Box Lit(const Path& path) const // its colours change from top to bottom, whatever is drawn below the picture
    {
        Box box = path.Bounds();
        box.Bottom = std::min(box.Bottom, _view.Bottom + 40);
        return box;
    }

    // Lit from above, with a shadow on what lies behind: below `seenTo` nothing of that is seen.
    void DrawOutline(
        Canvas& canvas, const Path& path, const Paint& face, Colour rim, float edge, float shadowDown, float seenTo)
    {
        const float blur = 8 * _matrix.Size();
        const Path moved = path * (_matrix * Matrix::Move(0, shadowDown));
        Frame reach = canvas.Area().Grown(int(3 * blur));
        reach.Bottom = std::min(reach.Bottom, int((_matrix * Point{0, seenTo}).Y + 3 * blur));
        canvas.Fill(Mask::Fill(moved, reach, Rule::NonZero).Blurred(blur), WithAlpha(ParseColour("#06121F"), 0.28f));
        const Mask outline = Mask::Fill(path * _matrix, canvas.Area(), Rule::NonZero);
        canvas.Fill(outline, rim);
        Mask inner = Mask::Fill(path * (_matrix * Matrix::Move(edge / 2, edge)), canvas.Area(), Rule::NonZero);
        canvas.Fill(inner *= outline, face);
    }

    void DrawLayer(const Value& layer)
    {
        const float near = layer["near"].Number(), y = layer["y"].Number();
        const bool isSea = layer["sea"].Exists();
        Path land = isSea ? Path() : Hill(layer);
        Light light;
        for (const Value& things : layer["things"].Items())
            AddThings(land, light, things, y);
        const float seenTo = y + (isSea ? 2 * layer["sea"][1].Number() : layer["height"].Number()) + 6;
        if (!land.Lines().empty())
        {
            const Colour colour = Land(isSea ? near + 0.12f : near);
            const Colour feet = isSea ? Mix(colour, ParseColour("#9FE0E8"), 0.085f) : colour;
            DrawSheet(_canvas, land, Mix(colour, _glow, isSea ? 0.1f : 0.04f), feet, 1.6f, -3, seenTo);
        }
        _canvas.Fill(Mask::Fill(light.Lit * _matrix, _canvas.Area(), Rule::NonZero), ParseColour("#FFD98A"));
        for (const Matrix& glow : light.Glows)
            _canvas.Glow(_matrix * glow, WithAlpha(ParseColour("#FF9A36"), 0.6f));
        if (!isSea)
            return;

        const Colour water = Water(near);
        const Path sea = Sea(layer);
        DrawOutline(_canvas, sea, Paint::Down(Mix(water, ParseColour("#FFE9C4"), 0.1f), water, Lit(sea), _matrix),
            Mix(water, ParseColour("#FFF6E0"), 0.62f), 2.4f, -3, seenTo);
        if (layer["shine"].Exists())
            DrawShine(layer["shine"].Number(), y + 18);
    }

    Path Hill(const Value& layer)
    {
        const float y = layer["y"].Number(), height = layer["height"].Number(), cut = layer["cut"].Number(60);
        const std::array phases{_random.Next() * Tau, _random.Next() * Tau, _random.Next() * Tau};
        const auto top = [&](float x)
        {
            return y
                - height
                * (0.62f * std::sin(x / 2000 * Tau + phases[0]) + 0.28f * std::sin(x / 800 * Tau + phases[1])
                    + 0.1f * std::sin(x / 300 * Tau + phases[2]));
        };
        Path hill;
        hill.MoveTo({_all.Left - 40, _all.Bottom + 40});
        for (float x = _all.Left - 40; x < _all.Right + 40; x += cut * _random.Between(0.6f, 1.4f))
            hill.LineTo({x, top(x)});
        hill.LineTo({_all.Right + 40, top(_all.Right + 40)});
        hill.LineTo({_all.Right + 40, _all.Bottom + 40});
        hill.Close();
        return hill;
    }

    Path Sea(const Value& layer)
    {
        const float width = layer["sea"][0].Number(), sag = layer["sea"][1].Number(), y = layer["y"].Number();
        Path sea;
        sea.MoveTo({_all.Left - 40, _all.Bottom + 40});
        float x = _all.Left - 40 - width * _random.Next();
        sea.LineTo({x, y});
        while (x < _all.Right + 40)
        {
            const float next = x + width * _random.Between(0.8f, 1.2f);
            sea.BendTo({x + (next - x) * 0.42f, y + sag * _random.Between(0.8f, 1.2f)}, {next, y});
            x = next;
        }
        sea.LineTo({x, _all.Bottom + 40});
        sea.Close();
        return sea;
    }

    void DrawShine(float width, float y)
    {
        const float middle = _place["lamp"][0].Number();
        Path strips;
        for (int i = 0; i < 7; ++i, y += 9)
        {
            const float half = width / 2 * _random.Between(0.35f, 1), aside = _random.Between(-0.1f, 0.1f) * width;
            const float left = middle + aside - half, right = middle + aside + half;
            strips.Add(Path::Polygon({{left + 6, y}, {right, y}, {right - 6, y + 3}, {left, y + 3}}));
        }
        _canvas.Fill(strips * _matrix, WithAlpha(_glow, 0.6f));
    }

    void AddThings(Path& land, Light& light, const Value& things, float y)
    {
        const std::string_view thing = things["thing"].Text();
        const float count = things["count"].Number(), from = things["from"].Number();
        const float spacing = (things["to"].Number() - from) / count, scatter = things["scatter"].Number(1);
        for (int i = 0; i < int(count); ++i)
        {
            const float by = 1 + scatter * _random.Between(-0.3f, 0.3f);
            const float x = from + spacing * (float(i) + 0.5f + scatter * _random.Between(-0.4f, 0.4f));
            if (thing == "house")
                AddHouse(land, light, things, by, Matrix::Move(x, y));
            else if (thing == "stair")
                land.Add(Stair(things) * Matrix::Move(x, y));
            else
            {
                const Matrix place = Matrix::Move(x, y) * Matrix::Scale(things["height"].Number() * by / 100);
                const Value &outline = _things.Need(thing), &path = outline["path"];
                const size_t variants = path.Items().size();
                land.Add(
                    Path(path.IsList() ? path[size_t(_random.Next() * float(variants))].Text() : path.Text()) * place);
                if (thing == _unlit)
                    continue;
                light.Lit.Add(Path(outline["lit"].Text()) * place);
                if (const Value& glow = outline["glow"]; glow.Exists() && things["height"].Number() > 0)
                    light.Glows.push_back(
                        place * Matrix::Move(glow[0].Number(), glow[1].Number()) * Matrix::Scale(glow[2].Number()));
            }
        }
    }

    void AddHouse(Path& land, Light& light, const Value& house, float by, const Matrix& place)
    {
        const float width = house["width"].Number(40) * by, height = house["height"].Number() * by;
        const float roof = house["roof"].Number(width * 0.8f) * by, half = width / 2, eaves = width * 0.62f;
        land.Add(Path::Polygon({{-half, 20}, {-half, -height}, {-eaves, -height}, {0, -height - roof}, {eaves, -height},
                     {half, -height}, {half, 20}})
            * place);

        const float wide = width * 0.14f, high = width * 0.24f;
        const std::vector<float> columns = width < 34 ? std::vector{0.f} : std::vector{-0.23f * width, 0.23f * width};
        for (float top = -height + width * 0.2f; top + high < -2; top += width * 0.5f)
            for (const float x : columns)
                if (_random.Next() < 0.8f)
                {
                    Path window;
                    window.MoveTo({x - wide / 2, top + high});
                    window.ArcTo({x, top + wide / 2}, wide / 2, 180, 360);
                    window.LineTo({x + wide / 2, top + high});
                    window.Close();
                    light.Lit.Add(window * place);
                }
    }

    // People and things stand in front of their layer. With "haze" they lose that share of their colours to it.
    void DrawOnStage(const Value& part, Colour air)
    {
        const float haze = part["haze"].Number();
        if (haze == 0)
            return DrawPart(_canvas, part);
        Canvas apart(_canvas.Area().Width(), _canvas.Area().Height());
        DrawPart(apart, part);
        for (int y = 0; y < apart.Area().Bottom; ++y)
            for (int x = 0; x < apart.Area().Right; ++x)
            {
                Colour& pixel = apart.Row(y)[x];
                const float alpha = pixel.a;
                pixel = Mix(pixel, Premultiplied(WithAlpha(air, alpha)), haze);
            }
        _canvas.Draw(apart);
    }

    // The place of a part is where its knees or its foot are, and how large it is: below 0 it looks to the left.
    void DrawPart(Canvas& canvas, const Value& part)
    {
        if (part["crowd"].Exists())
            return DrawCrowd(canvas, part);
        const Value& stand = part["stand"];
        const float size = stand[2].Number(1);
        const Matrix place = _matrix * Matrix::Move(stand[0].Number(), stand[1].Number())
            * Matrix::Scale(size, std::abs(size)) * Matrix::Turn(stand[3].Number());
        if (part["what"].Exists())
            DrawThing(canvas, _shapes, part, place);
        else
            DrawPerson(canvas, _shapes, part, place * Matrix::Move(-190, -1000));
    }

    // Strangers or things, no two alike: "crowd" of them from one x to another; the first is the farthest.
    void DrawCrowd(Canvas& canvas, const Value& crowd)
    {
        const Value& looks = _shapes["people"]["crowd"];
        const auto pick = [this](const Value& among)
        { return among[size_t(_random.Next() * float(among.Items().size()))]; };
        const int count = crowd["crowd"].Whole();
        const float from = crowd["from"].Number(), step = (crowd["to"].Number() - from) / float(std::max(1, count - 1));
        const float size = crowd["size"].Number();
        for (int i = 0; i < count; ++i)
        {
            Value part, colours, stand;
            if (const std::vector<Value>& things = crowd["things"].Items(); !things.empty())
                part.Set("what", things[size_t(i) % things.size()]);
            else
                for (const Value& look : looks["dress"].Items())
                    part.Set(look.Name(), pick(look));
            for (const Value& paint : looks["paints"].Items())
                colours.Set(paint.Name(), pick(paint));
            for (const Value& own : crowd["all"].Items()) // what they have in common
                part.Set(own.Name(), own);
            const float by = _random.Between(0.92f, 1.08f) * (part["head"].Text() == "child" ? 0.75f : 1);
            stand.Append(double(from + step * (float(i) + _random.Between(-0.15f, 0.15f))));
            stand.Append(double(crowd["y"].Number())).Append(double(size * by));
            DrawPart(canvas, part.Set("colours", colours).Set("stand", stand));
        }
    }

    static Path Stair(const Value& stair)
    {
        const int steps = stair["steps"].Whole(6);
        const float wide = stair["width"].Number() * stair["dir"].Number(1) / float(steps);
        const float high = stair["height"].Number() / float(steps);
        Path path;
        path.MoveTo({0, 20});
        for (int i = 0; i < steps; ++i)
        {
            path.LineTo({wide * float(i), -high * float(steps - i)});
            path.LineTo({wide * float(i + 1), -high * float(steps - i)});
        }
        path.LineTo({wide * float(steps), 20});
        path.Close();
        return path;
    }

    Canvas& _canvas;
    const Value &_shapes, &_things, &_place, &_hour;
    Matrix _matrix;
    const std::string_view _unlit; // things whose light is out
    const Colour _glow;
    Shared::Random _random;
    Box _view, _all; // what the picture shows, and what is drawn for longer screens
};

Path Arch(const Box& box, float height)
{
    const float half = box.Width() / 2, middle = box.Left + half;
    Path top;
    top.MoveTo({half, 0});
    top.ArcTo({}, half, 0, -180);
    Path arch = top * (Matrix::Move(middle, box.Top + height) * Matrix::Scale(1, height / half));
    arch.LineTo({box.Left, box.Bottom});
    arch.LineTo({box.Right, box.Bottom});
    arch.Close();
    return arch;
}

} // namespace

void DrawPlace(Drawing& drawing)
{
    const Value &layer = drawing.Wish["layer"], &layers = drawing.Wish["layers"];
    const int from = layer.Whole(layers[0].Whole()), to = layer.Whole(layers[1].Whole(INT_MAX));
    PlacePainter(drawing, drawing.Wish["place"].Text()).Draw(from, to);
    drawing.IsPart = layer.Exists() || from > 0;
    if (drawing.Wish["round"].Exists())
    {
        const Path ring = Path::Circle({drawing.Area.Right / 2, drawing.Area.Bottom / 2}, drawing.Area.Right / 2 - 4);
        drawing.Pixels.Keep(Mask::Fill(ring * drawing.Screen, drawing.Pixels.Area()));
        drawing.Line(ring, 7, drawing.Named("paper"));
    }
}

void DrawRoom(Drawing& drawing)
{
    const Value& room = drawing.Shapes["rooms"].Need(drawing.Wish["room"].Text());
    PlacePainter(drawing, room["place"].Text()).Draw(0, INT_MAX);

    Path windows;
    for (const Value& window : room["windows"].Items())
        windows.Add(
            Arch({window[0].Number(), window[1].Number(), window[2].Number(), window[3].Number()}, window[4].Number()));
    Path wall = Path::Rectangle(drawing.Area.Grown(200));
    wall.Add(windows);
    drawing.Shadow(wall, 6, 8, 0.5f);
    drawing.Fill(wall, ParseColour("#3F3140"), ParseColour("#1B2230"));

    const Frame& all = drawing.Pixels.Area();
    const Mask open = Mask::Fill(windows * drawing.Screen, all);
    const auto line = [&](const Path& path, float width, Colour colour)
    {
        Mask mask = Mask::Stroke(path * drawing.Screen, 2 * width, all);
        drawing.Pixels.Fill(mask -= open, colour);
    };
    for (float x = 20 - 2 * 108; x < drawing.Area.Right + 200; x += 108)
    {
        line(Path::Polygon({{x, -99}, {x, drawing.Area.Bottom + 99}}), 2, ParseColour("#1E1B2A"));
        line(Path::Polygon({{x + 2, -99}, {x + 2, drawing.Area.Bottom + 99}}), 1, ParseColour("#54404F"));
    }
    line(windows, 36, ParseColour("#5A404E"));
    line(windows, 12, ParseColour("#2C2333"));
    drawing.Line(windows, 4, ParseColour("#D99A6A"));
}

void DrawBanner(Drawing& drawing)
{
    DrawPlace(drawing);
    const Value &wish = drawing.Wish, &stand = wish["stand"];
    const Matrix place = Matrix::Move(stand[0].Number(), stand[1].Number()) * Matrix::Scale(stand[2].Number(1));
    if (wish["who"].Exists())
        DrawPerson(drawing.Pixels, drawing.Shapes, wish, drawing.Screen * place);
    else if (wish["foe"].Exists())
        DrawBeast(drawing, place);
    if (wish["shows"].Exists()) // a sign that people will know again, cut from paper
    {
        const Path sign(drawing.Shapes["icons"].Need(wish["shows"].Text()).Text());
        const Matrix large = Matrix::Move(190, 56) * Matrix::Scale(2);
        drawing.Halo(sign * large, 0.6f);
        const Colour paper = drawing.Named("paper");
        const Matrix screen = drawing.Screen * large;
        DrawPaper(drawing.Pixels, sign,
            Paint::Down(paper, Mix(paper, drawing.Named("lamp"), 0.4f), sign.Bounds(), screen), paper, 3, 2, screen);
    }

    const Box& area = drawing.Area;
    if (const float foot = wish["foot"].Number(); foot > 0)
    {
        const std::string_view top = wish["top"].Text("ink"), bottom = wish["bottom"].Text(top);
        drawing.Fill(Path::Rectangle({0, area.Bottom - foot, area.Right, area.Bottom}), drawing.Named(top),
            drawing.Named(bottom));
    }
    drawing.Pixels.Keep(Mask::Fill(Path::Punched(area, 13) * drawing.Screen, drawing.Pixels.Area()));
    drawing.Line(Path::Punched(area.Grown(-1.5f), 13), 3, drawing.Named(wish["line"].Text("edge")));
}

} // namespace Pictures
