#pragma once
#include "draws/show/GachaProduction.hpp"

namespace App
{

// The stage on which one coat or Glim after the other is presented.
class GachaOpen final : public QelComponent
{
public:
    MstGachaDisplayTypeEnum DisplayType{}; // of the draw: what stands behind them

    Routine Play(Ref<GachaOpenData> unit, bool lookBack);
    void Clean(); // whoever is there goes at once

private:
    void Bind(SceneFields& fields) override;
    const Ref<const Template>& GetProduction(const GachaOpenData& unit) const;
    const Ref<const Template>& GetBackground(const GachaOpenData& unit) const;

    Ref<const Template> _newStyleTemplate, _newStyleSpecialTemplate; // the second one for those who are featured
    Ref<const Template> _newSpiritTemplate, _newSpiritSpecialTemplate;
    Ref<const Template> _duplicateTemplate;
    Ref<const Template> _barBackgroundTemplate, _spiritBackgroundTemplate, _commonBackgroundTemplate;
    Handle<SceneObject> _currentProduction;
};

} // namespace App
