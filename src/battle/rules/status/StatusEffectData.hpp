#pragma once
#include "data/queries/ability/AbilityElementData.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "engine/Handle.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"

#include <string>

namespace Engine
{
class SceneObject;
}

namespace App
{

class EntityStatus;

// What somebody is better or worse at for some turns. One of the first four says at what; the last three of them are
// resistances.
struct StatusEffectData
{
    MstCharaStatusTypeEnum StatusType{};
    MstAttributionEnum AttributionEnum{}; // above 0 more is taken from it
    MstStatusAilmentEnum StatusAilmentEnum{};
    MstProcTypeEnum ProcTypeEnum{};
    FixedValueInt64 RateValue; // per cent
    FixedValueInt64 AddValue;
    Ref<App::AbilityElementData> AbilityElementData; // that has brought it; none for a skill
    int64_t Turn = 0; // left; below 0 for ever
    Handle<EntityStatus> Sender;
    Handle<SceneObject> VfxObject; // hangs on whoever has the effect

    int32_t GetRank() const; // above 0 for the better, below for the worse
    bool IsUp() const { return GetRank() > 0; }
    bool IsSameType(const StatusEffectData& other) const;
    bool IsSameAbility(const StatusEffectData& other) const
    {
        return AbilityElementData && AbilityElementData == other.AbilityElementData;
    }

    std::string GetDescriptionParam() const; // "Attack"
    std::string GetDescriptionText() const; // "Attack is up."
    void DestroyVfx();
};

} // namespace App
