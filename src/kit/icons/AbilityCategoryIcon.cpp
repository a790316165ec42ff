/*
 * Draws the sign of an ability category, using the category's container name as the key for the
 * sprite and for both colours. The glow parts are optional in the scene, and without a glow image
 * only the sign is set.
 */
#include "kit/icons/AbilityCategoryIcon.hpp"

#include "records/master/ability.hpp"
#include "ui/effects/QelUIGlow.hpp"

namespace App
{

HOVRA_COMPONENT(AbilityCategoryIcon)

void AbilityCategoryIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_imageIcon, _spriteContainer));
    fields.BindOptional(NAMED(_imageIconGlow, _colorContainerList));
}

void AbilityCategoryIcon::Initialize(const MstAbilityCategoryRecord* category)
{
    if (!category)
        return;
    const std::string& name = category->ContainerName;
    _imageIcon->Picture = _spriteContainer->GetSprite(name);
    if (!_imageIconGlow)
        return;
    _imageIconGlow->Picture = _imageIcon->Picture;
    // Without a colour list this gives a default Colour, so tint and glow are still written and
    // nothing stays from an earlier category.
    const auto colourIn = [&](const char* palette)
    { return _colorContainerList ? _colorContainerList->GetColor(palette, name) : Colour(); };
    _imageIconGlow->Tint = colourIn("Com_Color_Ability_Icon");
    if (const auto glow = _imageIconGlow->Get<QelUIGlow>())
        glow->GlowColor = colourIn("Com_Color_Ability_Glow");
}

} // namespace App
