#pragma once
#include "tools/content/maps/MapPlan.hpp"

#include <iosfwd>

namespace Content
{

// The scene of a dungeon's map, as the game loads it: its ground, all that stands there, its script.
std::string WriteMapScene(const MapPlan& plan, bool isNight = false);

// Of every plan in CONTENT/maps a scene, as OUTPUT/scenes/NAME.json, and NAMENight.json if it says "night". False, with
// a line for each fault, when a plan has any; the others are written all the same.
bool WriteMapScenes(const std::string& content, const std::string& output, std::ostream& out);

} // namespace Content
