#include "data/master/MasterdataAccessor.hpp"

namespace Shared
{

// It stands apart from the rest, where the server doesn't link it: a command that forgets to hand on the server's own
// tables would read these, which are empty there.
MasterdataAccessor& MasterdataAccessor::Instance()
{
    static MasterdataAccessor accessor;
    return accessor;
}

} // namespace Shared
