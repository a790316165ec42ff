#pragma once
#include "core/App.hpp"
#include "engine/Component.hpp"
#include "engine/Coroutine.hpp"
#include "engine/Maths.hpp"

#include <optional>

namespace App
{

// One point on its way to a gauge or to somebody: a spark that swings out and homes in. It comes out of the battle's
// pool and goes back there.
class TrailObject final : public Component
{
public:
    static constexpr float InitialVelosity = 10; // metres a second at most, to each side

    void Initialize3D(Vector3 place);
    void Initialize2D(Vector3 place); // on the canvas: it follows the camera
    bool IsFinished() const { return !_flight.IsRunning(); }

private:
    void EachFrame() override { _flight.Update(); }
    void Initialize(); // from its parent
    Routine Move();
    std::optional<Vector3> Destination() const;

    std::optional<Vector3> _destination2D, _destination3D; // the first one wins
    Coroutine _flight;
};

} // namespace App
