#pragma once
#include "art/living/SpineManager.hpp"
#include "core/QelComponent.hpp"

namespace App
{

// Somebody painted who moves, below this object. Whoever is asked for next takes their place.
class LivingPicture final : public QelComponent
{
public:
    void Show(int64_t imageId, SpineManager::Type type = SpineManager::Type::Normal); // in the clothes of that row
    void ShowSpine(int64_t spineId, SpineManager::Type type = SpineManager::Type::Normal);
    void Clear(); // nobody
    bool IsLoading() const { return !_loadInfo.IsDone(); }
    Handle<SceneObject> GetPerson() const { return _person; } // none until it is loaded

private:
    void WhenDestroyed() override { _loadInfo.Unload(); }
    void OnLoaded(SpineManager::Load load);

    SpineManager::LoadInfo _loadInfo;
    Handle<SceneObject> _person;
};

} // namespace App
