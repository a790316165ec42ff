#pragma once
#include "battle/world/BattleFieldBorder.hpp"
#include "engine/SceneFields.hpp"
#include "hub/battle/BattleConstants.hpp"

namespace App
{

// The round ground of a fight, as its scene brings it along. It finds the battle by itself.
class BattleField final : public Component
{
public:
    static constexpr float Radius = 12.5f; // nobody leaves it

    Vector3 GetColosetPosition(Vector3 position, float room = 0) const; // on the ground, so far from the rim
    SceneObject* GetSpawnPos(int32_t index) const; // of enemies who have their own place; none beyond the last

private:
    void Bind(SceneFields& fields) override
    {
        fields.BindOptional(NAMED(_border, _spawnPosRoot, _spawnPos, _backdrop, _sky));
    }
    void WhenStarted() override;
    void EachFrame() override;

    std::string _backdrop; // behind everything, with the colour above it; empty: that of all other fields
    Colour _sky;
    Handle<BattleFieldBorder> _border;
    Handle<SceneObject> _spawnPosRoot; // turns with the side from which the enemies come
    std::vector<Handle<SceneObject>> _spawnPos;
};

float GetDegrees(BattleConstants::EncountDirection direction); // by which everything turns; Up as it is authored

} // namespace App
