#include "data/queries/ability/AbilityElementData.hpp"

#include "records/master/ability.hpp"

namespace App
{

Ref<const MstAbilityElementRecord> AbilityElementData::GetAbilityElementRecord(const MasterdataAccessor& master) const
{
    return master.Get<MstAbilityElementRecord>().Get(AbilityElementId);
}

} // namespace App
