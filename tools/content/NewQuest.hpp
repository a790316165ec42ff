#pragma once
#include <iosfwd>
#include <string>

namespace Content
{

// Writes a first quest on the coast, to be filled in: all its rows, its story, its dungeon and a scene that leads there
// at once. `hasFoe` gives it a foe of its own, with skill and voice. The name is that of its files: "MudFerry".
bool NewQuest(const std::string& folder, const std::string& name, bool hasFoe, std::ostream& out);

} // namespace Content
