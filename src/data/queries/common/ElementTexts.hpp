// What the texts and conditions of skills and abilities have in common.
#pragma once
#include "core/App.hpp"
#include "records/master/ability_names.hpp"

#include <cstdint>
#include <optional>
#include <string>

namespace App
{

std::string DecimalText(int64_t hundredths); // "12.5"
inline std::string PercentText(int64_t hundredths) { return DecimalText(hundredths) + "%"; }

// With the first argument, or both; without the first the text stays as it is, with its placeholders.
std::string FormatGiven(
    const std::string& text, const std::optional<std::string>& first, const std::optional<std::string>& second = {});

// Whether a value stands in this relation to the bound of a condition. No relation always holds.
bool IsMet(MstAbilityExpressionEnum expression, int64_t bound, int64_t value);
bool IsMet(MstAbilityExpressionEnum expression, int64_t bound, float value); // knows at least and at most

} // namespace App
