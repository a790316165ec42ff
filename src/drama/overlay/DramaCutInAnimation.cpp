/*
 * Plays the clips of a panel, named by side and phase: R0 gives "R" and any other position "L", so
 * an arrival at R0 runs "R_In" to its end and then "R_Loop".
 */
#include "drama/overlay/DramaCutInAnimation.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCutInAnimation)

Routine DramaCutInAnimation::Show(DramaCommandCutIn::PositionType position, bool forceSkip)
{
    const std::string side = position == DramaCommandCutIn::PositionType::R0 ? "R" : "L";
    if (!_animation)
        co_return;
    if (!forceSkip)
    {
        _side = side;
        _animation->Restart(side + "_In");
        co_yield Seconds{UIUtil::GetAnimLength(_animation, side + "_In")};
    }
    _animation->Play(side + "_Loop");
}

Routine DramaCutInAnimation::Hide()
{
    // Only an arrival that wasn't skipped sets _side, and leaving clears it, so a second Hide ends
    // at once.
    if (!_animation || _side.empty())
        co_return;
    _animation->CrossFade(_side + "_Out", _fadeOutBlendTime);
    co_yield Seconds{UIUtil::GetAnimLength(_animation, _side + "_Out")};
    _side.clear();
}

} // namespace App
