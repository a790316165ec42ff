#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "records/master/player_names.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// Breath, Salt, Voice …: each stamina has a sign of its own, kit/StaminaIcon.json.
class StaminaIcon final : public QelComponent
{
public:
    void Initialize(MstStaminaTypeEnum type);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_image, _pictures)); }

    Handle<Image> _image;
    Handle<SpriteContainer> _pictures;
};

} // namespace App
