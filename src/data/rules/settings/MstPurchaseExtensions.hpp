#pragma once
#include "base/Time.hpp"
#include "records/master/shop_names.hpp"

#include <utility>

namespace Shared
{

// First and last second of the month of purchases that holds `now`. Two times of zero for a purchase that has no
// monthly limit.
std::pair<Time, Time> GetMonthlyPeriod(const MstPurchaseRecord* purchase, Time now);

// In whole years. Players tell only the month of their birth, so all of it counts as before the birthday.
int32_t GetAge(Time birthday, Time now);

} // namespace Shared
