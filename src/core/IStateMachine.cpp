/*
 * Waits by checking IsEnd once a frame; if already set, it ends at once.
 */
#include "core/IStateMachine.hpp"

namespace App
{

Routine IStateMachine::Wait()
{
    while (!IsEnd)
        co_yield Frame{};
}

} // namespace App
