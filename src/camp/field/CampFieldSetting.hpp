#pragma once
#include "camp/field/CampFieldPositionContainer.hpp"
#include "core/actor/SerializedSingletonActor.hpp"
#include "engine/Ease.hpp"
#include "engine/Tween.hpp"

namespace Engine
{
class TiltShift;
}

namespace App
{

// The ledge where a camp is, a scene of its own: its places, its cameras, and how sharp what lies around is seen.
class CampFieldSetting final : public SerializedSingletonActor<CampFieldSetting>
{
public:
    CampFieldSetting() : SerializedSingletonActor(ActorGroup::Object) {}

    CampFieldPositionContainer::Positions GetFieldPositions() const; // none without a container
    Colour GetFocusRimColor() const { return _focusRimColor; }
    const std::string& GetBackdrop() const { return _backdrop; } // a picture far behind everything; empty: the night's

    void ChangeCamera(MstCampFieldPositionEnum position); // Invalid: all of it
    Routine WaitChangeCamera(MstCampFieldPositionEnum position, float blendSec);
    Routine WaitChangeCameraAndChangeDof(MstCampFieldPositionEnum position, float blendSec);
    void StopWholeVirtualCameraAnim();

    void ChangeDofWhole(std::optional<float> duration = {});
    void ChangeDofChara();
    Routine WaitChangeDof();

private:
    struct DofSetting // how blurred the surroundings are, 0 to 1
    {
        float InitBlur = 0, CharaBlur = 0.7f;
        float FocusSec = 0.2f;
        Ease CharaEase = Ease::Linear;
        void Bind(SceneFields& fields) { fields.BindOptional(NAMED(InitBlur, CharaBlur, FocusSec, CharaEase)); }
    };

    void Bind(SceneFields& fields) override;
    void OnStart() override;
    void ChangeDof(float blur, float duration);

    Handle<CampFieldPositionContainer> _positionContainer;
    Handle<TiltShift> _depthOfField;
    DofSetting _dofSetting;
    std::string _backdrop;
    Colour _focusRimColor{0.88f, 0.70f, 0.43f, 0}; // of whoever can be tapped
    Handle<Tween> _dofTweener;
};

} // namespace App
