/*
 * Shared helpers for skill and ability texts: they print hundredths as decimals, fill placeholders
 * and test a value against the bound of a condition. They keep no state.
 */
#include "data/queries/common/ElementTexts.hpp"

#include "base/Format.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "records/master/ability.hpp"

namespace App
{

std::string DecimalText(int64_t hundredths) { return FixedValueInt64::OfHundredths(hundredths).ToStringOmissionZero(); }

std::string FormatGiven(
    const std::string& text, const std::optional<std::string>& first, const std::optional<std::string>& second)
{
    // A second argument without a first is ignored.
    if (!first)
        return text;
    return second ? Format(text, {*first, *second}) : Format(text, {*first});
}

bool IsMet(MstAbilityExpressionEnum expression, int64_t bound, int64_t value)
{
    // The test for 0 prevents a division by zero. With bound 0 nothing is a multiple, so
    // NotMultiple holds for any value but 0.
    const auto isMultiple = [&] { return bound != 0 && value % bound == 0; };
    switch (expression)
    {
    case MstAbilityExpressionEnum::AndUp: return value >= bound;
    case MstAbilityExpressionEnum::Equal: return value == bound;
    case MstAbilityExpressionEnum::AndUnder: return value <= bound;
    case MstAbilityExpressionEnum::Multiple: return value != 0 && isMultiple();
    case MstAbilityExpressionEnum::NotMultiple: return value != 0 && !isMultiple();
    default: return true;
    }
}

bool IsMet(MstAbilityExpressionEnum expression, int64_t bound, float value)
{
    switch (expression)
    {
    // For ordinary numbers this equals value >= bound; the negated form also lets a NaN pass.
    case MstAbilityExpressionEnum::AndUp: return !(float(bound) > value);
    case MstAbilityExpressionEnum::AndUnder: return !(value > float(bound));
    // Equal, Multiple and NotMultiple end here too and hold for any float.
    default: return true;
    }
}

} // namespace App
