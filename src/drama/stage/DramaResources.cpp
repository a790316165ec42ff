/*
 * Turns each loaded template into one inactive scene copy, kept by id until release.
 */
#include "drama/stage/DramaResources.hpp"

namespace App
{

void DramaInstanceResource::OnLoaded(int64_t id, const Ref<LoadState<Template>>& state)
{
    const auto source = state->Result();
    // A failed load adds no entry, and a repeated id keeps its first copy.
    if (!source || _instances.contains(id))
        return;
    _instances[id] = SceneObject::Assemble(
        [&]
        {
            SceneObject* instance = Instantiate(source, _parent);
            instance->SetActive(false); // it wakes when it is first used
            return instance;
        });
}

void DramaInstanceResource::Release()
{
    // The map is emptied before the first Destroy, so nothing that runs meanwhile finds a dying
    // copy in it.
    for (const auto& [id, instance] : std::exchange(_instances, {}))
        if (instance)
            instance->Destroy();
}

Handle<SceneObject> DramaInstanceResource::Get(int64_t id) const
{
    const auto found = _instances.find(id);
    return found == _instances.end() ? nullptr : found->second;
}

} // namespace App
