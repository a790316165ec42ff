#pragma once
#include "spirits/SpiritMaterialPanel.hpp"

namespace App
{

// Some of a material that gives experience.
struct SpiritFood
{
    int64_t Exp = 0; // of each
    int64_t Count = 0;
};

// How many of each stock give the experience that is needed, or all that there is: the large ones first, then small
// ones for the rest. None is left that could be put back with the need still exceeded.
std::vector<int64_t> ChooseFood(const std::vector<SpiritFood>& stocks, int64_t needExp);

// Whether more is lost than one of the smallest chosen would give.
bool IsSurplus(const std::vector<SpiritFood>& chosen, int64_t needExp);

// What a spirit eats for experience: content/templates/spirits/SpiritUpgrade.json
class SpiritMaterialSelect final : public SpiritMaterialPanel
{
public:
    bool IsSurplusMaterial() const; // counted from the start of the spirit's level
    void ShowGaugeEffect() { UIUtil::Restart(_gaugeEffect, "Default"); }

private:
    void Bind(SceneFields& fields) override;
    List<SpiritMaterialSelector::Material> GetMaterials() const override;
    CalcSpiritLv::LvData Preview(const CalcSpiritLv::LvData& before) override;
    bool IsFull(const CalcSpiritLv::LvData& after) const override { return after.IsLvMax(); }
    std::vector<int64_t> ChooseMax() const override;

    int64_t GetNeedExpToMax() const; // from the start of the spirit's level
    void PutBackSurplus();
    void MoveGauge(const CalcSpiritLv::LvData& after);

    Handle<Label> _currentLevel, _growLevel, _growLevelUp, _growLevelMax; // one of the last three is shown
    Handle<Label> _dispExp;
    Handle<QelUIGauge> _expGauge;
    Handle<ClipPlayer> _gaugeEffect;

    int64_t _shownSpirit = 0;
    float _gaugeValue = 0; // levels, so that it is filled once for each
    Handle<Tween> _gaugeTween;
};

} // namespace App
