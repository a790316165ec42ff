/*
 * Reads a drawn dungeon and answers where a figure can walk and in which order it might come past
 * everything. The constructor takes rows, levels and legend from the file, joins neighbouring
 * signs to things, and then stores for each cell where one step leads. Reach runs over these
 * stored steps, and which gates open in the end, which cranks are needed and the tours are worked
 * out through it. The things don't change after the constructor, so pointers to them stay valid as
 * long as the plan does.
 */
#include "tools/content/maps/MapPlan.hpp"

#include <algorithm>
#include <cmath>
#include <queue>

namespace Content
{

using Shared::Json;

namespace
{

constexpr float Climb = 0.4f; // metres that a figure steps up
// North, south, west, east, in the order of the signs in FindWay; y grows to the south.
constexpr MapPlan::Cell Ways[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};

std::vector<std::string> ReadRows(const Json& list)
{
    std::vector<std::string> rows;
    for (const Json& row : list.Expect(Json::Kind::List).Items())
        rows.push_back(row.Text());
    return rows;
}

const Json& Need(const Json& object, std::string_view key)
{
    const Json* found = object.Find(key);
    if (!found)
        object.Fail("no " + std::string(key));
    return *found;
}

} // namespace

std::optional<MapPlan::Cell> MapPlan::FindWay(char sign)
{
    const size_t way = std::string_view("^v<>").find(sign);
    return way == std::string_view::npos ? std::nullopt : std::optional(Ways[way]);
}

// The entry {"chest": 2} has the kind chest and the number 2; an entry that is plain text has no
// members and gives 0.
int64_t MapPlan::Thing::Number() const
{
    const Json* number = Find(Kind);
    return number && number->Is() == Json::Kind::Number ? int64_t(number->Number()) : 0;
}

const Json* MapPlan::Thing::Find(std::string_view key) const
{
    return What->Is() == Json::Kind::Object ? What->Find(key) : nullptr;
}

MapPlan::MapPlan(std::string name, Json file) : Name(std::move(name)), _file(std::move(file))
{
    const Json& ground = Need(_file, "MapGround");
    _rows = ReadRows(Need(ground, "Plan"));
    for (const std::string& row : _rows)
        _width = std::max(_width, int(row.size()));
    // The order of the heights names the levels: the first is a, the third c.
    char letter = 'a';
    for (const Json& level : Need(ground, "Levels").Items())
        _levels[letter++] = float(level.Number());

    std::map<char, Cells> signs;
    const auto things = ReadRows(Need(_file, "things"));
    for (int y = 0; y < int(things.size()); ++y)
        for (int x = 0; x < int(things[size_t(y)].size()); ++x)
            if (const char sign = things[size_t(y)][size_t(x)];
                std::string_view(" .#").find(sign) == std::string_view::npos)
                signs[sign].push_back({x, y});
    for (auto& [sign, cells] : signs)
    {
        const Json* what = _file.Find(std::string_view(&sign, 1));
        if (!what)
        {
            _unknown += sign;
            continue;
        }
        // Takes one cell and gathers whatever touches it on its four sides. The group grows while
        // it is gone through, hence the index; what remains in cells starts the next thing.
        while (!cells.empty())
        {
            Cells group = {cells.front()};
            cells.erase(cells.begin());
            for (size_t i = 0; i < group.size(); ++i)
                for (const Cell way : Ways)
                    if (const auto beside = std::ranges::find(cells, group[i] + way); beside != cells.end())
                    {
                        group.push_back(*beside);
                        cells.erase(beside);
                    }
            // Sorted by x, then y, so front and back are the ends of a straight thing. Of three
            // cells the second is the middle, of two also the second.
            std::ranges::sort(group);
            const std::string kind = what->Is() == Json::Kind::Text ? what->Text() : what->Items().at(0).Key();
            // The legend entry is pointed to, not copied: in a copy of the plan it still lies in
            // the file of the first one, which must live on.
            _things.push_back({sign, kind, what, group, group[group.size() / 2]});
            if (kind == "gate")
                for (const Cell cell : group)
                    _gateAt[cell] = sign;
        }
    }
    for (int y = 0; y < Height(); ++y)
        for (int x = 0; x < _width; ++x)
            if (At({x, y}) != ' ')
                _next[{x, y}] = FindNext({x, y});
}

char MapPlan::At(Cell cell) const
{
    const bool isInside = cell.Y >= 0 && cell.Y < Height() && cell.X >= 0 && cell.X < int(_rows[size_t(cell.Y)].size());
    return isInside ? _rows[size_t(cell.Y)][size_t(cell.X)] : ' ';
}

bool MapPlan::Has(std::string_view list, Cell cell) const
{
    const Json* levels = _file.Find(list);
    return levels && At(cell) != ' ' && levels->Text().find(At(cell)) != std::string::npos;
}

bool MapPlan::IsWalkable(Cell cell) const
{
    return (_levels.contains(At(cell)) || IsStep(cell)) && !Has("walls", cell);
}

MapPlan::Cells MapPlan::Walkable() const
{
    Cells cells;
    for (int y = 0; y < Height(); ++y)
        for (int x = 0; x < _width; ++x)
            if (IsWalkable({x, y}))
                cells.push_back({x, y});
    return cells;
}

MapPlan::Flight MapPlan::FlightOf(Cell step) const
{
    const char sign = At(step);
    const Cell down = *FindWay(sign), up{-down.X, -down.Y};
    // Cells above and below with the same sign belong to the flight; the search ends off the map
    // at the latest, where At gives a blank. The middle one of three has Above 1 and Length 3.
    int above = 0, below = 0;
    Cell top = step + up, bottom = step + down;
    for (; At(top) == sign; top = top + up)
        ++above;
    for (; At(bottom) == sign; bottom = bottom + down)
        ++below;
    return {At(top), At(bottom), above + 1 + below, above};
}

std::optional<float> MapPlan::GroundAt(Cell cell, Cell towards) const
{
    if (!IsStep(cell))
        return _levels.contains(At(cell)) ? std::optional(LevelOf(At(cell))) : std::nullopt;
    const Flight flight = FlightOf(cell);
    if (!_levels.contains(flight.Top) || !_levels.contains(flight.Bottom))
        return std::nullopt;
    const Cell down = *FindWay(At(cell));
    // This is 1 towards the lower edge, -1 towards the upper one and 0 for the middle or a side.
    // In a flight of two from 2 metres to 0, the lower cell has its middle at share (1 + 0.5) / 2
    // = 0.75, so 0.5 metres, and its lower edge at share 1, so 0.
    const float along = float(towards.X * down.X + towards.Y * down.Y);
    const float share = (float(flight.Above) + 0.5f + along / 2) / float(flight.Length);
    return std::lerp(LevelOf(flight.Top), LevelOf(flight.Bottom), share);
}

bool MapPlan::IsOpen(Cell cell, Cell way) const
{
    const Cell next = cell + way, back{-way.X, -way.Y};
    // Both cells are measured at the edge they share, so steps join the floor above and below
    // without a jump, whereas levels 0.5 metres apart are closed to each other. Gates don't count
    // here; Reach asks for those.
    const auto here = GroundAt(cell, way), there = GroundAt(next, back);
    if (!here || !there || !IsWalkable(next) || std::abs(*here - *there) > Climb)
        return false;
    const auto isAside = [&](Cell step) // nobody steps onto stairs from their side
    {
        const auto down = FindWay(At(step));
        return down && *down != way && *down != back;
    };
    // From floor to steps sideways only one of the two is aside, which closes the way; between two
    // flights side by side both are, which leaves it open.
    return isAside(cell) == isAside(next);
}

MapPlan::Cells MapPlan::FindNext(Cell cell) const
{
    Cells next;
    for (const Cell way : Ways)
        if (IsOpen(cell, way))
            next.push_back(cell + way);
    // A diagonal needs both ways round the corner open, so nobody cuts through the edge of a wall
    // or slips past a gate.
    for (const Cell way : {Cell{-1, -1}, {1, -1}, {-1, 1}, {1, 1}})
    {
        const Cell x{way.X, 0}, y{0, way.Y};
        if (IsOpen(cell, x) && IsOpen(cell, y) && IsOpen(cell + x, y) && IsOpen(cell + y, x)
            && !_gateAt.contains(cell + x) && !_gateAt.contains(cell + y))
            next.push_back(cell + way);
    }
    return next;
}

std::map<MapPlan::Cell, float> MapPlan::Reach(Cell from, const std::set<char>& openGates) const
{
    std::map<Cell, float> far = {{from, 0}};
    // The nearest open cell comes first, so the first time a cell is taken its distance is final.
    // A diagonal counts about 1.41.
    std::priority_queue<std::pair<float, Cell>, std::vector<std::pair<float, Cell>>, std::greater<>> open;
    open.push({0, from});
    while (!open.empty())
    {
        const auto [gone, cell] = open.top();
        open.pop();
        const auto ways = _next.find(cell);
        if (gone > far[cell] || ways == _next.end())
            continue;
        for (const Cell next : ways->second)
        {
            const auto gate = _gateAt.find(next);
            const float length = gone + std::hypot(float(next.X - cell.X), float(next.Y - cell.Y));
            if (gate != _gateAt.end() && !openGates.contains(gate->second))
                continue;
            if (const auto known = far.find(next); known == far.end() || length < known->second)
                open.push({far[next] = length, next});
        }
    }
    return far;
}

// ---- what stands there

std::vector<const MapPlan::Thing*> MapPlan::Of(std::string_view kind) const
{
    std::vector<const Thing*> found;
    for (const Thing& thing : _things)
        if (thing.Kind == kind)
            found.push_back(&thing);
    return found;
}

const MapPlan::Thing* MapPlan::Start() const
{
    const auto starts = Of("start");
    return starts.size() == 1 ? starts.front() : nullptr;
}

std::vector<const MapPlan::Thing*> MapPlan::Last() const
{
    auto last = Of("question");
    for (const char* kind : {"lastCrew", "boss"})
        std::ranges::copy(Of(kind), std::back_inserter(last));
    return last;
}

bool MapPlan::Crosses(const Thing& thing) const
{
    if (thing.Cells.size() > 1)
        return thing.Cells.front().X == thing.Cells.back().X;
    return !IsOpen(thing.Middle, {0, -1}) && !IsOpen(thing.Middle, {0, 1});
}

std::vector<const MapPlan::Thing*> MapPlan::CranksOf(char gate) const
{
    auto cranks = Of("crank");
    std::erase_if(
        cranks, [gate](const Thing* crank) { return crank->Find("crank")->Text().find(gate) == std::string::npos; });
    return cranks;
}

int64_t MapPlan::BitOf(const Thing& crank) const
{
    const auto cranks = Of("crank");
    // The first crank has 1, the second 2, the third 4. The crank is found by its address, so it
    // must be a thing of this very plan.
    return int64_t(1) << (std::ranges::find(cranks, &crank) - cranks.begin());
}

std::set<char> MapPlan::OpenedBy(const std::set<char>& cranks) const
{
    std::set<char> open;
    for (const Thing* gate : Of("gate"))
    {
        const auto needed = CranksOf(gate->Sign);
        const auto isTurned = [&](const Thing* crank) { return cranks.contains(crank->Sign); };
        const Json* any = gate->Find("any");
        // A gate on a clock counts as open, since it needs no crank; one without cranks or clock
        // stays shut.
        if (gate->Find("times"))
            open.insert(gate->Sign);
        else if (!needed.empty()
            && (any && any->Flag() ? std::ranges::any_of(needed, isTurned) : std::ranges::all_of(needed, isTurned)))
            open.insert(gate->Sign);
    }
    return open;
}

std::set<char> MapPlan::OpenInTheEnd(const std::set<const Thing*>& without) const
{
    std::set<char> turned;
    // Turned cranks open gates, behind which there may be more cranks. Each round walks from the
    // start again until none is added; as the set of turned ones only grows, this ends.
    while (true)
    {
        const auto open = OpenedBy(turned);
        const auto far = Reach(Start()->Middle, open);
        const size_t before = turned.size();
        for (const Thing* crank : Of("crank"))
            if (!without.contains(crank) && far.contains(crank->Middle))
                turned.insert(crank->Sign);
        if (turned.size() == before)
            return open;
    }
}

std::set<const MapPlan::Thing*> MapPlan::NeededCranks() const
{
    const auto exits = Of("stairs");
    std::set<const Thing*> needed, spared;
    if (!Start() || exits.empty())
        return needed;
    const auto tour = Tour();
    // Backwards, each crank is left out on trial. Where an any gate has cranks P and then Q, Q is
    // spared because P will do, and P is kept as the first of the tour.
    for (auto thing = tour.rbegin(); thing != tour.rend(); ++thing)
        if ((*thing)->Kind == "crank")
        {
            spared.insert(*thing);
            if (Reach(Start()->Middle, OpenInTheEnd(spared)).contains(exits.front()->Middle))
                continue;
            spared.erase(*thing);
            needed.insert(*thing);
        }
    return needed;
}

std::vector<const MapPlan::Thing*> MapPlan::Tour() const
{
    const auto exits = Of("stairs");
    const auto toExit = exits.empty() ? std::map<Cell, float>() : Reach(exits.front()->Middle, OpenInTheEnd());
    std::vector<const Thing*> shortest;
    float least = 0;
    // Going greedily doesn't find the shortest tour for sure, so four pulls are tried and the
    // shortest result is kept.
    for (const float pull : {0.0f, 0.5f, 0.7f, 0.9f})
        if (auto [tour, length] = TourAgainst(toExit, pull); shortest.empty() || length < least)
        {
            shortest = std::move(tour);
            least = length;
        }
    return shortest;
}

std::pair<std::vector<const MapPlan::Thing*>, float> MapPlan::TourAgainst(
    const std::map<Cell, float>& toExit, float pull) const
{
    std::vector<const Thing*> tour, left;
    constexpr std::string_view stops[] = {"crank", "chest", "says", "story", "view", "crew"};
    for (const Thing& thing : _things)
        if ((std::ranges::find(stops, thing.Kind) != std::end(stops) && !thing.Find("leaving")) || thing.Find("met"))
            left.push_back(&thing);
    const auto distance = [](const std::map<Cell, float>& far, Cell cell)
    {
        const auto place = far.find(cell);
        return place == far.end() ? 0 : place->second;
    };
    std::set<char> turned;
    Cell here = Start() ? Start()->Middle : Cell();
    float length = 0;
    while (true)
    {
        const auto far = Reach(here, OpenedBy(turned));
        // With pull 0.5 a stop 6 cells away and 10 from the exit costs 1, one 4 away and 2 from
        // the exit costs 3, so the farther one goes first; with pull 0 it would be the nearer.
        const auto cost = [&](const Thing* thing)
        { return far.at(thing->Middle) - pull * distance(toExit, thing->Middle); };
        const Thing* next = nullptr;
        for (const Thing* thing : left)
            if (far.contains(thing->Middle) && (!next || cost(thing) < cost(next)))
                next = thing;
        // Stops that stay out of reach are left out of the tour. The way on to the exit counts in
        // the length, or tours that end far from it would look short.
        if (!next)
            return {tour, length + distance(toExit, here)};
        length += far.at(next->Middle);
        tour.push_back(next);
        std::erase(left, next);
        here = next->Middle;
        if (next->Kind == "crank")
            turned.insert(next->Sign);
    }
}

} // namespace Content
