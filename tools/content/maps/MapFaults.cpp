/*
 * Goes through a drawn dungeon and returns its faults as readable lines; an empty list means that
 * the plan can become a scene. Legend, steps and things are looked at first, each by itself. Ways
 * and rounds come only while the list is still empty, because they take a single start, known
 * levels and known things for granted. All of them append to one list and leave the plan as it is.
 */
#include "tools/content/maps/MapPlan.hpp"

#include <algorithm>
#include <sstream>

namespace Content
{

using Shared::Json;

namespace
{

constexpr int MostCells = 64; // each way, as the run's records have room for
constexpr std::string_view Kinds[] = {"start", "stairs", "gate", "crank", "chest", "herb", "foe", "says", "story",
    "view", "question", "prop", "block", "halfway", "crew", "lastCrew", "boss", "item", "calls", "music", "light",
    "voice", "stops"};

std::string Tell(char sign, std::string_view what) { return sign + std::string(" ") + std::string(what); }
std::string Tell(MapPlan::Cell cell) { return std::to_string(cell.X) + ", " + std::to_string(cell.Y); }

} // namespace

std::vector<std::string> MapPlan::Faults() const
{
    std::vector<std::string> faults;
    CheckLegend(faults);
    CheckSteps(faults);
    CheckThings(faults);
    if (!Start())
        faults.push_back("a plan has one start");
    if (Of("stairs").empty())
        faults.push_back("a plan needs stairs: automatic walking and the arrow lead there");
    if (faults.empty())
    {
        CheckWays(faults);
        CheckRounds(faults);
    }
    return faults;
}

void MapPlan::CheckLegend(std::vector<std::string>& faults) const
{
    for (const char sign : _unknown)
        faults.push_back(Tell(sign, "isn't in the legend"));
    // A key of one letter is a sign of the legend; longer ones, such as "walls" or "escape", are
    // settings of the plan and aren't drawn.
    for (const Json& member : _file.Items())
        if (member.Key().size() == 1
            && std::ranges::none_of(_things, [&](const Thing& t) { return t.Sign == member.Key()[0]; }))
            faults.push_back(Tell(member.Key()[0], "is only in the legend"));
    if (std::max(_width, Height()) > MostCells)
        faults.push_back("a map has 64 cells each way at most");
    std::set<char> used;
    for (const std::string& row : _rows)
        used.insert(row.begin(), row.end());
    for (const char sign : used)
        if (sign != ' ' && !FindWay(sign) && !_levels.contains(sign))
            faults.push_back(std::string("no level is called ") + sign);
    // Levels get their letters in order from a, so the 22nd would be v, which is read as steps;
    // such a level can't be drawn and is told here too.
    for (const auto& [sign, height] : _levels)
        if (!used.contains(sign) || FindWay(sign))
            faults.push_back(std::string("level ") + sign + " is nowhere");
}

void MapPlan::CheckThings(std::vector<std::string>& faults) const
{
    for (const Thing& thing : _things)
    {
        if (std::ranges::find(Kinds, thing.Kind) == std::end(Kinds))
            faults.push_back(Tell(thing.Sign, "is a " + thing.Kind + ", which nobody knows"));
        const bool isToLookAt = thing.Kind == "prop"; // may stand where nobody walks
        const auto isOff = [&](Cell cell)
        { return IsStep(cell) || !(IsWalkable(cell) || (isToLookAt && Has("walls", cell))); };
        // Signs are compared, not heights: a thing across b and c is refused even where both lie
        // equally high.
        if (std::ranges::any_of(thing.Cells, isOff))
            faults.push_back(Tell(thing.Sign, "stands outside, on a wall or on steps"));
        else if (std::ranges::any_of(thing.Cells, [&](Cell cell) { return At(cell) != At(thing.Middle); }))
            faults.push_back(Tell(thing.Sign, "stands on two levels"));
        if (const Json* calls = thing.Find("calls"))
            for (const Json& number : calls->Items())
                if (std::ranges::none_of(Of("foe"), [&](const Thing* foe)
                        { return foe->Number() == int64_t(number.Number()) && foe->Find("hidden"); }))
                    faults.push_back(Tell(thing.Sign, "calls a foe that isn't hidden there"));
    }
    // The scene writer reads this second without asking whether it is there.
    for (const Thing* block : Of("block"))
        if (!block->Find("falls"))
            faults.push_back(Tell(block->Sign, "needs the second when it falls"));
    for (const Thing* gate : Of("gate"))
        if (gate->Find("times") && !_file.Find("escape"))
            faults.push_back(Tell(gate->Sign, "goes by a clock that only an escape has"));
    for (const char* kind : {"chest", "herb", "foe", "gate", "stairs", "block", "halfway"})
    {
        std::set<int64_t> numbers;
        for (const Thing* thing : Of(kind))
            numbers.insert(thing->Number());
        // Equal numbers count once. 1, 2, 4 fails because the greatest is 4 and the set holds
        // three; a thing without a number gives 0 and fails at the low end.
        if (!numbers.empty() && (*numbers.begin() != 1 || *numbers.rbegin() != int64_t(numbers.size())))
            faults.push_back(std::string(kind) + " numbers are not 1, 2, 3 …");
    }
    for (const Thing* crank : Of("crank"))
        for (const char sign : crank->Find("crank")->Text())
            if (std::ranges::none_of(Of("gate"), [sign](const Thing* gate) { return gate->Sign == sign; }))
                faults.push_back(Tell(crank->Sign, "opens something that is no gate"));
}

void MapPlan::CheckSteps(std::vector<std::string>& faults) const
{
    constexpr float climbACell = 2;
    for (const Cell cell : Walkable())
    {
        if (!IsStep(cell))
            continue;
        const Flight flight = FlightOf(cell);
        // LevelOf throws for an unknown sign, so heights are compared only when both ends are
        // levels.
        if (!_levels.contains(flight.Top) || !_levels.contains(flight.Bottom))
        {
            faults.push_back("steps at " + Tell(cell) + " lead nowhere");
            continue;
        }
        // Three cells of steps may drop 6 metres at most, two for each cell.
        const float drop = LevelOf(flight.Top) - LevelOf(flight.Bottom);
        if (drop <= 0 || drop > float(flight.Length) * climbACell)
            faults.push_back("steps at " + Tell(cell) + " lead up, or are too high to climb");
        const Cell down = *FindWay(At(cell));
        // The two neighbours across the steps are compared with the lower edge of the cell. Steps
        // two cells long from 2 metres to 0 have that edge at 1 in their upper cell, so ground at
        // 2 beside it is a fault; 0.01 leaves room for rounding.
        for (const Cell side : {Cell{down.Y, down.X}, Cell{-down.Y, -down.X}})
            if (const char beside = At(cell + side);
                _levels.contains(beside) && !FindWay(beside) && LevelOf(beside) > *GroundAt(cell, down) + 0.01f)
                faults.push_back("steps at " + Tell(cell) + " are cut into higher ground, which has no face there");
    }
}

void MapPlan::CheckWays(std::vector<std::string>& faults) const
{
    const auto open = OpenInTheEnd();
    const auto far = Reach(Start()->Middle, open);
    for (const Thing& thing : _things)
        if (thing.Kind != "gate" && !far.contains(thing.Middle) && !Has("walls", thing.Middle))
            faults.push_back(Tell(thing.Sign, "can't be reached"));
    // One cell is enough: a patch that is cut off would otherwise give a line for each of its
    // cells.
    for (const Cell cell : Walkable())
        if (!far.contains(cell) && !_gateAt.contains(cell))
        {
            faults.push_back("the cell at " + Tell(cell) + " can't be reached");
            break;
        }
    // The cells of a thing are sorted, so front and back are the ends of the gate; an open step
    // outward from either, along its own line, is a way round it.
    for (const Thing* gate : Of("gate")) // one that nothing opens may stand anywhere
        if (const Cell along = Crosses(*gate) ? Cell{0, 1} : Cell{1, 0}; !CranksOf(gate->Sign).empty()
            && (IsOpen(gate->Cells.front(), {-along.X, -along.Y}) || IsOpen(gate->Cells.back(), along)))
            faults.push_back(Tell(gate->Sign, "can be walked past: its way is wider"));
    for (const Thing* last : Last())
    {
        MapPlan shut(*this);
        // In a copy of the plan the last thing becomes a gate whose sign isn't among the open
        // ones; if stairs are still reached, there is a way past it.
        for (const Cell cell : last->Cells)
            shut._gateAt[cell] = last->Sign;
        const auto past = shut.Reach(Start()->Middle, open);
        if (std::ranges::any_of(Of("stairs"), [&](const Thing* stairs) { return past.contains(stairs->Middle); }))
            faults.push_back("one can walk past " + std::string(1, last->Sign));
    }
}

void MapPlan::CheckRounds(std::vector<std::string>& faults) const
{
    for (const Thing* foe : Of("foe"))
    {
        const std::string name = "foe " + std::to_string(foe->Number());
        if (Has("calm", foe->Middle))
            faults.push_back(name + " stands where none may go");
        const Json* round = foe->Find("round");
        Cell here = foe->Middle;
        std::istringstream steps(round ? round->Text() : "");
        for (std::string step; steps >> step;)
        {
            // The last letter is the way and the number before it the count: 3e is three cells
            // east. A bare e counts 0 and is refused.
            const size_t way = std::string_view("nswe").find(step.back());
            const int count = std::atoi(step.c_str());
            if (way == std::string_view::npos || count < 1)
                faults.push_back(name + " walks " + step + ", which is nowhere");
            else
                for (int i = 0; i < count; ++i)
                {
                    // The letters nswe and the signs ^v<> stand in the same order, so one index
                    // serves both.
                    const Cell there = FindWay("^v<>"[way]).value();
                    if (!IsOpen(here, there) || _gateAt.contains(here + there) || Has("calm", here + there))
                        faults.push_back(name + " walks off at " + Tell(here));
                    here = here + there;
                }
        }
        if (here != foe->Middle)
            faults.push_back("the round of " + name + " doesn't lead home");
    }
}

} // namespace Content
