/*
 * Switches between two loops as IsHitSign changes: into the second through a joining clip, back to
 * the first at once. _isPlain decides which clip OutClip names.
 */
#include "battle/hud/TargetSign.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TargetSign)

Routine TargetSign::Stay()
{
    for (;;)
    {
        _isPlain = true;
        UIUtil::Restart(_clipPlayer, "Loop");
        while (!IsHitSign())
            co_yield Frame();
        co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Loop01To02");

        _isPlain = false;
        UIUtil::Restart(_clipPlayer, "Loop02");
        while (IsHitSign())
            co_yield Frame();
    }
}

} // namespace App
