// What kinds of event have in common.
#pragma once
#include "records/master/common.hpp"

namespace Shared
{

// Rescue, Escape and WallDefense. The stamina notice and the item param below both follow this
// answer, so a kind added here changes all three.
constexpr bool IsSerial(MstEventTypeEnum type)
{
    return type == MstEventTypeEnum::Rescue || type == MstEventTypeEnum::Escape
        || type == MstEventTypeEnum::WallDefense;
}
constexpr bool IsNeedEventStaminaFullNotice(MstEventTypeEnum type) { return IsSerial(type); }
constexpr bool IsUseEventItemParam(MstEventTypeEnum type) { return IsSerial(type); }
constexpr bool IsEventGacha(MstEventTypeEnum type) { return type == MstEventTypeEnum::StoryTour; }
// StoryTour and Normal. IsCamp follows it, while IsEventGacha holds for StoryTour alone.
constexpr bool IsKeyCharacter(MstEventTypeEnum type)
{
    return type == MstEventTypeEnum::StoryTour || type == MstEventTypeEnum::Normal;
}
constexpr bool IsCamp(MstEventTypeEnum type) { return IsKeyCharacter(type); }

} // namespace Shared
