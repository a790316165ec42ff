#pragma once
#include <string>

namespace App
{

// The picture of what makes somebody better or worse, by the name that the rules give it: "0910_Poison", "340_Buff".
// Empty for what has none.
std::string GetStatusPicture(const std::string& name);

} // namespace App
