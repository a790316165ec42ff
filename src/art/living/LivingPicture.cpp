/*
 * Shows one person at a time: both ways of asking first cancel the pending load and destroy the
 * present copy, and OnLoaded puts the new one below this object.
 */
#include "art/living/LivingPicture.hpp"

#include "engine/SceneFields.hpp"

namespace App
{

HOVRA_COMPONENT(LivingPicture)

void LivingPicture::Clear()
{
    _loadInfo.Cancel();
    if (_person)
        _person->Destroy();
}

void LivingPicture::Show(int64_t imageId, SpineManager::Type type)
{
    Clear();
    SpineManager::LoadSpineByImageId(imageId, type, _loadInfo, {this, &LivingPicture::OnLoaded});
}

void LivingPicture::ShowSpine(int64_t spineId, SpineManager::Type type)
{
    Clear();
    SpineManager::LoadSpineBySpineId(spineId, type, _loadInfo, {this, &LivingPicture::OnLoaded});
}

void LivingPicture::OnLoaded(SpineManager::Load load)
{
    // Null comes when the id has no path.
    if (load && load->Result())
        _person = Instantiate(load->Result(), GetSceneObject());
}

} // namespace App
