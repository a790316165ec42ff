#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/Forward.hpp"

namespace App
{

// The element of the panel's skill that grows with its level; none when there is none.
Ref<const MstSkillElementRecord> GetSkillElement(const MstAbilityPanelRecord* panel, const MasterdataAccessor& master);

} // namespace App
