/*
 * Binds a foe's nodes and collider measures to scene fields, all optional, so a model may omit
 * some.
 */
#include "art/models/DungeonEnemyModelInfo.hpp"

#include "engine/SceneFields.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonEnemyModelInfo)

void DungeonEnemyModelInfo::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(OffsetTrans, StatusIconTrans, ColCenter, ColDir, _colRadius, _colHeight));
}

} // namespace App
