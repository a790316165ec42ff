/*
 * Shows until when something lasts, and hides its whole object when there is no limit.
 */
#include "kit/marks/CommonInfoTimeLimit.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonInfoTimeLimit)

bool CommonInfoTimeLimit::SetTimeDisp(Time limitTime)
{
    // Both a default Time and anything from PelDateTimeMax on count as no limit.
    const bool isLimited = limitTime > Time() && limitTime < DateTimeDef::PelDateTimeMax;
    GetSceneObject()->SetActive(isLimited);
    if (isLimited)
        UIUtil::SetText(_infoText, Message::Get(MstMessageTypeEnum::Until, {AppTimeUtil::GetMdHmString(limitTime)}));
    return isLimited;
}

} // namespace App
