#pragma once
#include "core/actor/Actor.hpp"
#include "drama/file/DramaCommands.hpp"
#include "drama/stage/DramaResources.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// What every part of a story's stage can do, whatever it shows.
class IDramaUiController
{
public:
    virtual ~IDramaUiController() = default;
    virtual Routine ForceHide(bool /*immediately*/) { return {}; } // back to rest, perhaps without its fades
    virtual void Clean() {} // forgets what this play has made or kept
};

// Base of the parts. They stand in the scene, and DramaResource knows them all.
class DramaPart : public Actor, public IDramaUiController
{
protected:
    DramaPart() : Actor(ActorGroup::Object) {}
};

} // namespace App
