/*
 * Picks the sign for a stamina type out of a sprite container, with the type's name as key.
 */
#include "kit/icons/StaminaIcon.hpp"

#include "records/master/player.hpp"

namespace App
{

HOVRA_COMPONENT(StaminaIcon)

void StaminaIcon::Initialize(MstStaminaTypeEnum type) { _pictures->TryGetSprite(NameOf(type), _image->Picture); }

} // namespace App
