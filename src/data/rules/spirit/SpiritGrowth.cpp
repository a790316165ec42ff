/*
 * Answers how far a spirit can still grow and computes what a limit break makes of it. The level
 * cap comes from the rarity, the limit breaks and the added materials, and the number of materials
 * allowed depends on the time. The checks for limit breaks and evolutions also look at what the
 * player owns. GetLimitBroken joins these parts: it raises the counts first and then lets the
 * level calculation spend the gathered experience under the new cap. It works on a copy and leaves
 * the spirit and those spent on it unchanged.
 */
#include "data/rules/spirit/SpiritGrowth.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/spirit/CalcSpiritDismantle.hpp"
#include "data/rules/spirit/CalcSpiritLv.hpp"
#include "data/user/GearDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/user_data.hpp"

#include <algorithm>
#include <optional>

namespace Shared
{

namespace
{

int32_t UsableMaterials(Time now, const MasterdataAccessor& master) // 0 when there are none
{
    const auto usable = GetCurrentUsableRecordList(master.Get<MstSpiritAddMaxLvMaterialUsableRecord>(), now);
    return usable.empty() ? 0 : usable.front()->UsableMaxNum;
}

} // namespace

// The cap with all limit breaks but no materials: a first cap of 20 with 5 levels for each of,
// say, 4 breaks would give 40.
int32_t GetCanGrowLimitLimitBreakMaxLevel(const MstSpiritRarityRecord* rarity)
{
    return rarity && rarity->Id != 0 ? rarity->InitLv + rarity->LimitBreakAddLv * MaxSpiritLimitBreakNum : 0;
}

// Gives 0 when the spirit has no rarity or the table of usable materials is empty, so callers must
// not take 0 for a real cap.
int32_t GetCanGrowLimitMaxLv(const MstSpiritRecord* spirit, Time now, const MasterdataAccessor& master)
{
    const auto rarity = GetRarityId(spirit, master);
    if (!rarity || master.Get<MstSpiritAddMaxLvMaterialUsableRecord>().Count() == 0)
        return 0;
    return GetCanGrowAddMaxLv(now, master) + GetCanGrowLimitLimitBreakMaxLevel(rarity);
}

Ref<const MstSpiritAddMaxLvMaterialRecord> GetRecord(
    const MasterTable<MstSpiritAddMaxLvMaterialRecord>& table, MstSpiritAddMaxLvMaterialTypeEnum materialType)
{
    return FindBy(table, &MstSpiritAddMaxLvMaterialRecord::AddMaxLvMaterialType, materialType);
}

// Takes two passes: the first finds the latest start that is not after now, the second collects
// the rows with exactly that start. With starts on days 1, 10 and 20, day 15 gives the rows of day
// 10. Before the first start the result has no rows.
List<Ref<const MstSpiritAddMaxLvMaterialUsableRecord>> GetCurrentUsableRecordList(
    const MasterTable<MstSpiritAddMaxLvMaterialUsableRecord>& table, Time now)
{
    std::optional<Time> latest;
    for (const auto& row : table)
        if (row.Id >= 1 && row.StartPeriod <= now && (!latest || row.StartPeriod > *latest))
            latest = row.StartPeriod;
    return table.FindAll([&](const auto& row) { return latest && row.StartPeriod == *latest; });
}

// Rows whose material is not in the master data are passed over and keep the value found before
// them.
int32_t GetCanGrowAddMaxLv(Time now, const MasterdataAccessor& master)
{
    int32_t levels = 0;
    for (const auto& row : GetCurrentUsableRecordList(master.Get<MstSpiritAddMaxLvMaterialUsableRecord>(), now))
        if (const auto material = master.Get<MstSpiritAddMaxLvMaterialRecord>().Get(row->AddMaxLvMaterialId))
            levels = material->AddLv * row->UsableMaxNum; // the last kind counts
    return levels;
}

// The rows of one spirit share its id, so the step is needed to pick one.
Ref<const MstSpiritEvolutionRecord> GetEvolutionOfStep(
    const SpiritData& spirit, const MasterdataAccessor& master, int64_t step)
{
    return FindSingle(master.Get<MstSpiritEvolutionRecord>(),
        [&](const auto& row) { return row.Id == spirit.SpiritId && row.Step == step; });
}

Ref<const MstSpiritRecord> GetSpiritRecord(const SpiritData* spirit, const MasterdataAccessor& master)
{
    return spirit ? master.Get<MstSpiritRecord>().Get(spirit->SpiritId) : nullptr;
}

// Never below 1, even where GetMaxLv finds no cap and gives 0.
int32_t GetCurrentMaxLevel(const SpiritData* spirit, const MasterdataAccessor& master)
{
    return std::max(CalcSpiritLv::GetMaxLv(master, spirit), 1);
}

bool IsMaxLevel(const SpiritData* spirit, const MasterdataAccessor& master)
{
    return spirit && spirit->Lv >= GetCurrentMaxLevel(spirit, master);
}

// False for a spirit without a master record. Where the limit comes out as 0, any spirit with a
// record counts as having reached it.
bool IsLimitMaxLv(const SpiritData* spirit, Time now, const MasterdataAccessor& master)
{
    const auto record = GetSpiritRecord(spirit, master);
    return record && GetCurrentMaxLevel(spirit, master) >= GetCanGrowLimitMaxLv(record, now, master);
}

// False while no materials are usable, since there is then no limit to reach.
bool IsMaxAddMaxLvCount(const SpiritData* spirit, Time now, const MasterdataAccessor& master)
{
    const int32_t usable = UsableMaterials(now, master);
    return spirit && usable > 0 && spirit->AddMaxLvCount >= usable;
}

// Can be negative when the spirit already holds more than the current period allows.
// GetLimitBroken clamps it for this reason.
int64_t GetCanAddMaxLvCount(const SpiritData* spirit, Time now, const MasterdataAccessor& master)
{
    const int32_t usable = UsableMaterials(now, master);
    return spirit && usable > 0 ? usable - spirit->AddMaxLvCount : 0;
}

// Leaves out the base experience of the rarity, which dismantling adds on top.
int64_t GetWholeExp(const SpiritData* spirit, const MasterdataAccessor& master)
{
    return spirit ? spirit->DispExp + CalcSpiritLv::GetTotalExp(master, spirit->SpiritId, spirit->Lv) : 0;
}

// Uses the level and progress given instead of the spirit's own, which supplies only its kind.
int64_t GetWholeExp(const SpiritData* spirit, const CalcLvData& level, const MasterdataAccessor& master)
{
    return spirit ? level.DispExp + CalcSpiritLv::GetTotalExp(master, spirit->SpiritId, level.Lv) : 0;
}

bool IsMaxLimitBreakCount(const SpiritData* spirit)
{
    return spirit && spirit->LimitBreakCnt >= MaxSpiritLimitBreakNum;
}

// The other spirit must be a different one of the same kind, unlocked and itself not yet fully
// limit broken. Without a user the answer is false.
bool IsLimitBreakable(const SpiritData* spirit, const QueryContext& context)
{
    const UserData* user = context.User();
    return spirit && user && !IsMaxLimitBreakCount(spirit)
        && std::any_of(user->Spirits.begin(), user->Spirits.end(),
            [&](const auto& other)
            {
                return other && other->UniqueIdx != spirit->UniqueIdx && other->SpiritId == spirit->SpiritId
                    && !IsMaxLimitBreakCount(other) && !other->IsLock;
            });
}

bool IsMaxEvolution(const SpiritData* spirit) { return spirit && spirit->EvolutionCnt >= MaxSpiritEvolutionNum; }

bool IsEvolvable(const SpiritData* spirit, const QueryContext& context)
{
    if (!spirit || IsMaxEvolution(spirit))
        return false;
    // Both lookups below must ask for the same step, the one after those already done.
    const int64_t step = spirit->EvolutionCnt + 1;
    const auto evolution = GetEvolutionOfStep(*spirit, context, step);
    const auto materials = GetSpiritEvolutionRecord(context, spirit->SpiritId, step);
    if (!evolution || materials.empty())
        return false;
    // Only monoliths are counted against the player's stock here. Materials of other types do not
    // affect the answer.
    const bool hasMonoliths = std::all_of(materials.begin(), materials.end(),
        [&](const auto& material)
        {
            return material->ItemType != MstItemTypeEnum::Monolith
                || FieldOf(GetMonolithData(context.User(), material->ItemId), &MonolithData::CurrentCnt)
                >= material->ItemCnt;
        });
    return hasMonoliths && GetGold(context.User()) >= evolution->NeedGold;
}

// The spent list must hold no null entries.
Ref<SpiritData> GetLimitBroken(
    const SpiritData& spirit, const List<Ref<SpiritData>>& spent, Time now, const MasterdataAccessor& master)
{
    const auto broken = MakeRef<SpiritData>(spirit);
    int64_t exp = 0, raises = 0;
    for (const auto& one : spent)
    {
        // Each spent spirit brings its own limit breaks and one more for itself. A spirit with 1
        // break that takes in another with 1 ends at 3, unless the cap is lower.
        broken->LimitBreakCnt = std::min(broken->LimitBreakCnt + one->LimitBreakCnt + 1, MaxSpiritLimitBreakNum);
        exp += GetWholeExp(one, master);
        raises += one->AddMaxLvCount;
    }
    // Takes over no more raises than there is room for. With 10 usable, 7 used and 5 brought
    // along, 3 are added and the other 2 are lost.
    broken->AddMaxLvCount += std::clamp<int64_t>(GetCanAddMaxLvCount(&spirit, now, master), 0, raises);
    // Must come after both counts are set, because Convert derives the cap from them. With the old
    // cap, experience could be held back at a lower level. Convert gives a value here because the
    // copy is not null. If CalcLv gives none, level and progress stay as they were.
    if (const auto level = CalcSpiritLv::CalcLv(master, *CalcSpiritLv::LvData::Convert(master, broken, exp)))
        level->Update(*broken);
    return broken;
}

} // namespace Shared
