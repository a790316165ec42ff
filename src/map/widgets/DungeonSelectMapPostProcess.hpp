#pragma once
#include "core/QelComponent.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// What a map's picture does to the whole screen.
class DungeonSelectMapPostProcess final : public QelComponent
{
public:
    void SetPostProcess(bool enable) { SetSceneObjectActive(_postProcessingRoot, enable); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_postProcessingRoot)); }

    Handle<SceneObject> _postProcessingRoot;
};

} // namespace App
