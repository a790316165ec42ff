/*
 * Reads the conditions for starting and disabling events from scene data, with every field
 * optional.
 */
#include "dungeon/events/EventConditions.hpp"

namespace App
{

void BranchParam::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(Condition, DungeonEventFlagArray, PartyCharacterArray, DramaFlagArray, KeywordArray,
        DifficultyFlagArray, DestinyArray, AboveDestinyWordNum, BelowDestinyWordNum, QuestArray, DestinyRouteType));
}

// Condition starts as Or here, so a param with both lists empty disables nothing.
void DisableParam::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(Condition, DungeonEventFlagArray, QuestArray));
}

} // namespace App
