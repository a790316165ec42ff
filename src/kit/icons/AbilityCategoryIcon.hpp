#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "records/master/ability_names.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// What an ability is about: a sign in the colour of its kind, and its glow.
class AbilityCategoryIcon final : public QelComponent
{
public:
    void Initialize(const MstAbilityCategoryRecord* category); // none leaves it alone

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _imageIcon, _imageIconGlow;
    Handle<ColorContainerList> _colorContainerList;
    Handle<SpriteContainer> _spriteContainer;
};

} // namespace App
