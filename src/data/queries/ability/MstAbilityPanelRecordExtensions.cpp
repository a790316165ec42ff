#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"

#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/master/ability_panel.hpp"

namespace App
{

Ref<const MstSkillElementRecord> GetSkillElement(const MstAbilityPanelRecord* panel, const MasterdataAccessor& master)
{
    if (panel)
        for (const auto& container : GetSkillContainerRecords(master.Get<MstSkillRecord>().Get(panel->SkillId), master))
            if (container->LvEffectFlag == 1)
                return master.Get<MstSkillElementRecord>().Get(container->SkillElementId);
    return {};
}

} // namespace App
