#pragma once
#include "camp/figures/CampBaseActor.hpp"
#include "camp/icons/CampPotIcon.hpp"

namespace App
{

// The pot. Its models stand in the field; the actor takes them over and can be tapped: camp/ObjectActor.json
class CampObjectActor final : public CampBaseActor
{
public:
    CampObjectActor() : CampBaseActor(ActorGroup::Object) {}

    void Setup(Handle<CampFieldPosition> position);
    void AddModel(SceneObject* model);

    MstCampFieldPositionEnum GetFieldPos() const override;
    Handle<CampIconBase> GetIcon() const override { return _potIcon; }
    void SetIcon(const Handle<CampPotIcon>& potIcon);
    void SetDisplay(bool) override {} // it stands there as long as the field is seen

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_modelRoot, _head)); }
    void WhenDestroyed() override;

    Handle<SceneObject> _modelRoot, _head;
    Handle<CampFieldPosition> _position;
    Handle<CampPotIcon> _potIcon;
};

} // namespace App
