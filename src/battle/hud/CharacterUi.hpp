#pragma once
#include "battle/figures/EntityActor.hpp"
#include "core/QelComponent.hpp"

namespace Engine
{
class Camera;
}

namespace App
{

// Follows somebody across the canvas. Whoever it belongs to may be gone: then it stays where they were last.
class CharacterUi : public QelComponent
{
public:
    Handle<App::EntityActor> EntityActor;
    Vector3 Offset; // from where it stands, in metres
    Vector3 Offset2D; // on the canvas

    void Initialize(App::EntityActor* entityActor, Vector3 offset);
    void UpdatePosition();
    SceneObject* UiRoot() const { return _uiRoot; } // hidden while the place is behind the camera

    static Camera* WorldCamera(); // the battle's; the screen's without a battle

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_uiRoot)); }
    void WhenEnabled() override;
    void WhenDisabled() override;
    virtual void LateUpdateSelf() { UpdatePosition(); } // once the cameras stand

private:
    void Follow();

    Handle<SceneObject> _uiRoot;
    Vector3 _position;
};

} // namespace App
