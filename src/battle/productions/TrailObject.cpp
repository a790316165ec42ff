/*
 * Flies a spark to its goal in 0.4 seconds and returns it to the battle. Both ways to initialize
 * store a destination and start Move, which asks for the goal anew each frame, so a canvas point
 * stays right while the camera moves.
 */
#include "battle/productions/TrailObject.hpp"

#include "battle/world/BattleCore.hpp"
#include "engine/Clock.hpp"

#include <random>

namespace App
{

HOVRA_COMPONENT(TrailObject)

void TrailObject::Initialize3D(Vector3 place)
{
    _destination3D = place;
    Initialize();
}

void TrailObject::Initialize2D(Vector3 place)
{
    _destination2D = place;
    Initialize();
}

void TrailObject::Initialize()
{
    GetTransform()->SetLocalPosition({});
    _flight.Start(Move());
}

std::optional<Vector3> TrailObject::Destination() const
{
    return _destination2D ? BattleCore::Instance()->ConvertUi2World(*_destination2D) : _destination3D;
}

// At each moment it is pulled so that it would arrive just in time.
Routine TrailObject::Move()
{
    static std::minstd_rand Sideways; // for looks alone: no lottery knows of it
    std::uniform_real_distribution any(-InitialVelosity, InitialVelosity);
    Vector3 velocity(any(Sideways), any(Sideways), any(Sideways));
    Vector3 place = GetTransform()->Position();
    for (float left = 0.4f; left > 0;)
    {
        if (const auto goal = Destination())
        {
            const float seconds = Clock::DeltaTime();
            // Solves goal = place + velocity * left + pull * left² / 2. At rest, 2 away with 0.4
            // left, the pull is 2 * 2 / 0.16 = 25. It is taken before time is subtracted, while
            // left is surely above zero.
            const Vector3 pull = (*goal - place - velocity * left) * (2 / (left * left));
            left -= seconds;
            if (left < 0)
                break;
            velocity += pull * seconds;
            place += velocity * seconds;
            GetTransform()->SetPosition(place);
        }
        co_yield Frame();
    }
    // Cleared before the return, as a canvas point left over would win over a later 3D one.
    _destination2D = _destination3D = std::nullopt;
    BattleCore::Instance()->ReturnOverDrivePoint(this);
}

} // namespace App
