/*
 * Shows the picture of one ailment, looked up by its sprite name, and turns the image off when
 * there is none.
 */
#include "battle/hud/StatusAilmentIcon.hpp"

#include "battle/hud/StatusSprites.hpp"
#include "data/queries/common/ConstantsExtensions.hpp"

namespace App
{

HOVRA_COMPONENT(StatusAilmentIcon)

void StatusAilmentIcon::Initialize(MstStatusAilmentEnum ailment)
{
    _imageIcon->Picture = GetStatusPicture(GetSpriteContainerName(ailment));
    _imageIcon->SetEnabled(!_imageIcon->Picture.empty());
}

} // namespace App
