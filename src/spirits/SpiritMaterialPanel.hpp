#pragma once
#include "data/rules/spirit/CalcSpiritLv.hpp"
#include "engine/ClipPlayer.hpp"
#include "spirits/SpiritMaterialSelector.hpp"
#include "ui/UIUtil.hpp"

#include <map>
#include <span>

namespace App
{

// Base of the panels on which the player chooses what a spirit eats, and sees what would come of it.
class SpiritMaterialPanel : public QelComponent
{
public:
    Callback<bool()> IsIdleParent;
    Callback<void(const CalcSpiritLv::LvData&)> OnLevelChange; // how the spirit would be

    void SetSpiritData(const Ref<SpiritData>& spirit); // nothing is chosen, out of what the player has now
    void Clear();
    std::map<int64_t, int64_t> GetSelectMaterial() const; // counts by the material's id; none of 0
    Routine Open() { return UIUtil::WaitForPlayAnimation(_animation, "Default"); }
    Routine Close() { return UIUtil::WaitForPlayAnimation(_animation, "Out"); }

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    virtual List<SpiritMaterialSelector::Material> GetMaterials() const = 0;
    virtual CalcSpiritLv::LvData Preview(const CalcSpiritLv::LvData& before) = 0; // shows it, too
    virtual bool IsFull(const CalcSpiritLv::LvData& after) const = 0; // it can't take any more
    virtual std::vector<int64_t> ChooseMax() const = 0; // by the row

    const Ref<SpiritData>& GetSpirit() const { return _spiritData; }
    std::span<const Handle<SpiritMaterialSelector>> Rows() const { return {_materialSelector.data(), _bound}; }
    int64_t GetWorthSum() const;

private:
    void UpdateDisp();
    void OnTapMaxButton();

    std::vector<Handle<SpiritMaterialSelector>> _materialSelector;
    Handle<Label> _needGold;
    Handle<AppButton> _clearButton, _maxButton, _executeButton;
    Handle<SceneObject> _executeText, _nullGoldCaution, _nullMaterialCaution; // on the last button
    Handle<ClipPlayer> _animation;

    Ref<SpiritData> _spiritData;
    size_t _bound = 0; // rows that have a material
};

} // namespace App
