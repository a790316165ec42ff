#pragma once
#include <string>

namespace Engine
{

// Scene files and design data have every text in two languages. This one, "en" or "ja", is read.
inline std::string TextLanguage = "en";

} // namespace Engine
