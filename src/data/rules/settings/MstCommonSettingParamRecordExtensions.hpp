// Settings of the whole game. Some tell of the online service's end: play, then refunds, then an app that runs by
// itself.
#pragma once
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/settings_names.hpp"

#include <optional>

namespace Shared
{

// The number that a setting holds; `otherwise` when it is missing or below `least`.
int64_t GetLongParam(
    const MasterdataAccessor& master, MstCommonSettingTypeEnum settingType, int64_t least, int64_t otherwise);

enum class RefundPeriodStatus : int32_t
{
    NotStartedServiceIn, // the service runs
    NotStartedServiceEnd, // it has ended, and refunds haven't begun
    Available,
    Finish
};

struct RefundPeriod
{
    Time SvEnd, RfStart, RfEnd;
    Time RfDispOnlySt; // from here on refunds are announced
};

// None when one of the four dates is missing.
std::optional<RefundPeriod> GetRefundPeriod(const MasterTable<MstCommonSettingParamRecord>& table);
RefundPeriodStatus GetRefundPeriodStatus(const MasterTable<MstCommonSettingParamRecord>& table, Time nowTime);

constexpr bool IsRefundPeriodAvailable(RefundPeriodStatus status) { return status == RefundPeriodStatus::Available; }
constexpr bool IsServiceEnd(RefundPeriodStatus status) { return status != RefundPeriodStatus::NotStartedServiceIn; }
constexpr bool IsOfflineApp(RefundPeriodStatus status) { return status == RefundPeriodStatus::Finish; }

} // namespace Shared
