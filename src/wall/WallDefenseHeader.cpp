/*
 * Shows the storm's name and the stamina, and writes both item counts anew each frame, so nobody
 * has to report a change; the model must exist while this runs.
 */
#include "wall/WallDefenseHeader.hpp"

#include "core/util/StringExtensions.hpp"
#include "hub/event/EventWindows.hpp"
#include "ui/UIUtil.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseHeader)

void WallDefenseHeader::Initialize(const std::string& storm)
{
    UIUtil::SetText(_eventName, storm);
    // StaminaRefillAction is looked up at the tap, so it may be set after Initialize.
    _ap->Setup({.EventType = MstEventTypeEnum::WallDefense,
        .OnClickRecoverCallback = {this, [this] { StaminaRefillAction(); }}});
}

void WallDefenseHeader::EachFrame()
{
    const auto model = WallDefenseSystem::Instance();
    const int64_t stones = Hub<EventWindows>()->GetEventItemNum(MstEventTypeEnum::WallDefense, model->GetEventId());
    _textStoneValue->Text = StringExtensions::WithComma(stones);
    _textSpecialItemValue->Text = StringExtensions::WithComma(model->GetSpecialItemCount());
}

} // namespace App
