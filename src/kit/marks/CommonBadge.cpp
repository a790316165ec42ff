/*
 * Switches a badge between a plain mark and a number; each setter hides the other's object, so the
 * last call decides which is seen.
 */
#include "kit/marks/CommonBadge.hpp"

#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CommonBadge)

void CommonBadge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_badgeSimple, _badgeNum, _badgeNumText));
    fields.BindOptional(NAMED(_over));
}

void CommonBadge::SetSimpleBadge(bool onOff)
{
    UIUtil::SetDisplay(_badgeSimple, onOff);
    UIUtil::SetDisplay(_badgeNum, false);
}

void CommonBadge::SetNumBadge(int64_t num)
{
    UIUtil::SetDisplay(_badgeSimple, false);
    UIUtil::SetDisplay(_badgeNum, num > 0);
    // 99 stands alone, while 100 also reads 99 but with _over displayed.
    UIUtil::SetText(_badgeNumText, std::to_string(std::min(num, CounterStopNum)));
    UIUtil::SetDisplay(_over, num > CounterStopNum);
}

bool CommonBadge::GetBadgeActive() const { return _badgeSimple->IsActive() || _badgeNum->IsActive(); }

} // namespace App
