#include "data/rules/common/FixedValueInt64.hpp"

#include <cmath>
#include <limits>

namespace Shared
{

namespace
{

// To the nearest whole number, a half to the even one. The sum with 0.5 is part of the rule: it is rounded itself.
int32_t RoundHalfToEven(double value)
{
    double whole = 0;
    const double fraction = std::modf(value, &whole);
    if (std::abs(fraction) == 0.5)
        return int32_t(whole) + (int32_t(whole) % 2 == 0 ? 0 : value < 0 ? -1 : 1);
    return int32_t(value < 0 ? std::ceil(value - 0.5) : std::floor(value + 0.5));
}

// The fraction is taken and scaled in the precision of the number: 0.295 is 30 hundredths, 0.295f is 29.
template <class Number>
int64_t ToHundredths(Number number)
{
    constexpr double Limit = 92233720368547758.0; // from here on, the hundredths no longer fit
    if (std::isnan(number))
        return 0;
    if (double(number) >= Limit)
        return std::numeric_limits<int64_t>::max();
    if (double(number) <= -Limit)
        return std::numeric_limits<int64_t>::min();
    const Number fraction = std::fmod(number, Number(1)) * Number(100);
    return int64_t(number) * 100 + RoundHalfToEven(double(fraction));
}

std::string WholePart(int64_t hundredths)
{
    const std::string digits = std::to_string(hundredths / 100);
    return hundredths < 0 && hundredths > -100 ? "-" + digits : digits;
}

} // namespace

int64_t FixedValueInt64::FromFloat(float number) { return ToHundredths(number); }

int64_t FixedValueInt64::FromDouble(double number) { return ToHundredths(number); }

std::string FixedValueInt64::ToString() const
{
    const int64_t rest = std::abs(Value % Scale);
    return WholePart(Value) + (rest < 10 ? ".0" : ".") + std::to_string(rest);
}

std::string FixedValueInt64::ToStringOmissionZero() const
{
    std::string text = ToString();
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.')
        text.pop_back();
    return text;
}

} // namespace Shared
