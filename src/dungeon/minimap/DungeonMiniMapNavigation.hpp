#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// An arrow on the small map to the way out.
class DungeonMiniMapNavigation final : public QelComponent
{
public:
    void SetInfo(float cameraRotY, float distance, Vector3 playerPos, Vector3 goalPos);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _arrowBase; // points to the right by itself
    Handle<Label> _remain;
};

} // namespace App
