#pragma once
#include "core/App.hpp"
#include "engine/Routine.hpp"
#include "records/master/ability_panel_names.hpp"

namespace App
{

Routine ShowPanelDetail(Ref<const MstAbilityPanelSetRecord> panelSet); // what it does once it is raised

} // namespace App
