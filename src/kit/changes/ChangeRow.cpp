/*
 * Fills one row with a value before and after a change, and puts the signed difference beside an
 * up or a down arrow in the colour of better or worse.
 */
#include "kit/changes/ChangeRow.hpp"

#include "core/util/StringExtensions.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ChangeRow)

using StringExtensions::WithComma;

void ChangeRow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_better, _worse));
    fields.BindOptional(NAMED(_name, _before, _after, _up, _down));
}

void ChangeRow::Show(const Change& change)
{
    const int64_t difference = change.After - change.Before;
    // For a value with IsLessBetter, 10 to 7 gives a difference of -3, and false != true picks
    // _better. When nothing changes both arrows are hidden, so the colour isn't used.
    const Colour colour = (difference > 0) != change.IsLessBetter ? _better : _worse;
    UIUtil::SetText(_name, change.Name);
    UIUtil::SetText(_before, Text(WithComma(change.Before)));
    UIUtil::SetText(_after, Text(WithComma(change.After)));
    ShowDifference(_up, difference > 0, difference, colour);
    ShowDifference(_down, difference < 0, difference, colour);
}

void ChangeRow::ShowDifference(SceneObject* arrow, bool isShown, int64_t difference, Colour colour) const
{
    UIUtil::SetDisplay(arrow, isShown);
    if (!arrow || !isShown)
        return;
    for (const auto& part : arrow->GetAllInChildren<Graphic>(true))
        part->Tint = colour;
    UIUtil::SetText(arrow->GetInChildren<Label>(true), Text((difference > 0 ? "+" : "") + WithComma(difference)));
}

} // namespace App
