#include "engine/space/MapGround.hpp"

#include "base/Random.hpp"
#include "engine/ground/Surface.hpp"
#include "engine/space/MeshRenderer.hpp"

#include <algorithm>
#include <map>
#include <optional>

namespace Engine
{

HOVRA_COMPONENT(MapGround)

namespace
{

constexpr int PieceSize = 8; // cells
constexpr int Around = 10; // cells of land on each side
constexpr float Horizon = 400; // metres of plain land behind it
constexpr float Lip = 0.28f; // of the bright edge
constexpr int Steps = 5; // a cell

struct Way
{
    int X, Y;
};

class GroundBuilder
{
public:
    explicit GroundBuilder(const MapGround& map) : _map(map), _height(int(map.Plan.size()))
    {
        for (const std::string& row : map.Plan)
            _width = std::max(_width, int(row.size()));
    }

    std::map<std::pair<int, int>, Mesh> Build()
    {
        for (int y = 0; y < _height; ++y)
            for (int x = 0; x < _width; ++x)
            {
                Enter(x, y);
                if (IsFloor(At(x, y)))
                    AddFloor(x, y);
                else if (IsStep(At(x, y)))
                    AddSteps(x, y);
            }
        AddLand();
        return std::move(_pieces);
    }

    // Where figures walk: floors, and flights of steps as slopes through the middle of each step. Whole cells, so that
    // no gap lies between them.
    Triangles FindFloor() const
    {
        Triangles floor;
        for (int y = 0; y < _height; ++y)
            for (int x = 0; x < _width; ++x)
                if (const auto slope = FindSlope(x, y))
                {
                    const int first = int(floor.Points.size());
                    const Vector3 halfStep = Up * ((slope->Upper - slope->Lower) / Steps / 2);
                    for (const auto [along, aside] : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}})
                        floor.Points.push_back(slope->At(along, aside) * Vector3(_map.Cell, 1, _map.Cell) - halfStep);
                    for (const int corner : {0, 1, 2, 0, 2, 3})
                        floor.Corners.push_back(first + corner);
                }
        return floor;
    }

private:
    struct Slope // of a cell; that of a floor is level
    {
        int X, Y;
        Way Down;
        char Top; // the floor above
        float Upper, Lower;

        // A share of the way down and across it; in cells, but for the height.
        Vector3 At(float along, float aside) const
        {
            const float height = Upper + (Lower - Upper) * along;
            along -= 0.5f;
            aside -= 0.5f;
            return {float(X) + 0.5f + float(Down.X) * along + std::abs(float(Down.Y)) * aside, height,
                -(float(Y) + 0.5f + float(Down.Y) * along + std::abs(float(Down.X)) * aside)};
        }
    };
    std::optional<Slope> FindSlope(int x, int y) const
    {
        const char sign = At(x, y);
        if (IsFloor(sign))
            return Slope{x, y, {0, 1}, sign, LevelOf(sign), LevelOf(sign)};
        if (!IsStep(sign))
            return std::nullopt;
        const Way down{(sign == '>') - (sign == '<'), (sign == 'v') - (sign == '^')};
        int low = 1, high = 1; // cells to the ends of the flight
        while (At(x + down.X * low, y + down.Y * low) == sign)
            ++low;
        while (At(x - down.X * high, y - down.Y * high) == sign)
            ++high;
        const char bottom = At(x + down.X * low, y + down.Y * low), top = At(x - down.X * high, y - down.Y * high);
        if (!IsFloor(bottom) || !IsFloor(top))
            return std::nullopt;
        const float from = LevelOf(top), drop = (LevelOf(bottom) - from) / float(low + high - 1);
        return Slope{x, y, down, top, from + drop * float(high - 1), from + drop * float(high)};
    }

    char At(int x, int y) const
    {
        return y < 0 || y >= _height || x < 0 || x >= int(_map.Plan[size_t(y)].size())
            ? ' '
            : _map.Plan[size_t(y)][size_t(x)];
    }
    static bool IsStep(char sign) { return sign == '^' || sign == 'v' || sign == '<' || sign == '>'; }
    bool IsFloor(char sign) const { return sign >= 'a' && size_t(sign - 'a') < _map.Levels.size() && !IsStep(sign); }
    float LevelOf(char floor) const { return _map.Levels[size_t(floor - 'a')]; }
    Colour ToneOf(char floor, float share) const
    {
        const auto& tones = _map.Tones;
        if (tones.empty())
            return Lerp(Colour::Of(0xC9A26A), Colour::Of(0xA89060), share);
        const size_t first = size_t(floor - 'a') * 2;
        return Lerp(tones[first % tones.size()], tones[(first + 1) % tones.size()], share);
    }

    float Chance(int x, int y, int what) const // the same for the same place
    {
        return Shared::Random(uint32_t(x) * 73856093 ^ uint32_t(y) * 19349663 ^ uint32_t(what + _map.Seed) * 83492791)
            .Next();
    }

    // Corners stand a little off the grid, the same for all cells around them; steps are straight. In half cells.
    Vector3 Corner(int x, int y, float height) const
    {
        float off = x % 2 || y % 2 ? 0.6f : 1.0f;
        for (const int u : {(x - 1) >> 1, x >> 1})
            for (const int v : {(y - 1) >> 1, y >> 1})
                off = IsStep(At(u, v)) ? 0 : off;
        return {float(x) * _map.Cell / 2 + (Chance(x, y, 1) - 0.5f) * off, height,
            -float(y) * _map.Cell / 2 + (Chance(x, y, 2) - 0.5f) * off};
    }

