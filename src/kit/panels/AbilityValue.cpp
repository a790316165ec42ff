/*
 * Splits a value's text into a signed number and a per cent flag: "5%" becomes "+5" with the flag,
 * "-3" stays as it is.
 */
#include "kit/panels/AbilityValue.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

// IsPercent reads Number, which works because Number is declared first and so is initialized
// first.
AbilityValue::AbilityValue(std::string text) : Number(std::move(text)), IsPercent(Number.ends_with('%'))
{
    if (IsPercent)
        Number.pop_back();
    if (!Number.empty() && Number.front() != '-' && Number.front() != '+')
        Number.insert(0, "+");
}

void AbilityValue::ShowOn(Label* label, SceneObject* percent) const
{
    UIUtil::SetText(label, Number);
    UIUtil::SetDisplay(percent, IsPercent);
}

} // namespace App
