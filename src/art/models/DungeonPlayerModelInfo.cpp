/*
 * Binds the nodes for signs and effects to scene fields, all optional, so a model may omit some.
 */
#include "art/models/DungeonPlayerModelInfo.hpp"

#include "engine/SceneFields.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonPlayerModelInfo)

void DungeonPlayerModelInfo::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(OffsetTrans, StatusIconTrans, StaminaTrans, CenterTrans, FootTrans));
}

} // namespace App
