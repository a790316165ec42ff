#pragma once
#include "battle/hud/CharacterUi.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// Over whoever acts, in the colour of their side.
class ActiveSign final : public CharacterUi
{
public:
    void Initialize(App::EntityActor* entityActor);

private:
    void Bind(SceneFields& fields) override;

    Handle<QelUIColorExchange> _qelUiColorExchangeImage;
};

} // namespace App
