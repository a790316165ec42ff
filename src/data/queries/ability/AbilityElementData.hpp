#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/skill/AdditionalValue.hpp"
#include "records/Forward.hpp"

namespace App
{

// An element of an ability in use.
struct AbilityElementData
{
    int64_t AbilityId = 0;
    int64_t AbilityElementId = 0;
    App::AdditionalValue AdditionalValue;

    Ref<const MstAbilityElementRecord> GetAbilityElementRecord(
        const MasterdataAccessor& master = MasterdataAccessor::Instance()) const;
};

} // namespace App
