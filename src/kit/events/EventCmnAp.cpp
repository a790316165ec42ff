/*
 * Shows the stamina of an event as current and maximum amounts, with the time until more comes.
 * Setup chooses the kind of stamina and reads the maximum once; EachFrame then redraws the
 * changing values.
 */
#include "kit/events/EventCmnAp.hpp"

#include "data/rules/player/StaminaOfPlayer.hpp"
#include "records/master/common.hpp"
#include "records/master/player.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EventCmnAp)

void EventCmnAp::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { _setting.OnClickRecoverCallback(); }});
    // Checks the type rather than simply hiding, so a Setup that ran earlier isn't undone.
    UIUtil::SetDisplay(_root, _type != MstStaminaTypeEnum::Invalid);
}

void EventCmnAp::Setup(Setting setting)
{
    _setting = std::move(setting);
    using enum MstEventTypeEnum;
    const MstEventTypeEnum event = _setting.EventType;
    if (event == Rescue || event == Escape || event == WallDefense || event == SeasonChallenge)
        _type = MstStaminaTypeEnum(event); // both count alike
    _staminaMax = GetMaxStamina(_type);
    _icon->Initialize(_type);
    UIUtil::SetDisplay(_root, true);
    EachFrame(); // this one may be over already, and is drawn
}

void EventCmnAp::EachFrame()
{
    if (_type == MstStaminaTypeEnum::Invalid)
        return;
    _textStamina->Text = Format("{0}/{1}", {GetCurrentStamina(_type), _staminaMax});
    const int64_t seconds = GetOneRecoverTime(_type).Ticks / TicksPerSecond;
    UIUtil::SetDisplay(_textRemainTime, seconds > 0);
    // 185 seconds give 3 and 5; at 0 the label is hidden and its text left alone.
    if (seconds > 0)
        _textRemainTime->Text = Format(_remainFormat, {seconds / 60, seconds % 60});
}

} // namespace App
