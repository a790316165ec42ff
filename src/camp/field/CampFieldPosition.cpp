/*
 * Gives a place its tap volume and its camera's aim, according to whether one stands or sits
 * there. SetActData picks the values for the act type and stores the volume; AdjustCollider later
 * writes it into the collider it is given.
 */
#include "camp/field/CampFieldPosition.hpp"

#include "engine/ComponentClass.hpp"
#include "engine/ground/Collider.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CampFieldPosition)

CampFieldActSetting::ActData CampFieldActSetting::GetActData(MstMotionActTypeEnum actType) const
{
    switch (actType)
    {
    case MstMotionActTypeEnum::CampStand: return Stand;
    case MstMotionActTypeEnum::CampSit: return Sit;
    default: return {};
    }
}

void CampFieldPosition::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_posType));
    fields.BindOptional(NAMED(_actType, _vcam));
}

MstMotionActTypeEnum CampFieldPosition::GetActType() const
{
    return _actType == MstMotionActTypeEnum::Invalid ? MstMotionActTypeEnum::CampStand : _actType;
}

void CampFieldPosition::SetActData(const CampFieldActSetting& actSetting)
{
    const auto act = actSetting.GetActData(GetActType());
    _colliderData = act.Collider;
    // Adds to the present position, so a second call would shift the camera again: an offset of
    // 0.3 would become 0.6.
    if (_vcam)
        _vcam->GetTransform()->SetLocalPosition(_vcam->GetTransform()->LocalPosition() + act.LookOffset);
}

void CampFieldPosition::SetVirtualCamera(bool onOff) { UIUtil::SetDisplay(_vcam, onOff); }

void CampFieldPosition::AdjustCollider(Collider* target) const
{
    if (!target)
        return;
    target->Centre = _colliderData.Center;
    target->Radius = _colliderData.Radius;
    target->Height = _colliderData.Height;
}

} // namespace App
