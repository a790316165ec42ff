#pragma once
#include "core/QelComponent.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

// The painted coast lies in space, where a lens blurs its edges; the places lie before it on the canvas. This keeps
// both together while a finger moves the map.
class WorldMapGround final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_map, _camera)); }
    void AfterFrame() override;

    Handle<SceneObject> _map; // on the canvas
    Handle<Camera> _camera; // without perspective
};

} // namespace App
