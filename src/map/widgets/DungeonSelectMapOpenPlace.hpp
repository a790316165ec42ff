#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Template.hpp"

namespace App
{

// A burst of light over something that has just opened.
class DungeonSelectMapOpenPlace final : public QelComponent
{
public:
    Routine PlayIn();
    static Routine PlayOnce(Ref<const Template> source, Handle<SceneObject> parent); // makes one, and takes it away

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation)); }

    Handle<ClipPlayer> _animation; // "Default"
};

} // namespace App
