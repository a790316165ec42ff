/*
 * Flies the bolt in a straight line at constant speed, in 0.2 seconds, and then hands it back to
 * the battle.
 */
#include "battle/productions/ChainLightning.hpp"

#include "battle/world/BattleCore.hpp"
#include "engine/Tween.hpp"

namespace App
{

HOVRA_COMPONENT(ChainLightning)

void ChainLightning::Initialize(Vector3 target)
{
    constexpr float Height = 1, FlightSeconds = 0.2f;
    Transform* bolt = _trans->GetTransform();
    bolt->SetLocalPosition(Up * Height);
    // The target's height is replaced by the bolt's own: (3, 0, 4) with the bolt at height 1
    // becomes (3, 1, 4).
    const Vector3 from = bolt->Position(), goal(target.X, from.Y, target.Z);
    if (goal != from) // it is drawn backwards
        bolt->SetRotation(Quaternion::LookAt(from - goal));
    Tween::Go(from, goal, FlightSeconds, {this, [this](Vector3 place) { _trans->GetTransform()->SetPosition(place); }},
        {.Way = Ease::Linear,
            .OnComplete = {this, [this]
                {
                    // The battle may have ended during the flight.
                    if (BattleCore::Exists())
                        BattleCore::Instance()->ReturnChainLightning(this);
                }}});
}

} // namespace App
