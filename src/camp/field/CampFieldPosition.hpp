#pragma once
#include "core/QelComponent.hpp"
#include "engine/camera/VirtualCamera.hpp"
#include "records/master/camp.hpp"
#include "records/master/model.hpp"

namespace Engine
{
class Collider;
}

namespace App
{

// What all places of a camp share: where whoever stands or sits there can be tapped, and where cameras look.
struct CampFieldActSetting
{
    struct ColliderData
    {
        Vector3 Center{0, 1, 0};
        float Radius = 0.5f, Height = 2;
        void Bind(SceneFields& fields) { fields.BindOptional(NAMED(Center, Radius, Height)); }
    };
    struct ActData
    {
        ColliderData Collider;
        Vector3 LookOffset; // of the place's camera
        void Bind(SceneFields& fields) { fields.BindOptional(NAMED(Collider, LookOffset)); }
    };

    ActData Stand, Sit;

    ActData GetActData(MstMotionActTypeEnum actType) const; // that of a fresh one for any other
    void Bind(SceneFields& fields) { fields.BindOptional(NAMED(Stand, Sit)); }
};

// A place at the fire, for somebody or for the pot. It looks along its Forward.
class CampFieldPosition final : public QelComponent
{
public:
    MstCampFieldPositionEnum GetPosType() const { return _posType; }
    MstMotionActTypeEnum GetActType() const;
    void SetActData(const CampFieldActSetting& actSetting); // once
    void SetVirtualCamera(bool onOff);
    void AdjustCollider(Collider* target) const;

private:
    void Bind(SceneFields& fields) override;

    MstCampFieldPositionEnum _posType{}; // Invalid: nobody's
    MstMotionActTypeEnum _actType{}; // Invalid: stands
    Handle<VirtualCamera> _vcam;
    CampFieldActSetting::ColliderData _colliderData;
};

} // namespace App
