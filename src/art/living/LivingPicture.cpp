#include "art/living/LivingPicture.hpp"

#include "engine/SceneFields.hpp"

namespace App
{

HOVRA_COMPONENT(LivingPicture)

void LivingPicture::Show(int64_t imageId, SpineManager::Type type)
{
    _loadInfo.Cancel();
    if (_person)
        _person->Destroy();
    SpineManager::LoadSpineByImageId(imageId, type, _loadInfo,
        {this, [this](const SpineManager::Load& load)
            {
                if (load && load->Result())
                    _person = Instantiate(load->Result(), GetSceneObject());
            }});
}

} // namespace App
