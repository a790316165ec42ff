#pragma once
#include <cstdint>

namespace App
{

// What levels and boosts add to an element of a skill or an ability.
struct AdditionalValue
{
    int64_t RateValue = 0;
    int64_t AddValue = 0;
    int64_t Turn = 0;
    int64_t LotteryAction = 0;
    int64_t ActionNum = 0;
};

} // namespace App
