// Where the panels of a style stand on its board, what raising them costs, and why they are locked.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/ability_panel_names.hpp"
#include "records/user/chara_names.hpp"

namespace App
{

int64_t GetStyle(const MstAbilityPanelSetRecord* panel, const MasterdataAccessor& master); // whose board it is
List<Ref<const MstAbilityPanelSetRecord>> GetAbilityPanelSetRecords(
    const MasterTable<MstAbilityPanelSetRecord>& table, int64_t setId); // the whole board
Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MasterTable<MstAbilityPanelSetRecord>& table, int64_t setId, int64_t layoutId);
Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MasterTable<MstAbilityPanelSetRecord>& table, int64_t setId, int64_t rarityId, int64_t panelId);
Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MasterdataAccessor& master, const AbilityPanelData* panelData);

// The panel that must be raised before this one, and the first that waits for this one.
Ref<const MstAbilityPanelSetRecord> GetLinkAbilityPanelSetRecord(
    const MstAbilityPanelSetRecord* panel, const MasterdataAccessor& master);
Ref<const MstAbilityPanelSetRecord> GetLinkChildAbilityPanelSetRecord(
    const MstAbilityPanelSetRecord* panel, const MasterdataAccessor& master);

// Up to the panel's highest level. Levels that the curve lacks cost as much as its last one.
int64_t GetNeedPoint(
    const MstAbilityPanelSetRecord& panel, const MasterdataAccessor& master, int32_t currentLevel, int32_t growLevel);
bool IsCommon(const MstAbilityPanelSetRecord* panel); // shared with the character's other styles

// Why the panel is locked on the board of this style; empty when nothing more is to be said.
std::string GetConditionText(const MstAbilityPanelSetRecord& panel, int64_t styleId, const AbilityPanelData& panelData,
    const QueryContext& context = {});

} // namespace App
