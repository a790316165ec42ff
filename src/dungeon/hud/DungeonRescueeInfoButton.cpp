/*
 * Passes taps on to OnClickCallbak and writes the number of the rescued against a fixed total, so
 * 3 reads "3/4".
 */
#include "dungeon/hud/DungeonRescueeInfoButton.hpp"

#include "base/Format.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonRescueeInfoButton)

void DungeonRescueeInfoButton::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnClickCallbak(); }});
    UpdateRescuedNum(0);
}

void DungeonRescueeInfoButton::UpdateRescuedNum(int32_t num)
{
    UIUtil::SetText(_textRescuedNum, Format("{0}/4", {num}));
}

} // namespace App
