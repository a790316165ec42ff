/*
 * Declares the level snapshot of a spirit and the functions that compute experience, levels and
 * caps from master data.
 */
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/chara/CalcLvData.hpp"
#include "records/master/common_names.hpp"
#include "records/user/gear_names.hpp"

#include <optional>

namespace Shared::CalcSpiritLv
{

// Level data that remembers which spirit it came from, so that it can be written back to that one
// alone.
struct LvData : CalcLvData
{
    int64_t SpiritId = 0;
    // Tells apart two spirits of the same kind.
    int64_t UniqueIdx = 0;

    static std::optional<LvData> Convert(
        const MasterdataAccessor& master, const SpiritData* spirit, int64_t requestAddExp);
    void Update(SpiritData& spirit) const; // another spirit stays as it is
};

struct ResultLvData
{
    LvData BeforeLvData, AfterLvData;
};

// Pairs the levels before and after for those spirits that gave a result.
struct CalcLvResult
{
    List<ResultLvData> ResultLvs;

    const ResultLvData* GetResultLv(int64_t uniqueIdx) const;
};

// Adds to each one what it requests.
CalcLvResult CalcLv(const MasterdataAccessor& master, const List<LvData>& lvs);
std::optional<LvData> CalcLv(const MasterdataAccessor& master, const LvData& curLvData);

int64_t GetTotalExp(const MasterdataAccessor& master, int64_t spiritId, int32_t lv);
int64_t GetNeedExp(const MasterdataAccessor& master, int64_t spiritId, int32_t lv);
// 0 when no cap can be found.
int32_t GetMaxLv(const MasterdataAccessor& master, const SpiritData* spirit);
int64_t GetBattleExp(const MasterdataAccessor& master, MstEventTypeEnum eventType); // for each battle won

} // namespace Shared::CalcSpiritLv
