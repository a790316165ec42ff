/*
 * Shows the state of one box and offers three sizes of draw. Initialize keeps the gacha, sets the
 * pictures and passes the buttons' taps on, then ends in Refresh, which reads the numbers afresh
 * from the hub and the player's data. Refresh works on the kept gacha, so Initialize has to come
 * first.
 */
#include "box/EventGachaInfo.hpp"

#include "art/sprites/AssetImage.hpp"
#include "box/BoxItem.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/item/Prices.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "hub/event/StoryTours.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EventGachaInfo)

void EventGachaInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_openButtons, _currentCountText, _remainText, _headerPointText, _remainGauge, _gachaImage,
        _headerPointIconImage, _boxBadge, _pickUpList));
}

void EventGachaInfo::Initialize(const Ref<const MstEventGachaRecord>& gacha, const std::string& pointIconPath)
{
    _gacha = gacha;
    // Without a display record the banner is left as it was.
    if (const auto display = Master().Get<MstEventGachaDisplayRecord>().Get(gacha->Id))
        ShowPicture(_gachaImage, SpriteManager::GetEventGachaBannerImagePath(display->LargeBanner));
    ShowPicture(_headerPointIconImage, pointIconPath);
    for (const auto& button : _openButtons)
    {
        button->SetIcon(pointIconPath);
        button->OnTapOpen = {this, [this](int64_t openNum) { OnTapOpen(openNum); }};
    }
    Refresh();
}

void EventGachaInfo::Refresh()
{
    const auto numbers = Hub<StoryTours>()->GetBoxNumbers(_gacha);
    const int64_t openable = numbers.Openable();
    // With 37 openable the buttons offer 1, 10 and 37. With none openable the last one offers 1
    // rather than 0, and is locked because 0 is less than 1.
    const std::array<int64_t, 3> counts = {1, 10, std::max<int64_t>(openable, 1)};
    for (size_t i = 0; i < counts.size(); ++i)
        _openButtons[i]->Initialize(counts[i], openable, GetBoxPrice(*_gacha, counts[i])->ItemCount);
    UIUtil::SetText(_headerPointText, StringExtensions::WithComma(numbers.Point));
    _boxBadge->SetNumBadge(numbers.Remain);
    _pickUpList->Initialize(_gacha);

    const auto box = GetEventGachaData(&Hub()->User(), _gacha->Id);
    // The full size is the sum of all LotCounts, drawn or not. It stays 0 when the player has no
    // data for this box.
    int64_t full = 0;
    if (box)
        for (const auto& prize : GetBoxItems(_gacha, *box))
            full += prize.LotSetRecord->LotCount;
    UIUtil::SetText(_currentCountText, box ? GetCurrentCountText(*box) : "");
    UIUtil::SetText(_remainText, std::to_string(numbers.Remain) + " / " + std::to_string(full));
    // The casts keep the fraction: 30 left of 120 gives 0.25, where whole numbers would give 0. A
    // full size of 0 is caught before the division.
    UIUtil::SetGaugeValue(_remainGauge, full > 0 ? float(numbers.Remain) / float(full) : 0);
}

} // namespace App
