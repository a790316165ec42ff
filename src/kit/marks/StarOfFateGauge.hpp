#pragma once
#include "kit/icons/StarOfFateIcon.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// How far the player is from breaking a style's rarity.
class StarOfFateGauge final : public QelComponent
{
public:
    void Initialize(int64_t styleId, int64_t haveNum, int64_t needNum); // nothing for a missing style
    void SetGaugePartRarityBreak(bool enable, int64_t partRarityBreakCnt); // sixths of a break

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { SetGaugePartRarityBreak(false, 0); }

    Handle<StarOfFateIcon> _starOfFateIcon;
    Handle<Label> _styleCharaNameText, _haveNumText, _needNumText;
    Handle<QelUIGauge> _gauge, _partialGauge;
    Handle<SceneObject> _gaugeMaxInfo, _gaugePartRarityBreak;
};

} // namespace App
