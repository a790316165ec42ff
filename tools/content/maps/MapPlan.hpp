#pragma once
#include "base/Json.hpp"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace Content
{

struct MapCell
{
    int X = 0, Y = 0;
    auto operator<=>(const MapCell&) const = default;
    MapCell operator+(MapCell b) const { return {X + b.X, Y + b.Y}; }
};

// A dungeon as it is drawn in content/maps: where one can walk, and what stands there. x grows to the east, y to the
// south, in cells.
class MapPlan
{
public:
    static constexpr float CellSize = 3; // metres

    using Cell = MapCell;
    using Cells = std::vector<Cell>;

    struct Thing // the same sign on neighbouring cells is one wide thing
    {
        char Sign;
        std::string Kind; // "start", "gate", "chest" …
        const Shared::Json* What; // of the legend
        MapPlan::Cells Cells;
        Cell Middle;

        int64_t Number() const; // what its kind says of it; 0 when that is no number
        const Shared::Json* Find(std::string_view key) const;
    };

    // The file, content/maps/AlderStair.json. Throws when it is no plan at all.
    MapPlan(std::string name, Shared::Json file);

    const std::string Name;
    const Shared::Json& File() const { return _file; }
    std::vector<std::string> Faults() const; // whatever can't be reached, stands outside, has no partner …

    // ---- its cells

    int Width() const { return _width; }
    int Height() const { return int(_rows.size()); }
    char At(Cell cell) const; // ' ' outside
    bool IsStep(Cell cell) const { return FindWay(At(cell)).has_value(); }
    bool IsWalkable(Cell cell) const;
    Cells Walkable() const;
    std::optional<float> GroundAt(
        Cell cell, Cell towards = {}) const; // its middle, or its edge that way; none: no floor
    bool IsOpen(Cell cell, Cell way) const; // one can step there
    bool Has(std::string_view list, Cell cell) const; // whether its level stands in "walls", "calm" or "unseen"
    char TopOf(Cell step) const { return FlightOf(step).Top; }
    static std::optional<Cell> FindWay(char sign); // that steps lead down

    // ---- what stands there

    const std::vector<Thing>& Things() const { return _things; }
    std::vector<const Thing*> Of(std::string_view kind) const;
    std::vector<const Thing*> Last() const; // whatever has the way out, and nobody walks past
    bool Crosses(const Thing& thing) const; // the way through it leads east and west
    std::vector<const Thing*> CranksOf(char gate) const;
    int64_t BitOf(const Thing& crank) const; // of the switches, in the order of the signs
    // Where whoever walks everywhere by itself comes past, in the order of a short way.
    std::vector<const Thing*> Tour() const;
    // Cranks without which there is no way out. Where any of several will do, the tour's first one counts.
    std::set<const Thing*> NeededCranks() const;

private:
    struct Flight // of steps
    {
        char Top, Bottom;
        int Length, Above; // cells
    };
    Flight FlightOf(Cell step) const;
    float LevelOf(char sign) const { return _levels.at(sign); }
    Cells FindNext(Cell cell) const;
    std::map<Cell, float> Reach(Cell from, const std::set<char>& openGates) const; // how far, in cells
    std::set<char> OpenedBy(const std::set<char>& cranks) const; // gates
    std::set<char> OpenInTheEnd(const std::set<const Thing*>& without = {}) const;
    const Thing* Start() const;
    // From one to the next, and how far that is up to the exit. The greater the pull, the sooner comes what lies far
    // from the exit: nobody has to come back for it.
    std::pair<std::vector<const Thing*>, float> TourAgainst(const std::map<Cell, float>& toExit, float pull) const;

    void CheckLegend(std::vector<std::string>& faults) const;
    void CheckThings(std::vector<std::string>& faults) const;
    void CheckSteps(std::vector<std::string>& faults) const;
    void CheckWays(std::vector<std::string>& faults) const;
    void CheckRounds(std::vector<std::string>& faults) const;

    Shared::Json _file;
    std::vector<std::string> _rows;
    std::map<char, float> _levels;
    std::vector<Thing> _things;
    std::map<Cell, char> _gateAt;
    std::map<Cell, Cells> _next; // where one step leads from each
    std::string _unknown; // signs without a legend
    int _width = 0;
};

} // namespace Content
