#pragma once
#include "kit/results/CommonContributionRankBonus.hpp"
#include "ui/AppButton.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// How much of the main stamina is left.
class CommonMainApInfo final : public QelComponent
{
public:
    Callback<void()> OnTapChargeButton;

    void Initialize();
    void UpdateAp(); // its owner calls it each frame

private:
    void Bind(SceneFields& fields) override;
    void SetOverflow(bool isOverflow);

    Handle<Label> _apText, _currentApText, _maxApText;
    Handle<QelUIGauge> _apGauge;
    Handle<AppButton> _apChargeButton;
    Handle<Image> _fillColor;
    Handle<CommonContributionRankBonus> _comRankBonus; // free recoveries
    Handle<ColorContainer> _colorContainer;
    bool _isOverflow = false; // more than fits
};

} // namespace App
