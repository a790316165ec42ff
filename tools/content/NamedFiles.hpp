#pragma once
#include "tools/content/TableFile.hpp"

namespace Content
{

// Rows name scenes, stories and templates that the game asks for when they are due: each name without a file is a
// fault.
std::vector<std::string> FindLostFiles(const std::string& folder, const Tables& tables);

} // namespace Content
