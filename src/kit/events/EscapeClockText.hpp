#pragma once
#include "base/Format.hpp"

namespace App
{

// 2'05"500: a time as the clock of an escape shows it, without hours.
inline std::string GetEscapeClockText(int64_t milliseconds)
{
    return Shared::Format(
        "{0}'{1:D2}\"{2:D3}", {milliseconds / 60'000 % 60, milliseconds / 1000 % 60, milliseconds % 1000});
}

} // namespace App
