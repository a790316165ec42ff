#pragma once
#include "tools/fights/UnseenFights.hpp"

#include <string>
#include <vector>

namespace App::Balance
{

struct Range
{
    double Least, Most;
};

struct Fight
{
    std::string Name;
    int64_t EnemySetId;
    int32_t Level, CrewLevel;
    Range Turns; // that it should take each member
    std::vector<int64_t> Guests{}; // their coats
    double Rest = 0; // what the crew gets back before it
};

// Fights that follow each other: wounds, empty flasks and what was saved for later stay.
struct Run
{
    const char* Name;
    std::vector<Fight> Fights;
    Range LostWithCare{}, LostCarelessly{}, LostUntouched{}; // per cent
    int32_t Flasks = 3; // that the crew takes along on a map; it finds herbs for more
    bool IsEscape = false; // where neither luck nor a higher level helps
    bool IsStorm = false; // at the wall, where it is enough to hold out
    int64_t StaysAtHome = 0; // a coat of the crew
};

const std::vector<Run>& Runs(); // as they are meant; needs the design data
std::vector<Run> Trials(int64_t styleId); // one fight each, out of the story, where somebody with that coat comes along

struct Result
{
    bool IsWon = false;
    std::vector<double> Turns; // of the fights that were begun
};
Result Play(UnseenFights& fights, const Run& run, UnseenFights::Care care, uint64_t seed, const Hand& hand = {});

} // namespace App::Balance
