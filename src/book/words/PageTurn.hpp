#pragma once
#include <string_view>

// The clips of a page that is turned, one page a step. `place` is where the page lies: 0 is the one that is read, 1 the
// next one below it, -1 the one that was turned away last.
namespace App::PageTurn
{

constexpr std::string_view GetStart(int place) // as the book opens
{
    if (place < 0)
        return "MoveFront00_120";
    return place == 0 ? "In0" : place == 1 ? "In10" : "In20";
}

constexpr std::string_view GetMove(int place, bool forward) // empty for a page that stays
{
    switch (place)
    {
    case -1: return forward ? "" : "MoveBack120_00";
    case 0: return forward ? "MoveFront00_120" : "MoveBack00_10";
    case 1: return forward ? "MoveFront10_00" : "MoveBack10_20";
    case 2: return forward ? "MoveFront20_10" : "";
    default: return "";
    }
}

} // namespace App::PageTurn
