/*
 * Works out the levels of spirits from the experience they hold and receive. Convert takes a
 * snapshot of a spirit with its cap and the requested experience, CalcLv returns a new snapshot,
 * and Update writes that back. Nothing changes in the spirit until Update is called. The
 * experience table is chosen through the spirit's master record, and the cap through its rarity.
 */
#include "data/rules/spirit/CalcSpiritLv.hpp"

#include "data/rules/chara/LvRecordList.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"

namespace Shared::CalcSpiritLv
{

namespace
{

LvRecordList ExpRecordList(const MasterdataAccessor& master, int64_t spiritId)
{
    const auto spirit = master.Get<MstSpiritRecord>().Get(spiritId);
    return GetExpRecordList(master.Get<MstSpiritExpRecord>(), spirit ? spirit->ExpId : 0);
}

} // namespace

// The cap is read here once, so limit breaks and cap materials must be set on the spirit before
// this call. A null spirit gives no value.
std::optional<LvData> LvData::Convert(const MasterdataAccessor& master, const SpiritData* spirit, int64_t requestAddExp)
{
    if (!spirit)
        return std::nullopt;
    return LvData{{.Lv = spirit->Lv,
                      .MaxLv = GetMaxLv(master, spirit),
                      .DispExp = spirit->DispExp,
                      .NextExp = spirit->NextExp,
                      .RequestAddExp = requestAddExp},
        spirit->SpiritId, spirit->UniqueIdx};
}

// Writes only if both the kind and the unique index match, so a result can't land on another
// spirit. The cap is not stored, as it follows from the spirit's counts.
void LvData::Update(SpiritData& spirit) const
{
    if (spirit.SpiritId != SpiritId || spirit.UniqueIdx != UniqueIdx)
        return;
    spirit.Lv = Lv;
    spirit.DispExp = DispExp;
    spirit.NextExp = NextExp;
}

// The pointer leads into ResultLvs and holds only while that list lives unchanged.
const ResultLvData* CalcLvResult::GetResultLv(int64_t uniqueIdx) const
{
    for (const ResultLvData& result : ResultLvs)
        if (result.BeforeLvData.UniqueIdx == uniqueIdx)
            return &result;
    return nullptr;
}

// Entries that give no result are left out, so the list may be shorter than the input and its
// positions need not match. Look results up by unique index.
CalcLvResult CalcLv(const MasterdataAccessor& master, const List<LvData>& lvs)
{
    CalcLvResult result;
    for (const LvData& before : lvs)
        if (const auto after = CalcLv(master, before))
            result.ResultLvs.push_back({before, *after});
    return result;
}

std::optional<LvData> CalcLv(const MasterdataAccessor& master, const LvData& curLvData)
{
    const auto after = CalcLvUtil::Run(ExpRecordList(master, curLvData.SpiritId), curLvData);
    // Run works on the plain level data, so the spirit's identity is put back for Update to check.
    return after ? std::optional(LvData{*after, curLvData.SpiritId, curLvData.UniqueIdx}) : std::nullopt;
}

int64_t GetTotalExp(const MasterdataAccessor& master, int64_t spiritId, int32_t lv)
{
    return ExpRecordList(master, spiritId).GetTotalExp(lv);
}

int64_t GetNeedExp(const MasterdataAccessor& master, int64_t spiritId, int32_t lv)
{
    return ExpRecordList(master, spiritId).GetNeedExp(lv);
}

// For example, a first cap of 20, 3 limit breaks of 5 levels and 2 materials of 5 levels give 20 +
// 15 + 10 = 45. The result is 0 for a null spirit, without a rarity, or when the material table
// has no row with a positive id.
int32_t GetMaxLv(const MasterdataAccessor& master, const SpiritData* spirit)
{
    const auto rarity = spirit ? GetRarityId(master.Get<MstSpiritRecord>().Get(spirit->SpiritId), master) : nullptr;
    if (!rarity)
        return 0;
    int32_t maxLv = 0;
    for (const auto& material : master.Get<MstSpiritAddMaxLvMaterialRecord>()) // the last kind counts
        if (material.Id > 0)
            maxLv = rarity->InitLv + spirit->LimitBreakCnt * rarity->LimitBreakAddLv
                + int32_t(spirit->AddMaxLvCount) * material.AddLv;
    return maxLv;
}

// The event type only decides whether there is experience at all. The amount is the same for each
// valid type.
int64_t GetBattleExp(const MasterdataAccessor& master, MstEventTypeEnum eventType)
{
    if (eventType == MstEventTypeEnum::Invalid)
        return 0;
    const auto param = GetRecord(master.Get<MstSpiritSystemTypeParamRecord>(), MstSpiritSystemTypeEnum::BattleExp);
    return param ? param->ParamValue : 0;
}

} // namespace Shared::CalcSpiritLv
