#pragma once
#include <compare>
#include <concepts>
#include <cstdint>
#include <string>

namespace Shared
{

// A number with two decimals, kept as a whole count of hundredths: the same on every device and on the server.
// Sums and products wrap, quotients and conversions cut toward zero, and a zero divisor gives 0.
//
// A float and a double of the same literal can land on different hundredths, so a double never enters by itself: write
// `rate * 0.01f` where the rule says single precision, `FixedValueInt64(0.01)` where it says double.
struct FixedValueInt64
{
    int64_t Value = 0; // hundredths

    constexpr FixedValueInt64() = default;
    template <std::integral T>
        requires(!std::same_as<T, bool>)
    constexpr FixedValueInt64(T whole) : Value(Wrap(uint64_t(whole) * Scale))
    {
    }
    template <std::same_as<float> T>
    FixedValueInt64(T number) : Value(FromFloat(number))
    {
    }
    template <std::same_as<double> T>
    explicit FixedValueInt64(T number) : Value(FromDouble(number))
    {
    }

    // Design rows and player records hold their quantities in hundredths already.
    static constexpr FixedValueInt64 OfHundredths(int64_t value)
    {
        FixedValueInt64 fixed;
        fixed.Value = value;
        return fixed;
    }

    template <std::integral T>
    explicit constexpr operator T() const
    {
        if constexpr (std::same_as<T, bool>)
            return Value != 0;
        else
            return T(Value / Scale);
    }
    float ToSingle() const { return float(Value % Scale) * 0.01f + float(Value / Scale); }
    double ToDouble() const { return double(Value % Scale) * 0.01 + double(Value / Scale); }

    std::string ToString() const; // 12.50
    std::string ToStringOmissionZero() const; // 12.5

    friend constexpr FixedValueInt64 operator+(FixedValueInt64 a, FixedValueInt64 b)
    {
        return OfHundredths(Wrap(uint64_t(a.Value) + uint64_t(b.Value)));
    }
    friend constexpr FixedValueInt64 operator-(FixedValueInt64 a, FixedValueInt64 b)
    {
        return OfHundredths(Wrap(uint64_t(a.Value) - uint64_t(b.Value)));
    }
    friend constexpr FixedValueInt64 operator*(FixedValueInt64 a, FixedValueInt64 b)
    {
        return OfHundredths(Wrap(uint64_t(a.Value) * uint64_t(b.Value)) / Scale);
    }
    friend constexpr FixedValueInt64 operator/(FixedValueInt64 a, FixedValueInt64 b)
    {
        const int64_t dividend = Wrap(uint64_t(a.Value) * Scale);
        if (b.Value == 0)
            return {};
        if (b.Value == -1) // the least value has no positive twin
            return OfHundredths(Wrap(-uint64_t(dividend)));
        return OfHundredths(dividend / b.Value);
    }

    friend constexpr auto operator<=>(FixedValueInt64 a, FixedValueInt64 b) = default;
    template <std::same_as<double> T>
    friend bool operator==(FixedValueInt64 a, T b)
    {
        return a == FixedValueInt64(b);
    }

private:
    static constexpr int64_t Scale = 100;

    static constexpr int64_t Wrap(uint64_t value) { return int64_t(value); }
    static int64_t FromFloat(float number);
    static int64_t FromDouble(double number);
};

} // namespace Shared
