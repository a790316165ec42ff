/*
 * Shows a coloured label for a skill that hits one target or several, and hides it for other
 * values. When hidden, the colour and text keep their last values, which the next valid call
 * replaces.
 */
#include "kit/icons/AttackAreaIcon.hpp"

#include "core/Message.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AttackAreaIcon)

void AttackAreaIcon::Initialize(AttackArea attackArea)
{
    const bool isSingle = attackArea == AttackArea::Single, isShown = isSingle || attackArea == AttackArea::Multiple;
    UIUtil::SetDisplay(_colorAttackArea, isShown);
    if (!isShown)
        return;
    _colorAttackArea->ChangeColor(isSingle ? "Single" : "Area");
    UIUtil::SetText(_textAttackArea, Message::Get(isSingle ? MstMessageTypeEnum::Single : MstMessageTypeEnum::Multi));
}

} // namespace App
