#pragma once
#include "tools/content/TableFile.hpp"

namespace Content
{

// Rows name scenes, templates, pictures and sounds that the game asks for when they are due: each name that nothing has
// is a fault.
std::vector<std::string> FindLostFiles(const std::string& folder, const Tables& tables);

} // namespace Content
