#pragma once
#include "core/App.hpp"
#include "engine/camera/VirtualCamera.hpp"

#include <optional>

namespace App
{

// Sees whom it follows and what it looks at beside each other, however they stand.
class TwoShot final : public VirtualCamera
{
public:
    float Heading = -32; // degrees; it turns away from there only where one of both would hide the other,
    float LeastAngle = 50; // seen less than that from the side
    float Elevation = 18; // degrees above the ground
    float Room = 2.8f; // metres around both
    float Nearest = 10.5f, Farthest = 26; // metres
    float Lift = -0.05f; // how far above the middle of the picture both stand, as a share of its height

    View Look() override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { _lens = FieldOfView; }
    void WhenDisabled() override;
    float TurnTowards(Vector3 way) const;

    float _lens = 0; // the angle that both fit into; a smaller one shows them larger
    std::optional<float> _turn; // degrees, where it has turned
};

} // namespace App
