#pragma once
#include "core/App.hpp"

#include <string>

namespace App
{

// What screens call somebody. A hero without a name goes by the usual one.
std::string GetMemberName(int64_t charaId, int64_t userId);

} // namespace App