    void Enter(int x, int y) // what is added now belongs to that cell's piece
    {
        const auto pieceOf = [](int cell) { return (cell + Around) / PieceSize; };
        _piece = &_pieces[{pieceOf(x), pieceOf(y)}];
    }
    void Add(const std::vector<Vector3>& corners, Colour tint)
    {
        MeshBuilder(*_piece, {}).AddFace(0, corners, tint).HasSheen = false;
    }

    void AddFloor(int x, int y)
    {
        const char sign = At(x, y);
        const float height = LevelOf(sign);
        for (int i = 0; i < 4; ++i)
        {
            const int u = x * 2 + i % 2, v = y * 2 + i / 2;
            Add({Corner(u, v, height), Corner(u + 1, v, height), Corner(u + 1, v + 1, height),
                    Corner(u, v + 1, height)},
                ToneOf(sign, Chance(u, v, 3)));
        }
        for (const Way way : {Way{0, -1}, Way{0, 1}, Way{-1, 0}, Way{1, 0}})
        {
            const char other = At(x + way.X, y + way.Y);
            const float foot = IsFloor(other) ? LevelOf(other) : _map.Beyond;
            if (foot < height && !IsStep(other))
                AddCliff(x * 2 + (way.X > 0 ? 2 : 0), y * 2 + (way.Y > 0 ? 2 : 0), way, height, foot);
        }
    }

    void AddCliff(int u, int v, Way out, float top, float foot)
    {
        const float lip = top - std::min(Lip, top - foot);
        for (int i = 0; i < 2; ++i, u += out.Y != 0, v += out.X != 0)
        {
            const int u2 = u + (out.Y != 0), v2 = v + (out.X != 0);
            Add({Corner(u, v, top), Corner(u2, v2, top), Corner(u2, v2, lip), Corner(u, v, lip)}, _map.Edge);
            Add({Corner(u, v, lip), Corner(u2, v2, lip), Corner(u2, v2, foot), Corner(u, v, foot)},
                MeshBuilder::Shade(_map.Cliff, -0.2f * Chance(u, v, 4)));
        }
    }

    void AddSteps(int x, int y)
    {
        const auto slope = FindSlope(x, y);
        if (!slope)
            return;
        const auto place = [&](int step, float aside, float height)
        {
            const Vector3 point = slope->At(float(step) / Steps, aside);
            return Vector3(point.X * _map.Cell, height, point.Z * _map.Cell);
        };
        for (int i = 0; i < Steps; ++i)
        {
            const float above = slope->At(float(i) / Steps, 0).Y, level = slope->At(float(i + 1) / Steps, 0).Y;
            Add({place(i, 0, level), place(i + 1, 0, level), place(i + 1, 1, level), place(i, 1, level)},
                ToneOf(slope->Top, Chance(x * 7 + i, y, 6)));
            Add({place(i, 0, level), place(i, 1, level), place(i, 1, above), place(i, 0, above)}, _map.Edge);
            for (const float side : {0.0f, 1.0f})
                Add({place(i, side, level), place(i + 1, side, level), place(i + 1, side, _map.Beyond),
                        place(i, side, _map.Beyond)},
                    _map.Cliff);
        }
    }

    void AddLand()
    {
        for (int y = -Around; y < _height + Around; y += 2)
            for (int x = -Around; x < _width + Around; x += 2)
            {
                Enter(x, y);
                Add({Corner(x * 2, y * 2, _map.Beyond), Corner(x * 2 + 4, y * 2, _map.Beyond),
                        Corner(x * 2 + 4, y * 2 + 4, _map.Beyond), Corner(x * 2, y * 2 + 4, _map.Beyond)},
                    MeshBuilder::Shade(_map.Land, Chance(x, y, 5) * 0.18f - 0.08f));
            }
        _piece = &_pieces[{-1, -1}];
        const float left = -Around * _map.Cell, right = float(_width + Around) * _map.Cell, north = -left,
                    south = -float(_height + Around) * _map.Cell, height = _map.Beyond - 0.05f;
        const auto add = [&](float x1, float x2, float z1, float z2)
        { Add({{x1, height, z1}, {x1, height, z2}, {x2, height, z2}, {x2, height, z1}}, _map.Land); };
        add(left - Horizon, right + Horizon, north, north + Horizon);
        add(left - Horizon, right + Horizon, south - Horizon, south);
        add(left - Horizon, left, south, north);
        add(right, right + Horizon, south, north);
    }

    const MapGround& _map;
    const int _height;
    int _width = 0;
    std::map<std::pair<int, int>, Mesh> _pieces;
    Mesh* _piece = nullptr;
};

} // namespace

void MapGround::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(Plan, Levels));
    fields.BindOptional(NAMED(Tones, Edge, Cliff, Land, Cell, Beyond, Seed));
}

void MapGround::WhenCreated()
{
    GroundBuilder builder(*this);
    auto* floor = (new SceneObject("Floor", GetSceneObject()))->Add<Surface>();
    const Triangles faces = builder.FindFloor();
    floor->Shape = Surface::Form::Faces;
    floor->Points = faces.Points;
    floor->Corners = faces.Corners;
    for (auto& [place, mesh] : builder.Build())
    {
        auto* piece = (new SceneObject("Piece", GetSceneObject()))->Add<MeshRenderer>();
        mesh.Finish();
        for (Mesh::Part& part : mesh.Parts)
            for (size_t face = 0; face < part.Faces.size(); ++face)
                for (int16_t& beside : part.Faces[face].Beside)
                    beside = beside < 0 ? int16_t(face) : beside; // it goes on in the next piece: no seam there
        piece->Stands = MeshRenderer::Kind::Ground;
        piece->SetMesh(Shared::MakeRef<const Mesh>(std::move(mesh)));
    }
}

} // namespace Engine
