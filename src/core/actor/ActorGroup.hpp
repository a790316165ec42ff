/*
 * Sorts actors into groups and gives each group one bit, so that several can be paused in one
 * call. The two enums have to stay in step.
 */
#pragma once
#include "core/App.hpp"

#include <cstdint>

namespace App
{

// Actors are updated group by group, in this order.
enum class ActorGroup : int32_t
{
    System,
    Player,
    Enemy,
    Object,
    Rescuee,
    // Sizes the manager's array of groups; no actor may belong to it.
    Max
};

enum class ActorGroupMask : uint32_t
{
    None = 0,
    System = 1,
    Player = 2,
    Enemy = 4,
    Object = 8,
    Rescuee = 16,
    All = 0xffffffff
};

// Enemy is 2, and 1 shifted left by 2 is 4, its value in the mask.
constexpr ActorGroupMask MaskOf(ActorGroup group) { return ActorGroupMask(1u << uint32_t(group)); }
constexpr ActorGroupMask operator|(ActorGroupMask a, ActorGroupMask b)
{
    return ActorGroupMask(uint32_t(a) | uint32_t(b));
}
constexpr ActorGroupMask operator&(ActorGroupMask a, ActorGroupMask b)
{
    return ActorGroupMask(uint32_t(a) & uint32_t(b));
}
constexpr ActorGroupMask operator~(ActorGroupMask a) { return ActorGroupMask(~uint32_t(a)); }

} // namespace App
