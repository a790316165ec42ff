#include "engine/post/Volume.hpp"

#include <algorithm>

namespace Engine
{

HOVRA_COMPONENT(Volume)

std::vector<Volume*> Volume::Active(uint32_t layers)
{
    std::vector<Volume*> active;
    std::copy_if(_all.begin(), _all.end(), std::back_inserter(active), [layers](const Volume* volume)
        { return volume->IsGlobal && volume->Weight > 0 && layers >> volume->GetSceneObject()->Layer & 1; });
    std::stable_sort(
        active.begin(), active.end(), [](const Volume* a, const Volume* b) { return a->Priority < b->Priority; });
    return active;
}

} // namespace Engine
