#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/user/gear_names.hpp"
#include "records/user/item_model_names.hpp"

namespace Shared::CalcWeaponDismantle
{

struct Setting // one for each weapon
{
    int64_t WeaponId = 0;
    int64_t Rarity = 0; // the id of its row
    int64_t UpgradeCnt = 0;
    int64_t Grade = 0;
    int32_t LimitBreakCount = 0;

    bool IsValid() const { return WeaponId >= 1 && UpgradeCnt >= 0 && Rarity >= 1; }
};

// The materials of all weapons together. Absent when one of them isn't valid.
List<Ref<ItemModel>> GetResult(const MasterdataAccessor& master, const List<Setting>& settings);
List<Ref<ItemModel>> GetResult(const MasterdataAccessor& master, const List<Ref<WeaponData>>& weapons);

} // namespace Shared::CalcWeaponDismantle
