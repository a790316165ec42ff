#pragma once
#include "data/master/MasterTable.hpp"
#include "records/master/player_names.hpp"

#include <optional>

namespace Shared
{

int64_t GetLevelMax(const MasterTable<MstUserLevelSettingRecord>& table);

// Levels above the table have the cap of its last row; a level below it, or none, has 0.
int64_t GetMaxMainStamina(const MasterTable<MstUserLevelSettingRecord>& table, std::optional<int32_t> userLv);

} // namespace Shared
