#include "engine/camera/TargetGroup.hpp"

namespace Engine
{

HOVRA_COMPONENT(TargetGroup)

void TargetGroup::AfterFrame()
{
    Vector3 total;
    float sum = 0;
    for (const Member& member : Members)
        if (member.Target)
        {
            total += member.Target->GetTransform()->Position() * member.Weight;
            sum += member.Weight;
        }
    if (sum > 0)
        GetTransform()->SetPosition(total / sum);
}

} // namespace Engine
