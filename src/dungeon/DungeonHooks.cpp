/*
 * Fills two hooks at start-up with lambdas that look up the dungeon's part at each call, so they
 * can be set before a run exists; while none is loaded they give a default or Invalid value.
 */
#include "dungeon/DungeonHooks.hpp"

#include "art/ArtHooks.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "hub/HubHooks.hpp"

namespace App
{

void JoinDungeon()
{
    ArtHooks::GetActionParamValue = {Always,
        [](MstDungeonActionParamCategoryEnum category, MstDungeonActionParamTypeEnum type)
        {
            const auto ways = Dungeon<FieldWays>();
            return ways ? ways->GetActionParamValue(category, type) : FixedValueInt64();
        }};
    HubHooks::GetDestinyRouteType = {Always, []
        {
            const auto events = Dungeon<FieldEvents>();
            return events ? events->GetDestinyRouteType() : MstDestinyRouteTypeFlags::Invalid;
        }};
}

} // namespace App
