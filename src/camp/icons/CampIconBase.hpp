#pragma once
#include "core/QelComponent.hpp"
#include "engine/camera/SpaceFollower.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "records/master/camp.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Floats over what can be tapped at a camp, and stands for a tap on it.
class CampIconBase : public QelComponent
{
public:
    Callback<void(MstCampFieldPositionEnum)> OnClick;
    MstCampFieldPositionEnum FieldPos{};

    void Follow(SceneObject* target) { _follower->Target = target; }
    void SetDisplay(bool onOff);
    virtual void SetSelect(bool onOff) = 0;
    virtual void StartUnlockEffect() {} // there is something new here
    void SetAlpha(float alpha) { _group->Opacity = alpha; }

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _root;
    Handle<AppButton> _button;
    Handle<ClipPlayer> _anim;
    Handle<CanvasGroup> _group;
    Handle<SpaceFollower> _follower;
};

} // namespace App
