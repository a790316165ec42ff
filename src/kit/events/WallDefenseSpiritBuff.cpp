/*
 * Fills the slots of a wall defence event's bonus spirits, and passes taps on to callbacks given
 * by the owner. The rows valid for the event are sorted by priority and written into the slots
 * from the first on, and slots left over are hidden. With no slots or no rows the display is left
 * as it was.
 */
#include "kit/events/WallDefenseSpiritBuff.hpp"

#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "records/master/wall_defense.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WallDefenseSpiritBuffInfo)
HOVRA_COMPONENT(WallDefenseComInfoSpiritBuff)

void WallDefenseSpiritBuffInfo::WhenCreated()
{
    UIUtil::AddListener(_infoButton, {this, [this] { _onClickInfoButtonAction(); }});
}

void WallDefenseSpiritBuffInfo::Initialize(int64_t eventId, const Callback<void()>& infoButtonCallback)
{
    constexpr int32_t unbroken = 1; // copies of a spirit
    const auto& master = Master();
    auto bonuses = GetValidRecord(master.Get<MstWdSpiritBonusRecord>(), eventId);
    if (_spiritObjects.empty() || bonuses.empty())
        return;
    // Highest priority first; rows of equal priority keep the order in which they came.
    std::ranges::stable_sort(bonuses, std::greater(), [](const auto& row) { return row->Priority; });
    // With 5 rows and 4 slots the count is 3: slots 0 to 2 are filled and slot 3 is hidden.
    const size_t count = std::min(bonuses.size(), SpiritBonusMax);
    for (size_t i = 0; i < _spiritObjects.size(); ++i)
    {
        const auto& slot = _spiritObjects[i];
        UIUtil::SetDisplay(slot.Root, i < count);
        if (i >= count)
            continue;
        slot.Icon->Initialize(bonuses[i]->SpiritId, false, 1);
        // A setting id has a row for each limit break, so both must match to get the number for a
        // single copy.
        const auto setting = master.Get<MstWdSpiritBonusSettingRecord>().Find(
            [&](const auto& row) { return row.Id == bonuses[i]->BonusSettingId && row.LimitBreak == unbroken; });
        UIUtil::SetText(slot.Bonus, Format("×{0}", {FieldOf(setting, &MstWdSpiritBonusSettingRecord::BonusItemNum)}));
    }
    UIUtil::SetDisplay(_nullNone, false);
    _onClickInfoButtonAction = infoButtonCallback;
    UIUtil::SetDisplay(_infoButton, bool(infoButtonCallback));
}

void WallDefenseComInfoSpiritBuff::WhenCreated()
{
    UIUtil::AddListener(_touchBlock, {this, &WallDefenseComInfoSpiritBuff::OnTapBack});
}

} // namespace App
