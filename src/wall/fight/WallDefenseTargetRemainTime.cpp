/*
 * Writes the countdown anew each frame while there is a target to count for; Initialize keeps no
 * target for an empty one or one of kind Own, which hides the root and stops the updates.
 */
#include "wall/fight/WallDefenseTargetRemainTime.hpp"

#include "engine/ComponentClass.hpp"
#include "hub/event/WallDefenseTargetData.hpp"
#include "ui/UIUtil.hpp"
#include "wall/fight/Countdown.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseTargetRemainTime)

void WallDefenseTargetRemainTime::Initialize(const Ref<WallDefenseTargetData>& target)
{
    _data = target && target->TargetKind != WallDefenseTargetData::Kind::Own ? target : nullptr;
    UIUtil::SetDisplay(_root, bool(_data));
}

void WallDefenseTargetRemainTime::EachFrame()
{
    if (_data)
        UIUtil::SetText(_textTime, GetCountdown(_data->GetLimitDateTime()));
}

} // namespace App
