#pragma once
#include "data/queries/ability/AbilityElementData.hpp"
#include "engine/Handle.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"

#include <vector>

namespace Engine
{
class SceneObject;
}

namespace App
{

class EntityStatus;

// What ails somebody, or keeps them well. Who has several of a kind has each of them.
struct StatusAilmentData
{
    MstStatusAilmentEnum StatusAilment{};
    int32_t Turn = 0; // left; below 0 for ever
    int32_t ParameterInt1 = 0, ParameterInt2 = 0; // rate and value of what has brought it
    int32_t ContinuedTurn = 0; // so far
    int32_t Overwrite = 0; // how often it was brought again
    int64_t AddValue = 0; // more damage, per ten thousand
    int64_t BreakValue = 0; // more break points
    MstCharaStatusTypeEnum TargetParam{};
    MstBattleExtraPointTypeEnum ExtraPointType{};
    Handle<EntityStatus> Sender;
    Handle<SceneObject> VfxObject; // hangs on whoever has the ailment

    // What the sender's abilities make of it against `other`; the highest values count.
    void SetAbilityElementData(const std::vector<Ref<AbilityElementData>>& abilities, const EntityStatus* other);
    bool IsValid() const;
    bool IsSameType(const StatusAilmentData& other) const
    {
        return StatusAilment != MstStatusAilmentEnum::None && StatusAilment == other.StatusAilment;
    }
    // The chance, per ten thousand, and the draw, whether it wears off after as many turns.
    int64_t GetRecoveryRate(int32_t additionalTurn) const;
    bool IsRecovery(int32_t additionalTurn) const;
    void DestroyVfx();
};

} // namespace App
