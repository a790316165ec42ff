/*
 * Gathers models under _modelRoot, reports the place given to Setup, and keeps one icon over
 * _head.
 */
#include "camp/figures/CampObjectActor.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(CampObjectActor)

void CampObjectActor::Setup(Handle<CampFieldPosition> position)
{
    _position = std::move(position);
    GetSceneObject()->Name = "CampObjectActor";
}

void CampObjectActor::AddModel(SceneObject* model)
{
    if (model && _modelRoot)
        model->SetParent(_modelRoot);
}

MstCampFieldPositionEnum CampObjectActor::GetFieldPos() const
{
    // Invalid until Setup has given it a place.
    return _position ? _position->GetPosType() : MstCampFieldPositionEnum::Invalid;
}

void CampObjectActor::SetIcon(const Handle<CampPotIcon>& potIcon)
{
    // An empty handle takes the icon away, and then there is nothing to follow _head.
    Replace(_potIcon, potIcon);
    if (_potIcon)
        _potIcon->Follow(_head);
}

void CampObjectActor::WhenDestroyed()
{
    Replace(_potIcon, {});
    CampBaseActor::WhenDestroyed();
}

} // namespace App
