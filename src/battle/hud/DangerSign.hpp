#pragma once
#include "battle/hud/CharacterUi.hpp"

namespace App
{

// Over whoever stands where a skill falls that gives a warning.
class DangerSign final : public CharacterUi
{
public:
    void Initialize(App::EntityActor* entityActor) { CharacterUi::Initialize(entityActor, {0, 0.75f, 0}); }
    void SetActive(bool isActive) { _imageBase->SetActive(isActive); }
    bool IsActive() const { return _imageBase->IsActive(); }

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _imageBase;
};

} // namespace App
