/*
 * Reads numbers and dates from the table of settings and tells from four of those dates, afresh at
 * each call, whether the service runs, refunds are open or the app is on its own.
 */
#include "data/rules/settings/MstCommonSettingParamRecordExtensions.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "records/master/settings.hpp"

namespace Shared
{

int64_t GetLongParam(
    const MasterdataAccessor& master, MstCommonSettingTypeEnum settingType, int64_t least, int64_t otherwise)
{
    const auto setting = GetRecord(master.Get<MstCommonSettingParamRecord>(), settingType);
    return setting && setting->LongParam1 >= least ? setting->LongParam1 : otherwise;
}

std::optional<RefundPeriod> GetRefundPeriod(const MasterTable<MstCommonSettingParamRecord>& table)
{
    const auto svEnd = GetRecord(table, MstCommonSettingTypeEnum::ServiceEnd);
    const auto rfStart = GetRecord(table, MstCommonSettingTypeEnum::RefundableStart);
    const auto rfEnd = GetRecord(table, MstCommonSettingTypeEnum::RefundableEnd);
    const auto rfDispOnlySt = GetRecord(table, MstCommonSettingTypeEnum::RefundDisplayPeriodSt);
    if (!svEnd || !rfStart || !rfEnd || !rfDispOnlySt)
        return std::nullopt;
    return RefundPeriod{svEnd->DateParam1, rfStart->DateParam1, rfEnd->DateParam1, rfDispOnlySt->DateParam1};
}

RefundPeriodStatus GetRefundPeriodStatus(const MasterTable<MstCommonSettingParamRecord>& table, Time nowTime)
{
    const std::optional<RefundPeriod> period = GetRefundPeriod(table);
    // A single missing date is enough for Finish, even the announcement's, which the status never
    // compares. IsOfflineApp is then true.
    if (!period)
        return RefundPeriodStatus::Finish;
    // The order matters: while the service runs, a refund start that lies earlier has no effect.
    if (nowTime < period->SvEnd)
        return RefundPeriodStatus::NotStartedServiceIn;
    if (nowTime < period->RfStart)
        return RefundPeriodStatus::NotStartedServiceEnd;
    // The end itself still counts as Available.
    return nowTime <= period->RfEnd ? RefundPeriodStatus::Available : RefundPeriodStatus::Finish;
}

} // namespace Shared
