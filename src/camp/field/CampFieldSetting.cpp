/*
 * Steers the camera and the blur around the camp. Camera changes go to the position container and
 * do nothing without one; later changes of blur run as a tween on the depth of field, with one
 * held at a time. The caller has to pass in how long a camera blend takes, as nothing here asks
 * the cameras for it.
 */
#include "camp/field/CampFieldSetting.hpp"

#include "engine/ComponentClass.hpp"
#include "engine/post/TiltShift.hpp"

namespace App
{

HOVRA_COMPONENT(CampFieldSetting)

void CampFieldSetting::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_positionContainer));
    fields.BindOptional(NAMED(_depthOfField, _dofSetting, _focusRimColor, _backdrop));
}

void CampFieldSetting::OnStart()
{
    if (_depthOfField)
        _depthOfField->BlurPower = _dofSetting.InitBlur;
}

CampFieldPositionContainer::Positions CampFieldSetting::GetFieldPositions() const
{
    return _positionContainer ? _positionContainer->GetFieldPositions() : CampFieldPositionContainer::Positions();
}

void CampFieldSetting::ChangeCamera(MstCampFieldPositionEnum position)
{
    if (!_positionContainer)
        return;
    if (position == MstCampFieldPositionEnum::Invalid)
        _positionContainer->ShowWhole();
    else
        _positionContainer->ShowPosition(position);
}

Routine CampFieldSetting::WaitChangeCamera(MstCampFieldPositionEnum position, float blendSec)
{
    ChangeCamera(position);
    co_yield Seconds{blendSec};
}

Routine CampFieldSetting::WaitChangeCameraAndChangeDof(MstCampFieldPositionEnum position, float blendSec)
{
    ChangeCamera(position);
    // The blur starts a fifth into the blend, and the two waits add up to blendSec: for 1 second,
    // 0.2 and then 0.8.
    co_yield Seconds{0.2f * blendSec};
    ChangeDofChara();
    co_yield Seconds{0.8f * blendSec};
}

void CampFieldSetting::StopWholeVirtualCameraAnim()
{
    if (_positionContainer)
        _positionContainer->StopWholeVirtualCameraAnim();
}

void CampFieldSetting::ChangeDofWhole(std::optional<float> duration)
{
    ChangeDof(_dofSetting.InitBlur, duration.value_or(_dofSetting.FocusSec));
}

void CampFieldSetting::ChangeDofChara() { ChangeDof(_dofSetting.CharaBlur, _dofSetting.FocusSec); }

void CampFieldSetting::ChangeDof(float blur, float duration)
{
    if (!_depthOfField)
        return;
    // Two tweens would write BlurPower against each other. The new one starts from the value the
    // old one had reached, so the blur does not jump.
    if (_dofTweener)
        _dofTweener->Kill();
    _dofTweener = Tween::Go(_depthOfField->BlurPower, blur, duration,
        {_depthOfField, [effect = _depthOfField](float power) { effect->BlurPower = power; }},
        {.Way = _dofSetting.CharaEase});
}

Routine CampFieldSetting::WaitChangeDof()
{
    // Nothing here empties the handle; the wait relies on its reading as empty once the tween is
    // gone.
    while (_dofTweener)
        co_yield Frame{};
}

} // namespace App
