#pragma once
#include "engine/assets/Asset.hpp"

#include <vector>

namespace Engine
{

// What the program brings along, by the names of the content: "ui/Tab" is a template, "ui/tab" a picture, anything else
// a file with its extension. Empty when there is no such thing.
std::vector<Asset> LoadBuiltIn(const std::string& name);

} // namespace Engine
