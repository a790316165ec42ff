#include "data/queries/skill/SkillElementData.hpp"

namespace App
{

Ref<const MstSkillElementRecord> SkillElementData::GetSkillElementRecord(const MasterdataAccessor& master) const
{
    return master.Get<MstSkillElementRecord>().Get(SkillElementId);
}

} // namespace App
