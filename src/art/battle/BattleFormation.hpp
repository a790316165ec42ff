#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/common_names.hpp"
#include "records/master/weapon_names.hpp"

#include <array>

namespace App
{

// Where the members of a party stand, in steps from its middle. Authored as markers: templates/battle/Formations.json.
class BattleFormation final : public QelComponent
{
public:
    static constexpr float IntervalUnit = 2.3f; // metres between two who stand side by side

    Vector3 GetPosition(MstPartyUnitPositionEnum position) const; // of the four in front; the middle for any other
    using QelComponent::GetTransform;
    // Where somebody stands in a fight; a guest by the reach of the weapon.
    SceneObject* GetTransform(MstPartyUnitPositionEnum position, MstBattlePositionEnum battlePosition) const;

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_positionMain, _positionForward, _positionMiddle, _positionRear));
    }

    std::array<Handle<SceneObject>, 4> _positionMain;
    Handle<SceneObject> _positionForward, _positionMiddle, _positionRear;
};

// The formations that there are, each on an object named by its row's path.
class BattleFormationSet final : public QelComponent
{
public:
    Handle<BattleFormation> GetBattleFormation(const MstBattleFormationRecord* formation) const; // else the first one
    Handle<BattleFormation> GetBattleFormation(int64_t battleFormationId) const;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_battleFormations)); }

    std::vector<Handle<BattleFormation>> _battleFormations;
};

} // namespace App
