/*
 * Shows how many panels are to be raised and the points before and after: 50 with 20 used gives 50
 * and 30. Nothing is clamped, so usePoint must not exceed remainPoint.
 */
#include "growth/panels/PanelPointCheckContent.hpp"

#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(PanelPointCheckContent)

void PanelPointCheckContent::Initialize(int count, int64_t usePoint, int64_t remainPoint)
{
    UIUtil::SetText(_textMessageText, Message::Get(MstMessageTypeEnum::MsgPanelEditExecuteCaution, {count}));
    UIUtil::SetText(_beforePointText, std::to_string(remainPoint));
    UIUtil::SetText(_afterPointText, std::to_string(remainPoint - usePoint));
}

} // namespace App
