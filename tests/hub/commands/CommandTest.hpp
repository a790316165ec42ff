#pragma once
#include "tests/hub/HubTest.hpp"

#include <functional>
#include <vector>

namespace App
{

// One command: what the player has, the call on the hub, and what it changes.
struct CommandCase
{
    using Call = std::function<Routine(DataManager& hub)>;

    const char* Path;
    const char* Name;
    // Besides a new player's things, as JSON: {"Player": {"BasicItems": [...]}}. Test/Fault takes whatever else the
    // server should do meanwhile, such as another time of its clock, or the same luck each time ("Seed": 1).
    const char* Server;
    Call Send;
    // "BasicItems 40 ItemCount 500 > 400, Weapons 2 gone": the record by its keys, then each field but the times. What
    // chores count goes by its name: "Missions WeaponDis 1 Count 0 > 2". Run it once with "", and the failure says what
    // to write here.
    const char* Changes;
    Call Refused = {}; // a wish of the same player that the server turns down
    Call Before = {}; // what has to happen first
};

// Plays every line for a player of its own, three times. The second time the server dies when it has stored its answer:
// the repeat has to get that answer, and nothing may count twice. The third time it refuses, and nothing may change.
class CommandTest : public HubTest
{
protected:
    void SetUp() override;
    void Play(const std::vector<CommandCase>& lines);
    int32_t LastResCode(); // of the last command that the server has answered

private:
    void Play(const CommandCase& line, bool isKilled);
    void PlayRefused(const CommandCase& line);
    void Prepare(const CommandCase& line);
    void RestartServer();
    // In place of the game's own, to which anybody may add: one for each thing that chores count, called after it, one
    // that asks for a certain quest, and one of an event. Their steps ask for two and for four.
    void PutChores();

    std::string _fault = "{}"; // what the server was told to do; a new one hears it, too
};

// For a case: the server's clock shows that moment, and the player has `player` besides.
std::string ServerAt(Time time, const std::string& player);

// Which commands have a line, for the test that looks for those without.
struct CommandCases
{
    explicit CommandCases(const std::vector<CommandCase>& lines);
    explicit CommandCases(std::initializer_list<std::string_view> paths) // of commands that have a test of their own
    {
        Paths().insert(Paths().end(), paths);
    }
    static std::vector<std::string_view>& Paths();
};

// "" when they are equal.
std::string ChangesBetween(const UserData& before, const UserData& after, bool isWithTimes);

} // namespace App

// At the end of a file with lines, one a subject of the hub.
#define COMMAND_CASES(Subject, Lines) \
    static const App::CommandCases Subject##Commands(Lines); \
    TEST_F(CommandTest, Subject) { Play(Lines); }
