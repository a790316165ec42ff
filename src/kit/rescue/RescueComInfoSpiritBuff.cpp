/*
 * Fills an info screen with two separate figures: the bonus rate, which the caller passes in, and
 * a percentage for the event, looked up in the master data. A tap on the screen's button runs the
 * callback given to Setup.
 */
#include "kit/rescue/RescueComInfoSpiritBuff.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/rescue.hpp"

namespace App
{

HOVRA_COMPONENT(RescueComInfoSpiritBuff)

namespace
{

// Two steps: the event's row names a setting, and of that setting the row with LimitBreak 1 gives
// the percentage. If the event points to setting 12, the row with Id 12 and LimitBreak 1 counts; a
// setting id below 1 matches no row.
int64_t GetBonusPercent(int64_t eventId) // of a single one that was never joined
{
    constexpr int64_t unbroken = 1; // copies of a spirit
    const MasterdataAccessor& master = Master();
    const auto bonus = FindBy(master.Get<MstRescueSpiritBonusRecord>(), &MstRescueSpiritBonusRecord::Id, eventId);
    const int64_t settingId = FieldOf(bonus, &MstRescueSpiritBonusRecord::BonusSettingId);
    const auto setting = master.Get<MstRescueSpiritBonusSettingRecord>().Find(
        [settingId](const auto& row) { return settingId >= 1 && row.Id == settingId && row.LimitBreak == unbroken; });
    return FieldOf(setting, &MstRescueSpiritBonusSettingRecord::PointUpPercent);
}

} // namespace

void RescueComInfoSpiritBuff::WhenCreated()
{
    UIUtil::AddListener(_touchBlock, {this, &RescueComInfoSpiritBuff::OnTapBack});
}

void RescueComInfoSpiritBuff::Setup(int64_t eventId, float rate, const Callback<void()>& touchBlockAction)
{
    _touchBlockAction = touchBlockAction;
    // 1.5 is shown as ×1.50. At 1 or less there is nothing gained, and dashes take its place.
    UIUtil::SetText(_textBonusRate, rate > 1 ? Format("×{0:F2}", {rate}) : "--------");
    UIUtil::SetText(_textInfo, Message::Get(MstMessageTypeEnum::RescueSpiritBonusInfo, {GetBonusPercent(eventId)}));
}

} // namespace App
