#pragma once
#include "box/EventGachaButton.hpp"
#include "box/EventGachaPickUpList.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// What the player sees of a lucky box: how much is left, and what they can afford.
class EventGachaInfo final : public QelComponent
{
public:
    Callback<void(int64_t openNum)> OnTapOpen;

    void Initialize(const Ref<const MstEventGachaRecord>& gacha, const std::string& pointIconPath);
    void Refresh(); // from the player's data, after a draw or a reset

private:
    void Bind(SceneFields& fields) override;

    std::array<Handle<EventGachaButton>, 3> _openButtons; // one, ten, and as many as go
    Handle<Label> _currentCountText, _remainText, _headerPointText;
    Handle<QelUIGauge> _remainGauge;
    Handle<Image> _gachaImage, _headerPointIconImage;
    Handle<CommonBadge> _boxBadge;
    Handle<EventGachaPickUpList> _pickUpList;
    Ref<const MstEventGachaRecord> _gacha;
};

} // namespace App
