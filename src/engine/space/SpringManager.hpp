#pragma once
#include "engine/Component.hpp"

#include <optional>

namespace Engine
{

class MeshRenderer;

// Lets the loose joints of the models on its object and below it (scarves, ribbons, plaits) swing after the body.
class SpringManager final : public Component
{
public:
    float GroundHeight = -1e6f; // they stay above

private:
    // What hangs on a joint, as one weight at its far end.
    struct Spring
    {
        Handle<MeshRenderer> Model;
        size_t Joint;
        Vector3 End; // of the joint at rest, seen from it
        std::optional<Vector3> Place; // of that end, in the world; none before clips have posed the figure
        Vector3 Speed;
    };

    void WhenStarted() override;
    void AfterFrame() override;
    void Move(Spring& spring, float seconds) const;

    std::vector<Spring> _springs; // each behind the one that it hangs on
};

} // namespace Engine
