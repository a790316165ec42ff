/*
 * Plays a burst of light, either on an existing object or on one made for the occasion.
 */
#include "map/widgets/DungeonSelectMapOpenPlace.hpp"

#include "core/util/CommonUtil.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSelectMapOpenPlace)

Routine DungeonSelectMapOpenPlace::PlayIn() { return UIUtil::WaitForPlayAnimation(_animation, "Default"); }

Routine DungeonSelectMapOpenPlace::PlayOnce(Ref<const Template> source, Handle<SceneObject> parent)
{
    auto burst = Instantiate<DungeonSelectMapOpenPlace>(source, parent);
    co_yield burst->PlayIn();
    // Has to come after the wait, or the burst would vanish before its clip had run.
    CommonUtil::SafeDestroySceneObject(burst);
}

} // namespace App
