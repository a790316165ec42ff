#pragma once
#include "camp/field/CampFieldPosition.hpp"
#include "camp/icons/CampIconBase.hpp"
#include "core/actor/Actor.hpp"

namespace App
{

// What can be tapped at a camp: somebody, or the pot. It has an icon over it.
class CampBaseActor : public Actor
{
public:
    virtual MstCampFieldPositionEnum GetFieldPos() const = 0;
    virtual Handle<CampIconBase> GetIcon() const = 0;
    virtual void SetDisplay(bool onOff) = 0;

protected:
    using Actor::Actor;

    // In the place of the one that was there.
    template <class T>
    static void Replace(Handle<T>& held, const Handle<T>& icon)
    {
        if (held)
            held->GetSceneObject()->Destroy();
        held = icon;
    }
};

} // namespace App
