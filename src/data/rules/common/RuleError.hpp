#pragma once
#include <stdexcept>

namespace Shared
{

// Design data or player data that breaks what the rules build on; whatever a player can bring about has a result code.
struct RuleError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

} // namespace Shared
