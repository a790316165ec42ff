#pragma once
#include "core/QelComponent.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "records/master/event.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// How much the player has helped the harbour, and the way to what that brings: home/ContributionBanner.json
class ContributionEventInfoBanner final : public QelComponent
{
public:
    Callback<void()> OnTap;

    void Initialize(); // for the event that runs now; off between two of them
    void SetBadge(); // whether a reward waits

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void Disable();
    void ShowRemainTime();

    Handle<SceneObject> _rankOnRoot, _rankOffRoot, _remainTimeBase;
    Handle<Label> _remainTimeText, _rankNameText, _playerNameText;
    Handle<CommonBadge> _badge;
    Handle<AppButton> _button;
    Handle<ColorContainer> _nameColors; // "SSP" and "SS"
    Handle<ContributionRankIcon> _rankIcon;

    Ref<const MstContributionEventRecord> _event; // none while it is off
    int64_t _remainDays = 0; // from which on the time left is shown
};

} // namespace App
